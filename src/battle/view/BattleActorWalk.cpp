// The ways that all units share, and the walk along the chosen one.
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "data/GameIds.h"
#include "model/BattleField.h"

namespace {

// Speeds and frame counts reckon with cells of this size.
constexpr int kWalkedCell = 48;
constexpr int kFullSpeed = 24;
constexpr int kSwiftMoveType = 2;

constexpr DPoint kSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}}; // by facing

const std::map<int, int> kStepSoundOfTerrain = {{Terrain::grass, 27},    {Terrain::woods, 27}, {Terrain::snow, 26},
                                                {Terrain::shallows, 28}, {Terrain::swamp, 28}, {Terrain::river, 29}};
const std::map<int, std::vector<int>> kStepSoundsOfJob = {{0, {}}, {2, {24}}, {3, {25}}, {4, {45, 23}}};
constexpr int kPlainStepSound = 23;

int framesPerCell() { return std::max(kWalkedCell / BattleActor::PIXEL_PER_FRAME, 1); }

short facingTowards(const HistoryActor& general, const DPoint& cell) {
    if (cell.x != general.cellX) return cell.x < general.cellX ? kFacingLeft : kFacingRight;
    return cell.y < general.cellY ? kFacingUp : kFacingDown;
}

} // namespace

void BattleActor::clearMoveList() {
    setMoveList(nullptr);
    move_index = 0;
}

void BattleActor::setMoveList(DList<MovePath>* ways) {
    if (ways != moveList) delete std::exchange(moveList, ways);
}

MovePath* BattleActor::chosenWay() {
    return moveList && move_index >= 0 && move_index < moveList->size() ? moveList->elementAt(move_index) : nullptr;
}

void BattleActor::GenerateDefaultMove(int x, int y) {
    clearMoveList();
    actor->GenerateDefaultMove(actor->cellX, actor->cellY, x, y, 0);
}

int BattleActor::startWalk() {
    move_x = move_y = move_step = 0;
    const int slowness = std::max<int>(history->settingFlags[kWalkSetting], 0);
    const OccupationAttr* job = vxData->m_mOccupationAttr[actor->getJobId()];
    const bool isHalved = slowness != 0 && !(job && job->move == kSwiftMoveType);
    PIXEL_PER_FRAME = std::max(kFullSpeed / (slowness + 1) / (isHalved ? 2 : 1), 1);
    const MovePath* way = chosenWay();
    return way ? framesPerCell() * way->path.size() + 1 : 0;
}

void BattleActor::walk() {
    if ((frameCount - 1) % framesPerCell() == 0) enterNextCell();
    if (actor->battleState != kWalking) return;
    const DPoint step = kSteps[actor->facing & 3];
    move_x += step.x * PIXEL_PER_FRAME;
    move_y += step.y * PIXEL_PER_FRAME;
    if (frameCount % (2 * framesPerCell()) == 1) playFootstep();
}

void BattleActor::enterNextCell() {
    const MovePath* way = chosenWay();
    if (!way || move_step > way->path.size()) return endWalk();
    const DList<DPoint>& cells = way->path;
    if (move_step > 0) {
        const DPoint* reached = cells.elementAt(move_step - 1);
        actor->cellX = static_cast<unsigned short>(reached->x);
        actor->cellY = static_cast<unsigned short>(reached->y);
        history->CheckPosActor(actor);
    }
    move_x = move_y = 0;
    if (move_step == cells.size()) return endWalk();

    const DPoint next = *cells.elementAt(move_step);
    if (history->walkStop == 1 && generalOnCell(next.x, next.y, Side::enemy)) {
        move_step = cells.size();
        actor->handleActionFinished();
        return endWalk();
    }
    actor->facing = facingTowards(*actor, next);
    ++move_step;
}

void BattleActor::endWalk() {
    setState(kStanding);
    if (move_end_direction >= 0) actor->facing = static_cast<short>(std::exchange(move_end_direction, -1));
    if (is_default_move) clearMoveList();
    if (actor->skillArmature) ChessApplication::getInstance()->GetActionLayer()->stopSkillAction(actor);
    BattleScreen::refreshOwnSide();
    if (BattleScreen* screen = BattleScreen::current()) screen->infoLayer->updataActorShow(actor);
}

void BattleActor::playFootstep() const {
    const auto ofGround = kStepSoundOfTerrain.find(groundUnder(*actor));
    if (ofGround != kStepSoundOfTerrain.end()) return playSound(ofGround->second);
    playStepOfJob(*actor);
}

void BattleActor::playStepOfJob(HistoryActor& general) {
    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    const auto ofJob = kStepSoundsOfJob.find(job ? job->music : 0);
    if (ofJob == kStepSoundsOfJob.end()) return playSound(kPlainStepSound);
    for (const int sound : ofJob->second) playSound(sound);
}

DPoint BattleActor::walkOffset() { return {move_x * kCellPixels / kWalkedCell, move_y * kCellPixels / kWalkedCell}; }

bool BattleActor::isInFirstHalfOfCell() const {
    return (frameCount - 1) % framesPerCell() < kWalkedCell / 2 / PIXEL_PER_FRAME;
}
