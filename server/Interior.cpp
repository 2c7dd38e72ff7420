// The interior: research that strengthens all generals for good.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

// Each level of a line needs the one before it, which "condition" leaves out.
bool hasFormerLevel(const std::map<int, int>& researched, const Json::Value& level) {
    const Json::Value& table = serverTable("net_interior_seid");
    return std::ranges::all_of(table, [&](const Json::Value& other) {
        // The former level is the row of the same "group" whose "index" is one lower: index 3
        // needs the row with index 2. A level without such a row passes, since nothing in the
        // table can then reject it.
        const bool isFormer =
            other["group"] == level["group"] && jsonInt(other, "index") == jsonInt(level, "index") - 1;
        return !isFormer || researched.contains(jsonInt(other, "id"));
    });
}

const ServesFunction interior("interior", [](ServerCall& call) {
    const int id = jsonInt(call.fields, "id");
    const Json::Value& level = serverRow("net_interior_seid", "id", id);
    if (level.isNull()) return call.refuse("没有此项研究。");
    const std::map<int, int> researched = jsonIdSet(call.player["interiorArr"]);
    if (researched.contains(id)) return call.refuse("此项研究已经完成。");
    if (jsonInt(call.player, "LV") < jsonInt(level, "rank")) return call.refuse("君主等级不足。");
    const int other = jsonInt(level, "condition");
    if (!hasFormerLevel(researched, level) || (other != 0 && !researched.contains(other)))
        return call.refuse("尚未完成所需的研究。");
    Json::Value result;
    // Payment is the last thing that can refuse, so a request that fails an earlier check spends
    // nothing. Only then does the id go into "interiorArr", where it bars a second purchase and
    // opens the next level of the group.
    if (!payGoods(call.player, {{kSilver, jsonInt(level, "consume")}}, result)) return call.refuse("银两不足。");
    call.player["interiorArr"].append(id);
    return result;
});

} // namespace
