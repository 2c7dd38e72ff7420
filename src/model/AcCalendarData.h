// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The month event's activities in the order of the calendar.
class AcCalendarData : public AcSpecificData {
public:
    void loadActivityList() {} // from those that the model has just read
};
