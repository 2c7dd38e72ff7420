/*
 * Builds the list of generals for each roster mode and marks on each entry why he may be
 * unavailable or preferred. rosterEntries picks a builder by mode; most builders start from
 * ownGenerals or freeGenerals, drop whom the mode does not admit, and then fill in the flags from
 * the current war or from history. The entries are fresh copies, but they are worked out from
 * shared game state, so they have to be built again when that state changes. The functions at the
 * end answer questions about a mode or a single entry by the same rules.
 */
#include "screens/roster/RosterEntries.h"

#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/Loans.h"
#include "model/ViceGenerals.h"
#include "screens/roster/RosterMode.h"

namespace {

using Ids = std::map<int, int>;
using Entries = std::vector<ActorListData>;

// Without a war nothing is demanded or barred.
const NetWarInfo& warOrNone() {
    static const NetWarInfo kNone;
    const NetWarInfo* war = currentWar();
    return war ? *war : kNone;
}

template <class Map>
bool holdsValue(const Map& map, int value) {
    // Searches the values, not the keys, so it walks the whole map when the value is absent.
    return std::any_of(map.begin(), map.end(), [value](const auto& entry) { return entry.second == value; });
}

void setRecruitCosts(ActorListData& entry) {
    const NetRecruitData* costs = vxData->m_mRecruit[entry.actorId];
    // Without a row in the table the costs stay at 0.
    if (!costs) return;
    entry.iGold = costs->gold;
    entry.iSilver = costs->silver_jadeseal[0];
    entry.jadeSeal = costs->silver_jadeseal[1];
}

// --- who is listed --------------------------------------------------------

Entries ownGenerals() {
    Entries entries;
    entries.reserve(history->ownHeroIndexList.size());
    // The list holds ids that count from 0, while entries carry hero ids that count from 1: index
    // 0 becomes hero 1.
    for (const auto& [position, actorId] : history->ownHeroIndexList)
        if (rosterGeneral(actorId + 1)) entries.push_back({.actorId = actorId + 1});
    return entries;
}

// A vice general who serves somebody fights only through him.
Entries freeGenerals() {
    Entries entries = ownGenerals();
    std::erase_if(entries, [](const ActorListData& entry) {
        // Not null, since ownGenerals has already passed over those whom rosterGeneral does not
        // find. The other filters that start from that list rely on this too.
        const HistoryActor* general = rosterGeneral(entry.actorId);
        return general->getGeneralType() == kViceGeneral && !general->servantMap.empty() &&
               general->servantMap.begin()->second > 0;
    });
    return entries;
}

Entries admittedGenerals(const NetWarInfo& war) {
    Entries entries = freeGenerals();
    std::erase_if(entries, [&war](const ActorListData& entry) {
        // An empty allow_hid admits everybody; otherwise a general has to be named there. The
        // level applies in both cases: with allow_lv 20, a named general of level 19 is still
        // dropped.
        return (!war.allow_hid.empty() && !war.allow_hid.count(entry.actorId)) ||
               rosterGeneral(entry.actorId)->GetActorLv() < war.allow_lv;
    });
    return entries;
}

Entries pedigreeEntries(int pedigreeId) {
    const NetPedigree* pedigree = vxData->m_mPedigree[pedigreeId];
    if (!pedigree) return {};
    Entries entries;
    // Those whom the player owns are listed too, but marked as recruited.
    const auto add = [&entries](int heroId) {
        if (!rosterGeneral(heroId)) return;
        entries.push_back({.actorId = heroId, .isRecruit = history->isOwnActor(heroId)});
        setRecruitCosts(entries.back());
    };
    // The main hero goes first, and the loop skips him so that he is not listed twice.
    add(pedigree->main_hero);
    for (const auto& [heroId, place] : pedigree->hero_list)
        if (heroId != pedigree->main_hero) add(heroId);
    return entries;
}

Entries lentEntries() {
    Entries entries;
    for (const int heroId : lentHeroIds()) entries.push_back({.actorId = heroId});
    return entries;
}

// --- the wars -------------------------------------------------------------

// The demanded generals that the player owns, numbered without gaps in the war's order.
Ids forcedRanks(const NetWarInfo& war) {
    // Sorting by place comes first, then counting: with heroes 5, 9 and 12 demanded at places 3, 1
    // and 2, and 12 not owned, byPlace holds 9 and 5, which get the ranks 1 and 2.
    Ids byPlace, ranks;
    for (const auto& [heroId, place] : war.fix_hid)
        if (history->isOwnActor(heroId)) byPlace[place] = heroId;
    for (const auto& [place, heroId] : byPlace) ranks.emplace(heroId, ranks.size() + 1);
    return ranks;
}

// In earlier fights of the same series.
const Ids& fallenGenerals(int mode) {
    static const Ids kNone;
    // The battle type is asked before the mode, so a rank battle uses this list in whichever mode
    // the roster is open. The result refers to the live map in history, not to a copy.
    if (history->battleType == kRankBattle) return history->deadHeroes;
    const auto ofCity = history->guardDeadHeroes.find(history->guardMapId);
    return mode == kDefensiveWarRoster && ofCity != history->guardDeadHeroes.end() ? ofCity->second : kNone;
}

Entries warEntries(int mode) {
    const NetWarInfo& war = warOrNone();
    const Ids ranks = forcedRanks(war);
    const bool isDefence = mode == kDefensiveWarRoster;
    const Ids& fallen = fallenGenerals(mode);

    Entries entries = admittedGenerals(war);
    // Starts as a copy of the allowed ids and loses each one that is already listed. What remains
    // is allowed but cannot be sent: not owned, below the level, or a vice general in service.
    Ids unlisted = war.allow_hid;
    for (ActorListData& entry : entries) {
        unlisted.erase(entry.actorId);
        entry.fixHid = entryOf(ranks, entry.actorId);
        // One state at most is set, in the order demanded, barred, fallen. A demanded general is
        // thus not shown as barred or dead, even if he is on those lists as well.
        entry.avoidHid = !entry.fixHid && war.avoid_hid.count(entry.actorId);
        entry.isDead = !entry.fixHid && !entry.avoidHid && fallen.count(entry.actorId);
    }
    for (const auto& [heroId, place] : unlisted) {
        if (!rosterGeneral(heroId)) continue;
        entries.push_back(
            {.actorId = heroId, .selected = ActorListData::kShownOnly, .avoidHid = war.avoid_hid.count(heroId) != 0});
        // A defence shows these generals without a price.
        if (!isDefence) setRecruitCosts(entries.back());
    }
    return entries;
}

Entries gloriousEntries() {
    const NetWarInfo& war = warOrNone();
    Entries entries = admittedGenerals(war);
    // Unlike warEntries, this neither ranks demanded generals nor appends allowed ones who cannot
    // be sent.
    for (ActorListData& entry : entries) entry.avoidHid = war.avoid_hid.count(entry.actorId);
    return entries;
}

Entries bossWarEntries() {
    const NetWarInfo& war = warOrNone();
    Entries entries = admittedGenerals(war);
    for (const auto& [place, pedigreeId] : war.great_hero)
        if (const NetPedigree* pedigree = vxData->m_mPedigree[pedigreeId])
            for (ActorListData& entry : entries) entry.greatHero |= pedigree->hero_list.count(entry.actorId) != 0;
    // Stable, so that both halves keep the order of the player's roster.
    std::stable_partition(entries.begin(), entries.end(), [](const ActorListData& entry) { return entry.greatHero; });
    return entries;
}

Entries towerEntries() {
    Entries entries = freeGenerals();
    for (ActorListData& entry : entries) entry.isDead = history->deadHeroes.count(entry.actorId);
    return entries;
}

// --- where generals may be busy already -----------------------------------

Entries athleticsEntries(const std::map<int, std::vector<int>>& lineUps) {
    // Turns line-ups into a lookup by hero: {1: [4, 9], 2: [7]} gives 4 and 9 the number 1, and 7
    // the number 2. The line-up being edited is included; isHeldElsewhere leaves it out again.
    Ids holders;
    for (const auto& [number, heroIds] : lineUps)
        for (const int heroId : heroIds) holders[heroId] = number;
    Entries entries = freeGenerals();
    for (ActorListData& entry : entries) entry.defensiveId = entryOf(holders, entry.actorId);
    return entries;
}

Entries cityWarEntries(int mode) {
    Entries entries = freeGenerals();
    for (ActorListData& entry : entries) {
        if (holdsValue(history->usedHero, entry.actorId)) entry.defensiveId = ActorListData::kOnDuty;
        if (mode != kCityTeamRoster) continue;
        entry.defId = entryOf(history->cityHeroTeam, entry.actorId);
        // The test for a positive team keeps a general without one from matching when cityEditTeam
        // is 0.
        entry.curPrepareId = entry.defId > 0 && entry.defId == history->cityEditTeam;
    }
    return entries;
}

Entries hangUpEntries() {
    // Starts from all owned generals, so vice generals in service are listed here, unlike in the
    // fights.
    Entries entries = ownGenerals();
    for (ActorListData& entry : entries) entry.defensiveId = entryOf(history->hangUpHeroMap, entry.actorId);
    return entries;
}

Entries postEntries() {
    const NetPostActor* post = vxData->m_mPostActor[history->curPostId];
    if (!post) return {};
    Entries entries = ownGenerals();
    std::erase_if(entries, [post](const ActorListData& entry) {
        // The hero's row exists, because rosterGeneral demands it of each listed general. One
        // without a job or job class fits no post.
        const OccupationAttr* job = vxData->m_mOccupationAttr[vxData->m_mDicHero[entry.actorId - 1]->job];
        return !job || !job->jobClass || !holdsValue(post->jobType, job->jobClass->job_type);
    });
    for (ActorListData& entry : entries)
        if (holdsValue(history->postHeroMap, entry.actorId)) entry.defensiveId = ActorListData::kOnDuty;
    return entries;
}

// The player's generals for a fight or a duty.
Entries servingEntries(int mode) {
    switch (mode) {
    case kAthleticsDefenceRoster: return athleticsEntries(AthleticsDataManager::getInstance()->defenceLineups);
    case kAthleticsAttackRoster: return athleticsEntries(AthleticsDataManager::getInstance()->attackLineups);
    case kCityAttackRoster:
    case kCityTeamRoster: return cityWarEntries(mode);
    case kBattleTowerRoster: return towerEntries();
    case kHangUpRoster: return hangUpEntries();
    case kGloriousDefenceRoster:
    case kGloriousAttackRoster: return gloriousEntries();
    case kBossWarRoster:
    case kChapterLastBossRoster: return bossWarEntries();
    case kPostRoster: return postEntries();
    default: return followsWarLists(mode) ? warEntries(mode) : Entries();
    }
}

} // namespace

std::vector<ActorListData> rosterEntries(int mode, int pedigreeId, const Ids& favourites) {
    // These two early returns skip the marks set below, so recruits and lent heroes carry neither
    // collection nor isResidue.
    if (mode == kRecruitRoster) return pedigreeEntries(pedigreeId);
    if (mode == kEventBattleRoster || mode == kTrialTowerRoster) return lentEntries();
    const bool isPlainList = mode == kGeneralsRoster || mode == kShowcaseRoster;
    Entries entries = isPlainList ? ownGenerals() : servingEntries(mode);
    for (ActorListData& entry : entries) {
        entry.collection = favourites.count(entry.actorId);
        entry.isResidue = !isPlainList;
    }
    return entries;
}

bool followsWarLists(int mode) {
    static const std::set<int> kModes{
        kStageRoster,       kArenaDefenceRoster,       kArenaAttackRoster,       kDefensiveWarRoster,  kRoomRoster,
        kChapterBossRoster, kCrossServerDefenceRoster, kCrossServerAttackRoster, kArmsChallengeRoster,
    };
    return kModes.count(mode);
}

bool ignoresTeamCost(int mode) {
    // Has to come before the war's own flag: the cross-server modes also follow war lists, but
    // their answer depends on the season and not on ignore_cost.
    if (rosterRules(mode).has(kLimitsGrades)) return rosterRules(mode).limitsGradesNow();
    if (followsWarLists(mode) || mode == kBossWarRoster || mode == kChapterLastBossRoster)
        return warOrNone().ignore_cost != 0;
    return mode == kEventBattleRoster || mode == kTrialTowerRoster;
}

int editedLineUp(int mode) {
    const AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
    // Any mode but the athletics defence gets the attack number, so callers have to check the mode
    // first.
    return mode == kAthleticsDefenceRoster ? athletics->defenceLineupNo : athletics->attackLineupNo;
}

bool isHeldElsewhere(const ActorListData& entry, int mode) {
    const bool isAthletics = mode == kAthleticsDefenceRoster || mode == kAthleticsAttackRoster;
    // While line-up 2 is edited, a general held by 2 is free and one held by 3 is not. Outside
    // athletics, any positive holder counts.
    return entry.defensiveId > 0 && !(isAthletics && entry.defensiveId == editedLineUp(mode));
}

HistoryActor* rosterGeneral(int heroId) {
    // A general has to be in the player data and in the hero table, both keyed by hero id - 1.
    // Callers rely on this when they read the hero's row without a test of their own.
    const auto found = history->actorMap.find(heroId - 1);
    return found != history->actorMap.end() && vxData->m_mDicHero[heroId - 1] ? found->second : nullptr;
}
