// What a general can cast.
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

// Maps each skill to the level it needs. The empty map is static because a reference to it leaves
// the function when the general has no hero row or no skill group.
const IntMap& learnable(const HistoryActor& general) {
    static const IntMap kNone;
    const ActorAttr* hero = vxData->m_mDicHero[general.actorId];
    const NetHeroSkill* group = hero ? vxData->m_mHeroSkill[hero->skill] : nullptr;
    return group ? group->skills : kNone;
}

} // namespace

// A reached level of 0 means the present one. Skills are only added, so a lower level takes none
// away.
void HistoryActor::UpdateSkills(int reached) {
    for (const auto& [skillId, needed] : learnable(*this))
        if (needed <= (reached ? reached : level)) skills[skillId] = 1;
}

// Reports and grants nothing. Ask before UpdateSkills runs for the same level, or the new skills
// are already held and the result is empty.
std::map<int, int> HistoryActor::get_level_up_acquisition_skill(int reached) {
    Ids gained;
    for (const auto& [skillId, needed] : learnable(*this))
        if (needed <= reached && !skills.count(skillId)) gained[skillId] = 1;
    return gained;
}

bool HistoryActor::AbilityToUseSkills() {
    return !skills.empty() || !extraSkills.empty() || !roundBossSkills.empty() || !getActorImitateSkill(-1, -1).empty();
}

std::map<int, int> HistoryActor::getActorImitateSkill(int x, int y) {
    Ids copied;
    if (!isHadSpecial(kImitates)) return copied;
    // The pair (-1, -1) means where he stands; other values ask what he could copy from that cell.
    const bool isOwnCell = x == -1 && y == -1;
    const int aroundX = isOwnCell ? cellX : x, aroundY = isOwnCell ? cellY : y;
    for (const HistoryActor* other : generalsOnField(Side::both)) {
        const int distance = std::max(std::abs(other->cellX - aroundX), std::abs(other->cellY - aroundY));
        // From a cell next to his own he would be his own neighbour, hence the test for himself.
        if (other == this || distance != 1) continue;
        for (const auto& [skillId, _] : other->skills) {
            const SkillAttr* skill = vxData->skillById(skillId);
            if (skill && !skill->no_copy) copied[skillId] = 1;
        }
    }
    return copied;
}

bool HistoryActor::isSkillBackEnable(int x, int y, SkillAttr* skill) {
    if (skill->object != 0 || !isHadSpecial(kCastsBack)) return false;
    const SeidType* rules = vxData->m_mSeidType[kCastsBack];
    const int answered = getSpecialInt(kCastsBack);
    // A parameter equal to the effect's own class answers whatever type the skill has.
    const bool isAnswered = answered == skill->skill_type || (rules && answered == rules->seidClass);
    return isAnswered && isAttackArea(x, y, false, nullptr);
}

void HistoryActor::getBossSkillByType(int type) {
    enum { everyRound = -1, once };
    const IntMap groups = getSpecialMap(type);
    // Groups are skill, first round and period; an incomplete last group is skipped.
    for (int start = 0; start + 2 < static_cast<int>(groups.size()); start += 3) {
        const int since = history->GetCurRound() - groups[start + 1], period = groups[start + 2];
        // With first round 3, period 2 is due in rounds 3, 5 and 7, period 0 in round 3 alone, and
        // -1 even before round 3. Testing for 0 first also keeps the remainder from dividing by
        // zero.
        const bool isDue = period == everyRound || (period == once ? since == 0 : since >= 0 && since % period == 0);
        if (isDue) roundBossSkills[groups[start]] = 1;
    }
}
