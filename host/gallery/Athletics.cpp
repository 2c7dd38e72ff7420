// The athletics arena: its ladder, its fights and their records.
#include "core/JsonText.h"
#include "gallery/Gallery.h"
#include "model/AthleticsDataManager.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/athletics/AthleticsBattleLayer.h"
#include "screens/athletics/AthleticsCutLayer.h"
#include "screens/athletics/AthleticsEnemyLayer.h"
#include "screens/athletics/AthleticsResultLayer.h"
#include "screens/athletics/AthleticsTableView.h"

namespace {

using Answer = std::function<void(const Json::Value&)>;
using Athletics = AthleticsDataManager;

// The common way to the server for this page. Without onFailure, an empty function is passed on
// and the caller does nothing of its own when a request fails.
void ask(const char* function, const NetForm& form, Answer then, std::function<void()> onFailure = nullptr) {
    ITools::getInstance()->call(function, form, Athletics::getInstance(), std::move(then),
                                {.onFailure = std::move(onFailure)});
}

// Every state built on this first fetches the veteran's ladder. The answer is loaded into the
// shared manager before open runs, because a layer such as AthleticsCutLayer is created without
// being handed any of it. open is captured by value, as the answer may come after this function
// has returned.
Gallery::State onLadder(const char* caption, Answer open) {
    return Gallery::action(caption, [open] {
        ask("getMyBloodInfo", NetForm::ofPlayer().add("flag", 0), [open](const Json::Value& info) {
            Athletics::getInstance()->loadData(info);
            open(info);
        });
    });
}

Gallery::State opponent(const char* caption, int rank) {
    return onLadder(caption, [rank](const Json::Value& info) {
        // A copy, since the answer is const and the rank is about to be replaced. The rest of the
        // opponent stays as the server sent it.
        Json::Value shown = info["enemy"]["1"];
        shown["rank"] = rank;
        openScreen(AthleticsEnemyLayer::create(shown));
    });
}

// The veteran's latest defence.
Gallery::State fight(const char* caption, Answer open) {
    // Goes through the ladder first, so the manager is loaded before the record is shown. With an
    // empty list, the lookup of entry 0 gives a null value, and open runs with that.
    return onLadder(caption, [open](const Json::Value&) {
        ask("myBloodRecord", NetForm::ofPlayer().add("type", 2),
            [open](const Json::Value& records) { open(records["list"][0]); });
    });
}

// After a challenge, unless he has had all of the day's.
void challengeAndList(const Json::Value& info) {
    // Serves both outcomes of the request below. If the challenge is refused, the records already
    // there are still listed.
    const auto list = [] { Athletics::getInstance()->onHttpRequest(Athletics::kOpenRecords, nullptr); };
    // The position and the nickname have to name the same opponent, hence 3 in both. The heroes
    // and their formation go back just as the ladder answer gave them, turned to text and marked
    // as raw JSON.
    ask(
        "startBloodF",
        NetForm::ofPlayer()
            .add("pos", 3)
            .add("nickname", jsonText(info["enemy"]["3"], "name"))
            .add("fightHeroObj", jsonToText(info["fightHeroObj"]), kRawJson)
            .add("fightFormation", jsonToText(info["fightFormation"]), kRawJson),
        [list](const Json::Value&) { list(); }, list);
}

const Gallery::Page ladder("AthleticsMainLayer",
                           {Gallery::action("比武场", [] { GetNetDateTool::getInstance()->sendAthleticsRequest(); })});
// The rank given decides what is shown of the same opponent: three formations at 51, two at 30,
// and none revealed at 3.
const Gallery::Page opponents("AthleticsEnemyLayer", {opponent("三阵", 51), opponent("两阵", 30), opponent("保密", 3)});
const Gallery::Page order("AthleticsCutLayer", {onLadder("切换", [](const Json::Value&) {
                              openScreen(AthleticsCutLayer::create(nullptr));
                          })});
const Gallery::Page details("AthleticsBattleLayer", {fight("详情", [](const Json::Value& fought) {
                                openScreen(AthleticsBattleLayer::create(fought));
                            })});
// The first state starts a real challenge on the server each time it is opened. The second shows
// the overlay without a result.
const Gallery::Page results("AthleticsResultLayer",
                            {onLadder("记录", challengeAndList),
                             Gallery::screen("交战", [] { return AthleticsResultLayer::create(); }),
                             fight("战胜", [](const Json::Value& fought) {
                                 AthleticsResultLayer* overlay = AthleticsResultLayer::create();
                                 // The overlay is opened before the result is played, so it is
                                 // already on the screen when the result starts. The 1 stands for
                                 // a victory.
                                 openScreen(overlay);
                                 overlay->playResult(1, fought);
                             })});
// Needs no server, as its one record is written out here. The table is a bare list without a
// frame, so it is given its place by hand.
const Gallery::Page plain("AthleticsTableView", {Gallery::screen("简表", [] {
                              AthleticsTableView* list = AthleticsTableView::create(
                                  parseJson(R"([{"status": 1, "rankChange": 3, "updatedAt": 3725,
                                      "fighterF": {"nickname": "江东小霸王"}, "defenderF": {"nickname": "百战老将"}}])"),
                                  AthleticsTableView::Style::plain);
                              list->setPosition({280, 60});
                              return list;
                          })});

} // namespace
