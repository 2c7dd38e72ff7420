#include "screens/welfare/SignLayer.h"

#include "screens/welfare/CompleteSign.h"
#include "screens/welfare/SignDay.h"
#include "ui/kit/Kit.h"

bool SignLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    signIns = readSignIn(result);
    addChild(LayerColor::create({0, 0, 0, 200}));
    Sprite* panel = addPicture(this, "img_ui/sign/bg1.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, "img_ui/sign/bg_light1.png", middleOf(panel));
    Sprite* bar = addPicture(panel, "img_ui/sign/bg2.png", {size.width / 2, size.height - 5}, kAtTop);
    addPicture(bar, "img_ui/activity/shadow_border5.png", middleOf(bar) + Vec2(0, 1));
    addButton(bar, "close", {.picture = "img_ui/sign/btn1.png", .sound = kSilent},
              {bar->getContentSize().width - 30, middleOf(bar).y}, [this] { callbackClose(); });
    addDays(panel);
    addPicture(panel, "img_ui/sign/text1.png", {size.width / 2, size.height});
    return true;
}

// A week in each line. After 28 days the marks begin anew with the next one.
void SignLayer::addDays(Node* panel) const {
    constexpr int kWeekDays = 7, kCalendarDays = 28, kAcross = 126, kDown = 96;
    const int marked = signIns.num < 1 ? 0 : (signIns.num - 1) % kCalendarDays + 1;
    for (int day = 0; day < std::ssize(signIns.calendar); ++day) {
        const Vec2 place(static_cast<float>(day % kWeekDays * kAcross + 7),
                         panel->getContentSize().height - static_cast<float>(82 + (day / kWeekDays + 1) * kDown));
        uiAdd(panel,
              SignDay::create(
                  {.ground = "img_ui/sign/bg3.png", .signedMark = "img_ui/sign/sign1.png", .countsOnRight = true}),
              place)
            ->show(day + 1, signIns.calendar[day], day < marked);
    }
}

void SignLayer::onEnter() {
    YxLayer::onEnter();
    const std::vector<ActiveGoods> today = std::exchange(signIns.today, {});
    if (!today.empty()) openScreen(CompleteSign::create(today.front().goodID, today.front().count));
}

void SignLayer::callbackClose() {
    PlayEffect(kCloseSound);
    removeFromParent();
}
