#include "script/Units.h"

#include "battle/flow/BattleControler.h"
#include "battle/view/BattleActor.h"
#include "model/BattleField.h"
#include "script/Forces.h"
#include "script/scenes/RedeScreen.h"

bool isPresent(const HistoryActor& general) { return general.hidden != 1 && general.stateBlock == 0; }

BattleActor* unitOnField(int actorId) {
    BattleActor* const unit = BattleControler::getBattleActor(actorId);
    return unit && isPresent(*unit->actor) ? unit : nullptr;
}

HistoryActor* ownGeneralAt(int index) {
    return index >= 0 && index < history->ownBattleCount ? history->ownBattleActors[index] : nullptr;
}

void setFacing(HistoryActor& general, int direction) {
    if (direction >= kFacingUp && direction <= kFacingLeft) general.facing = static_cast<short>(direction);
}

void putNear(HistoryActor& general, int x, int y) {
    putOnCell(general, x, y);
    history->FindNearestBlackPos(&general, general.cellX, general.cellY);
}

void takePictureOfJob(HistoryActor& general, int jobId) {
    constexpr int kFirstSpecialPicture = 400;
    if (general.getHistoryImageFight(false) < kFirstSpecialPicture)
        general.setHistoryImageFight(vxData->m_pJobImgIds[jobId]);
}

int walkOnMap(HistoryActor& general, int& x, int& y, int facing) {
    BattleActor* const unit = BattleControler::getBattleActor(general.actorId);
    const auto isThere = [&] { return x == general.cellX && y == general.cellY; };
    if (!unit || general.hidden == 1 || !isOnMap(x, y) || isThere()) return 0;
    auto freeX = static_cast<unsigned short>(x), freeY = static_cast<unsigned short>(y);
    history->FindNearestBlackPos(&general, freeX, freeY);
    x = freeX;
    y = freeY;
    if (isThere()) return 0;
    BattleActor::move_end_direction = facing;
    if (!BattleActor::chosenWay()) unit->GenerateDefaultMove(x, y);
    return unit->setState(BattleActor::kWalking, 0);
}

void walkInStory(RedeScreen& screen, HistoryActor& general, int x, int y, int facing) {
    general.aiTargetX = static_cast<short>(x);
    general.aiTargetY = static_cast<short>(y);
    const int right = x - general.cellX, down = y - general.cellY;
    if (std::abs(down) > std::abs(right))
        setFacing(general, down > 0 ? kFacingDown : kFacingUp);
    else
        setFacing(general, right > 0 ? kFacingRight : kFacingLeft);
    if (general.battleState == 0) general.battleState = 1; // the first step
    general.aiType = static_cast<short>(facing);           // where the scene keeps his last facing
    screen.walkers.push_back(&general);
    screen.storyState = RedeScreen::kWalking;
}
