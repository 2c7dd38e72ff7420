// The three training grounds. A training is paid when it starts and gives a point for each of
// its minutes when it is over, which the next of these calls finds out.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "screens/general_growth/TrainingData.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kQuickFinishesADay = 3;
constexpr int64_t kSecondMs = 1000, kPointMs = kSecondsATrainingPoint * kSecondMs;

// What it takes to reach the level; 0 beyond the last.
int expFor(int groundId, int level) {
    for (const Json::Value& row : serverTable("dic_train_levelup"))
        if (jsonInt(row, "id") == groundId && jsonInt(row, "lv") == level)
            return std::atoi(jsonText(row, "up").c_str());
    return 0;
}

// One ground in a player's record.
class Ground {
public:
    Ground(Json::Value& player, int id) : id(id), record(player["trainInfo"][std::to_string(id)]) {}

    bool isRunning() const { return jsonLong(record, "endTime") > 0; }
    bool isOver(long now) const { return end(now) <= now * kSecondMs; }
    bool isAtTop() const { return need() == 0; }

    int priceToFinish(long now) const {
        const auto minutesLeft = static_cast<int>((end(now) - now * kSecondMs) / kPointMs);
        return quickFinishPrice(pointsToBuy(minutesLeft, need() - jsonInt(record, "curExp")));
    }

    void start(const Json::Value& type, long now) {
        record["type"] = jsonInt(type, "id");
        record["startTime"] = Json::Int64(now * kSecondMs);
        record["endTime"] = Json::Int64((now + jsonInt(type, "time")) * kSecondMs);
    }

    void finish() {
        const auto points = static_cast<int>(span() / kPointMs);
        int exp = jsonInt(record, "curExp") + points;
        while (!isAtTop() && exp >= need()) {
            exp -= need();
            record["lv"] = level() + 1;
        }
        record["curExp"] = exp;
        record["type"] = record["startTime"] = record["endTime"] = 0;
    }

    void finishIfOver(long now) {
        if (isRunning() && isOver(now)) finish();
    }

    // The last level shows as full.
    Json::Value report(long now) const {
        Json::Value told;
        told["lv"] = level();
        told["maxExp"] = isAtTop() ? expFor(id, level()) : need();
        told["curExp"] = isAtTop() ? jsonInt(told, "maxExp") : jsonInt(record, "curExp");
        told["type"] = jsonInt(record, "type");
        told["endTime"] = Json::Int64(end(now));
        told["startTime"] = Json::Int64(end(now) - span());
        return told;
    }

private:
    long span() const { return jsonLong(record, "endTime") - jsonLong(record, "startTime"); }
    long end(long now) const { return endOfWait(record, "endTime", span(), now * kSecondMs); }
    int level() const { return jsonInt(record, "lv"); }
    int need() const { return expFor(id, level() + 1); }

    int id;
    Json::Value& record;
};

bool isGround(int id) { return !serverRow("dic_train", "id", id).isNull(); }

int quickFinishesUsed(const Json::Value& player) { return jsonInt(jsonMember(player, "today"), "quickTrainings"); }

Json::Value withGrounds(const ServerCall& call, Json::Value result) {
    for (const Json::Value& row : serverTable("dic_train")) {
        const int id = jsonInt(row, "id");
        Ground ground(call.player, id);
        ground.finishIfOver(call.now);
        result["trainData"][std::to_string(id)] = ground.report(call.now);
    }
    result["curTime"] = Json::Int64(call.now * kSecondMs);
    result["trainQuickCount"] = kQuickFinishesADay - quickFinishesUsed(call.player);
    return result;
}

const ServesFunction getTrainInfo("getTrainInfo", [](ServerCall& call) { return withGrounds(call, {}); });

const ServesFunction trainStart("trainStart", [](ServerCall& call) {
    const int id = jsonInt(call.fields, "id");
    const Json::Value& type = serverRow("dic_traintype", "id", jsonInt(call.fields, "type"));
    if (!isGround(id) || type.isNull()) return call.refuse("没有这项训练。");
    Ground ground(call.player, id);
    ground.finishIfOver(call.now);
    if (ground.isRunning()) return call.refuse("训练尚未结束。");
    if (ground.isAtTop()) return call.refuse("训练等级已达上限。");
    Json::Value result;
    const int currency = jsonInt(type, "good");
    if (!payGoods(call.player, {{currency, jsonInt(type, "consum")}}, result))
        return call.refuse(jsonText(serverRow("dic_item", "good_id", currency), "name") + "不足。");
    ground.start(type, call.now);
    return withGrounds(call, result);
});

// A training that ended while the screen was open is collected by the same button, for nothing.
const ServesFunction trainQuickEnd("trainQuickEnd", [](ServerCall& call) {
    const int id = jsonInt(call.fields, "id");
    if (!isGround(id)) return call.refuse("没有这项训练。");
    Ground ground(call.player, id);
    if (!ground.isRunning()) return call.refuse("没有进行中的训练。");
    Json::Value result;
    if (!ground.isOver(call.now)) {
        const int used = quickFinishesUsed(call.player);
        if (used >= kQuickFinishesADay) return call.refuse("今日立即完成的次数已用完。");
        if (!payGoods(call.player, {{kGold, ground.priceToFinish(call.now)}}, result)) return call.refuse("元宝不足。");
        call.player["today"]["quickTrainings"] = used + 1;
    }
    ground.finish();
    return withGrounds(call, result);
});

} // namespace
