/*
 * Builds the parts of the banner hidden, grouped by step, then reveals one group at each
 * half-second tick of updateSprite. When no group is left, the next tick closes the layer: three
 * steps appear after about 0.5, 1 and 1.5 seconds and the banner goes at 2. A touch replaces that
 * timer by a single closing one, and letting go shows what is still hidden.
 */
#include "battle/hud/SysBattleRoundStart.h"

#include "battle/records/BattleRepelTool.h"
#include "battle/view/BattleScreen.h"
#include "data/GameIds.h"
#include "ui/kit/Pictures.h"

namespace {

enum Step { kSide, kRound, kWeather };

constexpr float kStepSeconds = 0.5f;
constexpr int kHighestShownRound = 99;

// The round is told once, with the side that opens it.
bool tellsRound(const BattleScreen& screen, int side) {
    const int type = history->battleType;
    // In a city war replay the opening side comes from repelTool; elsewhere it is the own camp.
    if (type == kCityWarReplay) return side == screen.repelTool->getIsFirstRandom();
    return type != kAthleticsReplay && type != kRoomBattle && side == kOwnCamp;
}

float halfHeight(const Node* node) { return node->getContentSize().height / 2; }

std::string digitPicture(int digit) { return Fmt("new_ui/img_number/num2_%d.png", digit); }

} // namespace

bool SysBattleRoundStart::init(BattleScreen* battle, int side) {
    if (!YxLayer::init()) return false;
    screen = battle;
    const Vec2 centre(std::trunc(uiScreenCentre().x), uiScreenCentre().y);
    Sprite* title = addPart(kSide, "imgRelation",
                            side == kOwnCamp ? "new_ui/battle/warround_txt1.png" : "new_ui/battle/warround_txt2.png");
    title->setPosition(centre.x, std::trunc(centre.y + halfHeight(title)));
    if (tellsRound(*battle, side)) addRoundAndWeather(centre);
    schedule(&SysBattleRoundStart::updateSprite, kStepSeconds);
    return true;
}

void SysBattleRoundStart::addRoundAndWeather(Vec2 centre) {
    Sprite* word = addPart(kRound, "imgRound", "new_ui/battle/warround_txt3.png");
    const float line = std::trunc(centre.y - halfHeight(word));
    word->setPosition(centre.x, line);

    // Two digits at most: 120 is shown as 99. Round 37 puts the 3 at -42 and the 7 at -9 from the
    // centre; round 7 has one digit at -21.
    const int round = std::clamp(history->GetCurRound(), 0, kHighestShownRound);
    if (round >= 10) addPart(kRound, "imgNumSp1", digitPicture(round / 10))->setPosition(centre.x - 42, line);
    addPart(kRound, "imgNumSp", digitPicture(round % 10))->setPosition(centre.x - (round >= 10 ? 9 : 21), line);

    Sprite* weather = addPart(kWeather, "imgWeather", Fmt("new_ui/battle/weather%d.png", history->getCurAir()));
    weather->setPosition(centre.x, centre.y - 90 - halfHeight(weather));
}

Sprite* SysBattleRoundStart::addPart(size_t step, const char* name, const std::string& picture) {
    Sprite* part = addPicture(this, picture, {});
    part->setName(name);
    part->setVisible(false);
    // Parts must be added in ascending order of step: resize also shrinks, so a part for an
    // earlier step would drop the groups after it.
    steps.resize(step + 1);
    steps[step].push_back(part);
    return part;
}

void SysBattleRoundStart::revealNext() {
    for (Node* part : steps[nextStep++]) part->setVisible(true);
}

void SysBattleRoundStart::updateSprite(float seconds) {
    if (nextStep < steps.size())
        revealNext();
    else
        updateLayer(seconds);
}

void SysBattleRoundStart::updateLayer(float) {
    // The screen is held weakly and may be gone. removeFromParent may delete this layer, so it has
    // to come last.
    if (screen) screen->openLayer = nullptr;
    removeFromParent();
}

bool SysBattleRoundStart::onTouchBegan(Touch*, Event*) {
    PlayEffect(kClickSound);
    unschedule(&SysBattleRoundStart::updateSprite);
    // Further touches do not push the closing back.
    if (!std::exchange(touched, true)) scheduleOnce(&SysBattleRoundStart::updateLayer, kStepSeconds);
    return true;
}

void SysBattleRoundStart::onTouchEnded(Touch*, Event*) {
    while (nextStep < steps.size()) revealNext();
}
