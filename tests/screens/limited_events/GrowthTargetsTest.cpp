// The growth targets, from the city's button to the next quest of a line.
#include "model/TargetSystemModel.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "tests/ServerTest.h"

namespace {

// Opens the targets by a server request and claims rewards through the buttons. An ASSERT in these
// helpers ends only the helper, so the test itself runs on after a failure.
class GrowthTargets : public ServerTest {
protected:
    TargetSystemModel& model() { return *TargetSystemModel::getInstance(); }
    void openTargets() {
        GetNetDateTool::getInstance()->sendTargetDataOpenRequest();
        ASSERT_TRUE(untilAnswered());
        frames(2);
        ASSERT_TRUE(opened("TargetSystemLayer"));
    }
    void claim(const char* button) {
        tapOn(button);
        ASSERT_TRUE(untilAnswered());
        ASSERT_TRUE(close("TakeGoodsLayer"));
        frames();
    }
    // This is no mere question: it sends the claim past the screen, and a reward that is due would
    // be paid. The tests use it where they expect a refusal, which comes back as a null result.
    bool isClaimed(int line, int kind) {
        return !client()
                    .call("getTaskReward", {{"gameToken", ServerTool::getInstance()->getGameToken()},
                                            {"taskID", std::to_string(line)},
                                            {"taskType", std::to_string(kind)}})
                    .result.isNull();
    }
};

} // namespace

TEST_F(GrowthTargets, ALinePaysItsQuestsOneAfterTheOther) {
    logInVeteran();
    openTargets();
    EXPECT_EQ(model().curMainId, 1);
    EXPECT_TRUE(model().getEnterRedPoint());
    const int silver = history->getMoney();
    claim("goToImg");
    EXPECT_EQ(history->getMoney(), silver + 2000);
    EXPECT_EQ(model().curMainId, 2);

    tapOn("branch2");
    frames();
    EXPECT_TRUE(says("将一件宝物强化到3级(3/3)"));
    claim("branchGoToImg");
    // Counted from before both claims: 2000 from the first line and 2000 from this one.
    EXPECT_EQ(history->getMoney(), silver + 4000);
    EXPECT_TRUE(says("升级一次宝物(0/1)"));
    EXPECT_FALSE(isClaimed(2, 2)) << "he has not done it yet";
}

TEST_F(GrowthTargets, ANewLordIsLedToHisFirstQuest) {
    logIn();
    openTargets();
    EXPECT_FALSE(model().getEnterRedPoint());
    EXPECT_TRUE(says(LL("qianwang")));
    // Sent directly, because the refusal must come from the server and not just from a button that
    // is absent.
    for (const auto& [line, kind] : {std::pair(0, 1), std::pair(1, 2), std::pair(9, 2), std::pair(1, 3)})
        EXPECT_FALSE(isClaimed(line, kind)) << line << ", " << kind;
    tapOn("goToImg");
    EXPECT_TRUE(until([this] { return opened("WarSelectLayer") && !opened("TargetSystemLayer"); }));
}
