// Skills that a script plays, and the HP and MP that they take or give.
#include "battle/view/ActionGainSprite.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/BattleScreen.h"
#include "script/Forces.h"
#include "script/commands/Messages.h"

using namespace messages;

namespace {

// The places of a skill's "animation".
enum { kEffect = 1, kEffectKind, kSecondEffect, kSecondSound };

int animationOf(const SkillAttr& skill, size_t place) {
    return place < skill.animation.size() ? skill.animation[place] : 0;
}

ActionLayer* actionLayer() {
    const ChessApplication* const application = ChessApplication::getInstance();
    return application ? application->GetActionLayer() : nullptr;
}

void playSkillSound(int sound) {
    if (sound) ChessPlayNetSound(sound, "skill");
}

// Tests the two flags and not curHp, so a general at 0 HP passes while neither is set.
bool isAlive(const HistoryActor& general) { return general.hidden != 1 && !general.stateBlock; }

// The product is made in 64 bits. Division cuts toward zero, and roundsUp adds one for a positive
// remainder: 33 percent of 250 is 82, or 83 rounded up. The lower limit is -INT32_MAX so that
// showChange can negate the result.
int percentOfMaximum(HistoryActor& general, int gauge, int percent, bool roundsUp = false) {
    const int64_t hundredths = static_cast<int64_t>(general.getTotalAbility(gauge)) * percent;
    const int64_t whole = hundredths / 100 + (roundsUp && hundredths % 100 > 0);
    return static_cast<int>(std::clamp<int64_t>(whole, -INT32_MAX, INT32_MAX));
}

// Anything but kTotalHp means MP here, so callers must pass one of those two.
int& gaugeOf(HistoryActor& general, int gauge) { return gauge == kTotalHp ? general.curHp : general.curMp; }

// No more than he has; a negative loss fills him up to his maximum at most.
int cappedLoss(HistoryActor& general, int gauge, int loss) {
    // With 30 of 100, a loss of 50 becomes 30 and a loss of -90 becomes -70.
    const int current = gaugeOf(general, gauge);
    return std::max(std::min(loss, current), current - general.getTotalAbility(gauge));
}

void lose(HistoryActor& general, int gauge, int loss) {
    // A loss of 0 must not reach cappedLoss, which would answer 20 for a general with 120 of 100
    // and so cut him to his maximum.
    if (loss) gaugeOf(general, gauge) -= cappedLoss(general, gauge, loss);
}

// Shows gains, hence the reversed sign, and leaves the gauge itself untouched.
void showLoss(HistoryActor& general, int gauge, int loss) {
    if (BattleScreen* const screen = BattleScreen::current())
        screen->gainSprite->updateSprite(&general, gauge == kTotalHp ? -loss : 0, gauge == kTotalMp ? -loss : 0);
}

} // namespace

void ScriptMsgTransmit::RunSkillAction(int skillId, int cellX, int cellY, bool playSound, bool centre) {
    const SkillAttr* const skill = vxData->skillById(skillId);
    if (!skill || !actionLayer()) return;
    // The second effect stands in when the first is 0, and the sound below follows the same
    // choice.
    const int first = animationOf(*skill, kEffect), effect = first ? first : animationOf(*skill, kSecondEffect);
    // Without a number the effect goes by its name, and is silent.
    actionLayer()->ScriptRunAction(effect, animationOf(*skill, kEffectKind), cellX, cellY, centre,
                                   effect ? std::string() : skill->effect);
    if (playSound && effect) playSkillSound(first ? skill->mp3 : animationOf(*skill, kSecondSound));
}

void ScriptMsgTransmit::RunSkillBossAction(int kind, int heroId, int skillId) {
    enum { kCloseUp = 1, kOnHim = 2 };
    const SkillAttr* const skill = vxData->skillById(skillId);
    HistoryActor* const boss = scriptGeneral(heroId - 1);
    if (!skill || !boss || !animationOf(*skill, kEffect) || !actionLayer()) return;

    const int effect = animationOf(*skill, kEffect), effectKind = animationOf(*skill, kEffectKind);
    history->CenterPos(boss->cellX, boss->cellY);
    if (kind == kOnHim) {
        actionLayer()->RunAction(effect, effectKind, nullptr, boss, "", false);
    } else if (kind == kCloseUp) {
        // Set before the layer gets the address, so that whatever the call writes there is not
        // overwritten.
        bossWaiting = 1;
        actionLayer()->ScriptRunBossHideAction(effect, effectKind, heroId, &bossWaiting);
    } else {
        return;
    }
    playSkillSound(skill->mp3);
}

// --- a skill on an area ---------------------------------------------------------

void ScriptMsgTransmit::runSkillActionScript() {
    constexpr int kFramesForStates = 26;
    // The order matters: showDamage fills damageByActor, and applyDamage takes its numbers from
    // there.
    addStep([this] { playSkill(); });
    addStep([this] { showDamage(); });
    addStep([this] { applyDamage(); });
    addStep([this] { giveStates(); }, kFramesForStates);
}

void ScriptMsgTransmit::playSkill() const {
    const SkillAttr* const skill = vxData->skillById(hurtData.skillId);
    if (!skill) return;
    if (subCommand == kSkillAtVariables) {
        const auto [x, y] = cellInVariables(hurtData.area[0]);
        history->CheckPos(x, y);
        // Played without sound, so that many cells or targets share the single sound at the end.
        for (const Cell& cell : hurtData.cells) RunSkillAction(hurtData.skillId, cell.first, cell.second, false, false);
    } else if (!targets.empty()) {
        history->CheckPos(targets.front()->cellX, targets.front()->cellY);
        for (const HistoryActor* target : targets)
            RunSkillAction(hurtData.skillId, target->cellX, target->cellY, false, false);
    }
    playSkillSound(skill->mp3);
}

int ScriptMsgTransmit::damageTo(HistoryActor& target) const {
    enum { kAgainstIntelligence = 1, kAgainstDefence, kFixed };
    constexpr int kLeastResisted = 200;
    const int amount = hurtData.damageAmount;
    // A negative amount counts as 0, and at least 200 always gets through: 900 against 350 gives
    // 550, but 500 against 350 gives 200.
    const auto resistedBy = [&](int ability) {
        const int resistance = target.getRealAbility(ability, false, false, -1, -1, -1, false, false);
        return std::max(std::max(amount, 0) - resistance, kLeastResisted);
    };
    switch (hurtData.damageKind) {
    case kAgainstIntelligence: return resistedBy(kIntelligence);
    case kAgainstDefence: return resistedBy(kDefence);
    case kFixed: return amount;
    default: return percentOfMaximum(target, kTotalHp, amount, subCommand == kSkillOnCells);
    }
}

void ScriptMsgTransmit::showDamage() {
    damageByActor.clear();
    for (HistoryActor* target : targets) {
        const int damage = damageTo(*target);
        // Whoever is left out here has no entry, which applyDamage reads as 0.
        if (!isAlive(*target) || !damage) continue;
        damageByActor[target] = cappedLoss(*target, kTotalHp, damage);
        showLoss(*target, kTotalHp, damageByActor[target]);
    }
}

// A target listed twice is struck twice, and each loss is capped anew: with 300 HP and 200 damage
// he loses 200, then 100.
void ScriptMsgTransmit::applyDamage() {
    for (HistoryActor* target : targets)
        if (isAlive(*target)) lose(*target, kTotalHp, damageByActor[target]);
}

void ScriptMsgTransmit::giveStates() {
    if (hurtData.buffs.empty()) return;
    for (HistoryActor* target : targets) {
        giveBuffs(*target, hurtData.buffs);
        playBuffs(*target);
    }
}

// --- a change of HP or MP: shown in one frame, made in the next ---------------

void ScriptMsgTransmit::run400Script() {
    // changeLoss is one field for all targets, so each target's two steps must stay next to each
    // other.
    for (HistoryActor* target : targets) {
        addStep([this, target] { showChange(*target); });
        addStep(
            [this, target] {
                if (isAlive(*target)) lose(*target, change.gauge, changeLoss);
            },
            target == targets.back() ? 0 : 1);
    }
}

void ScriptMsgTransmit::showChange(HistoryActor& target) {
    if (!isAlive(target) || (change.gauge != kTotalHp && change.gauge != kTotalMp)) return;
    // The message gives gains, so 20 becomes a loss of -20.
    changeLoss = change.isPercent ? -percentOfMaximum(target, change.gauge, change.amount) : -change.amount;
    // The stored 0 makes the next step do nothing.
    if (!changeLoss) return;
    // Kept in its capped form, so the number shown is the number taken.
    changeLoss = cappedLoss(target, change.gauge, changeLoss);
    history->CheckPosActor(&target);
    showLoss(target, change.gauge, changeLoss);
}

// hpChange is a gain: with 80 of 100, 50 fills him to 100 and -30 leaves 50. At 0 HP nothing
// happens.
void ScriptMsgTransmit::HPChange() {
    if (selectedActor && selectedActor->GetCurHp() > 0) lose(*selectedActor, kTotalHp, -hpChange);
}
