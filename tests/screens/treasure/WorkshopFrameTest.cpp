#include "tests/screens/treasure/WorkshopTest.h"

#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/MakingPane.h"
#include "screens/treasure_making/TreasureTransformLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

constexpr int kGoldKey = ActorPopLayer::kGoldPrice, kSilverKey = ActorPopLayer::kSilverPrice;
constexpr int kIron = 5020, kFragment = 5030, kCastTicket = 5607;

// Composes without a server.
class BarePane : public MakingPane {
public:
    const char* className() const override { return "BarePane"; }
    using MakingPane::addExclusions;
    using MakingPane::maskSuccessReduceGoods;

    // The numbers of the slot nodes, in the order of the treasures in them.
    std::vector<int> nodesOf(const std::vector<std::string>& netIds) const {
        std::vector<int> nodes;
        for (const std::string& netId : netIds)
            for (size_t i = 0; i < slots.size(); ++i)
                if (slots[i]->getGoods() && slots[i]->getGoods()->netId == netId) nodes.push_back(int(i) + 1);
        return nodes;
    }
    int requests = 0;

private:
    void initElemShow() override {
        for (int i = 0; i < 10; ++i) slots.push_back(addTreasureSlot(this, {}, false));
    }
    void refreshShow() override { showSlots(); }
    void SendNetRequest() override { ++requests; }
};

// Takes the treasures and a price, and gives a new one.
const ServesFunction trade("tradeInWorkshopTest", [](ServerCall& call) {
    const std::vector<Json::Value> used = findTreasures(call.player, call.fields["ids"]);
    Cost cost{{kSilver, 60000}, {kIron, jsonInt(call.fields, "iron")}, {kFragment, 5}};
    if (used.empty() || !applyTicket(cost, "dic_cast_silverTicket", kCastTicket)) return call.refuse(kNoSuchTreasure);
    Json::Value result, made;
    if (!pay(call, cost, result, {kFragment})) return Json::Value();
    for (const Json::Value& one : used) removeTreasure(call.player, jsonText(one, "id"));
    made["goodID"] = 102;
    made["goodSTlv"] = 3;
    addTreasure(call.player, made, result);
    giveGoods(call.player, {{5022, 2}}, result);
    return result;
});

class WorkshopFrame : public WorkshopTest {
protected:
    BarePane* addBarePane(int function) {
        openWorkshop({function});
        auto* bare = createRef<BarePane>(page(), function);
        page()->addChild(bare);
        bare->resetShow();
        return bare;
    }
    bool isInMenuWindow(const std::string& name) const {
        return isShown(name) && find<ScrollView>("scrollView")->getViewRect().containsPoint(centreOf(find(name)));
    }
    void scrollMenuToEnd() {
        const Rect window = find<ScrollView>("scrollView")->getViewRect();
        const Vec2 low = window.origin + Vec2(100, 20);
        drag(low, low + Vec2(0, 380));
        seconds(2);
    }
    static std::string wornTreasure() {
        return history->actorMap.at(history->ownHeroIndexList.at(0))->equipSlots.at(0)->netId;
    }
};

TEST_F(WorkshopFrame, LinksLeadToTheirFunctions) {
    const std::pair<int, int> links[] = {{0, kLevelUpFunction}, {1, kStrengthenFunction}, {2, kComposePaneFunction},
                                         {3, kCastingFunction}, {4, kEnchantFunction},    {5, kArtificeFunction},
                                         {6, kWashFunction},    {7, kLevelUpFunction}};
    for (const auto& [state, function] : links) {
        openWorkshop({kLevelUpFunction});
        workshop->setStrengthMenuState(state);
        EXPECT_EQ(page()->getCurFunction(), function) << state;
    }
}

TEST_F(WorkshopFrame, AFunctionOpenedFromOutsideIsMarkedInItsUnfoldedEntry) {
    openWorkshop({kUpStarFunction});
    EXPECT_TRUE(isShown("menuEntry0_0"));
    EXPECT_FALSE(isShown("menuEntry0_1")) << "its chosen look takes the button's place";
}

TEST_F(WorkshopFrame, TheHubKeepsAPageWhoseCastingIsUndecidedAndTellsTheTasksWhenItCloses) {
    openWorkshop({kCastingFunction, {}, WorkshopPage::kStrengthenPage});
    page()->setCIsSelectLayer(1);
    workshop->chooseFunMenu(2);
    EXPECT_TRUE(opened("TreasureStrengthenLayer"));
    page()->setCIsSelectLayer(0);
    workshop->chooseFunMenu(5);
    EXPECT_FALSE(opened("TreasureStrengthenLayer"));
    EXPECT_TRUE(opened("TreasureTransformLayer"));

    int notices = 0;
    NotificationCenter::getInstance()->addObserver(
        this, [&](Ref*) { ++notices; }, "UI_NEWPLAYER_SEVENDAY_EVENT");
    tapOn("close", workshop);
    seconds(0.3f);
    NotificationCenter::getInstance()->removeAllObservers(this);
    EXPECT_FALSE(opened("TreasureFunLayer"));
    EXPECT_EQ(notices, 1);
    EXPECT_TRUE(untilAnswered());
    EXPECT_TRUE(server->getUnserved().empty());
}

TEST_F(WorkshopFrame, TheMenuFoldsScrollsAndReachesTheChildrenOfItsLastEntry) {
    openScreen(workshop = TreasureFunLayer::create());
    seconds(0.3f);
    tapOn("menuEntry0_1");
    EXPECT_EQ(page()->getCurFunction(), kUpStarFunction);
    const Vec2 firstRow = centreOf(find("menuEntry0"));
    tapOn("menuEntry0");
    EXPECT_EQ(centreOf(find("menuEntry0")), firstRow);
    EXPECT_FALSE(isShown("menuEntry0_0"));
    EXPECT_EQ(page()->getCurFunction(), kUpStarFunction);
    tapOn("menuEntry3");
    EXPECT_EQ(page()->getCurFunction(), kCastingFunction);

    scrollMenuToEnd();
    EXPECT_EQ(page()->getCurFunction(), kCastingFunction);
    tapOn("menuEntry10");
    ASSERT_TRUE(isInMenuWindow("menuEntry10_2"));
    tapOn("menuEntry10_2");
    EXPECT_EQ(page()->getCurFunction(), kSpiritWillFunction);
    tapOn("menuEntry8");
    tapOn("menuEntry8_2");
    EXPECT_EQ(page()->getCurFunction(), kComposeFunction);
    EXPECT_EQ(static_cast<MakingPane*>(pane())->getStar(), 3);
}

TEST_F(WorkshopFrame, TheChoiceGoesAlongToWhatElseIsDoneWithOneTreasure) {
    openWorkshop({kCastingFunction, {225}});
    tapOn("menuEntry3");
    EXPECT_TRUE(pane()->chosenTreasure());
    const std::string netId = pane()->chosenTreasure()->netId;
    tapOn("menuEntry6");
    ASSERT_EQ(page()->getCurFunction(), kWashFunction);
    EXPECT_EQ(pane()->chosenIds(), std::vector{netId});
    tapOn("menuEntry2"); // composing would use it up
    EXPECT_FALSE(pane()->chosenTreasure());
    tapOn("menuEntry3");
    EXPECT_FALSE(pane()->chosenTreasure());

    openWorkshop({kCastingFunction, {120}});
    ASSERT_TRUE(pane()->chosenTreasure());
    tapOn("menuEntry6");
    EXPECT_FALSE(pane()->chosenTreasure()) << "only those of seven stars are washed";
}

TEST_F(WorkshopFrame, ThePickersAnswerIsKeptByNameWhileTheListsChange) {
    changesOneSide();
    BarePane* bare = addBarePane(kComposeFunction);
    const TreasureList listed = page()->getTreasures().at(1);
    bare->updateRTDate(std::map<int, std::map<int, int>>{{1, {{4, 1}, {2, 1}}}});
    removeTreasure(listed[0].getNetId());
    NotificationCenter::getInstance()->postNotification("TREASURE_XIUFU_EVENT");
    EXPECT_EQ(page()->getTreasures().at(1).size(), listed.size() - 1);
    EXPECT_EQ(bare->chosenIds(), (std::vector{listed[2].getNetId(), listed[4].getNetId()}));
    removeTreasure(listed[2].getNetId());
    EXPECT_FALSE(bare->chosenTreasure());
}

TEST_F(WorkshopFrame, ASlotOpensThePickerWithWhatLiesInItAndKeepsThatOnConfirming) {
    openWorkshop({kCastingFunction, {120}});
    const std::vector<std::string> chosen = pane()->chosenIds();
    tapOn("treasureBoxSp1", pane());
    Node* picker = opened("TreasureSelectGoodsTableView");
    ASSERT_TRUE(picker);
    tapOn("confirm", picker);
    EXPECT_FALSE(opened("TreasureSelectGoodsTableView"));
    EXPECT_EQ(pane()->chosenIds(), chosen);
}

TEST_F(WorkshopFrame, ListsHoldOwnedMaterialsAndSortTheHighStars) {
    changesOneSide();
    const TreasureList fragments = TreasureTransformLayer::materialsOf(kFragmentFunction);
    ASSERT_EQ(fragments.size(), 1u);
    EXPECT_EQ(fragments[0].getGoodsId(), kFragment);
    history->consumableCounts[kFragment] = 0;
    EXPECT_TRUE(TreasureTransformLayer::materialsOf(kFragmentFunction).empty());

    openWorkshop({kSQDecomposeFunction});
    auto* transform = static_cast<TreasureTransformLayer*>(page());
    transform->sortGoodList();
    const TreasureList& artifacts = transform->getTreasures().at(8);
    EXPECT_EQ(artifacts[0].getPtrGoods()->getStrengLv(), 40);
    EXPECT_EQ(artifacts[1].getGoodsId(), 240);

    Node* element = Node::create();
    element->setTag(2);
    transform->elemCallBack(element);
    EXPECT_TRUE(close("GoodsInfoDialogLayer"));
    transform->RunFunction(3);
    EXPECT_EQ(pane()->chosenIds(), std::vector{artifacts[1].getNetId()});
}

TEST_F(WorkshopFrame, EachFunctionOpensItsRules) {
    const std::pair<int, const char*> rules[] = {
        {kComposeFunction, "ProbabilityInfoLayer"},   {kDrawingFunction, "DrawingRuleInfoLayer"},
        {kPowerMakeFunction, "GuidePopLayer"},        {kCastingFunction, "HelpLayer"},
        {kWashFunction, "StrengthenPromptLayer"},     {kSQDecomposeFunction, "SQFJRuleInfoLayer"},
        {kDecomposeFunction, "DailyProbabilityLayer"}};
    for (const auto& [function, popUp] : rules) {
        openWorkshop({function});
        tapOn("infMenuItem");
        seconds(0.3f);
        ASSERT_TRUE(opened(popUp)) << popUp;
        tap(Vec2(20, 20));
        seconds(0.3f);
        EXPECT_EQ(close(popUp), function == kDecomposeFunction) << popUp;
    }
}

TEST_F(WorkshopFrame, AThirdExclusionReplacesTheEarliestAndANewCountClearsAll) {
    BarePane* bare = addBarePane(kFragmentFunction);
    const auto fields = [bare] {
        NetForm form;
        bare->addExclusions(form);
        return form.formText();
    };
    for (const char* box : {"filterItem1", "filterItem2", "filterItem3"}) tapOn(box);
    EXPECT_EQ(fields(), "WQExclude=0&FJExclude=1&FZExclude=1");
    for (const char* box : {"filterItem2", "filterItem1", "filterItem2"}) tapOn(box);
    EXPECT_EQ(fields(), "WQExclude=1&FJExclude=1&FZExclude=0");
    bare->chooseChild(1);
    bare->updateRTDate(kFragmentFunction, 2);
    EXPECT_EQ(bare->getOrder().ticked, 0);
    EXPECT_EQ(find<Label>("filtergoldLab3")->getString(), "100");
}

TEST_F(WorkshopFrame, PricesFollowStarCountAndExclusions) {
    const std::pair<MakingOrder, std::map<int, int>> prices[] = {
        {{kMakeFunction, 4, 3, 1}, {{kGoldKey, 30}, {kSilverKey, 6000}}},
        {{kComposeFunction, 3, 5, 2}, {{kGoldKey, 300}, {kSilverKey, 225000}}},
        {{kComposeFunction, 99, 1, 2}, {{kGoldKey, 0}, {kSilverKey, 0}}},
        {{kDecomposeFunction, 2, 1, 2}, {{kSilverKey, 2000}}},
        {{kFragmentFunction, 2, 3, 1}, {{kGoldKey, 60}}},
        {{kResetFunction, 7, 1, 1}, {{kGoldKey, 70}}},
        {{kResetFunction, 7, 1, 0, 1}, {{kGoldKey, 10000}}},
        {{kResetFunction, 7, 1, 0, 5}, {{kGoldKey, 15000}}},
        {{kDrawingFunction, 7, 1, 2}, {{kSilverKey, 1000000}}},
        {{kSQDecomposeFunction, 8}, {}},
    };
    for (const auto& [order, price] : prices) EXPECT_EQ(getMaskGoodsSpend(order), price) << order.function;
}

TEST_F(WorkshopFrame, ComposingFillsItsSlotsEvenlyAndAsksOnlyWhenTheyAreFull) {
    changesOneSide();
    BarePane* bare = addBarePane(kComposeFunction);
    const std::vector<std::string> ids = treasuresOf({101, 106, 111, 116, 121, 126, 131});
    bare->updateRTDate(kComposeFunction, 1);
    for (const std::string& netId : ids) bare->toggle(netId);
    EXPECT_EQ(bare->nodesOf(ids), (std::vector{1, 3, 4, 6, 5, 2}));
    bare->toggle(ids[1]);
    bare->clickConfirm();
    EXPECT_FALSE(opened("ActorPopLayer"));
    bare->toggle(ids[6]);
    EXPECT_EQ(bare->nodesOf({ids[6]}), std::vector{3});

    for (const auto& [silver, requests] : {std::pair{14999, 0}, {15000, 1}}) {
        history->setMoney(silver);
        bare->clickConfirm();
        seconds(0.3f);
        tapOn("confirm", opened("ActorPopLayer"));
        seconds(0.3f);
        close("ActorPopLayer");
        agreeToLoss();
        EXPECT_EQ(bare->requests, requests);
    }
}

TEST_F(WorkshopFrame, ClientAndServerBookAnOperationAlike) {
    BarePane* bare = addBarePane(kFragmentFunction);
    const std::vector<std::string> used{wornTreasure(), treasuresOf({101}).at(0)};
    const int silver = history->getMoney(), iron = history->getConsumeNum(kIron);
    WorkshopGains gains;
    const auto send = [&](const std::vector<std::string>& ids, int ironCost) {
        const NetForm form = NetForm::ofPlayer().add("ids", netIdListText(ids), kRawJson).add("iron", ironCost);
        ITools::getInstance()->call("tradeInWorkshopTest", form, bare, [&](const Json::Value& result) {
            gains = bookReply(result);
            bare->maskSuccessReduceGoods(bare->getOrder(), ids, gains);
        });
        untilAnswered();
    };
    send({used[1], used[1]}, 3);
    send(used, iron + 1);
    EXPECT_TRUE(gains.treasures.empty());

    send(used, 3);
    ASSERT_EQ(gains.treasures.size(), 1u);
    EXPECT_EQ(gains.counted, (std::vector<std::pair<int, int>>{{5022, 2}}));
    EXPECT_EQ(treasure(gains.treasures[0])->getStrengLv(), 3);
    EXPECT_EQ(history->getMoney(), silver - 10000);
    EXPECT_EQ(history->getConsumeNum(kIron), iron - 3);
    EXPECT_EQ(wornTreasure(), "");
    EXPECT_TRUE(close("AddTreasureLayer"));
    expectServerAgrees();
}

TEST_F(WorkshopFrame, AUsedUpTreasureLeavesTheLineUpsAndPlans) {
    Json::Value player = parseJson(R"({"goods": [{"id": "a", "goodID": 101}, {"id": "b", "goodID": 101}],
        "lineUpGoods": {"arena": {"1": {"a": 1, "b": 2}}}, "quickGoods": {"1": [{"0": {"id": "a"}, "1": {"id": "b"}}]}})");
    removeTreasure(player, "a");
    EXPECT_EQ(player, parseJson(R"({"goods": [{"id": "b", "goodID": 101}],
        "lineUpGoods": {"arena": {"1": {"b": 2}}}, "quickGoods": {"1": [{"0": {"id": null}, "1": {"id": "b"}}]}})"));
}

} // namespace
