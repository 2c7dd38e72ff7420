/*
 * Decides whether a skill may be used: what it costs, which target and terrain it accepts, and
 * whether its caster may cast it now. BeingAbleToCastSpells takes the cost from GetMpConsume, then
 * weighs MP, the skill's limit, the uses left, the weather and the battle mode through the private
 * helpers. Its steps share one verdict that later ones can narrow or overwrite, so their order
 * matters.
 */
#include "data/SkillAttr.h"

#include "battle/flow/BattleControler.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleTypes.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

constexpr int kAimlessRange = -5;
constexpr int kConstructClass = 23;
constexpr int kMachines[] = {901, 902, 903};
constexpr int kOrdersSkill = 91;    // from 0
constexpr int kManualPvpSkill = 54; // from 0

// Limits that ask for a leader or bar weathers (one bit each, from 1).
struct WeatherLimit {
    bool leaderOnly;
    unsigned barred;
};
// Weather id n becomes bit n, so weathers({1, 2}) gives 6.
constexpr unsigned weathers(std::initializer_list<int> ids) {
    unsigned bits = 0;
    for (const int id : ids) bits |= 1u << id;
    return bits;
}
// Keyed by skill_limit: limit 2 bars weathers 1 and 2 and needs a leader, while limit 7 bars the
// same two for any caster.
const std::map<int, WeatherLimit> kWeatherLimits = {
    {2, {true, weathers({1, 2})}},     {3, {true, weathers({2, 3, 4, 5})}}, {4, {true, weathers({1, 3, 4, 5})}},
    {6, {false, weathers({3, 4, 5})}}, {7, {false, weathers({1, 2})}},      {8, {false, weathers({2})}},
    {9, {false, weathers({1})}},
};
// Values of skill_limit that have a rule of their own. meetsLimit refuses the whole span from
// limitNever to limitNeverEnd, both included.
enum {
    limitHpForMp = 1,
    limitLeader = 5,
    limitPaid = 10,
    limitMarked = 11,
    limitNever = 12,
    limitNeverEnd = 30,
    limitBoss = 31
};

// Serves terrain and weather alike: the caller names the special that is enough by itself, and
// kAtHomeWithSkillType helps only if its value is this skill type.
bool isAtHome(HistoryActor* caster, int effect, int skillType) {
    return caster->isHadSpecial(effect) ||
           (caster->isHadSpecial(kAtHomeWithSkillType) && caster->getSpecialInt(kAtHomeWithSkillType) == skillType);
}

} // namespace

// A discount of 20 on a cost of 16 gives 80 * 16 / 100 = 12, the fraction being dropped. From
// kAllMp up, the cost is whatever MP the caster has in battle; when forced, or on another screen,
// kAllMp itself is returned as a mark.
int SkillAttr::GetMpConsume(HistoryActor* caster, int forced) {
    if (mp_consume < kAllMp)
        return caster->isHadSpecial(kCheapSkills) ? (100 - caster->getSpecialInt(kCheapSkills)) * mp_consume / 100
                                                  : mp_consume;
    return !forced && history->activeScreenId == kBattleScene ? caster->GetCurMp() : kAllMp;
}

int SkillAttr::GetCasterActorId(HistoryActor* caster) {
    // Shifted by one, which keeps actor 0 apart from the 0 that means no caster is remembered.
    return seid == kSkillRemembersCaster ? caster->actorId + 1 : 0;
}

bool SkillAttr::canUseSkillToEnemy(HistoryActor* target) {
    if (!target) return true;
    const ActorAttr* hero = vxData->m_mDicHero[target->actorId];
    if (hero && boss_limit.count(hero->hero_grade)) return false;
    if (!target->isHadSpecial(kImmuneToSkills)) return true;

    // The values lie in groups of groupWidth and only the first of each group is compared: with a
    // width of 3, positions 0, 3 and 6. A value blocks this skill by its number from 1, or any
    // skill if it equals seidClass. The width is at least 1, or the loop would not advance.
    const IntMap immune = target->getSpecialMap(kImmuneToSkills);
    const SeidType* type = vxData->m_mSeidType[kImmuneToSkills];
    const int width = type ? std::max(type->groupWidth, 1) : 1;
    for (int i = 0; i < static_cast<int>(immune.size()); i += width)
        if (immune[i] == skid + 1 || (type && immune[i] == type->seidClass)) return false;
    return true;
}

bool SkillAttr::landCanUseSkill(HistoryActor* caster, int x, int y) {
    if (x < 0 || y < 0 || x >= history->mapWidth || y >= history->mapHeight) return false;
    // The grid is indexed by row first, and the bounds check has to come before it.
    const LandformAttr* land = vxData->m_mLandformAttr[history->terrainGrid[y][x]];
    if (land && land->default_skilltype.count(skill_type)) return true;
    if (land && land->weather.count(history->getCurAir()) && land->weather_allow.count(skill_type)) return true;
    return isAtHome(caster, kAnyTerrain, skill_type);
}

bool SkillAttr::BeingAbleToCastSpells(HistoryActor* caster) {
    if (skill_limit == limitBoss) return false;
    const int cost = GetMpConsume(caster, 0);
    const bool inAnyWeather = isAtHome(caster, kAnyWeather, skill_type);

    bool able = hasMeans(caster, cost);
    // With prop_per 30 and a total of 200 HP, the caster needs 60: 59 is refused.
    if (seid == kSkillNeedsHp && caster->GetCurHp() < caster->getTotalAbility(kTotalHp) * prop_per / 100) return false;
    // Up to three verdicts follow, a later one overwriting the earlier: the leader's own rule,
    // then that of a fixed skill, where a lockedSkillId of 0 admits any skill the MP can pay for,
    // then the orders skill.
    if (skill_limit == limitLeader) {
        const OccupationType* job = caster->getOccupationType();
        able =
            able && caster->isHadSpecial(kLeader) && isLeaderSkillOf(caster) && !(job && job->cid == kConstructClass);
        // Some generals have one skill fixed, or may give orders without being leaders.
        if (caster->isHadSpecial(kFixedSkill))
            able = (caster->lockedSkillId == 0 || caster->lockedSkillId == skid) && cost <= caster->GetCurMp();
        if (caster->isHadSpecial(kOrdersWithoutLeader) && skid == kOrdersSkill) able = true;
    } else {
        able = able && meetsLimit(caster, cost, inAnyWeather);
    }
    // power counts actors from 1, so 5 looks for actor 4.
    if (seid == kSkillPlacesGeneral && !history->FindActor(static_cast<short>(power - 1))) able = false;
    if (!hasUsesLeft(caster)) able = false;
    if (able && seid == kSkillSummonsMachine) able = canSummon();
    // In a listed weather the verdict so far is replaced, not narrowed: it now rests on the leader
    // specials and the leader's skill list alone. Only the battle mode is checked after it.
    if (weather_limit.count(history->getCurAir()) && !inAnyWeather)
        able = caster->isHadSpecial(kLeaderInAnyWeather) && caster->isHadSpecial(kLeader) && isLeaderSkillOf(caster);
    return able && isAllowedInMode(caster);
}

bool SkillAttr::hasMeans(HistoryActor* caster, int cost) const {
    // A limitPaid skill passes whatever the MP, since meetsLimit holds its cost against money
    // instead.
    return caster->GetCurMp() >= cost || skill_limit == limitPaid;
}

bool SkillAttr::meetsLimit(HistoryActor* caster, int cost, bool inAnyWeather) const {
    const auto weather = kWeatherLimits.find(skill_limit);
    if (weather != kWeatherLimits.end()) {
        if (weather->second.leaderOnly && !caster->isHadSpecial(kLeader)) return false;
        // With a mask of 6 and weather 2, 6 >> 2 & 1 is 1, so the skill is refused. Being at home
        // in any weather lifts this test but not the leader's above.
        return inAnyWeather || !(weather->second.barred >> history->getCurAir() & 1);
    }
    if (skill_limit == limitHpForMp) {
        const int threshold = caster->GetCurHp() > caster->GetBaseHp() ? caster->GetBaseMp() - caster->GetCurMp() : 24;
        return threshold < caster->GetCurHp();
    }
    if (skill_limit == limitPaid) return caster->camp == kEnemyCamp || cost <= history->getMoney();
    // A skill beyond the end of skillMarks counts as unmarked, which also keeps the index in
    // range.
    if (skill_limit == limitMarked)
        return skid >= static_cast<int>(caster->skillMarks.size()) || caster->skillMarks[skid] != 1;
    return skill_limit < limitNever || skill_limit > limitNeverEnd;
}

bool SkillAttr::isLeaderSkillOf(HistoryActor* caster) const {
    const ActorAttr* hero = vxData->m_mDicHero[caster->actorId];
    return hero && vxData->m_mHeroSkillLimit5[hero->skill].count(skid + 1);
}

bool SkillAttr::hasUsesLeft(HistoryActor* caster) const {
    // Zero times means no limit, except for a once-only skill. With times 3, two earlier casts
    // pass and a third recorded one refuses; once-only with times 0 refuses after one.
    if (!times && seid != kSkillOnceOnly) return true;
    const auto casts = caster->skillCastCounts.find(skid + 1);
    return casts == caster->skillCastCounts.end() || casts->second <= std::max(times - 1, 0);
}

// A machine is summoned only while it is off the field.
bool SkillAttr::canSummon() const {
    // A power that is not one of the machines has no such condition.
    if (std::find(std::begin(kMachines), std::end(kMachines), power) == std::end(kMachines)) return true;
    const HistoryActor* machine = history->FindActor(static_cast<short>(power - 1));
    return !machine || machine->hidden;
}

bool SkillAttr::isAllowedInMode(HistoryActor* caster) const {
    if (history->activeScreenId == kBattleScene && isBattleOf({6, 13, 20, 21, 22}))
        if (skill_limit == limitLeader || (power > 0 && vxData->m_aAtkRange[atkid].count == kAimlessRange))
            return false;
    if (pvp_limit && isBattleOf({7, 12, 14, 16, 18, 19, 20, 21, 22})) return false;
    // Battle 13 bars these skills outright, battle 6 only at a difficulty above 0.
    if (qlx_limit && (isBattleOf({13}) || (isBattleOf({6}) && history->battleWarDifficulty > 0))) return false;
    // In these battles the skill is kept for casting by hand: neither the enemy camp nor an auto
    // run may use it.
    if (skid == kManualPvpSkill && isBattleOf({7, 12, 14, 18, 19, 21}))
        return caster->camp != kEnemyCamp && !BattleControler::auto_run;
    return true;
}
