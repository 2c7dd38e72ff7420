/*
 * Claims achievement rewards through AchievementTool and feeds it the server's replies by hand. A
 * request names an achievement type and a listener; a usable reply then books the claim, pays the
 * silver, tells the listener and opens the goods dialog. The fixture is that listener itself and
 * runs on a History of its own, which it exchanges for the former one afterwards.
 */
#include "model/AchievementTool.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "tests/core/ScreenTest.h"
#include "tests/model/Reply.h"
#include "ui/goods/TakeGoodsLayer.h"

namespace {

class AchievementClaim : public ScreenTest, public EventDelegate {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        formerHistory = std::exchange(history, new History);
        history->playerInfo = new PlayerInfo;
        silver.id = 301;
        // The inner map holds the goods' number under 0 and their count under 1: ten of 5002, as
        // in the good reply below.
        silver.reward = {{0, {{0, 5002}, {1, 10}}}};
        vxData->m_mNetAchievement.slot(3).slot(silver.id) = &silver;
    }
    void TearDown() override {
        delete std::exchange(history, formerHistory);
        ScreenTest::TearDown();
    }
    void updateRTDate(int type, int id) override { heard.emplace_back(type, id); }

    std::vector<std::pair<int, int>> heard;
    NetAchievement silver, chests;
    GoodsItem chest;

private:
    History* formerHistory = nullptr;
};

} // namespace

TEST_F(AchievementClaim, IsBookedOnceTheRewardIsThere) {
    RefPtr<AchievementTool> tool = new AchievementTool;
    // RefPtr has added its own reference to the one from new; giving up the latter leaves RefPtr
    // as sole owner.
    tool->release();
    // The fixture puts nothing under type 77, so the later reply must be booked for type 3 alone.
    tool->sendReceiveRequest(77, this);
    tool->sendReceiveRequest(3, this);
    // No JSON, no result, and goods that are not a list: none may book anything, nor use up the
    // request, since the good reply after them must still count.
    for (const char* refusal : {"broken", "{}", R"({"result":{"goods":7}})"}) {
        tool->onHttpRequestCompleted(nullptr, replyOf(refusal).get());
        EXPECT_EQ(tool->getAchReceiveIndexByType(3), 0) << refusal;
    }
    tool->onHttpRequestCompleted(nullptr,
                                 replyOf(R"({"result":{"silver":90,"goods":[{"goodID":5002,"count":10}]}})").get());
    EXPECT_EQ(tool->getAchReceiveIndexByType(3), 301);
    EXPECT_EQ(history->getMoney(), 90);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{3, 301}}));
    EXPECT_EQ(open<TakeGoodsLayer>().size(), 1u);
}

TEST_F(AchievementClaim, AsksFirstWhatTheChestsShallHold) {
    chest.type = 995;
    vxData->m_mGoodsItem.slot(9001) = &chest;
    chests.id = 401;
    chests.reward = {{0, {{0, 9001}, {1, 2}}}};
    vxData->m_mNetAchievement.slot(4).slot(chests.id) = &chests;
    RefPtr<AchievementTool> tool = new AchievementTool;
    tool->release();
    tool->sendReceiveRequest(4, this);
    EXPECT_EQ(open<SelectAllTreasureLayer>().size(), 1u);
    // With a count of 0 no further dialog may open; the one found is still that of the first
    // request.
    chests.reward = {{0, {{0, 9001}, {1, 0}}}};
    tool->sendReceiveRequest(4, this);
    EXPECT_EQ(open<SelectAllTreasureLayer>().size(), 1u) << "no chest, no question";
}
