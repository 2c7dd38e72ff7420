// What a confirmation checks before its opener hears of it.
#include "core/Texts.h"
#include "data/GameIds.h"
#include "model/DataSetTool.h"
#include "model/GoodsSelectDataSet.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "tests/ServerTest.h"

namespace {

using Answers = std::vector<std::pair<int, int>>;
constexpr int kIron = 5020, kLeather = 5165;

class ConfirmationTest : public ServerTest, public EventDelegate {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
        changesOneSide();
        history->setGold(100);
        history->setMoney(200);
        history->setJadeSeal(30);
        history->consumableCounts = {{kIron, 5}};
    }
    void popLayerCallBack(int kind, int flag) override { answers.emplace_back(kind, flag); }

    ActorPopLayer* ask(ActorPopTypeEnum kind, std::map<int, int> params) {
        application->removeAllFunctionLayer();
        answers.clear();
        ActorPopLayer* dialog = ActorPopLayer::create(kind, this, std::move(params));
        openScreen(dialog);
        frames();
        return dialog;
    }

    Answers answers;
};

TEST_F(ConfirmationTest, TheFirstShortBalanceIsNamedAndTheOpenerHearsNothing) {
    const struct {
        std::map<int, int> price;
        const char* currency;
        bool leadsToMall;
    } kCases[] = {{{{1, 101}, {2, 201}}, "jinbi", true},
                  {{{1, 100}, {2, 201}, {3, 31}}, "yinbi", true},
                  {{{2, 200}, {3, 31}}, "yuxi", false}};
    for (const auto& one : kCases) {
        ask(kMakePop, one.price);
        tapOn("confirm");
        EXPECT_TRUE(says(Fmt("%s不足", LL(one.currency)))) << one.currency;
        EXPECT_EQ(isShown("confirm"), one.leadsToMall) << one.currency;
        tapOn("cancel");
        EXPECT_FALSE(opened("ActorPopLayer"));
        EXPECT_EQ(answers, Answers{});
    }
}

TEST_F(ConfirmationTest, EachKindAnswersByItsOwnRule) {
    const struct {
        ActorPopTypeEnum kind;
        std::map<int, int> params;
        Answers heard;
    } kCases[] = {
        {kRecruitPop, {{1, 100}, {2, 200}, {3, 30}}, {{7, 0}}},
        {kWorkshopPop, {}, {{10, 0}}},
        {kTakeEffectPop, {{1, 0}}, {{13, 1}}},
        {kPayGoodsPop, {{3, 999}, {4, kIron}}, {{15, 0}}}, // no jade seals, though under their key
        {kAscendPop, {{kSilver, 999}, {kIron, 5}}, {{5, 0}}},
        {kAscendPop, {{kSilver, 1}, {kIron, 5}, {kLeather, 1}}, {}},
    };
    for (const auto& one : kCases) {
        ask(one.kind, one.params);
        tapOn("confirm");
        EXPECT_EQ(answers, one.heard) << one.kind;
        EXPECT_EQ(opened("ActorPopLayer") != nullptr, one.heard.empty()) << one.kind;
    }
    tapOn(Fmt("material%d", kLeather)); // which lacks
    EXPECT_TRUE(opened("ConsumeInfoLayer"));
    frames(2);
    picture("material-that-lacks");
}

TEST_F(ConfirmationTest, ThePriceLessATicketIsShownAndChecked) {
    const auto [ticket, reduction] = *vxData->m_mGoldTicketReduce.begin();
    history->consumableCounts[ticket] = 1;
    for (const auto& [price, shown] : {std::pair{reduction + 100, "100"}, {reduction - 1, "0"}}) {
        DataSetTool::getInstance()->clearAll();
        ask(kBuyEffectPop, {{1, price}});
        EXPECT_TRUE(says(std::to_string(price)));
        tapOn("touch");
        EXPECT_TRUE(says(shown));
        tapOn("confirm");
        EXPECT_EQ(answers, (Answers{{1, 0}}));
    }
}

TEST_F(ConfirmationTest, AnActionOfTheOpenersOwnNeitherChecksNorCloses) {
    int runs = 0;
    ask(kPostPop, {{2, 999}})->setSureMenCallback([&](Ref*) { ++runs; });
    tapOn("confirm");
    EXPECT_EQ(runs, 1);
    EXPECT_EQ(answers, Answers{});
    drag({480, 300}, {20, 300});
    EXPECT_TRUE(says("999"));
    tap(Vec2(20, 300));
    EXPECT_FALSE(opened("ActorPopLayer"));
}

} // namespace
