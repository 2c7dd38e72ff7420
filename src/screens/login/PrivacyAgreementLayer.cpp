/*
 * Shows the agreement as scrolling text, in one of two forms that init() picks by its mode. The
 * reading form adds links to the full pages and closes on a tap beside the panel. The consent form
 * adds a title and two buttons; accepting is saved and leads to the login that suits the channel.
 * In both, chooseText() picks the text, makeLines() cuts it into labels and addText() stacks them.
 */
#include "screens/login/PrivacyAgreementLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/GameSettings.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "platform/AndroidChannelTool.h"
#include "screens/login/EnterLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 120};
constexpr Color3B kTextColor{240, 240, 240};
constexpr Color3B kLinkColor{50, 50, 255};
constexpr float kTextWidth = 420, kTextSize = 16, kLineGap = 5;
constexpr float kTextLeft = 56;
constexpr float kCaptionSize = 18;

// Takes the name of a setting, not an address; the address is looked up at the moment of the tap.
void openPage(const char* setting) { Application::openURL(GameSettings::getInstance().getText(setting)); }

// The pieces before each "&", and what follows the last one.
std::vector<std::string> linesOf(const std::string& text) {
    std::vector<std::string> lines;
    size_t start = 0;
    // For "a&b" the first round finds the mark at 1, stores "a" and goes on from 2. Two marks in a
    // row give an empty line.
    for (size_t end; (end = text.find('&', start)) != std::string::npos; start = end + 1)
        lines.push_back(text.substr(start, end - start));
    // "a&b" ends with the line "b", while "a&b&" adds nothing more. A text needs at least one
    // mark: without any, start is still 0 and the result is empty.
    if (start > 0 && start < text.size()) lines.push_back(text.substr(start));
    return lines;
}

} // namespace

bool PrivacyAgreementLayer::init(EventDelegate* delegate, int mode) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    // Must be known before addText(), as the choice of text, the extra lines and the size of the
    // view depend on it.
    isLink = mode < 1;
    addChild(LayerColor::create(kVeil));
    panel = addPicture(this, "img_ui/bg/bg14.png", uiScreenCentre());
    addText();
    if (isLink) {
        addLinks();
    } else {
        addTitle();
        addChoice();
    }
    return true;
}

// --- the text -------------------------------------------------------------------

std::string PrivacyAgreementLayer::chooseText() const {
    if (funConst->GoogleChannel) return LL("hutmekysxy");
    // Only the reading form has a text of its own for Mi. The consent form takes the general one
    // there, and makeLines() and addText() append a line and a link to it.
    const bool isForMi = isLink && funConst->MiChannel;
    const auto& table = vxData->m_mPermission;
    // The table is used only if it holds both texts; with one missing, both forms fall back to the
    // built-in ones.
    if (table.count("plom2ysxy") && table.count("plom2ysxy2")) return table[isForMi ? "plom2ysxy" : "plom2ysxy2"];
    return isForMi ? LL("plom2ysxy") : LL("plom2ysxy2");
}

std::vector<Label*> PrivacyAgreementLayer::makeLines() const {
    std::vector<std::string> texts = linesOf(chooseText());
    if (!isLink && funConst->MiChannel) texts.push_back(LL("miysxy1"));
    std::vector<Label*> lines;
    for (const std::string& text : texts)
        lines.push_back(makeLabel(text, {.size = kTextSize, .color = kTextColor, .width = kTextWidth}));
    return lines;
}

void PrivacyAgreementLayer::addText() {
    Layer* content = Layer::create();
    for (Label* line : makeLines()) content->addChild(line);
    if (!isLink && funConst->MiChannel) {
        const ButtonLook link{.caption = LL("miysxy2"),
                              .text = {.size = kTextSize, .color = kLinkColor, .width = kTextWidth},
                              .sound = kSilent};
        addButton(content, "miysxy2", link, {}, [] { openPage("miPrivacyPage"); });
    }
    // The children come in the order they were added, so the link, where there is one, is stacked
    // as the last line.
    const std::vector<Node*> lines = content->getChildren();
    const Size view(kTextWidth, isLink ? 380 : 340);
    float height = 0;
    // Two lines of 100 and 200 need 310, the gap after the last one included.
    for (const Node* line : lines) height += line->getContentSize().height + kLineGap;

    ScrollView* scroll = ScrollView::create(view, content);
    scroll->setDirection(ScrollView::Direction::VERTICAL);
    scroll->setContentSize(Size(kTextWidth, std::max(height, view.height)));
    // The offset is that of the content's lower edge. Text 900 high in a view of 340 starts at
    // -560, which brings its top into view; text that fits stays at 0.
    scroll->setContentOffset({0, std::min(0.0f, view.height - height)});
    uiAdd(panel, scroll, {kTextLeft, isLink ? 20.0f : 60.0f}, kAtBottomLeft);
    // Lines are set from the top downwards. Taking the larger height makes a short text begin at
    // the view's upper edge and not somewhere below it.
    float top = std::max(height, view.height);
    for (Node* line : lines) {
        line->setAnchorPoint(kAtTopLeft);
        line->setPosition(0, top);
        top -= line->getContentSize().height + kLineGap;
    }
}

// --- reading only ---------------------------------------------------------------

void PrivacyAgreementLayer::addLinks() {
    struct Link {
        const char* textKey;
        const char* page; // the setting that holds its address
        float shift;      // from the middle
    };
    constexpr Link kLinks[] = {
        {"yxyxyhxy", "userAgreementPage", 0}, {"ysbhzy", "privacyPage", -160}, {"etbhzy", "childrenPrivacyPage", 160}};
    const Size size = panel->getContentSize();
    for (const Link& link : kLinks) {
        const ButtonLook look{.picture = "img_ui/actor_info/cont11.png",
                              .caption = LL(link.textKey),
                              .text = {.size = kCaptionSize, .outline = Color4B::BLUE},
                              .press = Press::tint};
        // The lambda copies the page's pointer, because link and kLinks are gone by the time the
        // button is tapped. The literal it points to lives on.
        addButton(panel, link.textKey, look, {size.width / 2 + link.shift, size.height - 40},
                  [page = link.page] { openPage(page); });
    }
}

bool PrivacyAgreementLayer::onTouchBegan(Touch* touch, Event*) {
    // Where the touch begins is what counts: lifting the finger over the panel still closes, and a
    // touch begun on the panel doesn't. In the consent form this is never true, so the player has
    // to choose a button.
    isBegunOutside = isLink && !isTouched(panel, touch);
    return true;
}

void PrivacyAgreementLayer::onTouchEnded(Touch*, Event*) {
    if (std::exchange(isBegunOutside, false)) removeFromParent();
}

// --- consent --------------------------------------------------------------------

void PrivacyAgreementLayer::addTitle() {
    const char* const text = LL(funConst->GoogleChannel ? "hutmekysxytitle" : "plom2ysxytitle");
    const Size size = panel->getContentSize();
    addLabel(panel, text, {.size = kCaptionSize, .color = kTextColor, .outline = Color4B::BLACK, .anchor = kAtTop},
             {size.width / 2, size.height - 30});
}

void PrivacyAgreementLayer::addChoice() {
    const float middle = middleOf(panel).x;
    addButton(panel, "tongyi", {.picture = "img_ui/bag/sub_interface/btn_1.png", .caption = LL("tongyi")},
              {middle + 120, 35}, [this] { agree(); });
    addButton(panel, "jujue", {.picture = "img_ui/bag/sub_interface/btn_2.png", .caption = LL("jujue")},
              {middle - 120, 35}, [] { ChessExit(); });
}

void PrivacyAgreementLayer::agree() {
    // Saved before any login starts, whichever channel follows.
    history->loginInfo->saveAgreeLogin();
    AndroidChannelTool* channel = AndroidChannelTool::getInstance();
    if (funConst->HuaweiChannel || funConst->YijieChannel) {
        // The opener is held weakly. If it is gone, no channel login starts, but the layer closes
        // all the same.
        if (opener) channel->startGameLogin(opener);
    } else if (funConst->GoogleChannel) {
        if (opener) channel->startGoogleGameLogin(opener, 0);
    } else {
        ChessApplication::getInstance()->AddFunctionLayer(EnterLayer::create(opener));
    }
    // Comes last, since it may destroy this layer, and the opener above is one of its members.
    removeFromParent();
}
