/*
 * Brings the generals of all camps onto the battle map. For allies and enemies, an entry read from
 * the scene file is resolved to a general, who is enlisted in a camp and placed on a cell, then
 * given a level, skills and an image. The own side takes two steps: one command chooses who takes
 * part and fills the list in history, and only then can the next one place them by their index in
 * it. In battles whose opponents come from the server, the enemy command does nothing and the
 * teams are set up by history when the own side is placed.
 */
#include "script/commands/ForceCommands.h"

#include <span>

#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/FlowCommands.h"

namespace {

constexpr int kAllDefaultGoods = 7;
constexpr int kHighestEnemyLevel = 100;

// In these the opponents come from the server.
const std::set<int> kBattlesOfLineUps = {
    kArenaBattle, kAthleticsReplay,   kCityWarReplay,    kTowerBattle,    kGloriousBattle,
    kRoomBattle,  kCrossServerBattle, kTrialTowerBattle, kEventPvpBattle,
};

// Negative numbers in a file mean that nothing was given; 0 is a value and stays.
int orElse(int value, int standard) { return value < 0 ? standard : value; }

// As a general of that level whom nobody has trained or equipped.
void startAtLevel(HistoryActor& general, int level) {
    // The ally command passes a sum without limits, so a battle of level 3 with an offset of -10
    // gives -7, which becomes 1 here.
    general.SetActorLv(std::max(level, 1), 0);
    general.exp = 0;
    general.grade = 1;
    general.InitAbility();
    general.SetDefaultGood(kAllDefaultGoods, false);
}

void learnAndShow(HistoryActor& general, int skillLevel = 0) {
    general.UpdateSkills(skillLevel);
    history->LoadBattleActorImage(static_cast<short>(general.actorId));
}

// HP and MP are set last, after the base values and the effects of the gear.
void refill(HistoryActor& general) {
    general.InitFiveBaseAbility();
    general.UpdataGoodEffect(1);
    general.InitHPAndMPAbility();
}

bool isInTeam(const HistoryActor& general) {
    return std::any_of(history->teamSlots.begin(), history->teamSlots.end(),
                       [&general](const auto& slot) { return slot.second == general.actorId; });
}

// Against a boss the generals of some pedigrees are stronger.
void addPedigreeBonus(HistoryActor& general, const NetWarInfo& war) {
    for (const auto& [place, pedigreeId] : war.great_hero) {
        // An id of 0 is an empty place. The hero lists count from 1 and actor ids from 0, so the
        // general with actorId 4 is looked up as 5.
        const NetPedigree* const pedigree = pedigreeId ? vxData->m_mPedigree[pedigreeId] : nullptr;
        if (!pedigree || !pedigree->hero_list.count(general.actorId + 1)) continue;
        for (const auto& [code, bonus] : war.great_hero_add)
            if (code >= kPowerCode && code <= kFortuneCode) general.setPvpAddition(code - kPowerCode, bonus);
    }
}

} // namespace

// --- allies and enemies ------------------------------------------------------

void DispatchEntry::initPara(ScriptReader& in, bool isEnemy) {
    actorId = in.shortValue();
    // Only enemy entries have this number in the file. With the wrong isEnemy, all later fields of
    // the entry would be read from the wrong place.
    if (isEnemy) assist = orElse(in.shortValue(), 0);
    hidden = orElse(in.shortValue(), 0);
    x = in.lowHalf();
    y = in.lowHalf();
    facing = orElse(in.shortValue(), kFacingDown);
    levelOffset = in.shortValue();
    in.shortValue();
    aiType = orElse(in.shortValue(), 1);
    aiTargetActor = in.shortValue();
    aiTargetX = in.lowHalf();
    aiTargetY = in.lowHalf();
}

HistoryActor* DispatchEntry::resolveGeneral() {
    // Variable 0 cannot be named here.
    if (actorId < -2) actorId = resolveActorId(actorId);
    return scriptGeneral(actorId);
}

int DispatchEntry::resolveLevelOffset() {
    constexpr int kHighestOffset = 50;
    // Offsets above 50 stand for levels below the battle's: 50 stays 50, 60 becomes -10, and -1
    // becomes 0. The result replaces the stored offset, so call this once for an entry; a second
    // call would turn the -10 into 0.
    return levelOffset = levelOffset > kHighestOffset ? kHighestOffset - levelOffset : std::max(levelOffset, 0);
}

// Sets the camp, cell, facing and AI but no level, which is up to the caller.
void DispatchEntry::place(HistoryActor& general, int camp) const {
    general.camp = static_cast<signed char>(camp);
    general.aiType = static_cast<short>(aiType);
    general.aiTargetActor = static_cast<short>(aiTargetActor);
    general.aiTargetX = static_cast<short>(aiTargetX);
    general.aiTargetY = static_cast<short>(aiTargetY);
    general.facing = static_cast<short>(facing);
    general.assistFlag = static_cast<short>(assist);
    general.hidden = static_cast<short>(hidden);
    general.bossMarker = 0;
    putOnCell(general, x, y);
    makeReady(general);
}

void ScriptDispatchEnemy::initPara(ScriptReader& in) {
    for (DispatchEntry& entry : entries) entry.initPara(in, true);
}

int ScriptDispatchEnemy::HandleScript() {
    if (kBattlesOfLineUps.count(history->battleType)) return kDone;
    // An entryCount of 0 means that the list came from a file and all entries count. Otherwise
    // only the first entryCount are used, at most as many as the array holds.
    for (DispatchEntry& entry : std::span(entries).first(entryCount ? std::min(entryCount, kEntries) : kEntries)) {
        HistoryActor* const general = entry.resolveGeneral();
        if (!general) continue;
        // An entry without a general is skipped, but when enlisting fails the remaining entries
        // are dropped as well.
        if (!enlist(*general, kEnemyCamp)) break;
        entry.place(*general, kEnemyCamp);
        // Summed in 64 bits so that large numbers cannot overflow before the clamp: 95 + 0 + 8
        // gives 103 and ends as 100. extraLevel counts only when entryCount is set.
        const int64_t level = static_cast<int64_t>(entryCount ? entry.extraLevel : 0) +
                              history->getBattleEnemyLevel(history->curWarId) + entry.resolveLevelOffset();
        startAtLevel(*general, static_cast<int>(std::clamp<int64_t>(level, 1, kHighestEnemyLevel)));
        learnAndShow(*general);
    }
    return kDone;
}

void ScriptDispatchEnemy::InitHeroElemData(HeroElem* elem, int n) {
    HistoryActor* const general = n >= 0 && n < kEntries ? scriptGeneral(entries[n].actorId) : nullptr;
    if (!general || !enlist(*general, kEnemyCamp)) return;
    general->init(entries[n].actorId);
    // Works on a copy, since the hero id is replaced by that of the entry's general, counted from
    // 1.
    HeroElem record = *elem;
    record.setHeroID(entries[n].actorId + 1);
    history->initNetHeroElem(&record, false, -1, nullptr, true);
    general->SetActorLv(std::max(general->GetActorLv(), 1), 0);
    // Placed last, so the entry's camp, cell and AI settings have the final word over what init
    // and the record set.
    entries[n].place(*general, kEnemyCamp);
}

// --- the own side ------------------------------------------------------------

void ScriptConfigOwnForce::initPara(ScriptReader& in) {
    maximum = in.lowHalf();
    for (int& general : named) general = in.shortValue();
}

int ScriptConfigOwnForce::HandleScript() {
    std::vector<int> actorIds;
    // Ids that lead to no general stay in the list too, so that the first kLeaders places still
    // belong to the leaders.
    for (const int general : named) actorIds.push_back(resolveActorId(general));
    // scene_flag keeps the scene of the last call. A new scene starts the count at 0, while a
    // second call in the same scene adds to those already chosen.
    if (std::exchange(scene_flag, history->sceneNumber) != history->sceneNumber) history->ownBattleCount = 0;

    // The leaders come in even beyond the maximum.
    for (const int leader : std::span(actorIds).first(kLeaders))
        if (scriptGeneral(leader)) history->AddBattleOwn(static_cast<short>(leader));
    for (const auto& [slot, member] : history->teamSlots) {
        // Leaders are in already, and a member named after them is kept out of the battle. The
        // rest fill up in slot order until the maximum is reached.
        const bool isNamed = std::find(actorIds.begin(), actorIds.end(), member) != actorIds.end();
        if (!isNamed && history->ownBattleCount < maximum) history->AddBattleOwn(static_cast<short>(member));
    }
    history->CalcBaseLevel();
    return kDone;
}

void ScriptDispatchOwn::initPara(ScriptReader& in) {
    ownIndex = in.intValue();
    x = in.lowHalf();
    y = in.lowHalf();
    facing = in.shortValue();
    if (facing == -1) facing = kFacingDown;
    hidden = in.shortValue();
}

void ScriptDispatchOwn::shiftToBlock(int block) {
    constexpr int kBlockSize = 16;
    // Moves the index into a later block of 16: index 3, if within the limit, becomes 35 for block
    // 2. It adds to the stored index, so it must run once.
    ownIndex = std::min<int>(ownIndex, History::kOwnLimit) + kBlockSize * block;
}

int ScriptDispatchOwn::HandleScript() {
    switch (history->battleType) {
    case kArenaBattle:
    case kAthleticsReplay:
    case kCityWarReplay:
    case kGloriousBattle:
    case kRoomBattle: history->initPvpBattleActor(); break;
    case kTowerBattle: history->initPvpBattleTowerActor(); break;
    case kCrossServerBattle: history->initWorldPvpBattleActor(); break;
    case kTrialTowerBattle: placeCopy(&History::initTrailTowerBattleActor); break;
    case kEventPvpBattle: placeCopy(&History::initActPvpBattleActor); break;
    default: placeTeamMember();
    }
    return kDone;
}

HistoryActor* ScriptDispatchOwn::placeGeneral() const {
    // A scene may list more places than there are generals; those left over stay empty.
    if (ownIndex < 0 || ownIndex >= history->ownBattleCount) return nullptr;
    HistoryActor* const general = history->ownBattleActors[ownIndex];
    putOnCell(*general, x, y);
    general->facing = static_cast<short>(facing);
    general->hidden = static_cast<short>(hidden);
    return general;
}

void ScriptDispatchOwn::placeCopy(void (History::*setUpTeams)()) const {
    // The place with index 0 sets up both teams, so it must come before the others, which only put
    // generals from that list on their cells.
    if (ownIndex == 0) (history->*setUpTeams)();
    placeGeneral();
}

void ScriptDispatchOwn::placeTeamMember() {
    const int block = scriptVariable(kForceBlockVariable);
    if (scriptVariable(kLargeForceVariable) == 1 && block > 0) shiftToBlock(block);
    HistoryActor* const general = placeGeneral();
    if (!general) return;
    makeReady(*general);
    general->camp = kOwnCamp;
    general->aiType = 1;

    const NetWarInfo* const war = vxData->m_mNetWarInfo[history->curWarId];
    // isCapped can be true only when war exists, which is what allows war->ownLvLimit to be read
    // further down.
    const bool isCapped = war && capLevel(*general, war->ownLvLimit);
    if (war && (history->battleType == kBossBattle || history->battleType == kLastChapterBattle))
        addPedigreeBonus(*general, *war);
    // Comes after the level cap and the bonus, so that the abilities, HP and MP are worked out
    // anew with both in place.
    refill(*general);
    learnAndShow(*general, isCapped ? war->ownLvLimit : 0);
}

namespace {

using ScriptSetEnemyGoods = ScriptWithoutEffect<24>;

class ScriptDispatchFriend : public Script {
public:
    void initPara(ScriptReader& in) override {
        for (DispatchEntry& entry : entries) entry.initPara(in, false);
    }

    int HandleScript() override {
        for (DispatchEntry& entry : entries) {
            HistoryActor* const general = entry.resolveGeneral();
            if (!general) continue;
            if (!enlist(*general, kFriendCamp)) break;
            discharge(*general, kOwnCamp); // the script may name one of the player's team
            entry.place(*general, kFriendCamp);
            // One of the player's team keeps what he has earned.
            if (!isInTeam(*general))
                startAtLevel(*general, history->getBattleEnemyLevel(history->curWarId) + entry.resolveLevelOffset());
            // Done for team members too, who skip startAtLevel but still enter with fresh HP and
            // MP.
            refill(*general);
            learnAndShow(*general);
        }
        return kDone;
    }

private:
    std::array<DispatchEntry, History::kFriendLimit> entries;
};

// Code 72 only passes over its 24 bytes; it has to stay in the table so that the commands after it
// are read from the right place.
const CommandFamily kFamily{
    command<ScriptDispatchFriend>(70), command<ScriptDispatchEnemy>(ScriptDispatchEnemy::kCode),
    command<ScriptSetEnemyGoods>(72),  command<ScriptConfigOwnForce>(74),
    command<ScriptDispatchOwn>(75),
};

} // namespace
