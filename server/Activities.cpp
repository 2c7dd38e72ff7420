// Both hubs' lists, and what a player asks and claims there.
#include "server/Activities.h"

#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/FormOrder.h"
#include "server/Mall.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/SignIn.h"

namespace {

constexpr const char* kTable = "server_activities";
constexpr int kRoundStep = 1000;                 // the ids of what runs in rounds stay below
constexpr int kFirstRoundId = 1000 * kRoundStep; // rounds are named by the day on which they began
constexpr int kMostTimes = 1000;                 // in one claim
constexpr const char* kOverText = "活动已经结束。";

// Counts that go with a round; the client reads the first and the last.
constexpr const char* kOfRounds[] = {"activities", "activityProgress", "activitySignObj"};
constexpr const char* kOwnRounds = "activityStarts"; // by the ids of their rows
constexpr const char* kWeeks = "activityWeeks";      // in which he was last here, the latest first

std::map<int, ActivityRules>& rulesByType() {
    static std::map<int, ActivityRules> rules;
    return rules;
}

const ActivityRules* rulesOf(const Activity& activity) {
    const auto found = rulesByType().find(jsonInt(*activity.design, "type"));
    return found == rulesByType().end() ? nullptr : &found->second;
}

bool hasOwnFunctions(const Activity& activity) {
    const ActivityRules* rules = rulesOf(activity);
    return rules && rules->hasOwnFunctions;
}

// Null for what stands in the list.
const OwnEntry* ownEntryOf(const Activity& activity) {
    const ActivityRules* rules = rulesOf(activity);
    return rules && rules->ownEntry.id > 0 ? &rules->ownEntry : nullptr;
}

// --- rounds -------------------------------------------------------------------

int roundId(long number, int activity) { return static_cast<int>(number) * kRoundStep + activity; }

// Where the clock stands before it, the round begins anew, with what he has done in it.
long startOfOwnRound(Json::Value& starts, int id, long now) {
    return startOfDay(endOfWait(starts, std::to_string(id).c_str(), 0, now));
}

// Rounds begin on Mondays and run for "days" of the week, or from the day on which the player first
// signs in. What has no days is had once.
Activity presentRound(const Json::Value& player, const Json::Value& design, long now) {
    const int id = jsonInt(design, "id");
    const long days = jsonInt(design, "days");
    if (days == 0) return {&design, id, {}};
    long start = roundOf(kWeek, now).start, number = dayOf(start);
    if (jsonBool(design, "isOwn")) {
        Json::Value starts = jsonMember(player, kOwnRounds);
        number = dayOf(jsonLong(starts, std::to_string(id).c_str()));
        start = startOfOwnRound(starts, id, now);
        if (now >= start + (days + kDaysForClaims) * kDay) number = dayOf(start = startOfDay(now));
    }
    return {&design, roundId(number, id), {number, start, start + days * kDay}};
}

std::vector<Activity> runningFor(const Json::Value& player, long now) {
    std::vector<Activity> running;
    for (const Json::Value& design : serverTable(kTable))
        if (isOpenTo(player, design)) running.push_back(presentRound(player, design, now));
    std::ranges::sort(running, {}, [](const Activity& activity) { return jsonInt(*activity.design, "id"); });
    return running;
}

Activity findRunning(const ServerCall& call, int id) {
    const Json::Value& design = serverRow(kTable, "id", id < kFirstRoundId ? id : id % kRoundStep);
    if (design.isNull() || !isOpenTo(call.player, design)) return {};
    const Activity present = presentRound(call.player, design, call.now);
    return present.id == id ? present : Activity();
}

// --- the lists ----------------------------------------------------------------

// The table writes goods as "id,count|…".
void listGoods(Json::Value& told) {
    for (const char* goods : {"goods", "selectOne", "consume"})
        if (jsonMember(told, goods).isString()) told[goods] = goodsRecords(goodsOfText(told[goods].asString()));
    if (told.isMember("rankGoods"))
        for (Json::Value& bracket : told["rankGoods"]) listGoods(bracket);
}

// Amounts of money are "fen" in the table; a paid row has the price of its product.
Json::Value describeRow(const ActivityRow& row) {
    Json::Value told = row.design;
    listGoods(told);
    const Json::Value& product = serverRowNamed("vxpay", "charge_id", jsonText(told, "name"));
    const int fen = product.isNull() ? jsonInt(told, "fen") : jsonInt(product, "price");
    for (const char* own : {"fen", "deed", "of"}) told.removeMember(own);
    if (fen > 0) told["price"] = row.activity.money(fen);
    if (const ActivityRules* rules = rulesOf(row.activity); rules && rules->describe) rules->describe(told);
    return told;
}

Json::Value describeActivity(const Activity& activity) {
    const Json::Value& design = *activity.design;
    Json::Value told;
    told["aid"] = activity.id;
    told["type"] = design["type"];
    told["titleSTR"] = design["title"];
    told["contentSTR"] = jsonText(design, "text");
    told["titleIMG"] = told["contentIMG"] = 0;
    if (activity.round.end > 0) told["timezone"] = Json::Int64(activity.round.end * 1000);
    for (const char* member : {"msg", "specialType"})
        if (design.isMember(member)) told[member] = design[member];
    told["goods"] = Json::objectValue;
    if (hasOwnFunctions(activity)) return told;
    for (const ActivityRow& row : rowsOf(activity)) told["goods"][std::to_string(row.id)] = describeRow(row);
    return told;
}

// Whether nothing more can come of it. Draws, boxes and the like never end before their round.
bool isExhausted(const ServerCall& call, const Activity& activity) {
    const ActivityRules* rules = rulesOf(activity);
    if (!rules) return true;
    if (rules->give || rules->price || rules->claim || rules->hasOwnFunctions) return false;
    return std::ranges::all_of(rowsOf(activity), [&call](const ActivityRow& row) {
        return timesClaimed(call.player, row) >= std::max(jsonInt(row.design, "time"), 1);
    });
}

void describeHub(ServerCall& call, Hub hub, Json::Value& result) {
    forgetEndedRounds(call.player, call.now);
    result["activities"] = Json::arrayValue;
    std::vector<Activity> running = runningActivities(call);
    std::stable_partition(running.begin(), running.end(),
                          [&call](const Activity& activity) { return !isExhausted(call, activity); });
    for (const Activity& activity : running) {
        if (activity.hub() != hub) continue;
        if (const OwnEntry* entry = ownEntryOf(activity))
            result[entry->member] = entry->tell(call, activity);
        else
            result["activities"].append(describeActivity(activity));
    }
}

const ServesFunction getAllActivities("getAllActivities", [](ServerCall& call) {
    Json::Value result;
    describeHub(call, Hub::activities, result);
    result["noviceGift"] = noviceGift(call);
    return result;
});

const ServesFunction getWelfare("getWelfare", [](ServerCall& call) {
    Json::Value result;
    signIn(call, result);
    describeHub(call, Hub::welfare, result);
    result["activitySignObj"] = jsonMember(call.player, "activitySignObj");
    return result;
});

void tellClaims(const ServerCall& call, const ActivityRules& rules, const Activity& activity, Json::Value& result) {
    if (!rules.claimsName) return;
    for (const ActivityRow& row : rowsOf(activity))
        result[rules.claimsName][std::to_string(row.id)] = timesClaimed(call.player, row);
}

const ServesFunction getState("getActivitiesStatu", [](ServerCall& call) {
    const Activity activity = findRunning(call, jsonInt(call.fields, "aid"));
    if (!activity) return call.refuse(kOverText);
    Json::Value result;
    const ActivityRules* rules = rulesOf(activity);
    if (rules && rules->state) rules->state(call, activity, result);
    if (rules) tellClaims(call, *rules, activity, result);
    return result;
});

// --- claims -------------------------------------------------------------------

std::map<int, int> priceOf(const ServerCall& call, const ActivityRules& rules, const ActivityRow& row) {
    return rules.price ? rules.price(call, row) : goodsOfText(jsonText(row.design, "consume"));
}

int timesEarned(const ServerCall& call, const ActivityRules& rules, const ActivityRow& row) {
    return rules.earned ? rules.earned(call, row) : std::max(jsonInt(row.design, "time"), 1);
}

// False when the choice is missing, not among those, or a general whom he has.
bool addChoice(const ServerCall& call, const ActivityRow& row, std::map<int, int>& goods) {
    const std::map<int, int> choice = goodsOfText(jsonText(row.design, "selectOne"));
    if (choice.empty()) return true;
    const auto chosen = choice.find(jsonInt(call.fields, "goodID"));
    if (chosen == choice.end()) return false;
    const int heroId = jsonInt(serverRow("dic_item", "good_id", chosen->first), "heroid");
    if (heroId > 0 && findGeneral(call.player, heroId)) return false;
    goods[chosen->first] += chosen->second;
    return true;
}

void giveRow(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    std::map<int, int> goods = goodsOfText(jsonText(row.design, "goods"));
    const bool isChosen = addChoice(call, row, goods);
    for (auto& [goodsId, count] : goods) count *= times;
    if (!isChosen || !openChoiceChests(goods, chestChoicesOf(call.fields))) {
        call.refuse("所选物品有误。");
        return;
    }
    giveGoods(call.player, goods, result);
}

Json::Value claimRow(ServerCall& call, const ActivityRules& rules, const ActivityRow& row, int times) {
    const int earned = timesEarned(call, rules, row);
    if (earned <= 0) return call.refuse("尚未达成领取条件。");
    if (times > earned - timesClaimed(call.player, row)) return call.refuse("可领取的次数不足。");
    std::map<int, int> price = priceOf(call, rules, row);
    for (auto& [goodsId, count] : price) count *= times;
    Json::Value result;
    if (!payGoods(call.player, price, result)) return call.refuse("所需物品不足。");
    if (rules.give)
        rules.give(call, row, times, result);
    else
        giveRow(call, row, times, result);
    return result;
}

void countClaim(Json::Value& player, const ActivityRow& row, int times) {
    player["activities"][std::to_string(row.activity.id)][std::to_string(row.id)] = timesClaimed(player, row) + times;
}

const ServesFunction claim("activitiesItem", [](ServerCall& call) {
    const int times = std::clamp(jsonInt(call.fields, "time", 1), 1, kMostTimes);
    Json::Value result = claimActivity(call, jsonInt(call.fields, "aid"), jsonInt(call.fields, "gid"), times);
    if (call.refusalCode == 0 && call.fields.isMember("time")) result["time"] = times;
    return result;
});

const FormOrder claimForm("activitiesItem", "gameToken&aid&gid&goodID&idArr"); // "time" is left out

bool hasReward(const ServerCall& call, const Activity& activity) {
    const ActivityRules* rules = rulesOf(activity);
    const std::vector<ActivityRow> rows = rowsOf(activity);
    return rules && std::ranges::any_of(rows, [&](const ActivityRow& row) {
               return !row.design.isMember("name") && timesEarned(call, *rules, row) > timesClaimed(call.player, row) &&
                      priceOf(call, *rules, row).empty();
           });
}

} // namespace

Hub Activity::hub() const {
    const std::string name = jsonText(*design, "hub");
    return name == "welfare" ? Hub::welfare : name == "activities" ? Hub::activities : Hub::none;
}

int Activity::money(int fen) const {
    constexpr int kFen = 100;
    return hub() == Hub::welfare ? fen / kFen : fen;
}

ServesActivity::ServesActivity(int type, ActivityRules rules) { rulesByType().emplace(type, std::move(rules)); }

bool isOpenTo(const Json::Value& player, const Json::Value& design) {
    const Json::Value& days = jsonMember(jsonMember(player, "achievement"), std::to_string(kDaysPlayed).c_str());
    return jsonInt(player, "LV") >= jsonInt(design, "level") && jsonInt(days, "num") >= jsonInt(design, "since");
}

Activity runningOfType(const ServerCall& call, int type) {
    for (const Activity& activity : runningActivities(call))
        if (jsonInt(*activity.design, "type") == type) return activity;
    return {};
}

Activity activityOf(const Json::Value& player, int tableId, long now) {
    return presentRound(player, serverRow(kTable, "id", tableId), now);
}

std::vector<Activity> runningActivities(const ServerCall& call) {
    std::vector<Activity> running = runningFor(call.player, call.now);
    std::erase_if(running, [&call](const Activity& activity) {
        const ActivityRules* rules = rulesOf(activity);
        return rules && rules->isOpen && !rules->isOpen(call, activity);
    });
    return running;
}

std::vector<ActivityRow> rowsOf(const Activity& activity) {
    std::vector<ActivityRow> rows;
    for (const Json::Value& design : jsonMember(*activity.design, "rows"))
        rows.push_back({activity, design, static_cast<int>(rows.size()) + 1});
    return rows;
}

int timesClaimed(const Json::Value& player, const ActivityRow& row) {
    const Json::Value& claimed = jsonMember(jsonMember(player, "activities"), std::to_string(row.activity.id).c_str());
    return jsonInt(claimed, std::to_string(row.id).c_str());
}

Json::Value& progressOf(ServerCall& call, const Activity& activity) {
    return call.player["activityProgress"][std::to_string(activity.id)];
}

const Json::Value& progressOf(const ServerCall& call, const Activity& activity) {
    return progressOf(std::as_const(call.player), activity);
}

const Json::Value& progressOf(const Json::Value& player, const Activity& activity) {
    return jsonMember(jsonMember(player, "activityProgress"), std::to_string(activity.id).c_str());
}

// A paid row is had by its order alone.
Json::Value claimActivity(ServerCall& call, int activityId, int rowId, int times) {
    const Activity activity = findRunning(call, activityId);
    if (!activity) return call.refuse(kOverText);
    const ActivityRules* rules = rulesOf(activity);
    const std::vector<ActivityRow> rows = rowsOf(activity);
    const auto row = std::ranges::find(rows, rowId, &ActivityRow::id);
    if (!rules || rules->hasOwnFunctions || row == rows.end() || row->design.isMember("name"))
        return call.refuse("没有此奖励。");
    Json::Value result = rules->claim ? rules->claim(call, *row) : claimRow(call, *rules, *row, times);
    if (call.refusalCode != 0) return result;
    countClaim(call.player, *row, times);
    tellClaims(call, *rules, activity, result);
    return result;
}

void mailUnclaimed(World& world, const Round& over, int type, const FindsDueOfRow& dueOf, long now) {
    const Json::Value& design = serverRow(kTable, "type", type);
    const auto dueTo = [&](const Json::Value& player) -> std::map<int, int> {
        if (!isOpenTo(player, design)) return {};
        std::map<int, int> due;
        const Activity activity = presentRound(player, design, over.start);
        for (const ActivityRow& row : rowsOf(activity))
            for (const auto& [goodsId, count] : goodsOfText(dueOf(player, row))) due[goodsId] += count;
        return due;
    };
    const std::string title = jsonText(design, "title");
    mailWhatIsDue(world, title, "上周的" + title + "已经结束，尚未领取的奖励请查收。", dueTo, now);
}

// What he did in the last weeks stays: a login on a wrong date must not cost the one that runs.
void forgetEndedRounds(Json::Value& player, long now) {
    constexpr size_t kKeptWeeks = 4;
    std::vector<long> weeks{dayOf(roundOf(kWeek, now).start)};
    for (const Json::Value& week : jsonMember(player, kWeeks))
        if (week.asInt64() != weeks.front() && weeks.size() < kKeptWeeks) weeks.push_back(week.asInt64());
    player[kWeeks] = Json::arrayValue;
    for (const long week : weeks) player[kWeeks].append(Json::Int64(week));

    std::set<int> kept;
    for (const Json::Value& design : serverTable(kTable)) {
        const int id = jsonInt(design, "id");
        for (const long week : weeks) kept.insert(roundId(week, id));
        if (!jsonBool(design, "isOwn")) continue;
        startOfOwnRound(player[kOwnRounds], id, now);
        kept.insert(presentRound(player, design, now).id);
        // The former one, too, until he signs in for another.
        kept.insert(roundId(dayOf(jsonLong(player[kOwnRounds], std::to_string(id).c_str())), id));
    }
    for (const char* counts : kOfRounds)
        for (const std::string& name : player[counts].getMemberNames())
            if (const int id = std::atoi(name.c_str()); id >= kFirstRoundId && !kept.contains(id))
                player[counts].removeMember(name);
}

Json::Value claimableActivities(const ServerCall& call, Hub hub) {
    Json::Value ids = Json::arrayValue;
    for (const Activity& activity : runningActivities(call))
        if (activity.hub() == hub && hasReward(call, activity)) {
            const OwnEntry* entry = ownEntryOf(activity);
            ids.append(entry ? entry->id : activity.id);
        }
    return ids;
}

bool isClaimable(const ServerCall& call, int tableId) {
    return hasReward(call, activityOf(call.player, tableId, call.now));
}

void countSignIn(Json::Value& player, long now) {
    for (const Activity& activity : runningFor(player, now)) {
        if (!jsonBool(*activity.design, "isOwn") || now >= activity.round.end) continue;
        player[kOwnRounds][std::to_string(jsonInt(*activity.design, "id"))] =
            Json::Int64(kFirstMonday + activity.round.number * kDay);
        Json::Value& days = player["activitySignObj"][std::to_string(activity.id)];
        days = days.asInt() + 1;
    }
}
