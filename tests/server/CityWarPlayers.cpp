#include "tests/server/CityWarPlayers.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

const ServesFunction grow("growForTest", [](ServerCall& call) {
    const int opening = jsonInt(serverRow("dic_openlevel", "id", CityFunction::cityWar), "openlevel");
    const int level = jsonBool(call.fields, "isStrong") ? 60 : opening;
    call.player["LV"] = level;
    for (const int heroId : {1, 2, 3, 4, 5}) {
        if (!findGeneral(call.player, heroId)) addGeneral(call.player, heroId, level);
        Json::Value& general = *findGeneral(call.player, heroId);
        general["lv"] = level;
        promoteToHisLevel(general);
    }
    return Json::Value(Json::objectValue);
});

} // namespace

void growForCityWar(CloudClient& player, bool isStrong) {
    player.call("growForTest", {{"gameToken", player.gameToken}, {"isStrong", isStrong}});
}

void awaitMorning(ServerClock& clock) {
    constexpr long kMorning = 8 * kHour;
    clock.advance(startOfDay(clock.now()) + kDay + kMorning - clock.now());
}
