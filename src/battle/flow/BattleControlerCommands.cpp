// What taps, the action menu and the pickers ask of the controller until an action is chosen.
#include "battle/ai/Aiming.h"
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/SysGoodAndSkillLayer.h"
#include "battle/records/BattleRepelData.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "net/NetData.h"
#include "net/PVPDataManager.h"

namespace {

// Turns the player's taps and menu choices into a state and a list of candidates, until one
// candidate is chosen and played. A walk picks an index into BattleActor::moveList, and blows,
// skills and items are then generated from BattleActor::move_index into ai.gainList. The pickers
// and cell lookups search that list, and chooseAction takes the chosen candidate out of it into
// ai.mostGain. Blows and skills share the one list, so refusing a skill means generating the blows
// again for the state the controller is in.
constexpr int kLastAimedShape = -10; // counts below it need no aim either
constexpr int kRefusalSound = 2;
constexpr float kRefusalSeconds = 0.8f;

// Whether the player may be offered blows before he has walked.
bool strikesFromAfar(const HistoryActor* general) {
    return general->moveAgainPhase == 0 && !general->isHadSpecial(kBarsAttacks);
}

// The length of the candidate's way, or 0 if there is no move list or the index lies outside it;
// getActionGain uses it to break ties.
int stepsOf(const ActionGain& candidate) {
    const DList<MovePath>* ways = BattleActor::moveList;
    const bool hasWay = ways && candidate.pointIndex >= 0 && candidate.pointIndex < ways->size();
    return hasWay ? ways->elementAt(candidate.pointIndex)->path.size() : 0;
}

bool aimsAt(const ActionGain& candidate, int x, int y) { return candidate.hit.x == x && candidate.hit.y == y; }

// The count of the range in which he aims the skill.
int aimingShape(const SkillAttr& skill, HistoryActor* caster) {
    // One who is no leader but holds kOrdersWithoutLeader aims in the range named by that special,
    // stored plus one; everybody else uses the skill's own range.
    const bool givesOrders = skill.skid == aiming::kOrdersSkill && !caster->isHadSpecial(kLeader) &&
                             caster->isHadSpecial(kOrdersWithoutLeader);
    return vxData->m_aAtkRange[givesOrders ? caster->getSpecialInt(kOrdersWithoutLeader) - 1 : skill.atkid].count;
}

void sendSkillToRoom(const SkillAttr& skill) {
    NetData click;
    // The skill's number is sent plus one: skid 4 becomes "0_5_1".
    click.mainText = "0_" + std::to_string(skill.skid + 1) + "_1";
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kBattleClick, &click);
}

} // namespace

// --- moving ----------------------------------------------------------------------

void BattleControler::ShowMoveRegion() {
    HistoryActor* general = history->curActor;
    if (!general) return;
    // In an automatic run the move list is not made here; the way is shown after the pause.
    if (auto_run) {
        state = kShowingWay;
        countdown = kPauseFrames;
    } else {
        state = kChoosingWay;
        ai.GenerateMoveList(general, false);
    }
    if (!ai.gainList.empty()) ai.ClearGainList();
    // Blows are offered along with the ways only to the side the player leads, and only before the
    // general has acted.
    if (state == kChoosingWay && general->camp == ledCamp && !general->action_finished() && strikesFromAfar(general))
        getMoveListAtkGain();
}

void BattleControler::getMoveListAtkGain() {
    ai.ClearGainList();
    const DList<MovePath>* ways = BattleActor::moveList;
    for (int i = 0; ways && ai.actor && i < ways->size(); ++i) {
        // A cell held by a comrade may be on the list but cannot be struck from. The general's own
        // cell counts, since he may stay there.
        const HistoryActor* there =
            generalOnCell(ways->elementAt(i)->x, ways->elementAt(i)->y, sideOfCamp(ai.actor->camp));
        if (!there || there == history->curActor) ai.GenerateAttackGainList(i, false);
    }
}

void BattleControler::CancelMoveRegion() {
    state = kFreeCommand;
    BattleActor::clearMoveList();
}

void BattleControler::startWalk(int index, State walking) {
    const HistoryActor* general = history->curActor;
    if (!general) return;
    state = walking;
    BattleActor::move_index = index;
    // The cell is saved before the walk begins, as CancelMoveActor puts him back on it. A walk
    // that leads to a strike keeps the facing saved earlier.
    setActorLastXAndY(general->cellX, general->cellY, walking == kWalkingToStrike ? lastFacing : general->facing);
    BattleActor* unit = getBattleActor(general->actorId);
    // The unit's own walking time becomes the countdown; without a unit there is nothing to wait
    // for.
    countdown = unit ? unit->setState(BattleActor::kWalking) : 0;
}

void BattleControler::MoveActor(int index) { startWalk(index, kWalking); }
void BattleControler::MoveActorAddAtack(int index) { startWalk(index, kWalkingToStrike); }
void BattleControler::DispatchActorMove(int index) { startWalk(index, kDispatchWalk); }

void BattleControler::setActorLastXAndY(int x, int y, int facing) {
    lastX = x;
    lastY = y;
    lastFacing = facing;
}

void BattleControler::CancelMoveActor() {
    HistoryActor* general = history->curActor;
    if (!general) return;
    general->cellX = static_cast<unsigned short>(lastX);
    general->cellY = static_cast<unsigned short>(lastY);
    general->facing = static_cast<short>(lastFacing);
    state = auto_run ? kShowingWay : kChoosingWay;
    ClearGain();
    // An automatic run goes on with its way from here; the rest is for a player who chooses again.
    if (state != kChoosingWay) return;
    // Index 0 stands for not having moved: standBy records a placement only for an index above it.
    BattleActor::move_index = 0;
    if (strikesFromAfar(general)) getMoveListAtkGain();
}

// --- the action menu ---------------------------------------------------------------

void BattleControler::SelectAction(int choice) {
    // The test relies on the order of the enum: a choice inserted between these two would clear
    // the interception as well.
    if (choice >= kAttack && choice <= kUndoMove) clearInterception();
    switch (choice) {
    case kAttack:
        state = kChoosingTarget;
        screen->setBattleShow(BattlefieldInfoLayer::kUnitFocus);
        return ai.GenerateAttackGainList(BattleActor::move_index, true);
    case kStrategy:
    case kItem:
        if (history->curActor)
            openPicker(choice == kItem ? SysGoodAndSkillLayer::kItems : SysGoodAndSkillLayer::kStrategies);
        return screen->infoLayer->setActionMenuFalse();
    case kStandBy: return standBy();
    case kUndoMove: return CancelMoveActor();
    case kStrategyFromHud: return openPicker(SysGoodAndSkillLayer::kStrategies);
    case kAttackAlone: return offerAttacks(false);
    case kPincerAttack: return offerAttacks(true);
    }
}

void BattleControler::clearInterception() {
    ai.interceptCount = 0;
    if (ai.actor) ai.actor->interceptMark = 0;
}

void BattleControler::openPicker(int kind) {
    screen->openLayer = SysGoodAndSkillLayer::create(this, kind, true, ai.actor);
    openScreen(screen->openLayer);
}

void BattleControler::offerAttacks(bool pincer) {
    if (state != kChoosingTarget) {
        state = kChoosingTarget;
        ai.GenerateAttackGainList(BattleActor::move_index, true);
    }
    screen->infoLayer->setActionMenuFalse();
    if (!pincer) {
        // A plain attack keeps all candidates and merely strips their pincer partners, whereas a
        // pincer attack drops those that have none.
        for (const auto& candidate : ai.gainList) candidate->pincerMap.reset();
        return;
    }
    std::map<int, int> spared;
    // The predicate also gathers the targets of what it drops, for ClearGain below; erase_if
    // applies it once to each candidate.
    std::erase_if(ai.gainList, [&](const GainPtr& candidate) {
        if (candidate->pincerMap) return false;
        for (const auto& entry : candidate->singleGains)
            if (entry->hitActor) spared[heroIdOf(entry->hitActor)] = 1;
        return true;
    });
    ClearGain(spared);
}

void BattleControler::standBy() {
    if (HistoryActor* general = history->curActor) {
        countSteps();
        // The placement is recorded while he is still the current general, and a stand on the spot
        // leaves no such step.
        if (BattleActor::move_index > 0) recordStep(BattleRepelData::kPlacement, general);
        SetActionfinish(general);
        // Starts the counter that later lets him pursue although he has finished.
        if (general->isHadSpecial(kLiesInWait))
            general->seidCounters[kLiesInWait] = general->getSpecialInt(kLiesInWait);
    }
    screen->setBattleShow(BattlefieldInfoLayer::kOverview);
    backToScript();
}

// --- the pickers -------------------------------------------------------------------

void BattleControler::SelectSkill(SkillAttr* skill, int imitated) {
    // In a room the choice is sent off and nothing is generated here.
    if (skill && history->battleType == kRoomBattle) {
        screen->setCannotClick();
        return sendSkillToRoom(*skill);
    }
    selectedSkill = skill;
    // No skill means that the picker was left without a choice.
    if (!skill || !ai.actor) return backToMenu();

    const int shape = aimingShape(*skill, ai.actor);
    ai.GenerateSkillGainList(skill, BattleActor::move_index);
    // The mark is the skill's number plus one, so that skill 0 still leaves a mark other than 0.
    if (imitated && shape >= kLastAimedShape)
        for (const auto& candidate : ai.gainList) candidate->skillMark = skill->skid + 1;
    // Counts from -10 upwards wait for a tap on a target, the aimless one excepted; a count of -11
    // is cast at once or refused.
    if (shape >= kLastAimedShape && shape != aiming::kAimless) {
        state = kChoosingTarget;
        return screen->infoLayer->updateActionInfo();
    }
    if (!castAtOnce(shape)) refuseSkill();
}

bool BattleControler::castAtOnce(int shape) {
    if (ai.gainList.empty()) return false;
    ActionGain* first = ai.gainList.front().get();
    const int entries = first->singleGains.count();
    // An aimless skill with a single candidate and a single entry is refused if that entry has no
    // effect; with two entries or two candidates it is cast without looking at them. Other shapes
    // need just one entry.
    const bool isUsable = shape == aiming::kAimless ? ai.gainList.size() > 1 || entries > 1 ||
                                                          (entries == 1 && !first->firstEntry()->noEffect)
                                                    : entries > 0;
    if (!isUsable) return false;
    // Must come before the action is played: it moves the candidate from the list to ai.mostGain.
    chooseAction(first);
    ActorDoAction();
    screen->setBattleShow(BattlefieldInfoLayer::kOverview);
    return true;
}

void BattleControler::refuseSkill() {
    selectedSkill = nullptr;
    screen->tipBox->updateSprite(LL("cidiwufashiyong"), LabelSprite::kRibbon, kRefusalSeconds);
    PlayEffect(kRefusalSound);
    // The skill's candidates have taken the place of the blows that were on offer.
    ai.ClearGainList();
    // The blows come back as the state needs them: from the chosen cell alone, or from all the
    // cells he can walk to.
    if (state == kChoosingTarget) ai.GenerateAttackGainList(BattleActor::move_index, true);
    if (state == kChoosingWay && strikesFromAfar(ai.actor)) getMoveListAtkGain();
    backToMenu();
}

void BattleControler::SelectGood(GoodsItem* item) {
    selectedGood = item;
    if (!item) return backToMenu();
    state = kChoosingTarget;
    ai.GenerateGoodGainList(item, BattleActor::move_index);
    screen->infoLayer->updateActionInfo();
}

void BattleControler::backToMenu() {
    screen->infoLayer->updateActionMenu();
    screen->setBattleShow(BattlefieldInfoLayer::kUnitFocus);
}

// --- candidates --------------------------------------------------------------------

ActionGain* BattleControler::getActionGain(int x, int y) {
    // Pairs compare by gain first and then by the negated steps: (40,-3) beats (40,-5) but loses
    // to (41,-9). Of equals the earlier one in the list stays.
    const auto rank = [](const ActionGain& candidate) { return std::pair(candidate.totalGain, -stepsOf(candidate)); };
    ActionGain* best = nullptr;
    for (const auto& candidate : ai.gainList)
        if (aimsAt(*candidate, x, y) && (!best || rank(*candidate) > rank(*best))) best = candidate.get();
    return best;
}

ActionSingleGain* BattleControler::getSingleGain(int x, int y, int take) {
    // Takes the first candidate that aims at the cell, in list order, and not the best as
    // getActionGain does.
    const auto found =
        std::ranges::find_if(ai.gainList, [=](const auto& candidate) { return aimsAt(*candidate, x, y); });
    if (found == ai.gainList.end()) return nullptr;
    // Fetched before chooseAction, which erases the slot that found points to; the entry itself
    // lives on in ai.mostGain.
    ActionSingleGain* entry = (*found)->firstEntry();
    if (take) chooseAction(found->get());
    return entry;
}

void BattleControler::chooseAction(ActionGain* candidate) {
    // Searched by address, so a pointer that is no longer in the list, or null, changes nothing.
    const auto found = std::ranges::find_if(ai.gainList, [=](const auto& listed) { return listed.get() == candidate; });
    if (found == ai.gainList.end()) return;
    ai.mostGain = std::move(*found);
    ai.gainList.erase(found);
}
