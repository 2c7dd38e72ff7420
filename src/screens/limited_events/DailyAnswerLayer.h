/*
 * Declares the quiz screen, which hands choices and commits to the quiz model and redraws itself
 * in onCallUpdate.
 */
#pragma once

#include "screens/limited_events/EventScreen.h"

class AcAnswerData;

// The month event's quiz, one question at a time. Whoever leaves it before the last one begins anew.
class DailyAnswerLayer : public EventScreen {
public:
    static DailyAnswerLayer* create() { return createRef<DailyAnswerLayer>(); }
    const char* className() const override { return "DailyAnswerLayer"; }
    ~DailyAnswerLayer() override;

    bool init() override;
    // Closes the screen; reached from the leave dialog, and directly from onClickClose when the
    // quiz is finished.
    void callBackConfirm() override;

    void onClickSelectAnswer(int option);
    void onClickCommit();
    void onCallUpdate(Ref*);

private:
    bool initElemShow();
    void initAnswers();
    void loadDataToShow();
    void updateScheduleShow();
    void updateQuestionShow();
    void onClickClose();

    Node *scheduleBg = nullptr, *rewardBg = nullptr, *questionBg = nullptr, *endText = nullptr;
    Text *scheduleText = nullptr, *rightCountText = nullptr, *questionText = nullptr;
    ListView* answerList = nullptr;
    // The index is the option number that onClickSelectAnswer receives.
    std::vector<ImageView*> answerCells;
};
