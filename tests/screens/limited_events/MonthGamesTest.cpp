// The month event's quiz, flip cards and sign-in, from its hub to the reward.
#include "model/AcAnswerData.h"
#include "model/AcFlipCardData.h"
#include "model/AcSignData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/FreeLoginGetItemNode.h"
#include "server/LimitedLoop.h"
#include "tests/ServerTest.h"

namespace {

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }

class MonthGames : public ServerTest {
protected:
    // Opens the hub anew each time, which also loads the data of the present day; the activity's
    // button carries the number of its kind.
    void openActivity(LimitedLoopAcType kind) {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
        ASSERT_TRUE(untilAnswered());
        frames(20);
        tapOn(Fmt("activity%d", kind));
        frames(20);
    }
    // Of the next round, from 1.
    void goToDay(int day) {
        // The clock moves to the end of the present round and on from there; the login comes
        // afterwards, so its data belong to the new day.
        const long now = options.clock->now();
        options.clock->advance(monthRound(now).end - now + (day - 1) * kDay + kHour);
        logInVeteran();
    }
    void answer(bool isRight) {
        // correct_answer counts from 1, the cells from 0. A wrong answer is the next cell round
        // the three: with the right one in cell 2 it is cell 0.
        const int correct = event().getData<AcAnswerData>(AC_ANSWER)->getCurrentQuestion()->correct_answer - 1;
        tapOn(Fmt("answerCell_%d", isRight ? correct : (correct + 1) % 3));
        tapOn("img_commitBtn");
        frames(2);
    }
    AcFlipCardData& cards() { return *event().getData<AcFlipCardData>(AC_FLIP_CARD); }
    // Has no end of its own: it relies on each card having another with the same goods.
    int partnerOf(int card) {
        int partner = 0;
        while (partner == card || cards().goodsAt(partner) != cards().goodsAt(card)) ++partner;
        return partner;
    }
    // Waits until the step is counted, so that the next card is not tapped too early.
    void turn(int card) {
        const int steps = cards().steps;
        tapOn("cardCell", findChildNode(Fmt("card%d", card), scene));
        ASSERT_TRUE(until([&] { return cards().steps == steps + 1; }));
    }
    // Without a mistake.
    void findPairs() {
        for (int card = 0; card < AcFlipCardData::kCards; ++card) {
            // Cards found as the partner of an earlier one are passed over, so each pair is turned
            // once.
            if (cards().isMatched(card)) continue;
            turn(card);
            turn(partnerOf(card));
        }
        frames(40); // the last pair leaves the board
        ASSERT_TRUE(untilAnswered());
    }
};

} // namespace

TEST_F(MonthGames, TheQuizPaysOnceADayByItsRightAnswers) {
    goToDay(2);
    openActivity(AC_ANSWER);
    const int coins = event().getCoinNum();
    // The first four of the ten are answered wrongly.
    for (int question = 0; question < AcAnswerData::kQuestions; ++question) answer(question >= 4);
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(event().getCoinNum(), coins + 5) << "six right answers";
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_TRUE(isShown("text_end"));
    // Sent past the screen, which already shows that the quiz is done for today.
    GetNetDateTool::getInstance()->sendDailyAnswerRequest();
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(event().getCoinNum(), coins + 5);

    options.clock->advance(kDay);
    openActivity(AC_ANSWER);
    EXPECT_FALSE(isShown("text_end"));
    for (int question = 0; question < AcAnswerData::kQuestions - 1; ++question) answer(true);
    options.clock->advance(14 * kDay); // when it is over
    // The tenth answer completes the quiz and sends it after its time, so answered stays false.
    // The tap after it sends the same result again.
    answer(true);
    ASSERT_TRUE(untilAnswered());
    answer(false);
    ASSERT_TRUE(untilAnswered());
    const AcAnswerData& quiz = *event().getData<AcAnswerData>(AC_ANSWER);
    EXPECT_EQ(quiz.rightCount, 10) << "sent again, not marked again";
    EXPECT_FALSE(quiz.answered);
}

TEST_F(MonthGames, PairsLeaveTheBoardAndTheOthersTurnBack) {
    goToDay(20);
    openActivity(AC_FLIP_CARD);
    // A card that does not match card 0: card 1, or card 2 if 1 is its partner.
    const int coins = event().getCoinNum(), other = partnerOf(0) == 1 ? 2 : 1;
    turn(0);
    turn(other);
    frames(80);
    EXPECT_FALSE(isShown("img_front"));
    // Two steps are lost on the wrong pair, then sixteen cards take one each: 2 + 16 = 18.
    findPairs();
    EXPECT_EQ(event().getCoinNum(), coins + 8) << "eighteen steps";
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(cards().times, 1);
    EXPECT_EQ(cards().steps, 0) << "a new game";

    turn(0);
    // Tells the game that every card is finished after a single step, so it reports a result the
    // server must refuse; times stays at 1.
    for (int card = 0; card < AcFlipCardData::kCards; ++card) cards().cardActionCompleted();
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(cards().steps, 0) << "a new game after a refusal too: nobody finds all pairs in one step";
    EXPECT_EQ(cards().times, 1);
}

TEST_F(MonthGames, EachDayOfComingPaysOnce) {
    goToDay(2);
    openActivity(AC_SIGN); // the veteran's sixth day; he has taken the rewards of three
    const AcSignData& signs = *event().getData<AcSignData>(AC_SIGN);
    EXPECT_EQ(signs.signNum, 6);
    const auto row = [this](int day) { return findChildNode(Fmt("day%d", day), scene); };
    EXPECT_TRUE(isShown("btn_get_item_get", row(3)));
    EXPECT_TRUE(isShown("btn_get_item_un", row(7)));
    const int coins = event().getCoinNum();
    tapOn("btn_get_item", row(4));
    ASSERT_TRUE(untilAnswered());
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(event().getCoinNum(), coins + 20);
    EXPECT_TRUE(isShown("btn_get_item_get", row(4)));
    // Sent by the node itself, past the buttons, so the server has to judge the days.
    for (const int day : {4, 7, 99}) {
        static_cast<FreeLoginGetItemNode*>(opened("FreeLoginGetItemNode"))->sendReq(day);
        ASSERT_TRUE(untilAnswered());
    }
    EXPECT_EQ(event().getCoinNum(), coins + 20) << "claimed, not due, not there";

    options.clock->advance(kDay);
    openActivity(AC_SIGN);
    EXPECT_EQ(event().getData<AcSignData>(AC_SIGN)->signNum, 7);
    // Opening it twice on one day counts that day once.
    openActivity(AC_SIGN);
    EXPECT_EQ(event().getData<AcSignData>(AC_SIGN)->signNum, 7);
}

TEST_F(MonthGames, WithoutEnoughQuestionsOrCardsAGameIsNotOpen) {
    goToDay(20);
    event().loadJson(
        parseJson(R"({"activityAll": [{"id": 7, "type": 52, "status": 2}, {"id": 8, "type": 53, "status": 2}],
        "activity_data": {"7": {"answer": true}, "8": {"times": 2}}})"));
    // Both are open at first, so the change below comes from the tables alone. Nothing is loaded
    // again in between: isActivityOpen has to look at the tables at each call.
    for (const LimitedLoopAcType game : {AC_ANSWER, AC_FLIP_CARD}) EXPECT_TRUE(event().isActivityOpen(game));
    for (int id = 10; id <= 30; ++id) vxData->m_mDailyAnswerQuestion.erase(id);
    for (int kind = 7; kind < 12; ++kind) vxData->m_mFlipCardGoods.erase(kind);
    for (const LimitedLoopAcType game : {AC_ANSWER, AC_FLIP_CARD}) EXPECT_FALSE(event().isActivityOpen(game));
}
