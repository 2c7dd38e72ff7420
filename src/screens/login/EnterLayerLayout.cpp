// How the login of the game's own accounts is put together.
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/ChangePassLayer.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/UserNameTableView.h"
#include "ui/kit/BackGroundBlur.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kListZ = 1;
constexpr Color4B kHintColor{97, 121, 146, 255};
constexpr float kAccountTop = 145, kPasswordTop = 230; // below the panel's upper edge

std::string pathOf(const char* name) { return Fmt("img_ui/login/%s.png", name); }

// The ground and the caption are two pictures, one laid on the other. A button whose handler plays
// the click itself has to pass kSilent, or the click would sound twice.
ButtonLook captioned(const char* ground, const char* caption, Press press, int sound = kClickSound) {
    return {.picture = pathOf(ground), .captionPicture = pathOf(caption), .press = press, .sound = sound};
}

ButtonLook quiet(const char* name) { return {.picture = pathOf(name), .press = Press::none, .sound = kSilent}; }

} // namespace

// The order matters. The panel comes first because the rest is laid on it, the fields before the
// buttons because the pull-down button is placed by the width of the account's box, and
// showRegistration() after the buttons and the divider because it uses them all.
void EnterLayer::initControl() {
    addPaintedBackground(this);
    panel = addPicture(this, pathOf("bg1"), uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, pathOf("text3"), {size.width / 2, size.height - 45});
    divider = addPicture(panel, pathOf("line1"), {size.width / 2, 140});
    addFields();
    addButtons();
    addLinks();
    addSavedAccounts();
    showRegistration(false);
    if (const LoginElem* last = history->loginInfo->getLoginElem(LoginInfo::lastLogin)) {
        fillIn(last->getCurUserName(), last->getCurPassword());
        // This has to follow showRegistration(), which hides the button. Without a last login
        // there is nothing to pull down and it stays hidden.
        pullDownButton->setVisible(true);
    }
}

void EnterLayer::addFields() {
    const Size size = panel->getContentSize();
    // Heights count upwards from the panel's lower edge, so a distance from the top is taken off
    // the height: in a panel 400 high, 145 becomes 255.
    addPicture(panel, pathOf("icon1"), {90, size.height - kAccountTop});
    addPicture(panel, pathOf("icon2"), {90, size.height - kPasswordTop});
    // This helper is used only inside the method, so it may refer to the local size. The handlers
    // passed to it run much later and capture nothing but the layer.
    const auto add = [&](Box box, float top, const char* hint, std::function<void()> onReturn) {
        const TextBoxLook look{.picture = "img_ui/login/bg3.png",
                               .longest = 16,
                               .hintSize = 14,
                               .hintColor = kHintColor,
                               .isPassword = box == kPassword};
        addBox(panel, box, hint, look, {size.width / 2 + 20, size.height - top}, std::move(onReturn));
    };
    // Return in the account's box moves on to the password, and return there sends the form.
    add(kAccount, kAccountTop, "inputuser", [this] { editBoxes[kPassword]->openKeyboard(); });
    add(kPassword, kPasswordTop, "inputpassword",
        [this] { callBackRequest(confirmButton->isVisible() ? kRegister : kLogIn); });
}

void EnterLayer::addButtons() {
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;
    // These two click in their handlers.
    registerButton = addButton(panel, "register", captioned("btn_9_1", "text10_3", Press::tint, kSilent), {middle, 84},
                               [this] { callBackRegister(); });
    guestButton = addButton(panel, "guest", captioned("btn_9_3", "text10_2", Press::tint, kSilent), {middle - 108, 84},
                            [this] { callBackGuest(nullptr); });
    loginButton = addButton(panel, "login", captioned("btn_9_2", "text10_1", Press::tint), {middle, 150},
                            [this] { callBackRequest(kLogIn); });
    // It stands almost where the register button is. That works because showRegistration() shows
    // one of them and hides the other.
    confirmButton = addButton(panel, "confirm", captioned("btn2", "text6", Press::shrink), {middle, 77},
                              [this] { callBackRequest(kRegister); });
    // Going back only changes the state of the panel; it doesn't close the layer.
    backButton = addButton(panel, "back", quiet("btn4"), {60, size.height - 40}, [this] { callBackScene(); });
    // Half the box's width to the right of the panel's middle: with a panel 500 wide and a box 300
    // wide this is 250 + 150 = 400.
    const float boxEnd = middle + editBoxes[kAccount]->getContentSize().width / 2;
    pullDownButton =
        addButton(panel, "pullDown", quiet("btn5"), {boxEnd, size.height - kAccountTop}, [this] { updateMenu(); });
}

void EnterLayer::addLinks() {
    // There is no picture in this look, so the caption alone is the button.
    const ButtonLook link{.caption = LL("wjmm"),
                          .text = {.size = 15},
                          .press = Press::tint,
                          .tint = Color3B::BLUE,
                          .anchor = kAtBottomRight};
    // It is made without a position, because its width depends on the caption and is known only
    // afterwards. This layer is the opener of the new screen, so the changed password comes back
    // through updateRTDate().
    PictureButton* forgot = addButton(panel, "forgot", link, {}, [this] { openScreen(ChangePassLayer::create(this)); });
    // The anchor is the lower right corner. In a panel 500 wide, a link 60 wide ends at 500 - 60 +
    // 10 = 450.
    forgot->setPosition(panel->getContentSize().width - forgot->getContentSize().width + 10, 37);
    // The tick starts as it was saved. The pointer is kept because the login, the guest login and
    // the registration all ask it before they go on.
    panel->addChild(agreement = AgreementTick::create({44, 33}, history->loginInfo->loadMiAgreeLogin()));
}

void EnterLayer::addSavedAccounts() {
    savedAccounts = UserNameTableView::create(this);
    savedAccounts->setName("savedAccounts");
    // The list waits hidden until updateMenu() shows it.
    savedAccounts->setVisible(false);
    // The higher order draws it over neighbours that were added with the default order of 0.
    panel->addChild(savedAccounts, kListZ);
}
