// The month event's quiz and its flip cards. Each pays one of three rewards, by how well it went, and can be played
// so often a day.
#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kRewards = "server_monthRewards";
constexpr int kQuizzesADay = 1, kCardGamesADay = 2;
constexpr unsigned kQuestions = 10;
constexpr int kFewestSteps = 16; // each card has to be turned once

int playsToday(const ServerCall& call, LimitedLoopAcType game) {
    // The stored count is not cleared at midnight; it holds only for the day stored beside it and
    // reads as 0 on another.
    const Json::Value& progress = readMonthProgress(call, game);
    return jsonLong(progress, "day") == dayOf(call.now) ? jsonInt(progress, "plays") : 0;
}

// --- rewards ----------------------------------------------------------------------

std::vector<Json::Value> rewardsOf(LimitedLoopAcType game) {
    // The table's order is kept, because payPlay falls back on the last row.
    std::vector<Json::Value> rewards;
    for (const Json::Value& row : serverTable(kRewards))
        if (jsonInt(row, "game") == game) rewards.push_back(row);
    return rewards;
}

Json::Value describeRewards(LimitedLoopAcType game) {
    Json::Value told;
    for (const Json::Value& row : rewardsOf(game)) {
        // Keys start at "1", as the size is read before the new entry exists.
        Json::Value& reward = told[std::to_string(told.size() + 1)];
        reward["count"] = row["count"];
        reward["goods"] = goodsRecords(goodsOfText(jsonText(row, "goods")));
    }
    return told;
}

// The last reward is for all who have earned no other.
Json::Value payPlay(ServerCall& call, LimitedLoopAcType game, int score) {
    // Taken before the day is stamped, or an old count would pass for today's: after 2 plays
    // yesterday, the first one today makes 1 and not 3.
    const int plays = playsToday(call, game) + 1;
    Json::Value& progress = monthProgress(call, game);
    progress["day"] = Json::Int64(dayOf(call.now));
    progress["plays"] = plays;
    std::string earned;
    // Each row passed over leaves its goods in earned, so a score outside all ranges ends with the
    // last row's goods. A cell with one number is a range of that value alone; front and back need
    // at least one.
    for (const Json::Value& row : rewardsOf(game)) {
        const std::vector<int> range = CellText::getNumbers(jsonText(row, "count"));
        earned = jsonText(row, "goods");
        if (range.front() <= score && score <= range.back()) break;
    }
    Json::Value result;
    giveGoods(call.player, goodsOfText(earned), result);
    return result;
}

// --- the quiz ---------------------------------------------------------------------

const ServesMonthActivity quiz(AC_ANSWER, [](ServerCall& call) {
    Json::Value told;
    told["answer"] = playsToday(call, AC_ANSWER) < kQuizzesADay;
    told["rewardGood"] = describeRewards(AC_ANSWER);
    return told;
});

// Nothing where these are no ten questions of the table.
std::optional<int> countRight(const Json::Value& questions, const Json::Value& answers) {
    // The set is keyed by question id and the answers by position. A question sent twice therefore
    // leaves fewer than ten ids, and the whole sheet is turned down.
    const std::map<int, int> ids = jsonIdSet(questions), chosen = jsonIds(answers);
    if (questions.size() != kQuestions || ids.size() != kQuestions || answers.size() != kQuestions) return std::nullopt;
    int right = 0;
    for (const auto& [position, id] : jsonIds(questions)) {
        const Json::Value& question = serverRow("net_dailyAnswer_question", "id", id);
        if (question.isNull()) return std::nullopt;
        const auto answer = chosen.find(position);
        // A position without an answer adds 0, as a wrong answer does.
        right += answer != chosen.end() && answer->second == jsonInt(question, "correct_answer");
    }
    return right;
}

const ServesFunction answerQuiz("getAnswerReward", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_ANSWER)) return Json::Value();
    if (playsToday(call, AC_ANSWER) >= kQuizzesADay) return call.refuse("今日已经答过题了。");
    // Counting changes nothing, so a refused sheet does not use up the day's quiz; the play is
    // booked in payPlay alone.
    const std::optional<int> right =
        countRight(jsonMember(call.fields, "questionArr"), jsonMember(call.fields, "answerArr"));
    return right ? payPlay(call, AC_ANSWER, *right) : call.refuse("答题有误。");
});

// --- the cards --------------------------------------------------------------------

const ServesMonthActivity cards(AC_FLIP_CARD, [](ServerCall& call) {
    Json::Value told;
    told["times"] = kCardGamesADay - playsToday(call, AC_FLIP_CARD);
    told["rewardGood"] = describeRewards(AC_FLIP_CARD);
    return told;
});

const ServesFunction endCardGame("getCardReward", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_FLIP_CARD)) return Json::Value();
    if (playsToday(call, AC_FLIP_CARD) >= kCardGamesADay) return call.refuse("今日的翻牌次数已经用完。");
    const int steps = jsonInt(call.fields, "times");
    // The number of steps is itself the score that payPlay matches with the ranges. A refused
    // number uses up no play.
    return steps < kFewestSteps ? call.refuse("翻牌步数有误。") : payPlay(call, AC_FLIP_CARD, steps);
});

} // namespace
