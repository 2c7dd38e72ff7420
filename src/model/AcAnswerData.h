// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The daily quiz of the month event.
class AcAnswerData : public AcSpecificData {
public:
    bool answered = false;            // today
    std::map<int, int> questionIdMap; // position to question
    std::map<int, int> answerMap;     // position to the option chosen, from 0
    int rightCount = 0;
};
