/*
 * Turns a stage's army record into the enemies that the player may look at, and gives the order to
 * sort them by. Each unit is read by enemyOf, gets his level, and is then given a job by jobOf,
 * which depends on that level. Soldiers are listed by new jobs only, bosses regardless of their
 * job.
 */
#include "screens/challenges/ThousandActorElem.h"

#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/Armies.h"
#include "model/GeneralLimits.h"

namespace {

constexpr int kUnlistedJob = 139;

// An outfit is the fourth and last of what he wears.
int outfitOf(const std::string& equipment) {
    constexpr int kOutfitPlace = 3;
    const IntMap items = CellText::getSeidData(equipment);
    // Any other number of entries than four means no outfit, which is 0.
    return std::ssize(items) == kOutfitPlace + 1 ? items[kOutfitPlace] : 0;
}

IntMap effectsOf(const std::string& text) { return text.empty() ? IntMap() : CellText::getSeidData(text); }

// A boss wears and knows only what the record of this week's boss says.
ThousandActorElem enemyOf(int warId, const Json::Value& unit) {
    const int bossNumber = jsonInt(unit, "is_boss");
    ThousandActorElem enemy{.ActorId = jsonInt(unit, "hero_id"), .IsBoss = bossNumber > 0, .seidMap = {}};
    if (!enemy.IsBoss) {
        enemy.CopyId = jsonInt(unit, "copy_id");
        enemy.FashionId = outfitOf(jsonText(unit, "equip"));
        enemy.seidMap = effectsOf(jsonText(unit, "seid"));
    } else if (const NetQianLiBoss* boss = weeksJourneyBoss(warId, bossNumber)) {
        enemy.ActorId = boss->hero_id;
        enemy.CopyId = boss->copy_id;
        enemy.FashionId = outfitOf(boss->equip);
        enemy.seidMap = effectsOf(boss->seid);
    }
    return enemy;
}

// Nothing for whom the list leaves out.
std::optional<int> jobOf(const ThousandActorElem& enemy) {
    // Hero ids count from 1, the table from 0.
    const ActorAttr* hero = enemy.ActorId > 0 ? vxData->m_mDicHero[enemy.ActorId - 1] : nullptr;
    const OccupationAttr* job = hero ? vxData->m_mOccupationAttr[hero->job] : nullptr;
    if (!job || !job->jobClass || hero->job == kUnlistedJob) return std::nullopt;
    // Rounds up, so one level past a full grade is already the next tier. Tier 1 is the hero's own
    // job, and tiers past cval stay at the last: job 10 with cval 3 gives 12 at tier 5.
    const int tier = (enemy.Level + kLevelsOfGrade - 1) / kLevelsOfGrade;
    return hero->job + std::min<int>(tier, job->jobClass->cval) - 1;
}

} // namespace

std::vector<ThousandActorElem> listStageEnemies(int warId, const Json::Value& army) {
    std::vector<ThousandActorElem> enemies;
    if (!army.isArray()) return enemies;
    const int stageLevel = history->getBattleEnemyLevel(warId);
    std::set<int> seenJobs;
    for (const Json::Value& unit : army) {
        ThousandActorElem enemy = enemyOf(warId, unit);
        enemy.Level = stageLevel + static_cast<short>(jsonInt(unit, "plus_lv"));
        const std::optional<int> job = jobOf(enemy);
        if (!job) continue;
        const bool isNewJob = seenJobs.insert(*job).second;
        if ((isNewJob || enemy.IsBoss) && jsonInt(unit, "army_id") == kEnemyCamp) enemies.push_back(std::move(enemy));
    }
    return enemies;
}

bool compHero(const ThousandActorElem& one, const ThousandActorElem& other) {
    // Equal ids count as equal, so a stable sort keeps their army order.
    return one.IsBoss != other.IsBoss ? one.IsBoss : one.ActorId < other.ActorId;
}
