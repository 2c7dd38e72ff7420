#pragma once

#include "model/AcSpecificData.h"
#include "model/RewardTiers.h"

struct DailyAnswerQuestionData;

// The month event's quiz: ten questions a day, drawn anew whenever its screen opens.
class AcAnswerData : public AcSpecificData {
public:
    static constexpr int kQuestions = 10;
    static constexpr int kNoAnswer = -1;

    void loadJson(const Json::Value& quiz) override;
    bool isPlayable() const override;

    void initData();
    void selectAnswer(int option);
    const DailyAnswerQuestionData* getCurrentQuestion() const;
    // Marks the present question and goes on to the next. The answers are reported after the last one, and once
    // more each time that this is called again.
    void answerQuestion();

    bool answered = false; // today
    std::vector<RewardTier> rewardTiers;
    std::map<int, int> questionIdMap; // position to question
    std::map<int, int> answerMap;     // position to the option chosen, from 0
    int questionIndex = 0;            // the position of the question shown
    int rightCount = 0;

private:
    void randomQuestion();

    bool isMarked = false; // all ten are
};
