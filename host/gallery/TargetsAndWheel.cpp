// The growth targets, the lucky wheel, and the notice of a strengthen day.
#include "gallery/Gallery.h"

#include "model/TargetSystemModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/StrengthDayLayer.h"
#include "screens/limited_events/TargetSystemLayer.h"

namespace {

// Told by the server anew when he next opens them.
Gallery::State targets(const char* caption, const char* status) {
    // Only the pointer is captured, so status has to be text that lives as long as the program, as
    // the literals below do.
    return Gallery::screen(caption, [status] {
        // The model is shared between the states, so the former state's targets are cleared before
        // new ones are loaded. The layer comes last, when the model is filled.
        TargetSystemModel::getInstance()->resetNetData();
        TargetSystemModel::getInstance()->loadNetData(parseJson(status));
        return TargetSystemLayer::create();
    });
}

Layer* noticeOfStrengthDay() {
    // Keeps the player's own text and puts a sample of four lines in its place while the notice is
    // created.
    const std::string former =
        std::exchange(history->playerInfo->strengthDayText,
                      "今日强化宝物，成功率提高：\n0至9级，提高10%\n10至19级，提高8%\n20级起，提高5%");
    Layer* notice = StrengthDayLayer::create();
    history->playerInfo->strengthDayText = former;
    return notice;
}

// The first state only sends a request, so what it shows depends on the server; the other three
// are built from the text here. In the claimable one, quests with status 1 have full progress such
// as 3/3, and the one at 0/1 has status 0. The last has a main target but an empty list of side
// quests.
const Gallery::Page
    growthTargets("TargetSystemLayer",
                  {Gallery::action("老将", [] { GetNetDateTool::getInstance()->sendTargetDataOpenRequest(); }),
                   targets("可领取", R"({"status": {"main_data": {"1": {"4": {"status": 1}}}, "side_quest": {
         "1": {"1": {"status": 1, "process": "3/3"}}, "2": {"2": {"status": 0, "process": "0/1"}},
         "3": {"3": {"status": 1, "process": "1/1"}}}}})"),
                   targets("已完成", R"({"status": {"main_data": {"1": {"7": {"status": 0}}}, "side_quest": {
         "1": {"4": {"status": 0}}, "2": {"4": {"status": 0}}, "3": {"4": {"status": 0}}}}})"),
                   targets("无支线", R"({"status": {"main_data": {"1": {"1": {"status": 0}}}, "side_quest": {}}})")});

// No layer is created here; the action ends once the request is sent.
const Gallery::Page luckyWheel("LuckyTurntableLayer", {Gallery::action("老将", [] {
                                   GetNetDateTool::getInstance()->sendLuckyTurntableRequest();
                               })});
const Gallery::Page strengthDay("StrengthDayLayer", {Gallery::screen("强化日", noticeOfStrengthDay)});

} // namespace
