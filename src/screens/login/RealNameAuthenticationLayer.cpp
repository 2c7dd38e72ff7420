/*
 * Asks for the player's name and identity card number and has the server check them against his
 * account. init() builds the panel and puts the two entry boxes into boxes, from which everything
 * later reads. clickConfirm() looks for plain mistakes, SendRegister() sends the entries along
 * with the last login, and onChecked() acts on the answer. Success tells the opener and closes the
 * dialog, while a refusal shows a message and leaves it open for another try.
 */
#include "screens/login/RealNameAuthenticationLayer.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kTag = "GetVerification";
constexpr int kDialogZ = 999;
constexpr float kBoxTop = 119; // below the panel's upper edge
enum Answer { kRefused = -1, kVerified = 1 };

// What the server grants for it, item and count.
constexpr std::pair<int, int> kRewards[] = {{5003, 100}, {5168, 1}, {5002, 50000}, {5257, 5}};

Sprite* picture(const char* name) { return uiPicture(std::string("img_ui/RealNameAuthentication/") + name); }

} // namespace

bool RealNameAuthenticationLayer::init(EventDelegate* delegate) {
    if (!Layer::init()) return false;
    opener = delegate;
    const Vec2 origin = Director::getInstance()->getVisibleOrigin();
    const Size screen = Director::getInstance()->getVisibleSize();
    Sprite* panel = uiAdd(this, picture("bg.png"), {(origin.x + screen.width) / 2, (origin.y + screen.height) / 2});
    const Size size = panel->getContentSize();
    uiAdd(panel, picture("title1.png"), {size.width / 2, size.height - 25});
    addReasons(panel);
    Sprite* rewards = addBox(panel, 11, "title3.png");
    addRewards(rewards);
    // Puts the second box 7 to the right of the first, which starts at 11. If that is 300 wide, it
    // ends at 311 and this one starts at 318.
    Sprite* entries = addBox(panel, rewards->getContentSize().width + 18, "title2.png");
    addEntry(entries, kName, LL("zhenshixingming"), 62, 52);
    addEntry(entries, kCardNumber, LL("shenfenzhenghao"), 18, 10);
    addConfirm(panel);
    // Whoever has no card at hand can play on, and prove himself later.
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .sound = kCloseSound},
              {size.width - 25, size.height - 25}, [this] { clickBack(nullptr); });
    return true;
}

void RealNameAuthenticationLayer::addReasons(Sprite* panel) {
    addLabel(panel, LL("nindeyouxizhanghaoweishimingrenzheng"),
             {.size = 16, .color = {251, 255, 248}, .anchor = kAtBottomLeft, .width = 515}, {20, 280});
    addLabel(panel, LL("nindejinxianyushimingrenzhenbg"),
             {.size = 16, .color = {210, 152, 84}, .anchor = kAtBottomLeft, .width = 495}, {20, 70});
}

Sprite* RealNameAuthenticationLayer::addBox(Sprite* panel, float x, const char* title) {
    const Vec2 origin = Director::getInstance()->getVisibleOrigin();
    // Anchored at its top left, so both boxes align at their upper edges whatever their heights.
    Sprite* box = uiAdd(panel, picture("box.png"), {x, panel->getContentSize().height - kBoxTop}, kAtTopLeft);
    const Size size = box->getContentSize();
    uiAdd(box, picture(title), Vec2(size.width / 2, size.height - 25) + origin);
    return box;
}

void RealNameAuthenticationLayer::addRewards(Sprite* box) {
    // The four frames start at 12, 77, 142 and 207. They only show the rewards; nothing is
    // credited here.
    float x = 12;
    for (const auto& [goodsId, count] : kRewards) {
        Sprite* frame =
            addPicture(box, "img_ui/bg_frame/eq_frame48w.png", {x, box->getContentSize().height / 2 - 10}, kAtLeft);
        const Size size = frame->getContentSize();
        const std::string icon = itemPicture(goodsId);
        uiAdd(frame, ITools::getInstance()->getSpriteWithPath(icon), {size.width / 2, size.height / 2})->setScale(0.8f);
        addLabel(frame, std::to_string(count), {.size = 11, .outline = Color4B::BLACK}, {size.width / 2, 45});
        x += 65;
    }
}

void RealNameAuthenticationLayer::addEntry(Sprite* box, Box which, const char* caption, float captionY, float boxY) {
    const Vec2 origin = Director::getInstance()->getVisibleOrigin();
    addLabel(box, caption, {.size = 16, .anchor = kAtBottomLeft}, {10, captionY});
    // The name may have 15 characters in large type, the card number 20 in smaller type.
    const TextBoxLook look{.picture = "img_ui/RealNameAuthentication/frame_1.png",
                           .longest = which == kName ? 15 : 20,
                           .fontSize = which == kName ? 22.0f : 14.0f,
                           .anchor = kAtBottomLeft};
    // Stored by its kind, not by position. clickConfirm() and SendRegister() use both entries
    // without testing for null, so init() has to add both.
    boxes[which] = addTextBox(box, which == kName ? "name" : "identity", look, origin + Vec2(90, boxY));
    boxes[which]->setLocalZOrder(1);
}

void RealNameAuthenticationLayer::addConfirm(Sprite* panel) {
    const ButtonLook look{
        .picture = kRedButton, .caption = LL("queding"), .text = {.size = 24}, .pressedScale = 0.98f, .sound = kSilent};
    addButton(panel, "confirm", look, {middleOf(panel).x, 44}, [this] { clickConfirm(); })->setLocalZOrder(1);
}

// --- proving it -----------------------------------------------------------------

bool RealNameAuthenticationLayer::checkDataUsable(const std::string& cardNumber) {
    // Looks only at the characters, not at the length or whether the number exists; that is for
    // the server. "12x" passes, while an empty text or "12 3" doesn't.
    return !cardNumber.empty() && cardNumber.find_first_not_of("0123456789*xX") == std::string::npos;
}

void RealNameAuthenticationLayer::clickReset(Ref*) {
    for (const auto& [which, box] : boxes) {
        box->setText("");
        box->setPlaceHolder(LL(""));
    }
}

void RealNameAuthenticationLayer::clickConfirm() {
    const std::string& name = boxes[kName]->getText();
    const char* fault = nullptr;
    // Only the first fault is told, and the name comes before the number: with both boxes empty
    // the player hears of the name. A space is refused anywhere in the name, even at its end.
    if (name.empty())
        fault = LL("mingchengbnk");
    else if (name.find(' ') != std::string::npos)
        fault = LL("feifazifu");
    else if (!checkDataUsable(boxes[kCardNumber]->getText()))
        fault = LL("errorcode");
    if (fault)
        toast(fault);
    else
        SendRegister();
}

// The account is proved by its password, which may not be read on the way.
void RealNameAuthenticationLayer::SendRegister() {
    // Asked before the password is read or encoded. Base64 hides nothing, it merely changes the
    // alphabet, so the connection itself has to protect what is sent.
    if (!ITools::getInstance()->isSafeForPasswords(0)) return toast(LL("lianjiebuanquan"));
    // There may be no last login; account and password are then encoded from empty texts.
    const LoginElem* last = history->loginInfo->getLoginElem(LoginInfo::lastLogin);
    const std::string user = base64Encode(last ? last->getCurUserName() : "");
    // The same encoded account goes out under two names, "account" and "username".
    const NetForm form = NetForm()
                             .add("name", base64Encode(boxes[kName]->getText()))
                             .add("cardno", base64Encode(boxes[kCardNumber]->getText()))
                             .add("account", user)
                             .add("gamePackage", funConst->PackageName.getChar())
                             .add("username", user)
                             .add("password", base64Encode(last ? last->getCurPassword() : ""));
    ITools::getInstance()->call("checkCardID", form, this, [this](const Json::Value& result) { onChecked(result); },
                                {.tag = kTag});
}

void RealNameAuthenticationLayer::onChecked(const Json::Value& result) {
    const Json::Value& code = jsonMember(result, "code");
    // A missing code, or one that isn't a whole number, becomes 0, which is neither answer.
    const int answer = code.isInt() ? code.asInt() : 0;
    // Set on every reply, so anything but 1 also clears an earlier verification.
    history->loginInfo->setVerification(answer == kVerified);
    if (answer == kRefused) return showRefusal(result);
    // With any other code the dialog stays open and shows no message.
    if (answer != kVerified) return;
    // The opener is told while this dialog still exists. After the removal below, the member that
    // holds it may be gone.
    if (EventDelegate* waiting = opener) waiting->connectingCallBack(1);
    removeFromParent();
}

void RealNameAuthenticationLayer::showRefusal(const Json::Value& result) {
    DJPopLayer* dialog = DJPopLayer::create();
    // The server's own message is preferred; a general text stands in when it sent none.
    dialog->setTitle(jsonMember(result, "msg").isNull() ? LL("weizhicuowu") : jsonText(result, "msg"));
    // The high order keeps the message above this dialog, which remains open beneath it.
    ChessApplication::getInstance()->AddFunctionLayer(dialog, kDialogZ);
}
