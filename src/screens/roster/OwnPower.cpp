/*
 * Shows a team's combat power as a number that counts towards each new total, with an arrow for
 * the direction. updateOwnActorCE adds up the total and starts a timer that calls roll; power
 * stays at the figure the count began from until the last step replaces it.
 */
#include "screens/roster/OwnPower.h"

#include "model/CombatPower.h"
#include "screens/roster/RosterEntries.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kRollKey = "updateCE";
constexpr int kRollSteps = 20;
constexpr float kRollInterval = 0.075f, kArrowX = 159;

} // namespace

OwnPower* OwnPower::addTo(Node* ground, float y, int power) {
    return uiAdd(ground, createRef<OwnPower>(power), {0, y}, kAtBottomLeft);
}

bool OwnPower::init(int shownPower) {
    if (!Sprite::init()) return false;
    power = shownPower;
    uiSetPicture(this, "img_ui/city_battle/frame_9.png");
    number = Label::createWithBMFont(getRespath("img_ui/num/num_zhanlibig.fnt", 0, 1), std::to_string(power));
    uiAdd(this, number, {149, 10}, kAtBottomLeft)->setName("ownCENum");
    arrow = uiAdd(this, arrowFile.play("ani_up"), {number->getContentSize().width + kArrowX, 10}, kAtLeft);
    arrow->setName("CEArrow");
    arrow->setVisible(false);
    setVisible(false);
    return true;
}

void OwnPower::updateOwnActorCE(const std::map<int, int>& team) {
    int target = 0;
    for (const auto& [place, heroId] : team)
        if (const HistoryActor* general = rosterGeneral(heroId)) target += shownCombatPower(*general);
    arrow->setVisible(target != power);
    if (target != power) arrow->getAnimation()->play(target > power ? "ani_up" : "ani_down");
    step = 0;
    // The old timer has to go first: in cocos2d-x, scheduling a key that still runs keeps its old
    // callback, and with it the old target.
    unschedule(kRollKey);
    schedule(
        kRollKey, [this, target](float) { roll(target); }, kRollInterval);
}

void OwnPower::roll(int target) {
    const double share = static_cast<double>(++step) / kRollSteps;
    // From 1000 to 1500 this reads 1025 at step 1, 1250 at step 10 and 1500 at step 20.
    number->setString(std::to_string(static_cast<int>(std::lerp(power, target, share))));
    arrow->setPosition({number->getContentSize().width / 2 + kArrowX, 15});
    if (step < kRollSteps) return;
    power = target;
    arrow->setVisible(false);
    unschedule(kRollKey);
}
