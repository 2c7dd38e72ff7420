#include "screens/welfare/RealPhoneLayer.h"

#include "model/LoginInfo.h"
#include "screens/activity_hub/OneTimeReward.h"
#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kRow = 1;

const SignsInPanel<RealPhoneLayer> kPanel("RealPhoneLayer", {{kWelfareHub, ActivityType::phone, kNoRequest}});

bool isPlain(const std::string& text, size_t shortest, size_t longest) {
    return text.size() >= shortest && text.size() <= longest && text.find(' ') == std::string::npos;
}

} // namespace

bool RealPhoneLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/recharge/bg_4.png", {}, kAtBottomLeft);
    addLabel(ground, LL("renzhengphonehuodong"),
             {.size = 30, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTopLeft},
             {32, ground->getContentSize().height - 48});
    icons = uiAdd(ground, Node::create(), {});
    receivedMark = addPicture(ground, "img_ui/recharge/text_9.png", {440, 90});
    receivedMark->setName("getSp");
    receivedMark->setVisible(false);
    phoneBox = addPanelField(ground, "phone", LL("shoujihao"), {138, 108});
    codeBox = addPanelField(ground, "code", LL("yanzhengma"), {138, 52});
    const auto look = [](const char* caption) {
        return ButtonLook{.picture = "img_ui/recharge/btn_2.png",
                          .caption = LL(caption),
                          .text = {.size = 20, .spacing = 10},
                          .captionShift = {5, 0}};
    };
    getCode = addButton(ground, "redeemItem", look("huoqu"), {325, 108}, [this] { clickRedeemMenu(kSendCode); });
    submit = addButton(ground, "redeemItem1", look("renzheng"), {325, 52}, [this] { clickRedeemMenu(kConfirm); });
    submit->setEnabled(false); // until a code was sent
    secondsLeft = addLabel(ground, "", {.size = 20}, {325, 108});
    secondsLeft->setName("times");
    return true;
}

void RealPhoneLayer::refresh(ActiveElemData& shown, const HubState&) {
    entry = &shown;
    icons->removeAllChildren();
    constexpr float kStep = 76, kRight = 588;
    if (!shown.rows.empty()) addNamedGoods(icons, shown.rows.front().goods, {kRight - kStep, 250}, -kStep);
}

void RealPhoneLayer::clickRedeemMenu(Request request) {
    const std::string phone = phoneBox->getText(), code = codeBox->getText();
    const bool isFine = request == kSendCode ? isPlain(phone, 10, 12) : isPlain(code, 5, 7);
    if (!isFine) return toast(LL("errorcode"));
    phoneOfCode = phone;
    host->ask("requestSmsPhone", NetForm::ofPlayer()
                                     .add("type", static_cast<int>(request))
                                     .add("mobilePhoneNumber", phone)
                                     .add("smsCode", request == kConfirm ? code : "", kBodyOnly));
}

void RealPhoneLayer::answered(const std::string&, const Json::Value& result) {
    if (const int seconds = jsonCount(result, "ttl"); seconds > 0) waitForCode(seconds);
    if (jsonMember(result, "goods").empty()) return;
    takeTimesClaimed(*entry, {{kRow, 1}});
    history->loginInfo->setUserPhone(phoneOfCode);
    showReceived();
}

void RealPhoneLayer::waitForCode(int seconds) {
    const auto offerCode = [this](bool isOffered) {
        getCode->setEnabled(isOffered);
        getCode->setCaption(isOffered ? LL("huoqu") : "");
        secondsLeft->setVisible(!isOffered);
    };
    offerCode(false);
    submit->setEnabled(true);
    secondsLeft->removeAllChildren();
    Countdown::on(secondsLeft, [](int left) { return std::to_string(left); })->runFor(seconds, [offerCode] {
        offerCode(true);
    });
}

void RealPhoneLayer::showReceived() {
    for (Node* part : std::initializer_list<Node*>{getCode, submit, secondsLeft}) part->setVisible(false);
    receivedMark->setVisible(true);
}
