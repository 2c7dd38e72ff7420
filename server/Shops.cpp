// The currency shops.
#include "model/JsonFields.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

// The client has the wares in its own table, and asks only how many of each are gone.
const ServesFunction arenaShop("arenaGetShop", [](ServerCall& call) {
    const Json::Value& bought = jsonMember(jsonMember(call.player, "today"), "arenaShop");
    Json::Value result;
    for (const Json::Value& ware : serverTable("pvp_shop")) {
        const std::string goodsId = std::to_string(jsonInt(ware, "good_id"));
        result["buyeds"][goodsId] = jsonInt(bought, goodsId.c_str());
    }
    return result;
});

} // namespace
