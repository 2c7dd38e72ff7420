// The cross-server war in each of its phases, on a round of the gallery's own: the server's goes by the week.
#include "data/GameIds.h"
#include "host/gallery/Gallery.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "screens/pvp/PvpBattleWinOrDefeatLayer.h"
#include "screens/pvp/PvpShopLayer.h"
#include "screens/pvp/WorldPvpMainLayer.h"
#include "screens/pvp/WorldPvpRankShowLayer.h"
#include "screens/pvp/WorldPvpTipsLayer.h"

namespace {

// The player's place is an index into the list, so his rank is 5. It has to stay below kPlayers.
constexpr int kPlayers = 12, kOwnPlace = 4; // from 0
constexpr int kHelp = 50;
constexpr int kHour = 3600, kDay = 24 * kHour;

// Derives all figures from the place, so the list is the same each time and falls evenly. Place 4
// gets rank 5, 16 wins, 5 defeats, 176 rounds, a time of 8001, a score of 238 and type 5. Wins and
// score would turn negative from place 13 on, which limits how far kPlayers can grow.
Json::Value playerAt(int place) {
    static constexpr const char* kNames[] = {"常山赵子龙", "凤雏先生", "锦帆甘兴霸", "江东小霸王"};
    static constexpr const char* kServers[] = {"虎牢雄关", "赤壁东风", "桃园结义"};
    Json::Value player;
    player["rank"] = place + 1;
    // The first four places have names of their own; later ones are numbered by their index, not
    // by their rank.
    player["nickname"] = place < std::ssize(kNames) ? kNames[place] : Fmt("主公%d", place);
    player["serverName"] = kServers[place % std::ssize(kServers)];
    player["winCount"] = 24 - 2 * place;
    player["failCount"] = 1 + place;
    player["round_total"] = 212 - 9 * place;
    player["time_total"] = 9725 - 431 * place;
    player["score_total"] = 350 - 28 * place;
    player["type"] = 1 + place % 6;
    // Rosters have 5, 4 or 3 generals in turn, with consecutive ids: place 4 has four, from 8 to
    // 11.
    for (int general = 0; general < 5 - place % 3; ++general) player["heroes"].append(4 + (place + general) % 20);
    return player;
}

// Builds a running season in the shape of the server's reply; the other makers start from it and
// change what their phase needs. Both times are seconds still to go, and 0 means that the moment
// has passed.
Json::Value season(int untilStart, int untilEnd) {
    const ServerTool* servers = ServerTool::getInstance();
    Json::Value result;
    for (int place = 0; place < kPlayers; ++place) result["arr"].append(playerAt(place));
    // A reference into the list, so the name and server written here appear in the ranking as
    // well. His figures are then copied to the top level, where later changes to the list no
    // longer reach them.
    Json::Value& own = result["arr"][kOwnPlace];
    own["nickname"] = history->playerInfo->getName();
    own["serverName"] = servers->getServerNameById(servers->getCurServer());
    result["startTime"] = untilStart;
    result["endTime"] = untilEnd;
    result["warID"] = 4002;
    result["basicCount"] = 5;
    result["fightCount"] = 2;
    result["winCount"] = own["winCount"];
    result["failCount"] = own["failCount"];
    result["heroes"] = own["heroes"];
    result["fightHeroes"] = own["heroes"];
    result["heroLimit"] = parseJson("[5, 5, 4, 4, 4]");
    // Beaten opponents are listed by nickname; here it is the one at place 1.
    result["winArr"].append(result["arr"][1]["nickname"]);
    return result;
}

Json::Value unfought() {
    // The start is 11 hours, 2 minutes and 5 seconds away, so hours, minutes and seconds all have
    // something to show.
    Json::Value result = season(11 * kHour + 125, 6 * kDay);
    for (Json::Value& player : result["arr"])
        for (const char* figure : {"winCount", "failCount", "round_total", "time_total"}) player[figure] = 0;
    result["winArr"].clear();
    // The top level holds copies made by season(), so clearing the players' figures above is not
    // enough.
    result["fightCount"] = result["winCount"] = result["failCount"] = 0;
    return result;
}

// Over, after he has beaten all others.
Json::Value overcome() {
    Json::Value result = season(0, 0);
    // The names are added to the one that season() has already entered.
    for (const Json::Value& player : result["arr"]) result["winArr"].append(player["nickname"]);
    return result;
}

Json::Value closed(int ownRank) {
    Json::Value result = season(0, kDay + kHour + 61);
    // A copy of his record, so the rank given here does not alter the list. Rank 5 agrees with his
    // place there, while 0 stands for a player who is not ranked.
    result["myRank"] = result["arr"][kOwnPlace];
    result["myRank"]["rank"] = ownRank;
    return result;
}

// Without the help that a first visit brings.
Gallery::State war(const char* caption, Json::Value (*makeSeason)()) {
    // The season is made when the state opens, because it reads the player's name and server. Only
    // a plain function or a lambda without captures fits the pointer.
    return Gallery::screen(caption, [makeSeason] {
        history->loginInfo->setCurGuideState(kHelp);
        return WorldPvpMainLayer::create(makeSeason());
    });
}

// The last state passes an empty value instead of a season, to show the screen when there is no
// data at all.
const Gallery::Page kWar("WorldPvpMainLayer", {war("布阵", unfought), war("对战", [] { return season(0, 2 * kDay); }),
                                               war("结束", overcome), war("无人", [] { return Json::Value(); })});

// The closed rankings go with 0 as second argument, the one for watching a running season with 1.
const Gallery::Page
    kRanking("WorldPvpRankShowLayer",
             {Gallery::screen("上轮榜单", [] { return WorldPvpRankShowLayer::create(closed(kOwnPlace + 1), 0); }),
              Gallery::screen("未上榜", [] { return WorldPvpRankShowLayer::create(closed(0), 0); }),
              Gallery::screen("观战", [] { return WorldPvpRankShowLayer::create(season(0, 2 * kDay), 1); })});

// The start is 3725 seconds away, that is 1 hour, 2 minutes and 5 seconds.
const Gallery::Page kTips("WorldPvpTipsLayer",
                          {Gallery::screen("布阵将尽", [] { return WorldPvpTipsLayer::create(season(3725, kDay)); })});

// --- what nothing in the game opens -----------------------------------------------

const Gallery::Page kResults("PvpBattleWinOrDefeatLayer",
                             {Gallery::screen("胜", [] { return PvpBattleWinOrDefeatLayer::create(true); }),
                              Gallery::screen("负", [] { return PvpBattleWinOrDefeatLayer::create(false); })});

// The shop opens only once the server has answered the named request. The name is captured as a
// pointer, so it must be a literal or outlive the page.
Gallery::State olderShop(const char* caption, PvpShopLayer::Kind kind, const char* function) {
    return Gallery::action(caption, [=] {
        ITools::getInstance()->call(
            function, NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
            [kind](const Json::Value& result) { openScreen(PvpShopLayer::create(result, kind)); });
    });
}

// The country shop is created from its kind alone, so it is a plain screen and needs no request.
const Gallery::Page kShops("PvpShopLayer",
                           {olderShop("竞技", PvpShopLayer::kArena, "arenaGetShop"),
                            Gallery::screen("国战", [] { return PvpShopLayer::create(PvpShopLayer::kCountry); }),
                            olderShop("每日", PvpShopLayer::kDaily, "dayGetShop"),
                            olderShop("荣耀", PvpShopLayer::kGlorious, "gloriousGetShop")});

} // namespace
