// The growth targets: a main line and branch lines, whose quests are done one after the other. Only how
// many of each line have been paid is stored.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kMainLine = "main"; // branch lines are stored under their ids
constexpr int kOfMainLine = 1, kOfBranch = 2;

// Empty for a branch that the game does not have.
std::string tableOf(const std::string& line) {
    if (line == kMainLine) return "dic_target_main";
    return jsonText(serverRow("dic_target_branch", "id", std::atoi(line.c_str())), "quest_json");
}

// The ids of a line are dense, so a finished one names the id after its last quest.
int currentQuest(const Json::Value& player, const std::string& line) {
    return jsonInt(jsonMember(player, "targets"), line.c_str()) + 1;
}

const Json::Value& questRow(const Json::Value& player, const std::string& line) {
    return serverRow(tableOf(line), "id", currentQuest(player, line));
}

int wantedBy(const Json::Value& quest) { return jsonInt(quest, "task", 1); }

bool isDone(const Json::Value& player, const Json::Value& quest) {
    return !quest.isNull() && deedsDone(player, quest) >= wantedBy(quest);
}

Json::Value stateOf(const Json::Value& player, const std::string& line) {
    const Json::Value& quest = questRow(player, line);
    Json::Value state;
    state["status"] = isDone(player, quest) ? 1 : 0;
    if (line != kMainLine && !quest.isNull())
        state["process"] = Fmt("%d/%d", std::min(deedsDone(player, quest), wantedBy(quest)), wantedBy(quest));
    Json::Value current;
    current[std::to_string(currentQuest(player, line))] = state;
    return current;
}

void tellLines(const Json::Value& player, Json::Value& result) {
    Json::Value& status = result["status"];
    status["main_data"]["1"] = stateOf(player, kMainLine);
    status["side_quest"] = Json::objectValue;
    for (const Json::Value& branch : serverTable("dic_target_branch")) {
        const std::string line = std::to_string(jsonInt(branch, "id"));
        status["side_quest"][line] = stateOf(player, line);
    }
}

const ServesFunction tellTargets("taskObjectStatus", [](ServerCall& call) {
    Json::Value result;
    tellLines(call.player, result);
    return result;
});

// The main quest's claim names the selected branch too.
const ServesFunction payTarget("getTaskReward", [](ServerCall& call) {
    const int kind = std::atoi(jsonText(call.fields, "taskType").c_str());
    const int branch = std::atoi(jsonText(call.fields, "taskID").c_str());
    if (kind != kOfMainLine && kind != kOfBranch) return call.refuse("没有此目标。");
    const std::string line = kind == kOfMainLine ? kMainLine : std::to_string(branch);
    const Json::Value& quest = questRow(call.player, line);
    if (quest.isNull()) return call.refuse("没有此目标。");
    if (!isDone(call.player, quest)) return call.refuse("目标尚未达成。");
    call.player["targets"][line] = currentQuest(call.player, line);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(quest, "reward")), result);
    tellLines(call.player, result);
    return result;
});

} // namespace
