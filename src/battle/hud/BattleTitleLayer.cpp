/*
 * Fills a black screen once, when the layer is initialised: a room battle shows the generals of
 * both sides around a "vs" picture, any other battle the stage's title and one tip from the table.
 * Everything is read from the history and the loaded tables at that moment, so later changes to
 * them do not show. The title comes from a static method, which can be asked without a layer.
 */
#include "battle/hud/BattleTitleLayer.h"

#include "data/GameIds.h"
#include "engine/ShowDice.h"
#include "ui/kit/Labels.h"

namespace {

constexpr float kFaceStep = 92;

// From the first place on, a step apart.
void addTeam(Node* background, const char* side, const char* frame, Vec2 place, float step) {
    for (const auto& [index, heroId] : jsonIds(jsonMember(jsonMember(history->netBattleData, side), "pos"))) {
        Sprite* seat = addPicture(background, frame, place);
        // The step is taken before the general is looked up, so one without record or picture
        // leaves an empty seat and the others keep their places.
        place.x += step;
        const auto general = history->actorMap.find(heroId - 1);
        if (general == history->actorMap.end()) continue;
        Sprite* face = ITools::getInstance()->getSpriteWithPath(general->second->getBigFacePath());
        if (!face) continue;
        // Cuts a square of 120 out of the big picture; at a scale of 0.6 it is 72 wide.
        face->setTextureRect(Rect(82, 30, 120, 120));
        addCentred(seat, face)->setScale(0.6f);
    }
}

void addVersus(Node* background) {
    const Vec2 middle = middleOf(background);
    // Half the screen's whole width less 63: a centre at 568.3 gives 568 and then 505. Red starts
    // there on the left and runs right; blue starts on the right and runs left with a negative
    // step.
    const float outermost = std::trunc(2 * uiScreenCentre().x) / 2 - 63;
    addTeam(background, "fighterF", "new_ui/bg/red.png", middle + Vec2(-outermost, 96), kFaceStep);
    addTeam(background, "stepF", "new_ui/bg/blue.png", middle + Vec2(outermost, -96), -kFaceStep);
    addPicture(background, "new_ui/bg/vs.png", middle);
}

void addTitleAndTip(Node* background) {
    const Vec2 middle = middleOf(background);
    addLabel(background, BattleTitleLayer::stageTitle(), {.size = 50, .anchor = kAtBottom}, middle + Vec2(0, 50));
    const std::vector<std::string>& tips = vxData->m_ppTips;
    // The roll below needs at least one tip to choose from.
    if (tips.empty()) return;
    addLabel(background, tips[static_cast<size_t>(showRoll(static_cast<int>(tips.size())))],
             {.size = 22, .outline = Color4B::BLACK, .anchor = kAtBottom}, middle - Vec2(0, 179));
}

} // namespace

std::string BattleTitleLayer::stageTitle() {
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    const int type = history->battleType;
    if (!war) return {};
    // The chapter challenge's tables have no titles.
    if (type == kBossBattle || type == kLastChapterBattle || war->war_name.empty()) return war->name;
    // A stage whose war_name is empty has already returned its plain name above, so the floor is
    // added to a real title only.
    if (type == kTrialTowerBattle) return Fmt("%s%s%d%s", war->war_name, LL("di"), history->towerFloor, LL("ceng"));
    return war->war_name;
}

bool BattleTitleLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(Color4B::BLACK));
    const Vec2 centre = uiScreenCentre();
    Sprite* background = addPicture(this, "new_ui/bg/bg1.jpg", {std::trunc(centre.x), std::trunc(centre.y)});
    if (history->battleType == kRoomBattle)
        addVersus(background);
    else
        addTitleAndTip(background);
    return true;
}
