// The goals of the first week: the tabs of dic_novice_seven_main, each open from a level of the lord
// on, with the goals of dic_novice_seven and a hidden treasure for whoever has paid for them.
#include "server/FirstWeek.h"

#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Mail.h"
#include "server/Offers.h"
#include "server/OlderGoals.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

constexpr const char *kTabs = "dic_novice_seven_main", *kGoals = "dic_novice_seven";
constexpr int kOneStage = 3; // the kind of goals whose "Need" names a stage

enum State { kOpen, kClaimable, kClaimed };

// What the player's "firstWeek" lists as claimed.
constexpr const char *kOfGoals = "goals", *kOfTabs = "tabs", *kOfTreasures = "treasures";

State stateOf(const Json::Value& player, const char* list, int id, bool isDone) {
    if (jsonIdSet(jsonMember(jsonMember(player, "firstWeek"), list)).contains(id)) return kClaimed;
    return isDone ? kClaimable : kOpen;
}

bool isOpenTo(const Json::Value& player, const Json::Value& tab) { return jsonInt(player, "LV") >= jsonInt(tab, "Lv"); }

std::vector<const Json::Value*> goalsOf(const Json::Value& tab) {
    std::vector<const Json::Value*> goals;
    for (const auto& [id, _] : CellText::getNonZeroData(jsonText(tab, "id")))
        goals.push_back(&serverRow(kGoals, "id", id));
    return goals;
}

const Json::Value& tabOf(const Json::Value& goal) {
    for (const Json::Value& tab : serverTable(kTabs))
        for (const Json::Value* one : goalsOf(tab))
            if (one == &goal) return tab;
    return Json::Value::nullSingleton();
}

State goalState(const Json::Value& player, const Json::Value& tab, const Json::Value& goal) {
    const int wanted = jsonInt(goal, "Type") == kOneStage ? 1 : std::atoi(jsonText(goal, "Need").c_str());
    return stateOf(player, kOfGoals, jsonInt(goal, "id"), isOpenTo(player, tab) && deedsDone(player, goal) >= wanted);
}

State tabState(const Json::Value& player, const Json::Value& tab) {
    const std::vector<const Json::Value*> goals = goalsOf(tab);
    const auto done =
        std::ranges::count_if(goals, [&](const auto* goal) { return goalState(player, tab, *goal) != kOpen; });
    return stateOf(player, kOfTabs, jsonInt(tab, "Lv"), done >= jsonInt(tab, "num"));
}

// One product opens them all.
std::string treasureProduct() { return jsonText(serverTable(kTabs)[0], "Vxid"); }

bool hasPaid(const Json::Value& player) { return jsonInt(jsonMember(player, "record"), treasureProduct().c_str()) > 0; }

State treasureState(const Json::Value& player, const Json::Value& tab) {
    return stateOf(player, kOfTreasures, jsonInt(tab, "Lv"), hasPaid(player) && isOpenTo(player, tab));
}

Json::Value describeWeek(const ServerCall& call) {
    Json::Value result;
    Json::Value& week = result["weekLimitActivity"];
    for (const Json::Value& tab : serverTable(kTabs)) {
        Json::Value& told = week["dataMain"].append(Json::objectValue);
        told["Lv"] = tab["Lv"];
        told["status"] = tabState(call.player, tab);
        told["statusTrid"] = treasureState(call.player, tab);
        for (const Json::Value* goal : goalsOf(tab)) {
            Json::Value& toldGoal = week["data"].append(Json::objectValue);
            toldGoal["id"] = (*goal)["id"];
            toldGoal["status"] = goalState(call.player, tab, *goal);
            toldGoal["curNum"] = deedsDone(call.player, *goal);
        }
    }
    result["time"] = leftOfFirstWeek(call.player, call.now);
    return result;
}

const ServesFunction tellWeek("newPlayerWeekActivityData", [](ServerCall& call) {
    if (leftOfFirstWeek(call.player, call.now) == 0) return call.refuse(kOfferIsOver);
    return asksForOlderGoals(call) ? describeOlderGoals(call) : describeWeek(call);
});

Json::Value claim(ServerCall& call, State state, const char* list, int id, const std::string& goods) {
    if (state != kClaimable) return call.refuse(state == kClaimed ? "奖励已经领取。" : "目标尚未达成。");
    call.player["firstWeek"][list].append(id);
    Json::Value result = describeWeek(call);
    giveGoods(call.player, goodsOfText(goods), result);
    return result;
}

const ServesFunction claimReward("newPlayerWeekActivityGet", [](ServerCall& call) {
    constexpr int kTreasure = 2;
    if (leftOfFirstWeek(call.player, call.now) == 0) return call.refuse(kOfferIsOver);
    if (!call.fields.isMember("mtype")) return claimOlderGoal(call);
    const int goalId = jsonInt(call.fields, "id"), level = jsonInt(call.fields, "mid");
    if (const Json::Value& goal = serverRow(kGoals, "id", goalId); !goal.isNull())
        return claim(call, goalState(call.player, tabOf(goal), goal), kOfGoals, goalId, jsonText(goal, "Goods"));
    const Json::Value& tab = serverRow(kTabs, "Lv", level);
    if (tab.isNull()) return call.refuse("没有此目标。");
    if (jsonInt(call.fields, "mtype") == kTreasure)
        return claim(call, treasureState(call.player, tab), kOfTreasures, level, jsonText(tab, "spreward"));
    return claim(call, tabState(call.player, tab), kOfTabs, level, jsonText(tab, "reward"));
});

const SellsProducts treasures([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    if (id != treasureProduct()) return std::nullopt;
    return Product{.refusal = leftOfFirstWeek(call.player, call.now) > 0 ? "" : kOfferIsOver, .limit = 1};
});

// What he has paid for and not taken in time, also where he hasn't reached the level.
const JoinsLogins mailTreasures([](Json::Value& player, Json::Value&, long now) {
    if (leftOfFirstWeek(player, now) > 0 || !hasPaid(player)) return;
    std::map<int, int> goods;
    for (const Json::Value& tab : serverTable(kTabs)) {
        if (treasureState(player, tab) == kClaimed) continue;
        player["firstWeek"][kOfTreasures].append(tab["Lv"]);
        for (const auto& [goodsId, count] : goodsOfText(jsonText(tab, "spreward"))) goods[goodsId] += count;
    }
    if (!goods.empty()) sendMail(player, {"七日秘藏", "七日目标已经结束，主公尚未领取的秘藏随信奉上。", goods}, now);
});

} // namespace

int leftOfFirstWeek(const Json::Value& player, long now) {
    return static_cast<int>(std::max(jsonLong(player, "createdAt") + kWeek - now, int64_t{0}));
}

bool hasFirstWeekReward(const ServerCall& call) {
    if (leftOfFirstWeek(call.player, call.now) == 0) return false;
    const Json::Value& tabs = serverTable(kTabs);
    return std::ranges::any_of(tabs, [&](const Json::Value& tab) {
        const std::vector<const Json::Value*> goals = goalsOf(tab);
        return tabState(call.player, tab) == kClaimable || treasureState(call.player, tab) == kClaimable ||
               std::ranges::any_of(goals,
                                   [&](const auto* goal) { return goalState(call.player, tab, *goal) == kClaimable; });
    });
}
