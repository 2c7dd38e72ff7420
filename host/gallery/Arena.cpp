// The arena and the glorious war. The main screens show what the server offers the veteran.
#include "core/JsonText.h"
#include "gallery/Gallery.h"
#include "model/JsonFields.h"
#include "model/ViceGenerals.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/pvp/PvpChooseMainLayer.h"
#include "screens/pvp/PvpMainLayer.h"
#include "screens/pvp/PvpPracticeLayer.h"
#include "screens/pvp/PvpRankInfoLayer.h"
#include "screens/pvp/PvpRankListLayer.h"
#include "screens/pvp/PvpRecodeTableView.h"
#include "screens/pvp/WorldPvpRankInfoLayer.h"

namespace {

// The highest division, the longest names, no challenge left, and an opponent with empty places.
constexpr const char* kTop = R"({"myScore": 2890, "warID": 4004, "buyCount": 2, "basicCount": 5, "dayLeftCount": 0,
    "winCount": 123, "failCount": 45, "stepScore1": 20, "stepScore2": 15, "stepScore3": 10,
    "step1": {"nickname": "常山赵子龙在此", "type": 1, "pos": [4, 5, 6, 7, 8]},
    "step2": {"nickname": "诸葛", "type": 2, "pos": [0, 25, 0, 26, -1]},
    "step3": {"nickname": "江东小霸王", "type": 6, "pos": []}})";

// The four records differ in what they leave out, so the table meets incomplete data too. The
// first has no round or time, the last two have statu -1 and carry no scores, and the last lacks
// fighterIsMe although the veteran defends in it. Two line-ups hold three generals instead of
// five, and one type is 99, far from the others.
constexpr const char* kFights = R"({"failBasicScore": -10, "list": [
    {"indx": 0, "updatedAt": 42, "fighterIsMe": true, "statu": 1, "winScore": 24, "failScore": -3,
     "fighterF": {"nickname": "百战老将", "type": 1, "pos": [1, 2, 3, 4, 5]},
     "defenderF": {"nickname": "常山赵子龙在此", "type": 2, "pos": [6, 0, 8]}},
    {"indx": 1, "updatedAt": 7300.5, "fighterIsMe": false, "statu": 1, "winScore": 15, "failScore": -3, "round": 12, "time": 3725,
     "fighterF": {"nickname": "江东小霸王", "type": 3, "pos": [18, 19, 20, 21, 22]},
     "defenderF": {"nickname": "百战老将", "type": 1, "pos": [1, 2, 3, 4, 5]}},
    {"indx": 2, "updatedAt": 86400, "fighterIsMe": true, "statu": -1, "round": 9, "time": 312,
     "fighterF": {"nickname": "百战老将", "type": 99, "pos": [1, 2, 3, 4, 5]},
     "defenderF": {"nickname": "吕布", "type": 6, "pos": [25, 26, 13, 12, 73]}},
    {"indx": 3, "updatedAt": 260000, "statu": -1,
     "fighterF": {"nickname": "夏侯元让", "type": 4, "pos": [10, 11, 9]},
     "defenderF": {"nickname": "百战老将", "type": 1, "pos": [1, 2, 3, 4, 5]}}]})";

// An action, not a screen, because there is no node to return here: this only sends the request,
// and the layer has to wait for the server's answer.
Gallery::State fromServer(const char* caption, int kind) {
    return Gallery::action(caption, [kind] { GetNetDateTool::getInstance()->sendPvpRequest(kind); });
}

// The layer takes its round from a server result, so one is made up here with the single field
// curRound. As used below, 0 opens the arena, 1 the glorious war and -1 neither.
Gallery::State round(const char* caption, int open) {
    return Gallery::screen(caption, [open] {
        Json::Value result;
        result["curRound"] = open;
        return PvpChooseMainLayer::create(result);
    });
}

// The server tells which task runs, so he has to begin one there.
Gallery::State task(const char* caption, int heroId, int type) {
    return Gallery::action(caption, [=] {
        // The layer is created inside the answer, not after the call, since the task has begun
        // only once the server has replied. create takes no arguments, so the hero and type chosen
        // here reach the layer by way of the game's data alone.
        ITools::getInstance()->call("selectHeroTask", NetForm::ofPlayer().add("heroID", heroId).add("type", type),
                                    Director::getInstance()->getRunningScene(),
                                    [](const Json::Value&) { openScreen(PvpPracticeLayer::create()); });
    });
}

// The first two states depend on the server. The third reads kTop and opens without it, so it
// looks the same whatever the veteran's real score is.
const Gallery::Page
    kMain("PvpMainLayer",
          {fromServer("竞技场", PvpMainLayer::kArena), fromServer("荣耀竞技", PvpMainLayer::kGloriousWar),
           Gallery::screen("最高段位", [] { return PvpMainLayer::create(parseJson(kTop), PvpMainLayer::kArena); })});
const Gallery::Page kChoice("PvpChooseMainLayer", {round("竞技场", 0), round("荣耀竞技", 1), round("均未开放", -1)});
const Gallery::Page kRules("PvpChooseRuleLayer",
                           {Gallery::screen("规则", [] { return PvpChooseRuleLayer::create(); })});
// The text is parsed anew each time the state is opened, so every table gets its own records.
const Gallery::Page kRecords("PvpRecodeTableView", {Gallery::screen("对战记录", [] {
                                 return PvpRecodeTableView::create(parseJson(kFights));
                             })});
// The argument picks the list: 0 for the arena, 1 for the glorious war.
const Gallery::Page kRankings("PvpRankListLayer",
                              {Gallery::screen("竞技场", [] { return PvpRankListLayer::create(0); }),
                               Gallery::screen("荣耀竞技", [] { return PvpRankListLayer::create(1); })});
// Here the second argument makes that choice, with the same 0 and 1.
const Gallery::Page kDivisions("PvpRankInfoLayer",
                               {Gallery::screen("竞技场", [] { return PvpRankInfoLayer::create(1385, 0); }),
                                Gallery::screen("荣耀竞技", [] { return PvpRankInfoLayer::create(12345, 1); })});
// Place 12 shows a player on the list. Place 0 stands for one who has not reached it.
const Gallery::Page kPlaces("WorldPvpRankInfoLayer",
                            {Gallery::screen("已上榜", [] { return WorldPvpRankInfoLayer::create(12); }),
                             Gallery::screen("未上榜", [] { return WorldPvpRankInfoLayer::create(0); })});
// The first state opens the layer directly and sends nothing. The other two start a task for the
// veteran on the server, hero 4 as main general and hero 3 as vice general, so opening them
// changes his data there.
const Gallery::Page kTasks("PvpPracticeLayer", {Gallery::screen("无人", [] { return PvpPracticeLayer::create(); }),
                                                task("主将", 4, kMainGeneral), task("副将", 3, kViceGeneral)});

} // namespace
