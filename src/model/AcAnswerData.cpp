/*
 * Draws the quiz questions at random, keeps the chosen options and scores them one by one.
 * initData must run first to reset the counters and draw; then selectAnswer stores an option for
 * the present question, and answerQuestion scores it and either moves on with a notification or
 * sends the request.
 */
#include "model/AcAnswerData.h"

#include "data/ChessData.h"
#include "engine/ShowDice.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "net/ITools.h"

void AcAnswerData::loadJson(const Json::Value& quiz) {
    // The server's flag has the opposite sense: true means that the quiz is still open.
    answered = !jsonBool(quiz, "answer");
    rewardTiers = readRewardTiers(quiz, "ti");
}

bool AcAnswerData::isPlayable() const { return vxData->m_mDailyAnswerQuestion.size() >= kQuestions; }

void AcAnswerData::initData() {
    questionIndex = rightCount = 0;
    isMarked = false;
    randomQuestion();
}

void AcAnswerData::randomQuestion() {
    std::vector<int> ids;
    for (const auto& [id, _] : vxData->m_mDailyAnswerQuestion) ids.push_back(id);
    std::ranges::shuffle(ids, showDice());
    questionIdMap.clear();
    answerMap.clear();
    for (int position = 0; position < std::min<int>(kQuestions, std::ssize(ids)); ++position) {
        questionIdMap[position] = ids[position];
        answerMap[position] = kNoAnswer;
    }
}

void AcAnswerData::selectAnswer(int option) {
    // After the last question is scored its option is frozen.
    if (!isMarked) answerMap[questionIndex] = option;
}

const DailyAnswerQuestionData* AcAnswerData::getCurrentQuestion() const {
    const auto id = questionIdMap.find(questionIndex);
    return id == questionIdMap.end() ? nullptr : vxData->m_mDailyAnswerQuestion[id->second];
}

void AcAnswerData::answerQuestion() {
    const DailyAnswerQuestionData* question = getCurrentQuestion();
    if (!question) return;
    if (!isMarked) {
        // Options count from 0 and correct_answer from 1: option 2 matches 3. No answer, -1,
        // becomes 0.
        const bool isRight = question->correct_answer == answerMap[questionIndex] + 1;
        rightCount += isRight;
        ITools::getInstance()->createGlobalPrompt(LL(isRight ? "answerright" : "answerwrong"), isRight);
    }
    // True at index 9, the tenth question; a further call then skips the scoring.
    isMarked = questionIndex + 1 == kQuestions;
    if (isMarked) return GetNetDateTool::getInstance()->sendDailyAnswerRequest();
    ++questionIndex;
    NotificationCenter::getInstance()->postNotification("LIMITEDLOOP_ANSWER_UPDATE");
}
