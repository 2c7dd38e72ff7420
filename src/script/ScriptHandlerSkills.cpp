// The list that plays the casting of a skill.
#include "battle/ai/Aiming.h"
#include "battle/rules/ActionGain.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/LabelSprite.h"
#include "script/Staging.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/ItemCommands.h"
#include "script/commands/MoveCommands.h"
#include "script/commands/PresentationCommands.h"

namespace {

// One cast, from the caster's turn to the last reaction.
class CastScript {
public:
    CastScript(ScriptHandler& list, ActionGain& gain, HistoryActor& caster);

    void write();

private:
    // The places of SkillAttr::animation.
    enum Animation { kCasterEffect, kMainEffect, kMainKind, kPreEffect, kPreSound, kPreFrames };
    // SkillAttr::object.
    enum Object { kOpponents = 0, kOwnSide = 1, kAroundHimself = 6 };

    int animation(Animation place) const;
    ScriptRunAction& addEffect(int effectId, HistoryActor* attacker, HistoryActor& on, int soundId);
    void addDelay(int frames);

    void addOpening();
    void addCastingPose();
    void addBanner();
    void addMainEffect();
    void addLoneEffects();
    void addCharge();
    void addMiss(ActionSingleGain& entry);
    void addHit(const ActionSingleGain& entry);

    ScriptHandler& list;
    const SkillAttr& skill;
    HistoryActor& caster;
    // Without it neither the casting pose nor the banner is shown; the effects and reactions still
    // are.
    const bool hasIntro;
    std::vector<ActionSingleGain*> entries; // those that name a general; never empty
    ActionSingleGain nobody;                // stands in when none does
};

// Lets a cast that missed with its figures but still changed a state be shown as a hit.
bool changesStates(const ActionSingleGain& entry) {
    return !entry.addBuff.empty() || !entry.buffStack.empty() || !entry.eliminateBuff.empty() ||
           !entry.eliminateBuffCount.empty() || !entry.eliminatePlusBuff.empty();
}

CastScript::CastScript(ScriptHandler& list, ActionGain& gain, HistoryActor& caster)
    : list(list), skill(*gain.skill), caster(caster), hasIntro(!gain.skipIntro) {
    for (const auto& entry : gain.singleGains)
        if (entry->hitActor) entries.push_back(entry.get());
    nobody.hitActor = &caster;
    nobody.noEffect = 1;
    if (entries.empty()) entries.push_back(&nobody);
}

// The first entry serves as the target for turning, poses and single effects. Everything up to the
// charge is written once for the cast; the loop then adds one miss or hit for each entry that is
// to be shown.
void CastScript::write() {
    HistoryActor& target = *entries.front()->hitActor;
    addOpening();
    if (hasIntro) addCastingPose();
    if (const int effect = animation(kCasterEffect))
        addEffect(effect, &caster, target, animation(kPreSound)).onAttacker = true;
    if (const int effect = animation(kPreEffect)) addEffect(effect, &caster, target, animation(kPreSound));
    if (hasIntro) addBanner();
    addMainEffect();
    addLoneEffects();
    addCharge();
    addDelay(skill.delay1);
    for (ActionSingleGain* entry : entries) {
        if (entry->noEffect || entry->skipShow) continue;
        if (entry->probability == 0 && !changesStates(*entry) && entry->hitActor->savedHpLoss == 0)
            addMiss(*entry);
        else
            addHit(*entry);
    }
    addDelay(skill.delay2);
}

int CastScript::animation(Animation place) const {
    // A skill may list fewer places than the enum has; those left out count as 0, which means
    // none.
    return place < std::ssize(skill.animation) ? skill.animation[place] : 0;
}

// Returns the queued command so that the caller can set what differs, such as the kind of the main
// effect. An id of 0 is allowed: addHit uses it for an effect that goes by its name.
ScriptRunAction& CastScript::addEffect(int effectId, HistoryActor* attacker, HistoryActor& on, int soundId) {
    auto& effect = list.add<ScriptRunAction>(&on);
    effect.effectId = effectId;
    effect.effectKind = effectId ? ActionLayer::kUndirected : 0;
    effect.attacker = attacker;
    effect.skillSoundId = soundId;
    return effect;
}

void CastScript::addDelay(int frames) {
    if (frames > 0) list.add<ScriptDelaySet>(frames);
}

void CastScript::addOpening() {
    constexpr int kFullAnimationShift = 99, kUsedLikeAnItem = 30;
    const HistoryActor& target = *entries.front()->hitActor;
    addTurn(list, caster, target);
    if (skill.full_anim) list.add<ScriptCallMagic>(target.cellX, target.cellY, skill.full_anim + kFullAnimationShift);
    // The item poses are for skills of this one limit only; image 0 is set at once, while the list
    // is built.
    if (skill.skill_limit != kUsedLikeAnItem) return;
    BattleActor::SetGoodImage(0);
    addPose(list, target, BattleActor::kUsingItem);
    addPose(list, target, BattleActor::kReceivingItem);
}

void CastScript::addCastingPose() {
    constexpr int kCentredFrames = 2;
    const ActionSingleGain& first = *entries.front();
    addTurn(list, caster, *first.hitActor, kCentredFrames);
    // Whether the cast looks deadly is decided by the first entry alone, even if others were
    // struck harder.
    if (first.skill_deadly_attack) addVoice(list, caster);
    addPose(list, caster, first.skill_deadly_attack ? BattleActor::kCastingDeadly : BattleActor::kCasting);
}

void CastScript::addBanner() {
    auto& banner = list.add<ScriptCommonInfo>(skill.name);
    banner.plainBanner = false;
    banner.bannerStyle = LabelSprite::kPlate;
    banner.tapKeeps = animation(kCasterEffect) != 0; // a tap would cut into the caster's effect
}

void CastScript::addMainEffect() {
    if (!animation(kMainEffect)) return;
    // The wait is only needed when an effect came before; otherwise the main effect starts at
    // once.
    if (animation(kPreEffect)) addDelay(animation(kPreFrames));
    // A skill whose range has no aim plays on the caster instead of on the first one hit.
    HistoryActor& anchor =
        vxData->m_aAtkRange[skill.atkid].count == aiming::kAimless ? caster : *entries.front()->hitActor;
    addEffect(animation(kMainEffect), &caster, anchor, skill.mp3).effectKind = animation(kMainKind);
}

void CastScript::addLoneEffects() {
    const int effect = skill.alone_animation[0];
    if (!effect) return;
    // Only the first of these effects carries the sound, so that it is heard once and not once for
    // each general.
    for (const ActionSingleGain* entry : entries)
        addEffect(effect, nullptr, *entry->hitActor, entry == entries.front() ? skill.mp3 : 0);
}

// Who stands in the way is pushed off before the caster runs up.
void CastScript::addCharge() {
    const ActionSingleGain& first = *entries.front();
    if (!first.dash) return;
    BattleActor::clearMoveList();
    // A negative id means that nobody stands in the way, so the caster only moves himself.
    if (first.dashHitActorId >= 0)
        list.add<ScriptActorMove>(static_cast<short>(first.dashHitActorId), first.dashHitPos.x, first.dashHitPos.y);
    list.add<ScriptActorMove>(actorIdOf(caster), first.dashPos.x, first.dashPos.y);
}

void CastScript::addMiss(ActionSingleGain& entry) {
    // GenerateScriptState reads the same entries after this. Clearing the gains here keeps a
    // missed cast from still costing HP or MP there.
    entry.gain_hp = entry.gain_mp = 0;
    if (entry.avoidDeath)
        addSavedLine(list, *entry.hitActor, copiesHaveTheirLines(), true);
    else
        addPose(list, *entry.hitActor, BattleActor::kDodging);
}

// The caster gets no struck or cheering pose from his own skill. Figures count losses as positive,
// so a gain of -40 is shown as 40, and the critical mark needs a hostile skill that really took
// HP.
void CastScript::addHit(const ActionSingleGain& entry) {
    constexpr int kSideFigureDelay = 6;
    HistoryActor& general = *entry.hitActor;
    const bool isHostile = skill.object == kOpponents;
    if (&general != &caster) {
        auto& reaction = addReaction(list, entry, isHostile ? BattleActor::kStruck : BattleActor::kCheering);
        reaction.hpFigure = -entry.gain_hp;
        reaction.mpFigure = -entry.gain_mp;
        reaction.criticalMark = isHostile && entry.skill_deadly_attack && entry.gain_hp < 0;
    }
    // The second figure gets a pose of its own with a delay of 6 frames, which sets it apart from
    // the first.
    if (entry.attackOtherHp) {
        auto& side = addPose(list, general, BattleActor::kStanding);
        side.delay = kSideFigureDelay;
        side.otherFigure = -entry.attackOtherHp;
    }
    // The caster shows the skill's named effect only if it is meant for his side or the space
    // around him, not when he merely has an entry in a hostile skill.
    if (&general != &caster || skill.object == kOwnSide || skill.object == kAroundHimself) {
        // The main effect already plays this sound. Without one, the first entry's effect carries
        // it instead.
        const bool carriesSound = &entry == entries.front() && !animation(kMainEffect);
        addEffect(0, nullptr, general, carriesSound ? skill.mp3 : 0).effectName = skill.effect;
    }
    if (entry.avoidDeath) addSavedLine(list, general, copiesHaveTheirLines(), true);
}

} // namespace

// The order matters: the cast clears the gains of those it missed, the states then apply what is
// left and add the side damage, and the restoratives reckon with the final figures.
void ScriptHandler::GenerateScriptSkill(ActionGain* gain, HistoryActor* caster, bool countSkillUse) {
    CastScript(*this, *gain, *caster).write();
    GenerateScriptState(gain, caster, countSkillUse);
    GenerateScriptUseGood(gain);
}
