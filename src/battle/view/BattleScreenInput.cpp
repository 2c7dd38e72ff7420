// From the player's finger to the controller's commands.
#include "battle/ai/Aiming.h"
#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/GoodAndSkillPicker.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/LandInfoSprite.h"
#include "battle/view/MapView.h"
#include "core/Chess.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/GuideDataModel.h"
#include "model/MapScroll.h"
#include "net/PVPDataManager.h"
#include "ui/kit/Prompts.h"

namespace {

using enum BattleControler::State;
using enum BattlefieldInfoLayer::Phase;

constexpr int kTriggerScene = 1;

bool mayAttack(const HistoryActor& general) { return !general.moveAgainPhase && !general.isHadSpecial(kBarsAttacks); }

// The key of the text that says to the leader of that camp why the general cannot be sent anywhere now;
// null when he can.
const char* whyHeStays(const HistoryActor& general, int ledCamp) {
    if (general.camp != ledCamp) {
        if (general.camp == history->turnSide) return nullptr;
        return general.camp == kFriendCamp ? "zheshiyoujunbudui" : "zheshidijunbudui";
    }
    if (general.action_finished()) return "xingdongyijingjiesu";
    if (general.isHadSpecial(kConfused)) return "hunluan";
    return general.isHadSpecial(kAsleep) ? "hunmi" : nullptr;
}

int dragged(int scroll, int cells, int view, int coveredFirst, int coveredLast) {
    return std::min(std::max(scroll, -coveredFirst), cells * kCellPixels - view - 1 + coveredLast);
}

} // namespace

// One tap on a cell of the map, and what it means in the controller's present state.
class BattleScreen::Tap {
public:
    explicit Tap(BattleScreen& screen) : screen(screen), controler(screen.controler) {}

    void carryOut() {
        if (history->battleType == kRoomBattle) return sendToRoom();
        // The computer may walk into the fog; its taps have to pass, or the battle would stand still.
        if (history->fogGrid[cell.y][cell.x] && history->turnSide == ledCamp && !screen.ownTap) return showLand();
        if (controler.state == kFreeCommand) return tapped ? select() : showLand();
        if (!general) return;
        switch (controler.state) {
        case kShowingWay: return isAnother() ? showOthersWay() : go();
        case kChoosingWay: return isAnother() ? strikeOrSelect() : go();
        case kChoosingTarget: return chooseTarget();
        case kShowingTarget: return confirm();
        case kDispatching: return dispatch();
        case kMenuOnly: return refuse(isInAttackArea() ? "jinzhigongji" : nullptr);
        default: return;
        }
    }

private:
    bool isAnother() const { return tapped && tapped != general; }

    // In the move list, -1 when no way ends on the cell.
    int wayIndex() const {
        const DList<MovePath>* ways = BattleActor::moveList;
        for (int i = 0; ways && i < ways->size(); ++i)
            if (ways->elementAt(i)->x == cell.x && ways->elementAt(i)->y == cell.y) return i;
        return -1;
    }

    bool isInRange(int range) const {
        return vxData->m_aAtkRange[range].count > 0 &&
               rangeHolds(range, cell.x - general->cellX, cell.y - general->cellY);
    }

    bool isInAttackArea() const {
        for (const auto& [index, offset] : general->getAttackAreaPoint())
            if (general->cellX + offset.first == cell.x && general->cellY + offset.second == cell.y) return true;
        return false;
    }

    void tell(const char* key) const {
        if (key) screen.updateNotice(LL(key));
    }

    // Takes the last step back and says why.
    void refuse(const char* key) const {
        screen.RpointerPressed(0, viewRect().height - 1);
        tell(key);
    }

    void showLand() const {
        if (!screen.landInfoAllowed) return;
        screen.landInfoPending = true;
        if (!isCellOnScreen(cell.x, cell.y)) history->CheckPos(cell.x, cell.y);
    }

    // The room's server referees: the tap counts when it comes back.
    void sendToRoom() const {
        if (!tapped) showLand();
        if (!screen.leadsTurn()) return;
        screen.setCannotClick();
        NetData click;
        click.mainText = Fmt("%d_%d", cell.x, cell.y);
        PVPDataManager::getInstance()->sendMessage(PVPDataManager::kBattleClick, &click);
    }

    // --- picking a general and his way ------------------------------------

    void showWay() const {
        history->curActor = tapped;
        controler.ShowMoveRegion();
        if (!BattleControler::auto_run) PlayEffect(kClickSound);
    }

    void select() const {
        showWay();
        // His card is about to cover the lowest cells, and whom he could strike there.
        if (tapped->camp == kOwnCamp && !BattleControler::auto_run) history->CheckPosActor(tapped);
        controler.setActorLastXAndY(tapped->cellX, tapped->cellY, tapped->facing);
        screen.setBattleShow(kUnitFocus);
        screen.infoLayer->updataActorShow(tapped);
    }

    void showOthersWay() const {
        controler.CancelMoveRegion();
        showWay();
    }

    void go() const {
        if (general->camp > kEnemyCamp) return;
        const int way = wayIndex();
        if (const char* reason = whyHeStays(*general, ledCamp)) return refuse(way >= 0 ? reason : nullptr);
        if (general->camp != ledCamp) {
            if (controler.ai.mostGain) controler.MoveActor(controler.ai.mostGain->pointIndex);
            return;
        }
        if (way < 0) return refuse(nullptr);
        if (way == 0 && controler.state == kChoosingWay && history->turnSide == ledCamp)
            return screen.leaveWayChoice(nullptr);
        controler.MoveActor(way);
        PlayEffect(kClickSound);
    }

    void strikeOrSelect() const {
        ActionGain* blow = controler.getActionGain(cell.x, cell.y);
        const bool mayStrike = general->camp == ledCamp && !whyHeStays(*general, ledCamp) && mayAttack(*general);
        if (!blow || tapped->isSameCamp(general) || !mayStrike) {
            controler.CancelMoveRegion();
            controler.ai.ClearGainList();
            return select();
        }
        const int way = blow->pointIndex;
        controler.chooseAction(blow);
        if (way) {
            controler.MoveActorAddAtack(way);
        } else {
            controler.CancelMoveRegion();
            controler.ActorDoAction();
            screen.hidePanels();
        }
        PlayEffect(kClickSound);
    }

    void dispatch() const {
        if (isAnother()) return screen.leaveDispatch();
        const int way = wayIndex();
        if (way < 0) return refuse(nullptr);
        controler.DispatchActorMove(way);
        PlayEffect(kClickSound);
    }

    // --- aiming -----------------------------------------------------------

    void chooseTarget() const {
        const ActionSingleGain* entry = controler.getSingleGain(cell.x, cell.y, 0);
        if (!entry) return explainMiss();
        if (entry->noEffect || (entry->effect42 && !canStandHere(entry->effectValue42))) return tell("cidiwufashiyong");
        screen.setBattleShow(kOverview);
        controler.getSingleGain(cell.x, cell.y, 1);
        controler.ActorDoAction();
        screen.hidePanels();
        PlayEffect(kClickSound);
    }

    bool canStandHere(int actorId) const {
        HistoryActor* placed = history->FindActor(static_cast<short>(actorId));
        return placed && placed->MapisMoveable(cell.x, cell.y);
    }

    // A tap on the wrong general within reach is only explained; any other takes the choice back.
    void explainMiss() const {
        if (const char* reason = tapped ? whyNotHim() : nullptr) return tell(reason);
        const bool isBlow = !controler.selectedGood && !controler.selectedSkill;
        if (isBlow) return refuse(tapped ? "buzaigongjifanweinei" : nullptr);
        refuse(nullptr);
        // The window from which he chooses again would hide a notice on the map.
        if (tapped) toast(LL("buzaishiyongfanweinei"));
    }

    const char* whyNotHim() const {
        const bool isOpponent = !general->isSameCamp(tapped);
        if (controler.selectedGood)
            return isOpponent && isInRange(kItemRange) ? "ciwupinbunengyongyudifangbudui" : nullptr;
        const SkillAttr* skill = controler.selectedSkill;
        if (!skill) return !isOpponent && !general->getAttackAreaPoint().empty() ? "bunenggongjijifangbudui" : nullptr;

        const int range = offeredReach(*skill, *general);
        const bool reached = isInRange(range);
        if (isOpponent) return reached && range != 0 ? "cijinengbunengyongyudifangbudui" : nullptr;
        if (skill->object == aiming::kOnOthersOfHisSide && (reached || tapped == general))
            return "cijinengbunengyongyuziji";
        return reached ? "cijinengbunengyongyujifangbudui" : nullptr;
    }

    void confirm() const {
        controler.ActorDoAction();
        screen.infoLayer->setBattleShow(kOverview);
        // The comment bar keeps its look in the own turn, and hides in the others.
        screen.barrageLayer->setBattleShow(BarrageLayer::kUnchanged);
    }

    BattleScreen& screen;
    BattleControler& controler;
    const int ledCamp = controler.ledCamp;
    const DPoint cell = screen.cursor;
    HistoryActor* const tapped = screen.cellActor;
    HistoryActor* const general = history->curActor;
};

bool BattleScreen::hasCursor() const {
    const int state = controler.state;
    return state == kFreeCommand || state == kShowingWay || state == kChoosingWay || state == kChoosingTarget ||
           state == kDispatching || state == kMenuOnly;
}

int BattleScreen::pointerPressed(int x, int y) {
    heldToCancel = false;
    landInfo->setVisible(false);
    if (tipBox->isClickHide()) tipBox->setVisible(false);
    pointerDragged(x, y);
    if (BattleControler::auto_run || !Screen::pointerPressed(x, y)) pressPoint = {x, y};
    return 1;
}

int BattleScreen::pointerDragged(int x, int y) {
    if (Screen::pointerDragged(x, y) || landInfo->isVisible() || tipBox->isVisible() || !hasCursor()) return 1;
    const DPoint cell = cellAt(x, y);
    if (cell.x == cursor.x && cell.y == cursor.y) return 1;
    cursor = cell;
    cellActor = history->FindActorPosition(cell.x, cell.y);
    return 1;
}

int BattleScreen::pointerPressDragged(int x, int y) {
    if (!hasCursor() || GuideDataModel::getInstance()->isPlayingGuide()) return 0;
    const DRect view = viewRect();
    history->mapScrollX =
        dragged(history->mapScrollX + pressPoint.x - x, history->mapWidth, view.width, kCoveredLeft, 0);
    history->mapScrollY =
        dragged(history->mapScrollY + pressPoint.y - y, history->mapHeight, view.height, kCoveredTop, kCoveredBottom);
    pressPoint = {x, y};
    return 1;
}

// The kernel would make a tap of it, which takes the cancelled step again or sends a general off.
int BattleScreen::pointerReleased(int x, int y) {
    return Screen::pointerReleased(x, y) || std::exchange(heldToCancel, false);
}

int BattleScreen::pointerClicked(int x, int y) {
    const bool isComputersTurn = BattleControler::auto_run == 1 || history->turnSide != controler.ledCamp;
    if ((isComputersTurn && !ownTap) || isBlocked() || history->mapWidth < 1 || history->mapHeight < 1) return 0;
    const DPoint cell = cellAt(x, y);
    cursor = {std::clamp(cell.x, 0, history->mapWidth - 1), std::clamp(cell.y, 0, history->mapHeight - 1)};
    cellActor = history->FindActorPosition(cursor.x, cursor.y);
    Tap(*this).carryOut();
    return 1;
}

int BattleScreen::autopointClicked(int x, int y) {
    ownTap = true;
    const int result = pointerClicked(x, y);
    ownTap = false;
    return result;
}

// --- cancelling -------------------------------------------------------------------

int BattleScreen::RpointerPressed(int x, int y) {
    BattleControler::ClearGain();
    if (Screen::RpointerPressed(x, y)) return 1;
    if (history->turnSide != controler.ledCamp || history->battleType == kRoomBattle || isBlocked()) return 1;
    cellActor = history->FindActorPosition(cursor.x, cursor.y);
    // With nothing to take back, a finger held on a general is only a slow tap.
    if (chess->longPressed) heldToCancel = controler.state != kFreeCommand || !cellActor;
    cancelInState();
    refreshOwnSide();
    if (history->curActor) infoLayer->updataActorShow(history->curActor);
    return 1;
}

void BattleScreen::cancelInState() {
    switch (controler.state) {
    case kFreeCommand:
        history->curActor = cellActor;
        if (!cellActor) nextRound();
        return PlayEffect(kClickSound);
    case kChoosingWay: return leaveWayChoice(cellActor);
    case kShowingWay:
        controler.CancelMoveRegion();
        history->curActor = cellActor;
        if (cellActor) setBattleShow(kOverview);
        break;
    case kChoosingTarget: cancelTargetChoice(); break;
    case kDispatching:
        leaveDispatch();
        history->curActor = cellActor;
        setBattleShow(kOverview);
        break;
    case kMenuOnly:
        controler.SelectAction(BattleControler::kUndoMove);
        setBattleShow(kUnitFocus);
        break;
    default: return;
    }
    PlayEffect(kCancelSound);
}

void BattleScreen::dropChoices() {
    controler.ai.ClearGainList();
    controler.selectedSkill = nullptr;
    controler.selectedGood = nullptr;
}

void BattleScreen::leaveWayChoice(HistoryActor* nextCurrent) {
    controler.CancelMoveRegion();
    dropChoices();
    history->curActor = nextCurrent;
    setBattleShow(kOverview);
    PlayEffect(kCancelSound);
}

void BattleScreen::leaveDispatch() {
    controler.CancelMoveRegion();
    controler.state = kScript;
    controler.scripts.SetScriptList(kTriggerScene);
}

void BattleScreen::cancelTargetChoice() {
    const bool hadSkill = controler.selectedSkill, hadGood = controler.selectedGood;
    const int former = hadSkill ? controler.selectedSkill->skid + 1 : hadGood ? controler.selectedGood->good_id : 0;
    dropChoices();
    // He has used up a skill that strikes again and again, and lets its last blow go.
    if (controler.ai.actAgainCount == 1) {
        controler.state = kActing;
        return;
    }
    controler.ai.actAgainCount = 0;
    if (hadSkill || hadGood) {
        if (history->curActor && mayAttack(*history->curActor))
            controler.ai.GenerateAttackGainList(BattleActor::move_index, true);
        controler.SelectAction(hadSkill ? BattleControler::kStrategy : BattleControler::kItem);
        if (auto* picker = dynamic_cast<GoodAndSkillPicker*>(openLayer)) picker->chooseAgain(former);
        return;
    }
    controler.SelectAction(BattleControler::kUndoMove);
    infoLayer->setVisible(true);
    barrageLayer->setVisible(history->getShowBarrageLayer());
    setBattleShow(kUnitFocus);
    infoLayer->updateActionMenu();
}
