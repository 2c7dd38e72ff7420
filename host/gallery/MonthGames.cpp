// The month event's quiz, flip cards and sign-in.
#include "gallery/Gallery.h"

#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/DailyAnswerLayer.h"
#include "screens/limited_events/FlipCardLayer.h"
#include "screens/limited_events/FreeLoginGetItemNode.h"

namespace {

// On whatever day of the round. The server tells the event anew when the city opens its hub.
template <class Screen>
Gallery::State during(const char* caption, const std::string& data) {
    // The data is copied into the lambda, so callers may pass a string put together on the spot.
    return Gallery::screen(caption, [data] {
        // All three activities are listed for every state, whichever screen it shows. Their ids 7,
        // 8 and 9 are the keys that the passed data has to use.
        Json::Value config = parseJson(R"({"acId": 1, "activityAll": [
            {"id": 7, "type": 52, "status": 2}, {"id": 8, "type": 53, "status": 2, "tipIcon": "month_cards_help"},
            {"id": 9, "type": 101, "status": 2, "startTime": "2026-12-14", "endTime": "2027-01-10"}]})");
        // The details are parsed apart from the list and then hung into it, so the data must be a
        // complete JSON object by itself. The model is loaded before the screen is made, since
        // create() gets no arguments.
        config["activity_data"] = parseJson(data);
        LimitedLoopDataModel::getInstance()->loadJson(config);
        return Screen::create();
    });
}

// A count is written either as one number, "4", or as two joined by "&", "8&10". The second state
// needs no prizes, as nothing is left to answer.
const Gallery::Page kQuiz("DailyAnswerLayer",
                          {during<DailyAnswerLayer>("答题", R"({"7": {"answer": true, "rewardGood": {
    "1": {"count": "8&10", "goods": [{"goodID": 5120, "count": 8}, {"goodID": 5002, "count": 8000},
                                     {"goodID": 5013, "count": 3}]},
    "2": {"count": "5&7", "goods": [{"goodID": 5120, "count": 5}, {"goodID": 5002, "count": 5000}]},
    "3": {"count": "4", "goods": [{"goodID": 5012, "count": 2}]}}}})"),
                           during<DailyAnswerLayer>("已答完", R"({"7": {"answer": false}})")});

// Only a piece of JSON, shared by both states of the cards. Of the four braces at its end, two
// close the third prize and rewardGood, and two close what the text put before it has opened. It
// has to stand above kCards, which reads it while being built.
const std::string kCardPrizes = R"("rewardGood": {
    "1": {"count": "16&28", "goods": [{"goodID": 5120, "count": 8}, {"goodID": 5003, "count": 15},
                                      {"goodID": 5014, "count": 1}]},
    "2": {"count": "29&40", "goods": [{"goodID": 5120, "count": 5}, {"goodID": 5013, "count": 2}]},
    "3": {"count": "41&99", "goods": [{"goodID": 5012, "count": 2}]}}}})";

// The two states differ only in times, 2 against 0; the text before the prizes opens exactly two
// braces.
const Gallery::Page kCards("FlipCardLayer", {during<FlipCardLayer>("翻牌", R"({"8": {"times": 2, )" + kCardPrizes),
                                             during<FlipCardLayer>("已用完", R"({"8": {"times": 0, )" + kCardPrizes)});

// signNum is 3 while only reward 1 is listed as received, so rewards 2 and 3 are within the signed
// days but not yet taken. The keys are strings: as text, "10" sorts before "2".
const Gallery::Page kSigns("FreeLoginGetItemNode", {during<FreeLoginGetItemNode>("签到", R"({"9": {
    "signNum": 3, "loginAwardReceive": [1], "content": "盛会期间，每登录一天可领一份奖励。", "Reward": {
        "10": {"goods": [{"goodID": 5001, "count": 100}]},
        "1": {"goods": [{"goodID": 5120, "count": 20}, {"goodID": 5133, "count": 3}, {"goodID": 5002, "count": 20000}]},
        "2": {"goods": [{"goodID": 5195, "count": 1}]}, "3": {"goods": [{"goodID": 5196, "count": 1}]},
        "4": {"goods": [{"goodID": 5133, "count": 3}]}}}})")});

} // namespace
