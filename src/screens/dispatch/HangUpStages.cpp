/*
 * Keeps which generals are on which stage and answers what may be done there. cityFightMap has
 * what the server told, teamMap the teams not sent yet, and a record goes before a choice.
 * loadRecords replaces the records and also fills history->hangUpHeroMap, which getActorListData
 * reads to pass over generals who are taken.
 */
#include "screens/dispatch/HangUpStages.h"

#include "data/HangUpRules.h"
#include "model/IdLists.h"
#include "model/PassInfoTool.h"
#include "net/ServerTool.h"
#include "screens/campaign/Sweeps.h"

namespace {

constexpr int64_t kMilliseconds = 1000;

} // namespace

void HangUpStages::loadRecords(const Json::Value& result, const char* member, bool afterSettling) {
    const Json::Value& records = jsonMember(result, member);
    // If the member is no object, all that was known stays.
    if (!records.isObject()) return;
    cityFightMap.clear();
    history->hangUpHeroMap.clear();
    const int64_t now = ServerTool::getInstance()->getServerTime(), told = jsonLong(result, "curTime");
    for (const std::string& name : records.getMemberNames()) {
        const Json::Value& record = records[name];
        const int warId = std::atoi(name.c_str());
        CityFightData stage;
        // Values outside 0 to 2 are pulled to the nearest, so 5 becomes kSettled and a record
        // never says kFree.
        stage.status = static_cast<Status>(std::clamp<int>(jsonInt(record, "status"), kRunning, kSettled));
        // Only the time left is taken from the reply, in milliseconds, and added to the clock in
        // seconds: start 1000000, length 3600000 and curTime 2800000 leave 1800 seconds.
        stage.end = now + (jsonLong(record, "startTime") + jsonLong(record, "time") - told) / kMilliseconds;
        for (const auto& [_, heroId] : jsonIds(jsonMember(record, "heros"))) {
            stage.heroes.push_back(heroId);
            // 1 wins over 0 in either order: the assignment overwrites, while emplace leaves an
            // entry alone. A general settled on one stage and running on another thus counts as
            // away.
            if (stage.status != kSettled)
                history->hangUpHeroMap[heroId] = 1;
            else
                history->hangUpHeroMap.emplace(heroId, 0);
        }
        setTicket(warId, jsonInt(record, "sweepBook") != 0);
        dropChoice(warId); // or it would be there again after a withdrawal
        // One that may run again today is free at once.
        if (afterSettling && stage.status == kSettled && jsonInt(record, "count") != 0) continue;
        cityFightMap[warId] = stage;
    }
}

HangUpStages::Status HangUpStages::getStatus(int warId) const {
    const auto stage = cityFightMap.find(warId);
    if (stage == cityFightMap.end()) return kFree;
    // The end needs no reply: a record still kRunning counts as finished from the very second it
    // ends.
    const bool isOver = stage->second.end <= ServerTool::getInstance()->getServerTime();
    return stage->second.status == kRunning && isOver ? kFinished : stage->second.status;
}

int64_t HangUpStages::getEnd(int warId) const {
    const auto stage = cityFightMap.find(warId);
    return stage == cityFightMap.end() ? 0 : stage->second.end;
}

bool HangUpStages::mayStart(int warId) const { return getStatus(warId) == kFree && isSweepable(warId); }

// --- the generals ---------------------------------------------------------------------

HangUpStages::Team HangUpStages::getTeam(int warId) const {
    if (const auto stage = cityFightMap.find(warId); stage != cityFightMap.end())
        return stage->second.status == kSettled ? Team() : stage->second.heroes;
    const auto team = teamMap.find(warId);
    return team == teamMap.end() ? Team() : team->second;
}

void HangUpStages::choose(int warId, const Team& team) {
    // With 1 and 2 chosen for 301, choosing 2 and 3 for 302 leaves 301 with 1. A team may become
    // empty here but keeps its entry.
    for (auto& [_, other] : teamMap)
        std::erase_if(other, [&team](int heroId) { return std::ranges::count(team, heroId) != 0; });
    teamMap[warId] = team;
}

void HangUpStages::getActorListData(std::vector<int> warIds) {
    constexpr size_t kMostTeams = 8;
    if (warIds.size() > kMostTeams) warIds.resize(kMostTeams);
    teamMap.clear();
    std::deque<int> free; // from the lowest grade up
    // Being in hangUpHeroMap is what bars a general, so those noted there with 0 are passed over
    // too.
    for (const auto& [_, heroes] : history->qualityIndex)
        for (const auto& [heroId, unused] : heroes)
            if (!history->hangUpHeroMap.contains(heroId)) free.push_back(heroId);
    // Of equal ones the first leads.
    const auto grade = [](int heroId) { return history->actorMap.at(heroId - 1)->grade; };
    for (const int warId : warIds) {
        if (free.empty()) return;
        const auto leader = std::ranges::max_element(free, {}, grade);
        // Copied before the erase, which makes leader invalid.
        teamMap[warId].push_back(*leader);
        free.erase(leader);
    }
    // Fills stage after stage: with 1 to 5 free in rising grade and two stages, 5 and 4 lead, the
    // first stage gets 1 and 2, the second 3.
    for (const int warId : warIds)
        while (!free.empty() && std::ssize(teamMap[warId]) < kMostHangUpGenerals) {
            teamMap[warId].push_back(free.front());
            free.pop_front();
        }
}

int HangUpStages::getBestGrade(int warId) const {
    // The keys of actorMap are one below the hero ids. A general not found there is skipped.
    int best = 0;
    for (const int heroId : getTeam(warId))
        if (const auto general = history->actorMap.find(heroId - 1); general != history->actorMap.end())
            best = std::max<int>(best, general->second->grade);
    return best;
}

// --- tickets and the request ------------------------------------------------------------

void HangUpStages::setTicket(int warId, bool on) {
    if (on)
        sweepBookMap.insert(warId);
    else
        sweepBookMap.erase(warId);
}

int HangUpStages::getSweepBook(const std::vector<int>& warIds) const {
    return static_cast<int>(std::ranges::count_if(
        warIds, [this](int warId) { return usesTicket(warId) && isTicketOfUse(getBestGrade(warId)); }));
}

std::string HangUpStages::getWarIdsWithActor(const std::vector<int>& warIds) const {
    std::string list;
    // Stages without a team are left out; if none has one, the text is {}.
    for (const int warId : warIds)
        if (const Team team = getTeam(warId); !team.empty())
            list += Fmt("%s\"%d\":%s", list.empty() ? "" : ",", warId, idListText(team));
    return "{" + list + "}";
}
