/*
 * Runs the quiz screen: it shows the current question with its options, the progress and the count
 * of right answers. All state lives in AcAnswerData; the screen only passes taps and commits on to
 * it and draws from it. A tap on an option redraws at once, whereas a commit is followed by a
 * redraw when LIMITEDLOOP_ANSWER_UPDATE arrives. Once the quiz is answered, the end text takes the
 * place of the question.
 */
#include "screens/limited_events/DailyAnswerLayer.h"

#include "core/ChessFile.h"
#include "model/AcAnswerData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/RewardTierLists.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr Size kQuestionArea{280, 80};
constexpr int kQuestionFont = 16; // of the dialog that asks before leaving

// Dereferences without a check; init refuses to open the screen when the data is absent, and
// nothing may call this before that.
AcAnswerData& quiz() { return *LimitedLoopDataModel::getInstance()->getData<AcAnswerData>(AC_ANSWER); }

} // namespace

// The observer added in init captures this, so it must not outlive the screen.
DailyAnswerLayer::~DailyAnswerLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool DailyAnswerLayer::init() {
    if (!LimitedLoopDataModel::getInstance()->getData<AcAnswerData>(AC_ANSWER) || !YxLayer::init()) return false;
    // Comes before the first drawing, which reads the question, the progress and the counts from
    // the model.
    quiz().initData();
    if (!initElemShow()) return false;
    loadDataToShow();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref* sender) { onCallUpdate(sender); }, "LIMITEDLOOP_ANSWER_UPDATE");
    return true;
}

bool DailyAnswerLayer::initElemShow() {
    addBlurBackground();
    initCsbNodeAndAction("DailyAnswerNode.csb");
    Widget *commitButton = nullptr, *closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(scheduleBg, "scheduleBg") ||
        !assignUINode(scheduleText, "text_scheduleNum") || !assignUINode(rightCountText, "text_correctNum") ||
        !assignUINode(rewardBg, "rewardBg") || !assignUINode(questionBg, "questionBg") ||
        !assignUINode(questionText, "text_question") || !assignUINode(answerList, "list_answer") ||
        !assignUINode(endText, "text_end") || !assignUINode(commitButton, "img_commitBtn") ||
        !assignUINode(closeButton, "img_closeBtn"))
        return false;
    questionText->ignoreContentAdaptWithSize(false);
    // With the automatic size switched off above, the text keeps this area and a long question
    // wraps inside it.
    questionText->setTextAreaSize(kQuestionArea);
    initAnswers();
    addBtnEvent(commitButton, [this] { onClickCommit(); });
    addBtnEvent(closeButton, [this] { onClickClose(); });
    return true;
}

void DailyAnswerLayer::initAnswers() {
    answerList->setScrollBarEnabled(false);
    for (int option = 0; option < answerList->getChildrenCount(); ++option) {
        // The layout numbers its cells from 0, so a cell's place in answerCells is also the option
        // number given to the model.
        answerCells.push_back(cellPart<ImageView>(answerList, Fmt("answerCell_%d", option).c_str()));
        addBtnEvent(answerCells.back(), ButtonClickEffect::GREY, [this, option] { onClickSelectAnswer(option); });
    }
}

void DailyAnswerLayer::loadDataToShow() {
    showRewardTiers(rewardBg, quiz().rewardTiers);
    updateScheduleShow();
    updateQuestionShow();
}

void DailyAnswerLayer::updateScheduleShow() {
    // questionIndex counts from 0 and the player from 1: index 0 is shown as question 1.
    scheduleText->setString(Fmt("%d/%d", quiz().questionIndex + 1, AcAnswerData::kQuestions));
    rightCountText->setString(std::to_string(quiz().rightCount));
}

void DailyAnswerLayer::updateQuestionShow() {
    const bool isOver = quiz().answered;
    for (Node* part : {questionBg, rewardBg, scheduleBg}) part->setVisible(!isOver);
    endText->setVisible(isOver);
    const DailyAnswerQuestionData* question = quiz().getCurrentQuestion();
    // After the last answer there may be no current question; the visibility above is already set,
    // and the hidden texts stay as they are.
    if (isOver || !question) return;
    questionText->setString(question->question);
    for (int option = 0; option < std::ssize(answerCells); ++option) {
        // The mark is worked out anew for each cell from the stored answer, so choosing another
        // option also clears the former one.
        const bool isChosen = quiz().answerMap[quiz().questionIndex] == option;
        const char* picture = isChosen ? "img_ui/dailyAnswer/select.png" : "img_ui/dailyAnswer/notselect.png";
        answerCells[option]->loadTexture(getRespath(picture, 0, 1));
        cellPart<Text>(answerCells[option], "text")->setString(question->answers[option]);
    }
}

void DailyAnswerLayer::onClickSelectAnswer(int option) {
    quiz().selectAnswer(option);
    updateQuestionShow();
}

void DailyAnswerLayer::onClickCommit() { quiz().answerQuestion(); }

void DailyAnswerLayer::onCallUpdate(Ref*) {
    updateScheduleShow();
    updateQuestionShow();
}

void DailyAnswerLayer::onClickClose() {
    // A finished quiz closes at once. Before that the dialog asks first, and gets this screen as
    // the one to call back.
    if (quiz().answered) return callBackConfirm();
    ITools::getInstance()->createConfirmNode(LL("dttcdsjd"), kQuestionFont, this);
}

void DailyAnswerLayer::callBackConfirm() { close(); }
