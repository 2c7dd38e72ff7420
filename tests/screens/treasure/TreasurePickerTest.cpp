#include "model/HistoryGoods.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "tests/ServerTest.h"

namespace {

class TreasurePickerTest : public ServerTest, public EventDelegate {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
    }
    // On the client only.
    HistoryGoods& own(int star) {
        changesOneSide();
        auto* treasure = new HistoryGoods(100 + star);
        treasure->netId = "made" + std::to_string(++made);
        history->bagGoods.addElement(treasure);
        return *treasure;
    }
    void open(int function, int group, int limit, const TreasurePicks& picked = {}) {
        picker = TreasureSelectGoodsTableView::create(ownedTreasuresByStar(), this, function, group, limit, picked, 0);
        openScreen(picker);
        frames();
    }
    void pick(int star, int position) {
        tapOn("tab" + std::to_string(star));
        tap(picker->cellOf(position));
        ASSERT_TRUE(close("GoodsInfoDialogLayer"));
        picker->RunFunction(3);
    }
    void updateRTDate(TreasurePickGroups picks) override { report = picks; }
    void updateRTDate(int group, TreasurePicks picks) override { report = {{group, picks}}; }

    int made = 0;
    TreasureSelectGoodsTableView* picker = nullptr;
    std::optional<TreasurePickGroups> report;
};

TEST_F(TreasurePickerTest, APickBeyondTheLimitReplacesOneOrIsRefused) {
    for (const int star : {3, 3, 4, 4, 4}) own(star).strengLv = 6;
    const struct {
        int function, limit;
        TreasurePickGroups left;
    } cases[] = {{kDecomposeFunction, 4, {{3, {{0, 1}, {1, 1}}}, {4, {{1, 1}, {2, 1}}}}},
                 {kMeltFunction, 3, {{3, {{0, 1}, {1, 1}}}, {4, {{0, 1}}}}},
                 {kCastingFunction, 1, {{4, {{2, 1}}}}}};
    for (const auto& [function, limit, left] : cases) {
        open(function, 3, limit);
        for (const auto& [star, position] : {std::pair{3, 0}, {3, 1}, {4, 0}, {4, 1}, {4, 2}}) pick(star, position);
        tapOn("confirm");
        EXPECT_EQ(report, left) << function;
    }
}

TEST_F(TreasurePickerTest, NothingIsAnAnswerOnlyWhereSomethingWasPicked) {
    own(3);
    open(kLevelUpFunction, 3, 1);
    tapOn("confirm");
    EXPECT_FALSE(report);
    EXPECT_TRUE(close("TreasureSelectGoodsTableView"));

    open(kLevelUpFunction, 3, 1, {{0, 1}});
    pick(3, 0);
    tapOn("confirm");
    EXPECT_EQ(report, TreasurePickGroups());
}

TEST_F(TreasurePickerTest, ThePickOutlastsALookIntoAnotherTab) {
    own(3);
    open(kStrengthenFunction, 1, 1);
    pick(3, 0);
    tapOn("tab5");
    tapOn("confirm");
    EXPECT_EQ(report, (TreasurePickGroups{{3, {{0, 1}}}}));
}

TEST_F(TreasurePickerTest, ListsAndRefusesByTheTreasuresState) {
    const int fullLevel = static_cast<int>(vxData->m_mStarExpList[3].size());
    own(3);
    own(3).treasureLv = fullLevel;
    HistoryGoods& broken = own(3);
    broken.treasureLv = fullLevel;
    broken.strengLv = 6;
    broken.tatter = 1;
    const TreasureList list = ownedTreasuresByStar()[3];
    const auto listed = [&](const TreasurePickRules& rules) { return rules.candidates(list, 3); };

    EXPECT_EQ(listed({kCastingFunction}), std::vector{2});
    EXPECT_EQ(listed({kComposePaneFunction}), (std::vector{1, 2}));
    EXPECT_EQ(listed({.function = kComposeMaterialFunction, .mainTreasure = list[1].getNetId()}), std::vector{2});
    const TreasurePickRules upStar{kUpStarFunction};
    EXPECT_STREQ(upStar.refusalOf(list[0], 3), "bwwddmjtj");
    EXPECT_STREQ(upStar.refusalOf(list[1], 3), nullptr);
    EXPECT_STREQ(upStar.refusalOf(list[2], 3), "shbwbkcz");

    history->packGoodsReduce(103, list[2].getNetId(), 1);
    EXPECT_EQ(list[2].getPtrGoods(), nullptr);
    EXPECT_TRUE(listed({kCastingFunction}).empty());
}

} // namespace
