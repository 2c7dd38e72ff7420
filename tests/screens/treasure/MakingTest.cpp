#include "tests/screens/treasure/WorkshopTest.h"

#include "data/MakingRules.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/DrawingTableViewLayer.h"
#include "screens/treasure_making/PowerMakePane.h"
#include "screens/treasure_making/TreasureTransformTableView.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/TreasureDecomposeProbabilityLayer.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

constexpr int kIron = 5020, kFragment = 5030, kToken = 4022, kArtificeStone = 5134, kBraveStone = 5172;
constexpr int kSwordDrawing = 501;
const std::vector<int> kArtifacts{225, 234, 237, 239, 240};

class MakingTest : public WorkshopTest {
protected:
    static std::set<std::string> ownedIds() {
        std::set<std::string> netIds;
        for (const auto& [star, list] : ownedTreasuresByStar())
            for (const TreasureTransformData& entry : list) netIds.insert(entry.getNetId());
        return netIds;
    }
    // Confirms and pays; answers the treasures that are new.
    std::vector<HistoryGoods*> make() {
        const std::set<std::string> before = ownedIds();
        tapOn("maskMenuItem");
        seconds(0.3f);
        if (Node* question = opened("ActorPopLayer")) tapOn("confirm", question);
        agreeToLoss();
        std::vector<HistoryGoods*> made;
        for (const std::string& netId : ownedIds())
            if (!before.contains(netId)) made.push_back(treasure(netId));
        return made;
    }
    void chooseCount(const std::string& entry) {
        tapOn("dropDown", pane());
        Node* list = pane()->getChildren().back();
        tap(findIf(list, [&](Node* node) {
            auto* label = dynamic_cast<Label*>(node);
            return label && label->getString() == entry;
        }));
    }
    TreasureSelectGoodsTableView* openPicker(const std::string& slot) {
        tapOn(slot, pane());
        return static_cast<TreasureSelectGoodsTableView*>(opened("TreasureSelectGoodsTableView"));
    }
    // The first of the list, which it answers.
    std::string pickFor(const std::string& slot) {
        TreasureSelectGoodsTableView* picker = openPicker(slot);
        if (!picker || !picker->getElemDataByIndex(0)) return "";
        const std::string netId = picker->getElemDataByIndex(0)->getNetId();
        tap(picker->cellOf(0));
        seconds(0.3f);
        tapOn("selectMenuItem", opened("GoodsInfoDialogLayer"));
        seconds(0.3f);
        tapOn("confirm", picker);
        return netId;
    }
    // Taps a row in each step of the chooser that the button opens, and saves.
    void tickEnchantments(const std::string& button, const std::vector<int>& rows) {
        tapOn(button);
        auto* chooser = static_cast<ListLayer*>(opened("EnchantTableViewLayer"));
        ASSERT_TRUE(chooser);
        for (const int row : rows) {
            if (row != ListLayer::kNoItem) tap(chooser->cellOf(row));
            tapOn("next", chooser);
        }
        ASSERT_FALSE(opened("EnchantTableViewLayer"));
    }
    bool canConfirm() const { return page()->getConfirmButton()->isEnabled(); }
    std::string textOf(const std::string& name) const {
        return static_cast<Label*>(findIf(pane(), [&](Node* node) { return node->getName() == name; }))->getString();
    }
    bool isGranted(const char* function, const NetForm& form) {
        changesOneSide();
        bool granted = false;
        openWorkshop({kMakeFunction});
        ITools::getInstance()->call(function, form, workshop, [&](const Json::Value&) { granted = true; });
        untilAnswered();
        return granted;
    }
};

TEST_F(MakingTest, ComposesPairsIntoTheNextStarAndTakesAWornOneOffItsGeneral) {
    openWorkshop({kComposeFunction});
    pane()->chooseChild(4);
    chooseCount("合成3个");
    std::vector<std::string> used;
    for (int i = 0; i < 5; ++i) used.push_back(page()->getTreasures().at(5)[i].getNetId());
    ASSERT_GT(findOwnedTreasure(used[0]).wearerHeroId, 0);
    pane()->choose(used);
    EXPECT_TRUE(make().empty());

    used.push_back(page()->getTreasures().at(5).back().getNetId());
    pane()->choose(used);
    const int silver = history->getMoney();
    const std::vector<HistoryGoods*> made = make();
    ASSERT_EQ(made.size(), 3u);
    for (const HistoryGoods* one : made) EXPECT_EQ(one->GetUIStar(), 6);
    for (const std::string& netId : used) EXPECT_FALSE(treasure(netId));
    EXPECT_EQ(history->getMoney(), silver - 3 * 125000);
    EXPECT_TRUE(close("AddTreasureLayer"));
    EXPECT_TRUE(pane()->chosenIds().empty());
    EXPECT_TRUE(isShown("treasureBoxSp6", pane()));
    EXPECT_FALSE(isShown("treasureBoxSp7", pane()));
    expectServerAgrees();
}

TEST_F(MakingTest, NothingIsUsedUpUnaskedThatSomebodyWearsOrThatHasBeenWorkedOn) {
    const std::string plain = treasuresOf({108})[0], worn = ownedTreasuresByStar().at(5)[0].getNetId();
    const int wearer = findOwnedTreasure(worn).wearerHeroId;
    ASSERT_GT(wearer, 0);
    changesOneSide();
    treasure(worn)->setStrengLv(20);
    const std::string merits = LF("lossworn", vxData->m_mDicHero[wearer - 1]->getActorName()) + " +20";
    const std::string warning = LF("lossof", LF("losstreasure", treasure(worn)->GetGoodsName(0), merits));
    EXPECT_EQ(warningOfLoss({plain}), "");
    for (const auto& [function, chosen] :
         {std::pair{kComposeFunction, std::vector{plain, worn}}, {kDecomposeFunction, {worn}}}) {
        openWorkshop({function});
        pane()->chooseChild(4);
        pane()->choose(chosen);
        tapOn("maskMenuItem");
        seconds(0.3f);
        tapOn("confirm", opened("ActorPopLayer"));
        seconds(0.3f);
        ASSERT_TRUE(says(warning + LL("losssure"), opened("DJPopLayer"))) << function;
        tapOn("cancel", opened("DJPopLayer"));
        untilAnswered();
        EXPECT_TRUE(treasure(plain) && treasure(worn)) << function;
    }
}

TEST_F(MakingTest, FragmentsAndMaterialsBecomeTreasuresOfTheKindsThatAreLeft) {
    openWorkshop({.function = kFragmentFunction, .child = 3});
    chooseCount("制作5个");
    EXPECT_EQ(textOf("fragmentNumLab"), "200/200");
    tapOn("filterItem1");
    tapOn("filterItem3");
    const int gold = history->getGold();
    const std::vector<HistoryGoods*> made = make();
    ASSERT_EQ(made.size(), 5u);
    for (const HistoryGoods* one : made) {
        EXPECT_GE(one->GetUIStar(), 4);
        EXPECT_EQ(one->GetServerGoodsType(), 2);
    }
    EXPECT_EQ(history->getGold(), gold - 2 * 5 * 40);
    EXPECT_TRUE(close("AddTreasureLayer"));
    EXPECT_EQ(textOf("fragmentNumLab"), "0/200");
    EXPECT_TRUE(make().empty());
    EXPECT_EQ(history->getConsumeNum(kFragment), 0);

    openWorkshop({kMakeFunction});
    chooseCount("制作3个");
    EXPECT_EQ(make().size(), 3u);
    EXPECT_TRUE(close("AddTreasureLayer"));
    EXPECT_EQ(textOf("goodsConsumeLab3"), "170/30");
    expectServerAgrees();
}

TEST_F(MakingTest, DecomposingYieldsWhatThePanelOfOddsShows) {
    const struct {
        int roll;
        std::multiset<int> stars;
        int tokens;
    } cases[] = {{3, {5}, 0}, {4, {4}, 0}, {54, {3, 3}, 0}, {55, {3}, 5}};
    for (const auto& [roll, stars, tokens] : cases) {
        openWorkshop({kDecomposeFunction, {104}});
        const int owned = history->getConsumeNum(kToken);
        fixRolls({roll});
        std::multiset<int> gained;
        for (const HistoryGoods* one : make()) gained.insert(one->GetUIStar());
        EXPECT_EQ(gained, stars) << roll;
        EXPECT_EQ(history->getConsumeNum(kToken), owned + tokens) << roll;
        EXPECT_TRUE(close("AddTreasureLayer"));
    }
    expectServerAgrees();

    auto* panel = createRef<TreasureDecomposeProbabilityLayer>();
    container->addChild(panel);
    panel->updateShow(7);
    panel->updateShow(4);
    for (const char* chance : {"4%", "21%", "30%", "45%"}) EXPECT_TRUE(says(chance, panel));
    EXPECT_FALSE(says("70%", panel));
}

TEST_F(MakingTest, AnArtifactBecomesStonesAndAResetIsCountedAndLimited) {
    openWorkshop({kSQDecomposeFunction});
    const std::string artifact = pickFor("treasureBoxSp1");
    ASSERT_TRUE(treasure(artifact));
    const int stones = history->getConsumeNum(kArtificeStone);
    EXPECT_TRUE(make().empty());
    EXPECT_FALSE(treasure(artifact));
    EXPECT_EQ(history->getConsumeNum(kArtificeStone), stones + 100);
    EXPECT_TRUE(close("AddTreasureLayer"));

    openWorkshop({kResetFunction, {226}});
    int resets = 0;
    for (std::vector<HistoryGoods*> made = make(); !made.empty() && resets < 5; made = make()) {
        EXPECT_EQ(made[0]->getReworkedNum(), ++resets);
        EXPECT_TRUE(close("AddTreasureLayer"));
        pane()->choose({made[0]->netId});
    }
    EXPECT_EQ(resets, pane()->chosenTreasure()->getCanReworkNum() + 1);
    expectServerAgrees();
}

TEST_F(MakingTest, ForgesADrawingAndShowsTheResultOnlyAfterTheAnimation) {
    openWorkshop({kDrawingFunction});
    tapOn("drawingBoxSp");
    auto* drawings = static_cast<DrawingTableViewLayer*>(opened("DrawingTableViewLayer"));
    ASSERT_TRUE(drawings);
    tap(drawings->cellOf(1));
    tapOn("choose", drawings);
    tapOn("sure", drawings);
    EXPECT_FALSE(opened("DrawingTableViewLayer"));

    const std::string main = pickFor("treasureBoxSp0");
    ASSERT_TRUE(treasure(main));
    EXPECT_EQ(treasure(main)->getGoodsId(), 109);
    EXPECT_FALSE(canConfirm());
    const TreasureSelectGoodsTableView* picker = openPicker("treasureBoxSp0");
    EXPECT_EQ(picker->getRules().barOf(*picker->getElemDataByIndex(0)), PickBar::usedElsewhere);
    EXPECT_TRUE(close("TreasureSelectGoodsTableView"));
    const std::string other = pickFor("treasureBoxSp1");
    ASSERT_TRUE(canConfirm());

    const int silver = history->getMoney(), iron = history->getConsumeNum(kIron);
    const std::vector<HistoryGoods*> made = make();
    ASSERT_EQ(made.size(), 1u);
    EXPECT_EQ(made[0]->getGoodsId(), 110);
    EXPECT_FALSE(treasure(main) || treasure(other));
    EXPECT_EQ(history->getMoney(), silver - kDrawingSilver);
    EXPECT_EQ(history->getConsumeNum(kIron), iron - 50);
    EXPECT_EQ(history->getConsumeNum(kSwordDrawing + 1), 199);
    EXPECT_FALSE(canConfirm());

    seconds(1.5f);
    tap(Vec2(480, 270));
    EXPECT_TRUE(opened("DrawingAnimature"));
    EXPECT_FALSE(opened("AddTreasureLayer"));
    seconds(1.5f);
    EXPECT_FALSE(opened("DrawingAnimature"));
    EXPECT_TRUE(close("AddTreasureLayer"));
    expectServerAgrees();
}

TEST_F(MakingTest, ADrawingWaitsForItsCountedMaterialsAndForgetsItsTreasuresForAnother) {
    changesOneSide();
    openWorkshop({kDrawingFunction});
    pane()->wield(kSwordDrawing);
    const std::tuple<int, const char*, bool> cases[] = {
        {49, "49/50", false}, {50, "50/50", true}, {10000, "1万/50", true}};
    for (const auto& [owned, shown, enabled] : cases) {
        history->consumableCounts[kIron] = owned;
        pane()->choose(treasuresOf({104, 108}));
        EXPECT_EQ(textOf("goodsConsumeLab3"), shown);
        EXPECT_EQ(canConfirm(), enabled);
    }
    pane()->wield(kSwordDrawing + 1);
    EXPECT_TRUE(pane()->chosenIds().empty());

    for (const auto& [goodsId, design] : vxData->m_mDrawingData) history->consumableCounts[goodsId] = 0;
    tapOn("drawingBoxSp");
    EXPECT_FALSE(opened("DrawingTableViewLayer"));
}

TEST_F(MakingTest, FiveArtifactsBecomeOneThatKeepsTheChosenEnchantments) {
    openWorkshop({kPowerMakeFunction});
    std::set<int> types;
    for (const int slot : {3, 1, 5, 2, 4}) {
        EXPECT_FALSE(canConfirm() || opened("EnchantTableViewLayer"));
        const HistoryGoods* picked = treasure(pickFor(Fmt("treasureBoxSp%d", slot)));
        ASSERT_TRUE(picked);
        EXPECT_TRUE(types.insert(picked->getItId()).second);
    }
    EXPECT_TRUE(close("EnchantTableViewLayer"));
    pane()->choose(treasuresOf(kArtifacts));
    auto offered = static_cast<PowerMakePane*>(pane())->offeredSeids();
    ASSERT_EQ(offered[0].size(), 5u);
    ASSERT_EQ(offered[2].size(), 1u);

    // Confirming asks for the enchantments first; the middle of the panel reopens the second.
    ASSERT_NO_FATAL_FAILURE(tickEnchantments("maskMenuItem", {1, 0, ListLayer::kNoItem}));
    EXPECT_NE(textOf("goldNumLab1"), "");
    ASSERT_NO_FATAL_FAILURE(tickEnchantments("powerTouchArea", {0, 0}));
    EXPECT_EQ(textOf("goldNumLab0"), vxData->m_mSeid[offered[0][1]]->sename);
    EXPECT_EQ(textOf("goldNumLab1"), "");

    const std::vector<HistoryGoods*> made = make();
    ASSERT_EQ(made.size(), 1u);
    EXPECT_EQ(made[0]->GetUIStar(), 9);
    EXPECT_EQ(made[0]->getStrengLv(), 40);
    EXPECT_EQ(made[0]->getStrSeidArr().size(), 7u);
    EXPECT_EQ(made[0]->getEnchantSeidArr(), (std::map<int, int>{{10, offered[0][1]}, {20, 0}, {30, offered[2][0]}}));
    EXPECT_TRUE(close("AddTreasureLayer"));
    EXPECT_EQ(textOf("goldNumLab0"), "");
    expectServerAgrees();
}

TEST_F(MakingTest, AnEnchantmentLeavesWithItsArtifact) {
    openWorkshop({kPowerMakeFunction, kArtifacts});
    const int onlyOfTheFirst = pane()->chosenTreasure()->getEnchantSeidArr()[30];
    pane()->updateRTDate(std::map<int, int>{{2, onlyOfTheFirst}});
    ASSERT_NE(textOf("goldNumLab2"), "");
    pane()->updateRTDate(std::map<int, std::map<int, int>>());
    EXPECT_EQ(textOf("goldNumLab2"), "");
    tapOn("powerTouchArea");
    EXPECT_FALSE(opened("EnchantTableViewLayer"));
}

TEST_F(MakingTest, MergesAGeneralOnceAndOnlyWithAllFive) {
    openWorkshop({.function = kSpiritWillFunction, .child = 2});
    EXPECT_EQ(textOf("WillFacenlv_1"), "0/99");
    tapOn("WillFaceItemMenu");
    untilAnswered();
    EXPECT_FALSE(history->isOwnActor(435));

    openWorkshop({kSpiritWillFunction});
    int levels = 0;
    for (const int heroId : {4, 1, 2, 3, 6}) levels += history->actorMap.at(heroId - 1)->GetActorLv();
    tapOn("WillFaceItemMenu");
    untilAnswered();
    ASSERT_TRUE(history->isOwnActor(433));
    EXPECT_EQ(history->actorMap.at(432)->GetActorLv(), levels / 5 + 1);
    EXPECT_TRUE(close("ActorRecruitOrJobUpLayer"));
    EXPECT_EQ(textOf("WillItemCnt_0"), "150/50");
    EXPECT_FALSE(find<PictureButton>("WillFaceItemMenu")->isEnabled());
    EXPECT_FALSE(isGranted("heroMerge", NetForm::ofPlayer().add("heroObj", "[4,1,2,3,6]").add("heroID", 433, kQuoted)));
    expectServerAgrees();
    EXPECT_EQ(history->getConsumeNum(kBraveStone), 150);
}

TEST_F(MakingTest, TheServerRefusesMaterialsThatDoNotFitAndTakesNothing) {
    const auto ids = [](const std::vector<int>& goodsIds) { return netIdListText(treasuresOf(goodsIds)); };
    const auto composing = [](const std::string& list, int count) {
        return NetForm::ofPlayer().add("num", count).add("lv", 1).add("ids", list, kRawJson);
    };
    const auto forging = [](int main, int other) {
        const std::vector<std::string> used = treasuresOf({main, other});
        return NetForm::ofPlayer()
            .add("makeID", kSwordDrawing)
            .add("makeGoodId", used[0])
            .add("otherGoodsObj", Fmt("{\"%s\":%d}", used[1], other), kRawJson);
    };
    const auto fusing = [](const std::string& list, const char* attach) {
        return NetForm::ofPlayer().add("ids", list, kRawJson).add("attach", attach, kRawJson);
    };
    const std::string one = treasuresOf({101})[0];
    const std::pair<const char*, NetForm> cases[] = {
        {"treasureCompose", composing(ids({101, 102}), 1)},
        {"treasureCompose", composing(ids({101, 106}), 3)},
        {"treasureCompose", composing(netIdListText({one, one}), 1)},
        {"chipCompose", NetForm::ofPlayer().add("num", -1).add("lv", 1)},
        {"treasureDeCompose", NetForm::ofPlayer().add("lv", 3).add("id", treasuresOf({221})[0])},
        {"dfsqDeCompose", NetForm::ofPlayer().add("id", treasuresOf({221})[0])},
        {"reworked", NetForm::ofPlayer().add("id", one)},
        {"makeGoods", forging(109, 108)},
        {"makeGoods", forging(104, 107)},
        {"makeGoods", forging(104, 198)},
        {"lwsqCompound", fusing(ids({225, 234, 234, 239, 240}), "[0,0,0]")},
        {"lwsqCompound", fusing(ids(kArtifacts), "[3101,0,0]")},
    };
    for (const auto& [function, form] : cases) EXPECT_FALSE(isGranted(function, form)) << form.formText();
    expectServerAgrees();
    EXPECT_TRUE(isGranted("makeGoods", forging(104, 108)));
}

TEST_F(MakingTest, TheBareListTellsTapsByIndexAndKeepsItsOffsetWithinItsRows) {
    struct Owner : EventDelegate {
        void elemCallBack(Ref* element) override { tag = static_cast<Node*>(element)->getTag(); }
        int tag = 0;
    } owner;
    const auto rows = [](int count) {
        TreasureList entries(4 * count, {kIron, 1});
        for (int i = 0; i < std::ssize(entries); ++i) entries[i].setIndex(100 + i);
        return entries;
    };
    auto* list = TreasureTransformTableView::create(rows(3), &owner, kMakeFunction);
    openScreen(list);
    frames();
    tap(list->cellOf(6));
    EXPECT_EQ(owner.tag, 107);

    for (const auto& [before, after] : {std::pair{-500.f, -188.f}, {-100.f, -100.f}}) {
        list->updateTbvData(rows(20), false, kMakeFunction);
        list->getTable()->setContentOffset({0, before});
        list->updateTbvData(rows(8), true, kMakeFunction);
        EXPECT_EQ(list->getTable()->getContentOffset().y, after);
    }
}

} // namespace
