/*
 * Folds partial server reports into a ground's stored state and looks up the percentages that a
 * level brings.
 */
#include "screens/general_growth/TrainingData.h"

void TrainingNetData::merge(const Json::Value& report) {
    lv = jsonLevel(report, "lv", lv);
    curExp = jsonCount(report, "curExp", curExp);
    maxExp = jsonCount(report, "maxExp", maxExp);
    type = jsonInt(report, "type", type);
    if (!jsonMember(report, "startTime").isNull()) startTime = std::max<int64_t>(jsonLong(report, "startTime"), 0);
    // An absent or null end keeps the old one, while a reported 0 or less becomes 0 and so ends
    // isRunning().
    if (!jsonMember(report, "endTime").isNull()) endTime = std::max<int64_t>(jsonLong(report, "endTime"), 0);
}

std::array<int, 2> trainingBonuses(int ground, int level) {
    std::array<int, 2> percents{};
    const IntMap& rows = vxData->m_mTrainingLvUpRow[ground];
    if (!rows.count(level)) return percents;
    size_t place = 0;
    // Effects fill the two places in the table's order; further ones are dropped.
    for (const auto& [effect, count] : vxData->m_mTrainingSeidCount[rows[level]])
        if (place < percents.size()) percents[place++] = count;
    return percents;
}
