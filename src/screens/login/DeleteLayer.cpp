/*
 * Shows a web page in a frame of the scene file, with buttons for back, forward, reload and close
 * around it. init() adds the page before its buttons, because addPageButton() leaves a button
 * without an action while there is no page. pageAddress() builds what the page loads, out of the
 * site from the settings and the last login.
 */
#include "screens/login/DeleteLayer.h"

#include "core/GameSettings.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/PrivateAddress.h"
#include "net/ServerTool.h"
#include "ui/kit/BackGroundBlur.h"
#include "ui/kit/Kit.h"

namespace {

// Desktops hand pages to the system's browser.
#ifdef __ANDROID__
constexpr bool kHasPagesInside = true;
#else
constexpr bool kHasPagesInside = false;
#endif

// The site of the account service, or the service itself where that has the page.
std::string accountSite() {
    const std::string site = GameSettings::getInstance().getText("accountSite");
    return site.empty() ? GameSettings::getInstance().getText("cloudHost") : site;
}

} // namespace

std::string DeleteLayer::pageAddress(const std::string& site, bool isInsideGame) {
    // An address that fails this test ends as empty text, and that is what the page is then given
    // to load.
    if (!isPrivateAddress(site)) return "";
    const LoginElem* last = history->loginInfo->getLoginElem(LoginInfo::lastLogin);
    // Without a last login the name stays empty. It is encoded so that a sign such as & in it
    // can't begin another parameter.
    const std::string name = percentEncode(last ? last->getCurUserName() : "");
    if (!isInsideGame || !site.starts_with("https://")) return Fmt("%s/userLogout?game=2&username=%s", site, name);
    return Fmt("%s/userLogout?token=%s&game=2&username=%s", site,
               percentEncode(ServerTool::getInstance()->getGameToken()), name);
}

bool DeleteLayer::init() {
    if (!YxLayer::init()) return false;
    addPaintedBackground(this);
    initCsbNodeAndAction("DeleteUserNode.csb");
    Node* background = nullptr;
    // The page and the buttons all hang on this node, so without it the layer opens with its
    // background alone.
    if (!assignUINode(background, "bg")) return true;
    addPage(background);
    addPageButton(background, "btn_left", &WebView::goBack);
    addPageButton(background, "btn_right", &WebView::goForward);
    addPageButton(background, "btn_re", &WebView::reload);
    if (auto* close = dynamic_cast<Widget*>(findChildNode("btn_close", background)))
        close->addClickEventListener([this](Ref*) { removeFromParent(); });
    return true;
}

void DeleteLayer::placeLayout(Node* root) {
    const Size screen = Director::getInstance()->getVisibleSize();
    // The anchor in the root's middle makes the position below the centre of the screen, whatever
    // size the root has.
    root->setAnchorPoint(0.5f, 0.5f);
    root->setPosition(screen.width / 2, screen.height / 2);
}

void DeleteLayer::addPage(Node* background) {
    Node* frame = findChildNode("web_p", background);
    // Without a frame the page stays null, and the three page buttons are skipped as well.
    if (!frame) return;
    page = WebView::create();
    page->setContentSize(frame->getContentSize());
    page->loadURL(pageAddress(accountSite(), kHasPagesInside));
    addCentred(frame, page);
}

void DeleteLayer::addPageButton(Node* background, const char* name, void (WebView::*action)()) {
    auto* button = dynamic_cast<Widget*>(findChildNode(name, background));
    if (!button || !page) return;
    button->setTouchEnabled(true);
    // The pointer to a WebView method lets one function serve all three buttons. The handler holds
    // its own copy of the page's pointer and doesn't go through the layer.
    button->addClickEventListener([shown = page, action](Ref*) { (shown->*action)(); });
}
