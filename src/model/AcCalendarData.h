#pragma once

#include "model/AcSpecificData.h"

// The month event's activities in the order of the calendar: those that run now, then those to come, then those
// that are over.
class AcCalendarData : public AcSpecificData {
public:
    void loadActivityList(); // from those that the model has just read

    std::vector<AcData> activityList;
};
