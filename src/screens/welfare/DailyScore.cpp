/*
 * Parses the answers about the day's score into one record and keeps that record current. read
 * builds it whole; claim asks for a box and feeds the answer through takePoints, as read does, so
 * points and claimed boxes change in one place. The box numbers tie thresholds, goods and
 * claimedBoxes together.
 */
#include "screens/welfare/DailyScore.h"

#include "core/Lookup.h"
#include "core/NumberText.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

DailyScore DailyScore::read(const Json::Value& result) {
    DailyScore day;
    if (const Json::Value& tasks = jsonMember(result, "curTask"); tasks.isObject())
        for (const std::string& name : tasks.getMemberNames()) {
            const int id = StringToInt(name.c_str());
            // A task that the table does not know keeps its place in the list, with an empty name.
            const ScoreActivityListData* known = vxData->m_mScoreActivity[id];
            day.tasks.push_back(
                {id, jsonInt(tasks[name], "Type"), jsonInt(tasks[name], "status"), known ? known->name : ""});
        }
    if (const Json::Value& boxes = jsonMember(result, "reward"); boxes.isObject())
        for (const std::string& name : boxes.getMemberNames()) {
            const int id = StringToInt(name.c_str());
            // Boxes count from 1, so a key that gives 0 or less is dropped, as is a box that names
            // no score.
            if (id <= 0 || jsonMember(boxes[name], "score").isNull()) continue;
            day.thresholds[id] = jsonCount(boxes[name], "score");
            for (const Json::Value& goods : jsonMember(boxes[name], "goods"))
                day.goods[id][jsonInt(goods, "goodID")] = jsonCount(goods, "count");
        }
    day.takePoints(result);
    return day;
}

void DailyScore::takePoints(const Json::Value& result) {
    // The present score is passed as the fallback, for an answer that brings none. Claimed boxes
    // are added to the set and none is taken out.
    score = jsonCount(result, "score", score);
    for (const auto& [box, _] : jsonIdSet(jsonMember(result, "status"))) claimedBoxes.insert(box);
}

int DailyScore::thresholdOf(int box) const { return entryOf(thresholds, box); }

float DailyScore::filledShare(int boxes, int parts) const {
    int last = boxes;
    while (last > 0 && !isReached(last)) --last;
    // With the last box reached the bar is full, even when parts is greater than boxes.
    if (last == boxes) return 1;
    const int from = thresholdOf(last), to = thresholdOf(last + 1);
    // With thresholds 20 and 50, a score of 35 and 5 parts, last is 1 and the share is (1 + 15/30)
    // / 5 = 0.3.
    return (static_cast<float>(last) + static_cast<float>(score - from) / static_cast<float>(to - from)) /
           static_cast<float>(parts);
}

void DailyScore::claim(Node* screen, const NetForm& form, std::function<void()> changed) {
    const auto book = [this, changed = std::move(changed)](const Json::Value& result) {
        showRewards(result);
        takePoints(result);
        // Runs after takePoints, so that the callback sees the new points and boxes.
        changed();
    };
    ITools::getInstance()->call("rewardScoreActivity", form, screen, book, {.tag = "REWARDSCOREACTIVITY"});
}
