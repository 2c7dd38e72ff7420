// Placeholder
// Activities and achievements.
#pragma once

#include "data/TableMap.h"

struct ActivityTables {
    void getUpGiftData() {}
    void getNetAchievement() {}
    void getActivityData() {}
    void getSevenDaysActivityData() {}
    void getSevenDaysActivityData_old() {}
    void getScoreActivityData() {}
    void getNoviceSevenDayMainData() {}
    void getNoviceSevenDayData() {}
    void getDailyAnswerQuestionData() {}
};
