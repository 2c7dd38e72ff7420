#include <thread>

#include "model/CombatPower.h"
#include "screens/treasure_making/ExpItemTableView.h"
#include "screens/treasure_making/TreasureRepairLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "tests/screens/treasure/WorkshopTest.h"

TEST(TreasureExpTest, FeedingClimbsTheStepsAndChargesWhatIsNew) {
    const struct {
        int level, exp;
        TreasureFeed feed;
        FeedOutcome expected;
    } kCases[] = {
        {0, 0, {250, 0}, {1, 150, 250, false, 12500}},  {0, 0, {600, 0}, {3, 300, 600, false, 30000}},
        {0, 0, {700, 0}, {3, 400, 600, true, 30000}},   {0, 40, {59, 0}, {0, 99, 59, false, 2950}},
        {0, 40, {60, 0}, {1, 0, 60, false, 3000}},      {2, 250, {80, 0}, {3, 330, 50, true, 2500}},
        {0, 0, {250, 200}, {1, 150, 250, false, 2500}}, {2, 0, {900, 880}, {3, 900, 300, true, 0}},
        {3, 0, {50, 0}, {3, 50, 0, true, 0}},
    };
    const auto fields = [](const FeedOutcome& o) {
        return std::tuple(o.level, o.progress, o.absorbed, o.overflows, o.silver);
    };
    for (const auto& one : kCases)
        EXPECT_EQ(fields(feedTreasure({{100, 200, 300}, one.level, one.exp}, one.feed)), fields(one.expected));

    TreasureFeed feed;
    feed.addTreasure(0, {{100, 200, 300}, 2, 7});
    EXPECT_EQ(feed.carried, 307);
    EXPECT_EQ(feed.total, 317);
    EXPECT_EQ(TreasureExp().maxLevel(), 1);
}

class TreasureLevelsTest : public WorkshopTest {
protected:
    static constexpr int kSmallStone = 5631, kTicket = 5605, kStarOre = 5027;

    ExpItemTableView* grid() const {
        return static_cast<ExpItemTableView*>(
            findIf(pane(), [](Node* node) { return dynamic_cast<ExpItemTableView*>(node); }));
    }
    void tapMaterial(const std::function<bool(const TreasureTransformData&)>& wanted) {
        const TreasureList& materials = grid()->getMaterials();
        const auto found = std::find_if(materials.begin(), materials.end(), wanted);
        ASSERT_NE(found, materials.end());
        grid()->scrollToItem(found->getIndex());
        tapMaterialAt(found->getIndex());
    }
    void tapTreasure(const std::string& netId) {
        tapMaterial([&](const auto& material) { return material.getNetId() == netId; });
    }
    void addStones(int goodsId, int count) {
        tapMaterial([=](const auto& material) { return material.getGoodsId() == goodsId; });
        for (int i = 0; i < count; ++i) tapOn("plus", opened("NumSelectLayer"));
        tapOn("btn_confirm", opened("NumSelectLayer"));
    }
    void answer(const char* question, const std::string& warning = "") {
        ASSERT_TRUE(says(warning + LL(question), opened("ConfirmLayer"))) << question;
        tapOn("btn_confirm", opened("ConfirmLayer"));
        ASSERT_TRUE(untilAnswered());
    }
};

TEST_F(TreasureLevelsTest, ItemsAndTreasuresRaiseTheLevelForThePriceShown) {
    const std::vector<std::string> ids = treasuresOf({108, 101, 106});
    const int silver = history->getMoney(), attack = treasure(ids[0])->GetGoodsAtk();
    openWorkshop({kLevelUpFunction});
    tapTreasure(ids[1]);
    EXPECT_EQ(pane()->chosenIds(), std::vector{ids[1]}); // the first tap names what is to grow
    pane()->choose({ids[0]});
    tapTreasure(ids[0]);
    EXPECT_TRUE(says(LL("sjwp")));
    tapTreasure(treasuresOf({115})[0]);
    answer("zbyqh");
    EXPECT_TRUE(says("1/30"));
    tapTreasure(treasuresOf({115})[0]);

    tapTreasure(ids[1]); // 20, and 600 that it carries
    tapTreasure(ids[2]); // 20
    addStones(kSmallStone, 5);
    EXPECT_TRUE(says("Lv4", pane()) && says("150/460") && says("2/30") && says(LL("gongjili") + std::string("+13")));
    EXPECT_TRUE(says("500万/14500"));
    tapOn("touch", pane());
    EXPECT_TRUE(says("500万/4500"));
    tapOn("btn_confirm", pane());
    answer("sfqdsj", warningOfLoss({ids[1]}));

    EXPECT_TRUE(says(LL("bwsjcg")) && says("0/30") && says("0/195"));
    EXPECT_EQ(treasure(ids[0])->getTreasureLv(), 4);
    EXPECT_EQ(treasure(ids[0])->GetGoodsAtk(), attack + 13);
    EXPECT_FALSE(treasure(ids[1]) || treasure(ids[2]));
    EXPECT_EQ(history->getMoney(), silver - 4500);
    EXPECT_EQ(history->getConsumeNum(kTicket), 199);
    expectServerAgrees();
}

TEST_F(TreasureLevelsTest, ATicketIsKeptWhereExperienceOnlyChangesHands) {
    std::vector<std::string> ids = treasuresOf({101, 101, 101});
    std::ranges::sort(ids, {}, [&](const std::string& id) { return treasure(id)->getTreasureLv(); });
    openWorkshop({kLevelUpFunction});
    pane()->choose({ids.front()});
    tapTreasure(ids.back());
    tapOn("touch", pane());
    EXPECT_TRUE(says("500万/0"));
    tapOn("btn_confirm", pane());
    answer("jyyc", warningOfLoss({ids.back()}));
    EXPECT_EQ(treasure(ids.front())->getTreasureLv(), 5);
    EXPECT_EQ(history->getConsumeNum(kTicket), 200);
    expectServerAgrees();
}

TEST_F(TreasureLevelsTest, AWornTreasureStrengthensItsWearerAndWarnsOfLostExperience) {
    const TreasureGroups owned = ownedTreasuresByStar();
    TreasureList worn;
    for (const auto& [star, list] : owned)
        for (const TreasureTransformData& entry : list)
            if (star > 0 && entry.getEquipmentActorId() > 0 && entry.getPtrGoods()->GetGoodsStar() <= 5)
                worn.push_back(entry);
    ASSERT_GE(worn.size(), 2u);
    const auto power = [&] { return powerOfGear(*history->actorMap.at(worn.front().getEquipmentActorId() - 1)); };
    ASSERT_NE(worn.front().getEquipmentActorId(), worn.back().getEquipmentActorId());
    const int formerPower = power();
    openWorkshop({kLevelUpFunction});
    pane()->choose({worn.front().getNetId()});
    tapTreasure(worn.back().getNetId());
    if (opened("ConfirmLayer")) answer("zbyqh");
    addStones(5633, 20); // the picker stops at what is useful
    tapTreasure(treasuresOf({106})[0]);
    EXPECT_TRUE(says(LL("jingyanyiman")));
    tapOn("btn_confirm", pane());
    answer("jyyc", warningOfLoss({worn.back().getNetId()}));

    EXPECT_TRUE(says(LL("yszddj")));
    EXPECT_FALSE(worn.back().getPtrGoods());
    EXPECT_GT(history->getConsumeNum(5633), 180);
    const int grownPower = power();
    EXPECT_GT(grownPower, formerPower);
    expectServerAgrees();
    EXPECT_EQ(power(), grownPower);
}

TEST_F(TreasureLevelsTest, AutoChoiceTakesOnlySpareTreasuresAndThirtyMaterialsAtMost) {
    openWorkshop({kLevelUpFunction, {227}});
    addStones(kSmallStone, 1);
    tapOn("btn_Choose");
    EXPECT_TRUE(says("29/30"));
    for (const auto& [index, count] : grid()->getChosenCounts()) {
        const TreasureTransformData& material = grid()->getMaterials()[index];
        EXPECT_EQ(count, 1);
        EXPECT_TRUE(index == 0 || (material.getPtrGoods()->getStrengLv() == 0 && !material.getEquipmentActorId()));
    }
    for (const std::string& netId : treasuresOf({109, 114})) tapTreasure(netId);
    EXPECT_TRUE(says("30/30") && says(LL("kxzbsl")));

    pane()->choose(treasuresOf({106}));
    tapOn("btn_Choose");
    EXPECT_TRUE(says("Lv5", pane()));
    EXPECT_LT(grid()->chosenTreasureCount(), kMostFedTreasures); // it stops when the treasure would be full
}

TEST_F(TreasureLevelsTest, AFullTreasureGetsItsNextStar) {
    const std::string former = treasuresOf({104})[0];
    const size_t successors = treasuresOf(std::vector(20, 105)).size();
    const int silver = history->getMoney();
    openWorkshop({kUpStarFunction, {108}});
    EXPECT_FALSE(pane()->chosenTreasure());
    pane()->choose({former});
    EXPECT_TRUE(says("75") && says("110") && says("200/20"));
    tapOn("img_btn");
    answer("sxhbwjcsfjx");

    EXPECT_TRUE(close("AddTreasureLayer"));
    EXPECT_FALSE(treasure(former) || pane()->chosenTreasure());
    const std::vector<std::string> now = treasuresOf(std::vector(20, 105));
    ASSERT_EQ(now.size(), successors + 1);
    EXPECT_EQ(history->getMoney(), silver - 150000);
    EXPECT_EQ(history->getConsumeNum(kStarOre), 180);
    expectServerAgrees();

    changesOneSide();
    history->consumableCounts[kStarOre] = 19;
    openWorkshop({kUpStarFunction, {104}});
    tapOn("img_btn");
    EXPECT_FALSE(opened("ConfirmLayer"));
}

TEST_F(TreasureLevelsTest, EveryUpStarHasAPriceAndBringsOneStarMore) {
    for (const auto& [goodsId, item] : vxData->m_mGoodsItem) {
        if (!item->nextgood3 || !item->canLevelUp) continue;
        EXPECT_EQ(HistoryGoods(item->nextgood3).GetUIStar(), HistoryGoods(goodsId).GetUIStar() + 1) << goodsId;
        EXPECT_TRUE(vxData->m_mEquUpStarConsume[item->dianfeng ? kPeakCostStar : item->star][item->type]) << goodsId;
    }
}

TEST_F(TreasureLevelsTest, ALongPressTellsOfAMaterialAndChoosesNothing) {
    openWorkshop({kLevelUpFunction, {108}});
    for (const auto& [element, dialog] :
         {std::pair{"expElem0", "ConsumeInfoLayer"}, {"expElem4", "GoodsInfoDialogLayer"}}) {
        const Vec2 place = centreOf(find(element));
        press(place);
        std::this_thread::sleep_for(std::chrono::milliseconds(210)); // icons go by the device's clock
        release(place);
        EXPECT_TRUE(close(dialog)) << dialog;
    }
    EXPECT_TRUE(grid()->getChosenCounts().empty());
    EXPECT_FALSE(opened("NumSelectLayer"));
}

TEST_F(TreasureLevelsTest, ARepairUsesUpAnotherTreasure) {
    const std::string broken = treasuresOf({110})[0];
    openWorkshop({kUpStarFunction});
    TreasureRepairLayer* repair = TreasureRepairLayer::create(treasure(broken));
    openScreen(repair);
    seconds(0.3f);
    tapOn("btn_ok");
    EXPECT_TRUE(says(LL("qxzxhbw")));
    const TreasureList candidates = repair->getCandidates().at(5);
    for (const TreasureTransformData& entry : candidates) EXPECT_NE(entry.getNetId(), broken);
    tapOn("treasureBox", repair);
    EXPECT_TRUE(close("TreasureSelectGoodsTableView"));
    repair->updateRTDate(std::map<int, std::map<int, int>>{{5, {{0, 1}}}});
    tapOn("btn_ok");
    seconds(0.3f);
    const std::string refined = LF("losstreasure", candidates[0].getPtrGoods()->GetGoodsName(0), LF("lossrefined", 3));
    ASSERT_TRUE(says(LF("lossof", refined) + LL("losssure"), opened("DJPopLayer")));
    tapOn("sure", opened("DJPopLayer"));
    ASSERT_TRUE(untilAnswered());

    EXPECT_FALSE(opened("TreasureRepairLayer"));
    EXPECT_EQ(treasure(broken)->getTatter(), 0);
    EXPECT_FALSE(candidates[0].getPtrGoods());
    for (const TreasureTransformData& entry : page()->getTreasures().at(5)) EXPECT_TRUE(entry.getPtrGoods());
    expectServerAgrees();
}

TEST_F(TreasureLevelsTest, TheServerRefusesWhatTheScreensNeverAsk) {
    const auto id = [](int goodsId) { return treasuresOf({goodsId})[0]; };
    const auto feed = [](const std::string& target, const std::vector<std::string>& fed, const char* items) {
        NetForm form = NetForm::ofPlayer();
        form.add("id", target).add("otherGoodsObj", netIdListText(fed), kRawJson).add("consumeObj", items, kRawJson);
        return std::pair("treasureUpgrade", form.add("ticketID", 0));
    };
    const auto upStar = [](const std::string& target) {
        return std::pair("treasureComposeSenior",
                         NetForm::ofPlayer().add("mid", target).add("otherids", "[5027]", kRawJson));
    };
    const auto repair = [](const std::string& target, const std::string& givenUp) {
        return std::pair("tatterRollBack", NetForm::ofPlayer().add("mid", target).add("mergeid", givenUp));
    };
    const auto isGranted = [this](const std::pair<const char*, NetForm>& request) {
        CloudClient other = client();
        return other.post(request.first, request.second.body(), other.headers()).body["code"] != 666;
    };
    for (const auto& request : {feed(id(108), {id(108)}, "[]"), feed(id(108), {id(106), id(106)}, "[]"),
                                feed(id(108), {id(221)}, "[]"), feed(id(108), {}, "[]"), feed(id(104), {id(106)}, "[]"),
                                feed(id(110), {id(106)}, "[]"), feed(id(108), {}, R"([{"goodID":5631,"count":201}])"),
                                feed(id(108), {id(106)}, R"([{"goodID":5631,"count":-1}])"),
                                feed(id(108), {}, R"([{"goodID":5027,"count":1}])"), upStar(id(108)), upStar(id(105)),
                                repair(id(110), id(110)), repair(id(110), id(108)), repair(id(115), id(105))})
        EXPECT_FALSE(isGranted(request)) << request.second.formText();
    expectServerAgrees();
    changesOneSide();
    EXPECT_TRUE(isGranted(feed(id(108), {id(106)}, "[]")));
}
