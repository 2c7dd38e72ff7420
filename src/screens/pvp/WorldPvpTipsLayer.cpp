/*
 * Shows a dialog that counts down to the start of the war and offers to go there or to cancel.
 * init keeps its own copy of the result and loads the clock from it; initShow builds the dialog
 * from the clock, and goToWar hands the result on to the main screen.
 */
#include "screens/pvp/WorldPvpTipsLayer.h"

#include "screens/pvp/WorldPvpMainLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

bool WorldPvpTipsLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    season = result;
    clock.load(season);
    initShow();
    return true;
}

void WorldPvpTipsLayer::initShow() {
    addChild(LayerColor::create(Color4B(0, 0, 0, 155)));
    Sprite* panel = addPicture(this, "img_ui/city_battle/pannel_1.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, "img_ui/city_battle/text_1.png", {325, size.height - 37});
    addLabel(panel, LL("jinji"), {.size = 16, .anchor = kAtTopLeft, .width = 310}, {192, size.height - 84});
    Label* timeLeft = addLabel(panel, "", {.size = 14, .color = {240, 240, 240}, .anchor = kAtTopRight},
                               {size.width - 15, size.height - 60});
    Countdown::on(timeLeft, [](int left) {
        return longHoursText("bskaishishijian", left);
    })->runFor(clock.untilStart());

    const auto look = [](const char* picture, const char* caption) {
        return ButtonLook{.picture = picture,
                          .caption = LL(caption),
                          .text = {.spacing = 10},
                          .captionShift = {5, 0},
                          .anchor = kAtTopLeft};
    };
    addButton(panel, "close", look("img_ui/city_battle/btn_1.png", "quxiao"), {197, size.height - 181},
              [this] { removeFromParent(); });
    addButton(panel, "confirm", look("img_ui/city_battle/btn_2.png", "queding"), {367, size.height - 181},
              [this] { goToWar(); });
}

void WorldPvpTipsLayer::goToWar() {
    // Once the start has passed, confirming just shows a message, and the dialog stays open.
    if (clock.untilStart() <= 0) return toast(LL("bschaoshi"));
    // The stored times have aged while the dialog was open, so the time left now replaces them:
    // opened with 300 seconds to go and confirmed 100 seconds later, it passes on 200.
    season["startTime"] = clock.untilStart();
    season["endTime"] = clock.untilEnd();
    WorldPvpMainLayer* war = WorldPvpMainLayer::create(season);
    war->setGoFormation();
    openScreen(war);
    removeFromParent();
}
