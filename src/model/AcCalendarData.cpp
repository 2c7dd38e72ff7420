/*
 * Lists the model's activities for the calendar, without the calendar itself.
 */
#include "model/AcCalendarData.h"

#include "model/LimitedLoopDataModel.h"

void AcCalendarData::loadActivityList() {
    activityList.clear();
    for (const auto& [kind, activity] : LimitedLoopDataModel::getInstance()->acDataMap)
        if (kind != AC_CALENDAR) activityList.push_back(activity);
    // Negating puts a higher status first: 2 sorts as -2, before 1.
    std::ranges::stable_sort(activityList, {},
                             [](const AcData& activity) { return std::pair(-activity.status, activity.timeZone); });
}
