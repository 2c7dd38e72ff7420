/*
 * Returns fallen generals to the battle map, walks one general beside another, and builds, merges
 * and splits summoned machines. Both revival paths find their general through goneGeneral and set
 * him up with bringBack. The other modes of ScriptBattleActorRelive first send away the machines
 * to be replaced, wait until those have left, and then let joinSummoner bring the new ones into
 * the camp and assemble fit them out. These modes need summonTemplate to be set beforehand, as
 * camp, grade, growth and equipment come from it.
 */
#include "script/commands/RevivalCommands.h"

#include "battle/flow/BattleControler.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "model/GeneralLimits.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"

namespace {

// The general whom the parameters name, if he is off the map or on his way off it.
HistoryActor* goneGeneral(int byIndex, short& actorId, int ownIndex) {
    // The caller's parameter is overwritten with the id found, so the variable is not read again
    // when the command goes on.
    if (byIndex < 1) actorId = static_cast<short>(resolveActorId(actorId));
    HistoryActor* const general = byIndex < 1 ? scriptGeneral(actorId) : ownGeneralAt(ownIndex);
    if (!general) return nullptr;
    const bool isLeaving =
        general->battleState >= BattleActor::kDying && general->battleState <= BattleActor::kFadingAway;
    // A general who still stands on the map gives null, so a revival cannot move or restore him.
    return general->hidden == 1 || isLeaving ? general : nullptr;
}

// The marks that kept him off the map are cleared before he is placed, and his abilities are set
// up after that.
void bringBack(HistoryActor& general, int x, int y, int facing) {
    general.battleState = BattleActor::kStanding;
    general.hidden = 0;
    general.stateBlock = 0;
    putNear(general, x, y);
    setFacing(general, facing);
    general.InitAbility();
    general.InitAbilityForRevive();
    history->CenterActor(&general);
}

// Walks or revives a general to a cell beside another.
class ScriptRelaReviveOrMove : public Script {
public:
    void initPara(ScriptReader& in) override {
        byIndex = in.shortValue();
        actorId = in.shortValue();
        ownIndex = in.lowHalf();
        referenceId = in.shortValue();
        // The limit keeps later sums with a cell's coordinates far from overflowing an int.
        dx = std::clamp(in.intValue(), -kFarthest, kFarthest);
        dy = std::clamp(in.intValue(), -kFarthest, kFarthest);
        facing = in.shortValue();
        revives = in.shortValue() != 0;
    }

    int HandleScript() override {
        // A revival is done within one call; only a walk is spread over frames.
        if (revives) {
            ActorRevive();
            return kDone;
        }
        if (isFirstCall()) {
            const auto [general, reference] = walkerAndReference();
            // The walk starts on the first call and its result is the time to wait. If either
            // general is missing, there is no walk and nothing to wait for.
            holdFrames = general && reference ? walkBeside(*general, *reference) : 0;
        }
        return countDown();
    }

    int HandleRScript(RedeScreen* screen) override {
        if (isFirstCall()) {
            const auto [general, reference] = walkerAndReference();
            if (!general || !reference) return kDone;
            // Story files need no decoding of negative offsets, so dx and dy are used as they were
            // read, without onMap.
            walkInStory(*screen, *general, reference->cellX + dx, reference->cellY + dy, facing);
        }
        return holdOnce();
    }

private:
    static constexpr int kFarthest = INT16_MAX;

    int walkBeside(HistoryActor& general, const HistoryActor& reference) const {
        int x = reference.cellX + onMap(dx), y = reference.cellY + onMap(dy);
        return walkOnMap(general, x, y, facing);
    }

    // For the battle map, files write -1 as 41 and so on.
    static int onMap(int offset) {
        constexpr int kFirstNegative = 40;
        // 41 becomes -1 and 45 becomes -5, while 39 stays 39 and 40 gives 0. An offset that is
        // already negative passes unchanged.
        return offset >= kFirstNegative ? kFirstNegative - offset : offset;
    }

    // A walk looks into variables only while the scenario says so.
    static HistoryActor* substituted(short& parameter) {
        constexpr int kSubstitutesVariable = 5007, kKeepsParameter = 5011, kFirstVariable = -3;
        // Parameters above -3 are never looked up here, and a variable holding 5011 leaves the
        // parameter as it was. A value found is written back into the member.
        if (scriptVariable(kSubstitutesVariable) == 1 && parameter <= kFirstVariable)
            if (const int held = resolveActorId(parameter); held != kKeepsParameter)
                parameter = static_cast<short>(held);
        return scriptGeneral(parameter);
    }

    std::pair<HistoryActor*, HistoryActor*> walkerAndReference() {
        return {byIndex < 1 ? substituted(actorId) : ownGeneralAt(ownIndex), substituted(referenceId)};
    }

    void ActorRevive() {
        HistoryActor* const general = goneGeneral(byIndex, actorId, ownIndex);
        // Unlike in a walk, the variable is looked up whatever the scenario's switch says.
        referenceId = static_cast<short>(resolveActorId(referenceId));
        const HistoryActor* const reference = scriptGeneral(referenceId);
        if (general && reference)
            bringBack(*general, reference->cellX + onMap(dx), reference->cellY + onMap(dy), facing);
    }

    short byIndex = 0;
    short actorId = 0;
    short ownIndex = 0;
    short referenceId = 0;
    int dx = 0;
    int dy = 0;
    short facing = 0;
    bool revives = false;
};

const CommandFamily kFamily{
    command<ScriptBattleActorRelive>(ScriptBattleActorRelive::kCode),
    command<ScriptRelaReviveOrMove>(109),
};

} // namespace

void ScriptBattleActorRelive::initPara(ScriptReader& in) {
    byIndex = in.shortValue();
    actorId = in.shortValue();
    ownIndex = in.lowHalf();
    x = in.lowHalf();
    y = in.lowHalf();
    facing = in.shortValue();
}

int ScriptBattleActorRelive::HandleScript() {
    if (summonMode == kRevive) {
        revive();
        return kDone;
    }
    // If a machine to be merged is not on the field, the command ends before anything has changed.
    // Splitting makes the same check for the merged machine.
    if (isFirstCall() && summonMode == kMerge && !dismiss({kFirstPart, kSecondPart})) return kDone;
    if (isFirstCall() && summonMode == kSplit && !dismiss({kMergedMachine})) return kDone;
    // Later calls stop here until the old machines have had the time to leave; only then are the
    // new ones built on their cell.
    if (const int left = countDown()) return left;
    summonLevel = std::max(summonLevel, 1);
    if (summonMode == kSplit)
        DecomposeTowerActor();
    else
        AddTowerActor();
    return kDone;
}

void ScriptBattleActorRelive::revive() {
    HistoryActor* const general = goneGeneral(byIndex, actorId, ownIndex);
    if (!general) return;
    // Read before the revival and put back at its end, so that coming back does not change whether
    // he has acted.
    const int acted = general->action_finished();
    bringBack(*general, x, y, facing);
    general->recoverState();
    rebuildEffects(*general); // his auras went with his states
    general->set_action_finished(acted);
}

// What comes of them appears where the last one stood.
bool ScriptBattleActorRelive::dismiss(std::initializer_list<short> machines) {
    // All are checked before the first is sent away, so a missing one does not cost the other.
    if (!std::all_of(machines.begin(), machines.end(), unitOnField)) return false;
    for (const short machine : machines) {
        BattleActor& unit = *unitOnField(machine);
        // Each machine overwrites the hold and the cell, so those of the last one in the list
        // count.
        holdFrames = unit.setState(BattleActor::kLeaving, 0);
        x = unit.actor->cellX;
        y = unit.actor->cellY;
    }
    return true;
}

void ScriptBattleActorRelive::AddTowerActor() {
    HistoryActor* const machine = scriptGeneral(actorId);
    // If the machine cannot join the camp, nothing more is done with it.
    if (!machine || !joinSummoner(*machine)) return;
    assemble(*machine);
    if (summonMode == kMerge) {
        const HistoryActor &first = *scriptGeneral(kFirstPart), &second = *scriptGeneral(kSecondPart);
        // The merged machine takes the higher HP of the two, not their sum, up to its own maximum:
        // 300 and 450 with a maximum of 400 give 400. This must follow assemble, which sets the
        // level and equipment.
        machine->SetCurHp(std::min(std::max(first.GetCurHp(), second.GetCurHp()), maxHpOf(*machine)), 0);
        machine->SetCurMp(std::min(std::max(first.GetCurMp(), second.GetCurMp()), maxMpOf(*machine)), 0);
        machine->handleActionFinished();
    }
    history->CheckPosActor(machine);
}

void ScriptBattleActorRelive::DecomposeTowerActor() {
    HistoryActor* const whole = scriptGeneral(kMergedMachine);
    HistoryActor* const first = scriptGeneral(kFirstPart);
    HistoryActor* const second = scriptGeneral(kSecondPart);
    if (!whole || !first || !second) return;
    // The shares are taken from the whole before any part is built. For MP, 30 of 40 gives 75, so
    // a part with a maximum of 20 gets 15.
    const int hpShare = hpPercent(*whole);
    const int mpShare = quotient(whole->GetCurMp() * 100, maxMpOf(*whole));
    for (HistoryActor* part : {second, first}) {
        // A part that cannot join is passed over, and the other is still built.
        if (!joinSummoner(*part)) continue;
        assemble(*part);
        part->set_action_finished(whole->action_finished());
        // Less than one percent must not leave a part standing without HP.
        part->SetCurHp(std::max(percentOf(maxHpOf(*part), hpShare), 1), 0);
        part->SetCurMp(percentOf(maxMpOf(*part), mpShare), 0);
    }
    // assemble puts both parts on the same cell, so a place for the first is sought starting from
    // there.
    history->FindNearestBlackPosInit(first, first->cellX, first->cellY);
    history->CheckPosActor(second);
}

// True when the machine is in the summoner's camp afterwards. One already in the battle changes
// sides if it must; another is enlisted, and gets a unit on the map only while a battle controller
// exists.
bool ScriptBattleActorRelive::joinSummoner(HistoryActor& machine) const {
    const int camp = summonTemplate->camp;
    if (history->FindBattleActor(static_cast<short>(machine.actorId)))
        return machine.camp == camp || transfer(machine, machine.camp, camp);
    if (!enlist(machine, camp)) return false;
    machine.camp = summonTemplate->camp;
    if (BattleControler* controler = BattleControler::current()) controler->units.addElement(new BattleActor(&machine));
    takePictureOfJob(machine, machine.getJobId());
    return true;
}

// Grade, growth and level are set before InitAbility and makeReady, and the effects of the
// equipment are updated only when all slots are filled.
void ScriptBattleActorRelive::assemble(HistoryActor& machine) const {
    putOnCell(machine, x, y);
    setFacing(machine, facing);
    machine.grade = summonTemplate->grade;
    machine.CopyActorPracGrown(summonTemplate);
    machine.SetActorLv(summonLevel, 0);
    machine.recoverState();
    machine.InitAbility();
    makeReady(machine);
    // Stored one higher than the id, so summoner 0 is kept as 1; whoever reads it must take one
    // off.
    machine.summonerId = summonTemplate->actorId + 1;
    for (int slot = 0; slot < kTreasureSlots; ++slot) {
        HistoryGoods* const treasure = summonTemplate->equipSlots[slot];
        // Empty slots are cleared explicitly, or the machine would keep what it wore from an
        // earlier summoning.
        if (treasure->isGoods())
            machine.equipSlots[slot]->setGoods(treasure);
        else
            machine.equipSlots[slot]->setNull();
    }
    machine.UpdataGoodEffect(1);
    machine.UpdateSkills(summonLevel);
    reloadUnitPictures(machine); // he may have served the other side before
}
