/*
 * Picks a team from the player's own generals, has the server agree to a war, and opens it without
 * the choosing screens. The chosen team and war go through one request, and its answer decides
 * whether the battle is set up and dispatched. War, type and line-ups pass to the battle through
 * the shared history and vxData, so the war tables and the player's generals must be loaded first.
 * Where line-ups meet, the other side is built from the player's remaining generals.
 */
#include "server/SampleWars.h"

#include "battle/flow/WarStart.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/BattleTypes.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/TeamCost.h"
#include "net/ITools.h"
#include "screens/roster/BattleOpening.h"

namespace {

constexpr int kTeamSize = 5;
constexpr int kTowerMap = 90;
// The stage table also holds the fields of battles between players, and the tutorial.
const std::map<int, int> kTypeOfField = {{4000, kArenaBattle},  {4001, kGloriousBattle}, {4002, kCrossServerBattle},
                                         {4003, kArenaBattle},  {4004, kArenaBattle},    {4005, kArenaBattle},
                                         {50000, kArenaBattle}, {100, kTutorialBattle}};

// The history counts generals from 0 and hero ids from 1, so actor 6 is hero 7. Sorting makes
// every later cut to a team size fall on the lowest ids.
std::vector<int> ownHeroIds() {
    std::vector<int> heroIds;
    for (const auto& [_, actorId] : history->ownHeroIndexList) heroIds.push_back(actorId + 1);
    std::sort(heroIds.begin(), heroIds.end());
    return heroIds;
}

std::map<int, int> slotsOf(const std::vector<int>& team, int first = 0) {
    std::map<int, int> slots;
    for (const int heroId : team) slots[first++] = heroId;
    return slots;
}

// One side of a battle between line-ups, as the server describes it.
Json::Value lineUpOf(const std::vector<int>& team) {
    Json::Value side;
    for (const int heroId : team) {
        const HistoryActor& general = *history->actorMap.at(heroId - 1);
        Json::Value& record = side["heroes"].append(Json::objectValue);
        record["heroID"] = heroId;
        record["lv"] = general.GetActorLv();
        record["jobID"] = general.getJobId() + 1;
        record["quality"] = general.grade;
        record["STlv"] = general.getActorStrengLv();
        side["pos"].append(heroId);
    }
    return side;
}

// Fills both the server-style JSON and the slot maps. With eight generals and a team of five, the
// three left over are the opponents.
void setUpLineUps(const std::vector<int>& team) {
    std::vector<int> opponents = ownHeroIds();
    std::erase_if(opponents, [&](int heroId) { return std::ranges::count(team, heroId); });
    // Without the minimum, a short list would be padded with hero id 0, and lineUpOf would throw
    // on looking up actor -1.
    opponents.resize(std::min<size_t>(opponents.size(), kTeamSize));
    const Json::Value own = lineUpOf(team), other = lineUpOf(opponents);

    Json::Value& data = history->netBattleData = Json::objectValue;
    data["firstRandom"] = true;
    data["fighterF"] = own;
    data["stepF"] = other;
    data["fighterHeroArr"] = own["heroes"];
    data["defHeroArr"] = data["defenderHeroArr"] = history->defTeamJson["defHeroArr"] = other["heroes"];
    history->pvpOwnTeam = slotsOf(team);
    history->pvpEnemyTeam = slotsOf(opponents);
    std::map<int, int> slots = slotsOf(team);
    // Merging skips keys already taken, so opponents start at slot 5 and a team may fill only
    // slots 0 to 4.
    slots.merge(slotsOf(opponents, kTeamSize));
    vxData->initPvpActorDicData(slots);
}

} // namespace

// The field table goes first: war 4001 is kGloriousBattle whatever its own map or type says. An
// unknown war gives kNoBattle.
int battleTypeOfWar(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return kNoBattle;
    if (kTypeOfField.count(warId)) return kTypeOfField.at(warId);
    return war->mapid == kTowerMap ? kTowerBattle : war->battleType;
}

std::vector<int> veteransTeam(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return {};
    std::vector<int> team = ownHeroIds();
    // An empty allow list admits everyone, but the avoid list still applies.
    std::erase_if(team, [war](int heroId) {
        return war->avoid_hid.count(heroId) || (!war->allow_hid.empty() && !war->allow_hid.count(heroId));
    });
    // Required generals move to the front so that a cut to size drops others first: 3, 5, 8, 9
    // with 8 required becomes 8, 3, 5, 9.
    std::stable_partition(team.begin(), team.end(), [war](int heroId) { return war->fix_hid.count(heroId); });
    const size_t places = war->number_limit > 0 ? war->number_limit : kTeamSize;
    const int type = battleTypeOfWar(warId);
    if (!war->ignore_cost && type != kGloriousBattle && type != kCrossServerBattle)
        return affordableTeam(team, places,
                              [](int heroId) { return history->actorMap.at(heroId - 1)->getActorCost(); });
    team.resize(std::min(team.size(), places));
    return team;
}

// War and type are set before the server answers and stay set if it refuses; then `then` is not
// run.
void announceWar(int warId, const std::vector<int>& team, Entry entry, std::function<void()> then) {
    history->curWarId = warId;
    history->battleType = battleTypeOfWar(warId);
    history->setCurWarStringId("");
    NetForm form = warStartForm(warId, team);
    if (entry == Entry::drill) form.add("drill", "true", kRawJson | kBodyOnly);
    ITools::getInstance()->call("VerificationWar", form, Director::getInstance()->getRunningScene(),
                                [then = std::move(then)](const Json::Value& result) {
                                    if (!takeBattleId(result)) return;
                                    forgetBattleComments();
                                    takeBattleComments(result["barrage"]);
                                    then();
                                });
}

void startWarOfTables(int warId, const std::vector<int>& team, Entry entry) {
    // The team is captured by copy, since the answer may come after the caller's vector is gone.
    // Battles fought only between line-ups dispatch no slots, as setUpLineUps has already stored
    // both sides.
    announceWar(warId, team, entry, [team] {
        const bool onlyCopies = isBattleOf({kArenaBattle, kGloriousBattle, kCrossServerBattle, kTowerBattle});
        if (onlyCopies || listsEveryHit()) setUpLineUps(team);
        history->dispatchFunction(onlyCopies ? std::map<int, int>() : slotsOf(team));
    });
}
