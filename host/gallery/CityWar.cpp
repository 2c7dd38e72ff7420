// The city war: its map, the cities, the teams, the records, the rankings and the notices.
#include "gallery/Gallery.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/city_war/CityBattleMainLayer.h"
#include "screens/city_war/CityBattleNoticeLayer.h"
#include "screens/city_war/CityBattlePromptMessageLayer.h"
#include "screens/city_war/CityBattleRecordsLayer.h"
#include "screens/city_war/CityInfo.h"
#include "screens/city_war/CityWarRuleLayer.h"
#include "screens/city_war/OpenCityWarNoticeLayer.h"
#include "screens/city_war/QuicklyPrepareAndFight.h"
#include "screens/main_page/CityParts.h"

namespace {

// Shortens the calls of the states that send a real request and leave it to the reply to open the
// screen.
GetNetDateTool* requests() { return GetNetDateTool::getInstance(); }

// --- the map ----------------------------------------------------------------

constexpr const char* kFiveCities = R"({"myCity": [1, 2, 4, 7, 10], "myCityNum": 5, "outputGold": 11, "getGold": 12345,
    "fightTime": 60, "countryCoin": 20000, "leaveCityNum": 1, "isRecord": true})";

// Opens the map from a fixed reply instead of the server's, in which myCityNum agrees with the
// five ids listed in myCity.
Layer* mapOfFiveCities() {
    // The time is not part of the reply, so it is put into history before the layer is created.
    history->playerInfo->setIsCityBattleTime(1799);
    // The returned figures are dropped; the calls are made ahead of the map so that its flying
    // figures are ready when it is built.
    for (const char* flying : {"bird", "bird_1", "cloud_1", "cloud_2", "cloud_3"}) cityFigure(flying); // loads it
    return CityBattleMainLayer::create(parseJson(kFiveCities));
}

// The first state depends on the server and on the player's own cities, the second looks the same
// for everyone.
const Gallery::Page kMap("CityBattleMainLayer",
                         {Gallery::action("地图", [] { requests()->sendDataWithGametoken("getMyCityInfo"); }),
                          Gallery::screen("五城", mapOfFiveCities)});

// --- a city -------------------------------------------------------------------

// ownPlace: a strongpoint that the player holds there, from 1.
Gallery::State city(const char* caption, int id, int ownPlace = 0) {
    // The details come from the server and are touched up in the callback before the screen opens.
    // Everything is captured by value, because the reply arrives after this function has returned.
    return Gallery::action(caption, [=] {
        const auto open = [=](Json::Value result) {
            // The places in info are keyed by strings. Writing the player's name over the holder
            // of place 7, for example, makes that strongpoint his; with the default of 0 the reply
            // keeps its holders.
            if (ownPlace > 0) result["info"][std::to_string(ownPlace)]["nickname"] = history->playerInfo->getName();
            // Marks the third strongpoint as a friend's in every state, so that this look can be
            // seen whatever the server says.
            result["info"]["3"]["isFriend"] = 1;
            // City ids count from 1 and the table from 0, so city 10 is entry 9.
            openScreen(CityInfo::create(CityData(*vxData->m_mCityBattle[id - 1]), result, nullptr));
        };
        ITools::getInstance()->call("getCityDetails", NetForm::ofPlayer().add("cityID", id),
                                    Director::getInstance()->getRunningScene(), open);
    });
}

const Gallery::Page kCity("CityInfo", {city("小城", 10), city("驻守第一据点", 1, 1), city("驻守第七据点", 4, 7)});

// --- the teams ------------------------------------------------------------------

Gallery::State attack() {
    return Gallery::action("出战", [] {
        const auto open = [](Json::Value teams) {
            // Makes the first team count as the player's own, whatever the reply says, before the
            // page opens in attack mode.
            teams["cityNounArr"][0]["isOwn"] = 1;
            openScreen(QuicklyPrepareAndFight::create(teams, QuicklyPrepareAndFight::kAttack));
        };
        ITools::getInstance()->call("getPlayerCityNoun", NetForm::ofPlayer(),
                                    Director::getInstance()->getRunningScene(), open);
    });
}

// The first state sends the game's own request for preparing teams; the second asks for the teams
// itself, because it has to alter the reply.
const Gallery::Page kTeams("QuicklyPrepareAndFight",
                           {Gallery::action("编队", [] { requests()->sendCityBattlePrepareRequest(); }), attack()});

// --- records and rankings -----------------------------------------------------------

Json::Value fights() {
    constexpr const char* kOurs = R"({"pos": [1, 2, 3, 4, 5], "status": [1, 0, 1, 1, 0]})";
    constexpr const char* kTheirs =
        R"({"nickname": "常山赵子龙在此", "pos": [9, 10, 0, 12, 13], "status": [0, 0, 0, 0, 0]})";
    Json::Value result;
    // Sides change every two fights and results every fight, so the first four records cover each
    // pairing of side and result. The player attacks in 0, 1, 4 and 5 and defends in 2 and 3; even
    // records have status 1, odd ones -1.
    for (int i = 0; i < 6; ++i) {
        Json::Value& fight = result["list"].append(Json::objectValue);
        Json::Value ours = parseJson(kOurs);
        // The name is added here because it is known only at run time, unlike the rest of the
        // fixed text.
        ours["nickname"] = history->playerInfo->getName();
        // The id is written as a string, while status and cityID are numbers.
        fight["id"] = std::to_string(i);
        fight["status"] = i % 2 == 0 ? 1 : -1;
        fight["fighterF"] = i % 4 < 2 ? ours : parseJson(kTheirs);
        fight["defenderF"] = i % 4 < 2 ? parseJson(kTheirs) : ours;
        fight["cityID"] = i + 1;
        fight["date"] = "12-27 08:30";
    }
    return result;
}

Layer* recordsWithoutReplays() {
    // The flag is off only while the layer is being created, so the layer has to read it then.
    // Afterwards it is set to true, not to what it was before, so that later screens offer replays
    // again.
    history->isRecord = false;
    Layer* records = CityBattleRecordsLayer::create(fights());
    history->isRecord = true;
    return records;
}

const Gallery::Page kRecords("CityBattleRecordsLayer",
                             {Gallery::screen("战报", [] { return CityBattleRecordsLayer::create(fights()); }),
                              Gallery::screen("无录像", recordsWithoutReplays)});

const Gallery::Page kRankings("DefendRankBgLayer",
                              {Gallery::action("排行", [] { requests()->sendDataWithGametoken("getCityRank"); })});

// --- notices and rules ----------------------------------------------------------------

Layer* lostCities() {
    // Texts, colours and sizes are parallel lists with one entry for each piece: the city names in
    // the middle get their own colour, the words around them the plain one. A piece added to one
    // list needs its entry in the other two.
    constexpr Color3B kPlain{253, 253, 253}, kNames{255, 255, 166};
    return CityBattleNoticeLayer::create(
        {LL("chengcibeizhanlinggaozhi"), "洛阳,长安,许昌,邺城,襄阳", LL("shifoulijifanji")}, {kPlain, kNames, kPlain},
        {18, 18, 18});
}

const Gallery::Page kLost("CityBattleNoticeLayer", {Gallery::screen("失守", lostCities)});
Layer* lastHalfHour() {
    // The layer takes no arguments, so the time it announces has to be in history first.
    history->playerInfo->setIsCityBattleTime(2159);
    return CityBattlePromptMessageLayer::create();
}

const Gallery::Page kLastHour("CityBattlePromptMessageLayer", {Gallery::screen("预告", lastHalfHour)});
const Gallery::Page kOpening("OpenCityWarNoticeLayer",
                             {Gallery::screen("开战", [] { return OpenCityWarNoticeLayer::create(); })});
const Gallery::Page kRules("CityWarRuleLayer", {Gallery::screen("规则", [] { return CityWarRuleLayer::create(); })});

} // namespace
