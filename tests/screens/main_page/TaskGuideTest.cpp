// The task guide: the order of its entries and tasks, claims, links, and the ways to obtain goods.
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/main_page/OperateManualLayer.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

class TaskGuideTest : public CampaignTest {
protected:
    void openGuide(int type) {
        GetNetDateTool::getInstance()->sendModelTaskRequest(type);
        ASSERT_TRUE(until([&] { return opened("OperateManualLayer") != nullptr; }));
        seconds(0.3f);
    }
    void press(const std::string& row) { tapOn("receiveItem", find(row)); }
    bool closesSoon() {
        seconds(1.2f);
        return !opened("OperateManualLayer");
    }
};

TEST_F(TaskGuideTest, ClaimableTasksComeFirstAndBeginnersEntriesLast) {
    takeManualStates(parseJson(R"({"data": {"101": 2, "103": 1, "104": 3, "401": 2, "402": 2, "403": 2,
                                            "501": 2, "502": 2, "503": 3}})"));
    takeManualStates(parseJson("{}"));
    const auto entries = manualEntries({{102, 5}});
    std::vector<int> types, tasks;
    for (const auto& entry : entries) types.push_back(entry.type);
    for (const auto& task : entries.back().tasks) tasks.push_back(task.id);
    ASSERT_EQ(types, (std::vector{9999, 2, 3, 4, 5, 6, 7, 1}));
    ASSERT_EQ(tasks, (std::vector{103, 102, 105, 101}));
    EXPECT_EQ(entries.back().tasks[1].curNum, 5);
    EXPECT_TRUE(entries.back().red);
    EXPECT_TRUE(entries[3].done);
    EXPECT_FALSE(entries[3].red);
    EXPECT_FALSE(entries[4].done) << "a task in an unknown state is not claimed";
}

TEST_F(TaskGuideTest, ARewardIsPaidOnceAndOnlyForACompleteTask) {
    const auto stones = [] { return history->getGoodsCount(5013); };
    const int before = stones();
    openGuide(1);
    press("task101");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_EQ(stones(), before + 1);
    EXPECT_TRUE(isShown("areceivedSp", find("task101")));
    EXPECT_FALSE(isShown("receiveItem", find("task101")));

    for (const auto& [taskId, refusal] : {std::pair{101, "奖励已经领取。"}, {105, "任务尚未完成。"}}) {
        static_cast<OperateManualLayer*>(opened("OperateManualLayer"))->updateShow(taskId);
        EXPECT_TRUE(until([&, text = refusal] { return says(text); })) << taskId;
    }
    EXPECT_EQ(stones(), before + 1);
}

TEST_F(TaskGuideTest, ALinkOpensItsScreenFromTheTasksLevelOn) {
    changesOneSide();
    const int level = vxData->m_mManualData[601]->lv;
    history->setMasterLv(level - 1);
    openGuide(6);
    press("task601");
    EXPECT_FALSE(closesSoon());
    EXPECT_FALSE(opened("RomanceTableView"));
    tapOn("close");

    history->setMasterLv(level);
    openGuide(0);
    tapOn("entry6");
    press("task601");
    EXPECT_TRUE(closesSoon());
    EXPECT_TRUE(opened("RomanceTableView"));
}

TEST_F(TaskGuideTest, ArrowsKeepTheChosenGoodInSightAndItsWaysLeadOn) {
    changesOneSide();
    grantUnserved();
    openGuide(0);
    const auto* bar = static_cast<ListLayer*>(find("scrollView"));
    const struct {
        const char* arrow;
        int taps, chosen;
        float scrolled;
    } steps[] = {
        {"previousGood", 1, 0, 0}, {"nextGood", 7, 7, 170}, {"nextGood", 3, 9, 292}, {"previousGood", 7, 2, 170}};
    for (const auto& step : steps) {
        for (int i = 0; i < step.taps; ++i) tapOn(step.arrow);
        EXPECT_EQ(bar->selectedIndex(), step.chosen);
        EXPECT_FLOAT_EQ(bar->getScrolled(), step.scrolled);
    }

    tapOn("lightSp3");
    history->setMasterLv(1);
    press("way7");
    EXPECT_FALSE(closesSoon()) << "the way asks for a higher level";
    press("way3");
    EXPECT_TRUE(until([&] { return opened("ShoppingMallLayer") != nullptr; }));
    EXPECT_TRUE(closesSoon());
}

} // namespace
