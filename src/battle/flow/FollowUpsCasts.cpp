// The skills that follow an action.
#include "battle/ai/Aiming.h"
#include "battle/flow/Armies.h"
#include "battle/flow/FollowUps.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"
#include "model/BattleField.h"

namespace {

constexpr DPoint kNeighbours[] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};

bool isTargetable(HistoryActor* general) { return isAlive(general) && !general->get775SeidEffect(); }

// Whether somebody whom the resolved action has affected is still there.
bool leavesSomebody(const ActionGain& action) {
    return std::ranges::any_of(action.singleGains, [](const auto& entry) {
        return !entry->isExtraGain && !entry->noEffect && isAlive(entry->hitActor);
    });
}

// One of those at whom he could aim the skill, at random; null when there is none.
HistoryActor* drawTarget(SkillAttr& skill, HistoryActor* caster) {
    const Side side = skill.object ? sideOfCamp(caster->camp) : opponentsOfCamp(caster->camp);
    std::vector<HistoryActor*> found;
    for (const auto [x, y] : aiming::CellsAround(aiming::cellOf(*caster), vxData->m_aAtkRange[skill.atkid])) {
        HistoryActor* there = isOnMap(x, y) ? generalOnCell(x, y, side) : nullptr;
        if (!isAlive(there) || (there == caster && skill.object == aiming::kOnOthersOfHisSide)) continue;
        if (skill.landCanUseSkill(caster, x, y) && skill.canUseSkillToEnemy(there)) found.push_back(there);
    }
    return found.empty() ? nullptr : found[rand() % found.size()];
}

} // namespace

void BattleControler::FollowUps::castWithoutIntro(SkillAttr* skill, HistoryActor* caster, const HistoryActor* struck,
                                                  int kind) {
    ai.GenerateGain_SkillType(skill, caster, struck->cellX, struck->cellY, kind);
    action().skipIntro = 1;
}

// It is free, and no use of the skill for the statistics.
void BattleControler::FollowUps::playSecondCast() {
    AchievementTool::getInstance()->setIsDoubleHit(heroIdOf(ai.actor));
    action().gain_mp = 0;
    controler.scripts.GenerateScriptListFromAI(ai, false);
}

// Some skills stand for several casts, each of a skill drawn from their list at a drawn target.
// A second cast of such a skill is a second round of them.
void BattleControler::FollowUps::castChain() {
    CastChain& chain = *ai.skillFollowMap;
    SkillAttr* source = vxData->skillById(chain.skillId);
    const HistoryActor* struck = source && isAlive(ai.actor) ? drawTarget(*source, ai.actor) : nullptr;
    if (struck && chain.startsAnew) return restartChain(source, struck);
    if (!struck || !castChainLink(*source, struck)) return ai.skillFollowMap.reset();
    if (--chain.castsLeft > 0) return;
    chain.startsAnew = std::exchange(ai.skillTwice, 0) != 0;
    if (!chain.startsAnew) ai.skillFollowMap.reset();
}

bool BattleControler::FollowUps::castChainLink(const SkillAttr& source, const HistoryActor* struck) {
    const IntMap& skillIds = source.special_effe;
    SkillAttr* drawn =
        skillIds.empty() ? nullptr : vxData->skillById(skillIds[static_cast<int>(rand() % skillIds.size())]);
    if (!drawn) return false;
    castWithoutIntro(drawn, ai.actor, struck, ai.skillFollowMap->kind);
    action().gain_mp = 0;
    if (!leavesSomebody(action())) return false;
    controler.playAction();
    return true;
}

void BattleControler::FollowUps::restartChain(SkillAttr* source, const HistoryActor* struck) {
    ai.GenerateGain_SkillType(source, ai.actor, struck->cellX, struck->cellY, ActionMarks::kSecondCast);
    ai.skillFollowMap = action().skillFollowSource;
    if (ai.skillFollowMap) ai.skillFollowMap->kind = ActionMarks::kSecondCast;
    playSecondCast();
}

void BattleControler::FollowUps::castAgain() {
    SkillAttr* skill = action().skill;
    HistoryActor* caster = history->curActor;
    const bool repeats = skill && (skill->power != 0 || skill->seid == kSkillHeals);
    if (repeats && mayCast(caster) && leavesSomebody(action())) {
        const DPoint aim = target() ? DPoint{target()->cellX, target()->cellY} : action().hit;
        // This also serves a skill that needs no aim.
        ai.GenerateGain_SkillType(skill, caster, aim.x, aim.y, ActionMarks::kSecondCast);
        playSecondCast();
    }
    ai.skillTwice = 0;
}

// The skill goes on to the opponents around the caster.
void BattleControler::FollowUps::jumpOn() {
    JumpingCast& cast = *ai.jumpingCast;
    HistoryActor* caster = history->curActor;
    if (!isAlive(caster) || !isAwake(caster) || caster->isHadSpecial(kDisarmed)) return ai.jumpingCast.reset();
    for (int i = cast.nextNeighbour; i < std::ssize(kNeighbours); ++i) {
        const HistoryActor* struck =
            history->FindOppoActorPosition(caster, caster->cellX + kNeighbours[i].x, caster->cellY + kNeighbours[i].y);
        if (!isAlive(struck) || struck->actorId == cast.firstStruck) continue;
        cast.nextNeighbour = i + 1;
        castWithoutIntro(cast.skill, caster, struck, ActionMarks::kChainedCast);
        controler.playAction();
        if (++cast.jumps >= cast.skill->prop_num - 1) ai.jumpingCast.reset();
        return;
    }
    ai.jumpingCast.reset();
}

void BattleControler::FollowUps::assist() {
    HistoryActor* struck = fighterByHeroId(ai.assisted);
    HistoryActor* caster = fighterByHeroId(ai.assistants.back());
    ai.assistants.pop_back();
    if (!isTargetable(struck)) return ai.assistants.clear();
    SkillAttr* skill = mayCast(caster) ? vxData->skillById(Params(*caster, kAssistsWithSkill)[1]) : nullptr;
    if (!skill || !skill->BeingAbleToCastSpells(caster) || caster->GetCurMp() < skill->GetMpConsume(caster, 0)) return;
    controler.castAtOwnLevel(caster, skill, struck, ActionMarks::kAssistCast);
    ++caster->followUpCount;
}

// One more skill at each general whom his own has struck.
void BattleControler::FollowUps::relay() {
    const int left = std::min<int>(ai.strikeListCount, ActionMarks::kListLength - 1);
    const auto listed = std::to_array(ai.strikeList);
    HistoryActor* caster = fighterByActorId(listed[0]);
    HistoryActor* struck = fighterByActorId(listed[left]);
    SkillAttr* skill = isAlive(caster) ? vxData->skillById(caster->getSpecialInt(kRelaysSkill)) : nullptr;
    if (skill && isTargetable(struck)) {
        castWithoutIntro(skill, caster, struck, ActionMarks::kMainCast);
        controler.playAction();
        ++caster->followUpCount;
    }
    // The resolution has listed the targets of this cast as well, which would relay it for ever.
    std::ranges::copy(listed, ai.strikeList);
    ai.strikeListCount = left - 1;
}
