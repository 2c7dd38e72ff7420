#include "tests/screens/treasure/WorkshopTest.h"

#include "data/StrengthenOdds.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/StrengthenPane.h"
#include "server/ServerTables.h"
#include "server/StrengthDay.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr WorkshopPage::Kind kOlder = WorkshopPage::kStrengthenPage;
constexpr int kLeastStone = 5013, kMiddleStone = 5014, kLevelCharm = 5016, kTreasureCharm = 5017;
constexpr int kLuckyStone = 5613, kSilverTicket = 5603;
constexpr int kWorstRoll = 99;

class Strengthening : public WorkshopTest {
protected:
    std::string text(const char* name) const { return static_cast<Text*>(findChildNode(name, pane()))->getString(); }
    std::string label(const char* name) const { return find<Label>(name)->getString(); }
    std::string odds() const { return text("successPer") + text("conPer") + text("downPer") + text("desPer"); }
    static int owned(int goodsId) { return history->getGoodsCount(goodsId); }
    int level() const { return pane()->chosenTreasure()->getStrengLv(); }
    Node* shown(const std::string& name) const {
        return findIf(pane(), [&](Node* node) { return node->getName() == name && isShownWhole(node); });
    }

    void attempt(const char* button, int roll) {
        fixRolls({roll});
        tapOn(button, findChildNode(button, pane()) ? pane() : nullptr);
        untilAnswered();
    }
    void confirmQuestion(const char* key) {
        seconds(0.3f);
        EXPECT_TRUE(says(LL(key))) << key;
        tapOn("confirm", opened("ActorPopLayer"));
        untilAnswered();
        seconds(0.3f);
    }
    // Through the picker's own answers, by their places in its list.
    void pickBy(Node* slot, const std::vector<int>& positions) {
        tap(centreOf(slot));
        Node* picker = opened("TreasureSelectGoodsTableView");
        ASSERT_TRUE(picker);
        for (const int position : positions) {
            tap(uiScreenCentre() + Vec2(-288 + 72.f * position, 85));
            seconds(0.3f);
            tapOn("selectMenuItem", opened("GoodsInfoDialogLayer"));
            seconds(0.3f);
        }
        tapOn("confirm", picker);
    }
    bool isGranted(const char* function, const NetForm& form) {
        changesOneSide();
        bool granted = false;
        ITools::getInstance()->call(function, form, container, [&](const Json::Value&) { granted = true; });
        untilAnswered();
        return granted;
    }
};

TEST(StrengthenOddsRule, ProtectionsKeepTheLevelAndTheBonusTakesTheMildestFailureFirst) {
    const std::pair<StrengthenAids, StrengthenOdds> cases[] = {
        {{}, {30, 20, 10}}, {{0, true}, {50, 0, 10}}, {{0, true, true}, {60, 0, 0}}, {{15}, {15, 20, 10}},
        {{45}, {0, 5, 10}}, {{70}, {0, 0, 0}},        {{55, true}, {0, 0, 5}}};
    const StrengthenOdds plain{30, 20, 10};
    for (const auto& [aids, odds] : cases) {
        EXPECT_EQ(plain.with(aids), odds) << aids.bonus;
        std::vector<int> rolled(4);
        for (int roll = 0; roll < 100; ++roll) ++rolled[odds.outcomeOf(roll)];
        EXPECT_EQ(rolled, (std::vector{odds.success(), odds.kept, odds.down, odds.broken}));
    }
}

TEST(StrengthenMarks, EveryFiveLevelsBringTheNextPicture) {
    const std::pair<int, const char*> cases[] = {{0, "00000"}, {3, "22200"}, {5, "22222"}, {7, "33222"}, {10, "33333"}};
    for (const auto& [level, expected] : cases) {
        std::string pictures;
        for (int mark = 0; mark < 5; ++mark) pictures += std::to_string(StrengthenPane::markPicture(level, mark));
        EXPECT_EQ(pictures, expected) << level;
    }
}

TEST_F(Strengthening, AnAttemptGainsKeepsLosesOrBreaksAsTheOddsSay) {
    openWorkshop({kStrengthenFunction, {120}});
    EXPECT_EQ(odds(), "50%28%16%6%");
    const int silver = owned(kSilver), stones = owned(kMiddleStone);
    attempt("img_btn", 50);
    EXPECT_EQ(level(), 24);
    EXPECT_EQ(owned(kSilver), silver - 170000);
    EXPECT_EQ(owned(kMiddleStone), stones - 6);
    const std::map<int, int> effects = pane()->chosenTreasure()->getStrSeidArr();
    attempt("img_btn", 78);
    EXPECT_EQ(level(), 23);
    attempt("img_btn", 51);
    EXPECT_EQ(level(), 24);
    EXPECT_EQ(pane()->chosenTreasure()->getStrSeidArr(), effects);
    attempt("img_btn", 94);
    EXPECT_EQ(pane()->chosenTreasure()->getTatter(), 1);
    EXPECT_EQ(text("img_btn_tex"), LL("xiufu"));

    tapOn("img_btn", pane());
    EXPECT_TRUE(close("TreasureRepairLayer"));
    NotificationCenter::getInstance()->postNotification("TREASURE_XIUFU_EVENT");
    EXPECT_EQ(text("successPer"), "50%"); // it lies there still, for the next attempt
    expectServerAgrees();
}

TEST_F(Strengthening, AidsChangeOddsAndPriceAndAreSpentOnce) {
    openWorkshop({kStrengthenFunction, {120}});
    const int silver = owned(kSilver), each = owned(kLuckyStone);
    tapOn("itemIcon", shown("protectDownNode"));
    EXPECT_EQ(odds(), "50%44%0%6%");
    tapOn("itemIcon", shown("protectBrokenNode"));
    tapOn("touch", shown("successNode"));
    tapOn("touch", shown("ticketNode"));
    EXPECT_EQ(odds(), "55%45%0%0%");
    EXPECT_TRUE(text("coinNum").ends_with("/160000"));
    attempt("img_btn", kWorstRoll);
    EXPECT_EQ(level(), 24);
    EXPECT_EQ(owned(kSilver), silver - 160000);
    EXPECT_EQ((std::vector{owned(kLuckyStone), owned(kSilverTicket), owned(kLevelCharm), owned(kTreasureCharm)}),
              (std::vector{each - 1, each - 1, each - 4, each - 3}));

    pickBy(findChildNode("itemIcon", shown("successNode")), {2});
    EXPECT_EQ(odds(), "70%30%0%0%");
    attempt("img_btn", 69);
    EXPECT_EQ(level(), 25);
    pane()->choose(treasuresOf({115}));
    EXPECT_EQ(odds(), "74%18%8%0%");
    expectServerAgrees();
}

TEST_F(Strengthening, AnAidThatRunsOutIsSwitchedOffAndNoOtherIsSpentInItsPlace) {
    changesOneSide();
    history->consumableCounts[kLuckyStone] = 1;
    history->consumableCounts[kLevelCharm] = 7;
    openWorkshop({kStrengthenFunction, {120}});
    tapOn("touch", shown("successNode"));
    tapOn("itemIcon", shown("protectDownNode"));
    attempt("img_btn", 60);
    EXPECT_EQ(odds(), "50%28%16%6%");
    tapOn("itemIcon", shown("protectDownNode"));
    EXPECT_EQ(odds(), "50%28%16%6%");
}

TEST_F(Strengthening, ADaysBonusCountsOnBothSides) {
    while (weekdayOf(options.clock->now()) != kStrengthDay) options.clock->advance(kDay);
    logInVeteran();
    openWorkshop({kStrengthenFunction, {115}});
    EXPECT_EQ(odds(), "82%10%8%0%");
    attempt("img_btn", 81);
    EXPECT_EQ(odds(), "80%11%9%0%");
    tapOn("img_strengthenDay");
    EXPECT_TRUE(close("StrengthDayLayer", true));
    // The game hasn't heard of the next day yet; then it never asks.
    options.clock->advance(leftOf(kDay, options.clock->now()) + 60);
    attempt("img_btn", 79);
    EXPECT_EQ(odds(), "78%12%10%0%");
    const int reached = level();
    options.clock->advance(kHour);
    attempt("img_btn", 77);
    EXPECT_EQ(level(), reached);
    options.clock->advance(kDay);
    logInVeteran();
    openWorkshop({kStrengthenFunction, {115}});
    EXPECT_EQ(odds(), "70%20%10%0%");
    EXPECT_FALSE(isShown("img_strengthenDay"));
}

TEST_F(Strengthening, AWornTreasureMakesItsGeneralStrongerAndGainsAnEffect) {
    HistoryActor* general = history->actorMap.at(history->ownHeroIndexList.at(0));
    const HistoryGoods* weapon = general->equipSlots.at(0);
    const int attack = general->getRealAbility(0, false, true, -1, -1, -1, false, false);
    openWorkshop({kStrengthenFunction});
    pane()->choose({weapon->netId});
    while (level() < 12 && !HasFailure()) {
        const int former = level();
        attempt("img_btn", 0);
        EXPECT_EQ(level(), former + 1);
    }
    EXPECT_GT(general->getRealAbility(0, false, true, -1, -1, -1, false, false), attack);
    EXPECT_GT(weapon->getStrSeidArr()[12], 0);
    expectServerAgrees();
}

TEST_F(Strengthening, TheLimitOfTheStarEndsIt) {
    openWorkshop({kStrengthenFunction});
    pickBy(shown("treasureBoxSp1"), {0});
    for (int i = 0; i < 10; ++i) attempt("img_btn", 0);
    EXPECT_EQ(level(), 10);
    EXPECT_TRUE(shown("maxImg"));
    EXPECT_FALSE(shown("img_btn"));
    expectServerAgrees();
}

TEST_F(Strengthening, ComposingTakesOneMaterialOrFourAndGivesTheNextStarOfTheType) {
    for (const auto& [goodsId, materials, price] : {std::tuple{105, 1, 250000}, {283, 4, 640000}}) {
        openWorkshop({kComposePaneFunction, {goodsId}});
        const int silver = owned(kSilver), star = pane()->chosenTreasure()->GetUIStar();
        const int bagSize = history->bagGoods.size();
        Node* materialSlot = shown(materials == 1 ? "cailiaoNode" : "cailiaoNode_0")->getChildren().front();
        std::vector<int> positions;
        while (std::ssize(positions) < materials - 1) positions.push_back(int(positions.size()));
        if (!positions.empty()) pickBy(materialSlot, positions);
        EXPECT_FALSE(static_cast<Widget*>(shown("btn_compose"))->isTouchEnabled());
        pickBy(materialSlot, {materials - 1});
        tap(centreOf(shown("touch")));
        tap(centreOf(shown("btn_compose")));
        seconds(0.3f);
        EXPECT_TRUE(opened("DJPopLayer")) << "only grown treasures are composed";
        agreeToLoss();

        EXPECT_TRUE(close("AddTreasureLayer"));
        ASSERT_EQ(history->bagGoods.size(), bagSize - materials);
        const HistoryGoods* made = history->bagGoods.elementAt(bagSize - materials - 1);
        EXPECT_EQ(std::pair(made->GetUIStar(), made->getItId()), std::pair(star + 1, 1));
        EXPECT_EQ(owned(kSilver), silver - price + 20000);
        EXPECT_TRUE(shown("spNode"));
    }
    expectServerAgrees();
}

TEST_F(Strengthening, WhatIsOfferedForComposingHasAnOutcome) {
    for (const Json::Value& main : serverTable("dic_item")) {
        if (jsonInt(main, "compose") < 1) continue;
        const Json::Value& items = serverTable("dic_item");
        EXPECT_TRUE(std::any_of(items.begin(), items.end(), [&](const Json::Value& other) {
            return jsonInt(other, "itid") == jsonInt(main, "itid") && shownStar(other) == shownStar(main) + 1;
        })) << jsonInt(main, "good_id");
    }
}

TEST_F(Strengthening, TheServerRefusesWhatThePanesDoNotOffer) {
    const auto idOf = [](int goodsId) { return treasuresOf({goodsId}).at(0); };
    const auto strengthens = [&](int goodsId, int aid, bool older) {
        NetForm form = NetForm::ofPlayer().add("id", idOf(goodsId)).add("useCts", aid);
        if (!older) form.add("useDropStone", 0).add("useTatterStone", 0).add("ticketID", 0);
        return isGranted("goodStrength", form);
    };
    EXPECT_FALSE(strengthens(110, 0, false)) << "broken";
    EXPECT_FALSE(strengthens(225, 0, false)) << "at its limit";
    EXPECT_FALSE(strengthens(115, kLeastStone, false)) << "no lucky stone";
    EXPECT_FALSE(strengthens(120, 0, true)) << "beyond the older page";

    const std::vector<std::vector<std::string>> wrongSets = {
        {idOf(104), idOf(104)},  treasuresOf({104, 105}), treasuresOf({104, 109}),     treasuresOf({109, 104}),
        treasuresOf({101, 101}), treasuresOf({283, 283}), treasuresOf({104, 104, 104})};
    for (const std::vector<std::string>& ids : wrongSets) {
        const std::string others = netIdListText({ids.begin() + 1, ids.end()});
        EXPECT_FALSE(
            isGranted("treasureComposeRandom",
                      NetForm::ofPlayer().add("mid", ids[0]).add("otherids", others, kRawJson).add("ticketID", 0)));
    }
    for (const std::vector<int>& melted : {std::vector{225}, {101, 106}})
        EXPECT_FALSE(
            isGranted("goodSmelt", NetForm::ofPlayer().add("ids", netIdListText(treasuresOf(melted)), kRawJson)));
    expectServerAgrees();
}

TEST_F(Strengthening, OnTheOlderPageAFailureCostsALevelUnlessAided) {
    openWorkshop({kOldStrengthenFunction, {115}, kOlder});
    const int each = owned(kQuenchStone);
    fixRolls({kWorstRoll});
    tapOn("maskMenuItem");
    confirmQuestion("wxyctsqhsbhjj");
    EXPECT_EQ(level(), 11);

    tapOn("cuitieshiMenu");
    attempt("maskMenuItem", kWorstRoll);
    EXPECT_EQ(level(), 11);
    attempt("maskMenuItem", 85);
    EXPECT_EQ(level(), 12);
    EXPECT_EQ(owned(kQuenchStone), each - 4);

    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(label("proNumLab").ends_with("100%"));
        tapOn("strengTickMenu");
        EXPECT_TRUE(label("proNumLab").ends_with("100%"));
        attempt("maskMenuItem", kWorstRoll);
    }
    EXPECT_EQ(level(), 15);
    EXPECT_EQ(std::pair(owned(kQuenchStone), owned(kStrengthTicket)), std::pair(each - 4, each - 3));
    tapOn("maskMenuItem");
    EXPECT_FALSE(opened("ActorPopLayer"));

    const int stones = owned(kLeastStone);
    pane()->choose(treasuresOf({223}));
    EXPECT_TRUE(label("rlNumLab").ends_with("/2"));
    attempt("maskMenuItem", 0);
    EXPECT_EQ(owned(kLeastStone), stones - 2);
    expectServerAgrees();
}

TEST_F(Strengthening, MeltingTakesAFullBatchOfAnyStarsWornOnesToo) {
    const HistoryGoods* worn = history->actorMap.at(history->ownHeroIndexList.at(0))->equipSlots.at(1);
    ASSERT_EQ(worn->GetUIStar(), 5);
    openWorkshop({kMeltFunction, {101}, kOlder});
    tapOn("dropDown");
    tap(centreOf(find("dropDown")) + Vec2(0, 80));
    EXPECT_FALSE(pane()->chosenTreasure());
    pane()->choose({worn->netId});
    tapOn("maskMenuItem");
    EXPECT_FALSE(opened("ActorPopLayer"));

    const int stones = owned(kLeastStone), quench = owned(kQuenchStone);
    pickBy(shown("treasureBoxSp2"), {0, 1, 2, 3});
    ASSERT_EQ(pane()->chosenIds().size(), 5u);
    EXPECT_EQ(pane()->chosenIds().back(), worn->netId);
    tapOn("maskMenuItem");
    confirmQuestion("gzbbqhsfqrrl");
    agreeToLoss();
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_FALSE(worn->isGoods());
    EXPECT_EQ(std::pair(owned(kLeastStone), owned(kQuenchStone)), std::pair(stones + 18, quench + 2));
    EXPECT_FALSE(pane()->chosenTreasure());
    expectServerAgrees();
}

TEST_F(Strengthening, TheOlderPageFollowsItsLinksListsTheBagFirstAndClosesTheHub) {
    const std::pair<int, int> links[] = {{2, kEnchantFunction},      {3, kCastingFunction}, {4, kWashFunction},
                                         {5, kArtificeFunction},     {7, kMeltFunction},    {8, kMeltFunction},
                                         {1, kOldStrengthenFunction}};
    openWorkshop({kOldStrengthenFunction, {115}, kOlder});
    for (const auto& [state, function] : links) {
        workshop->setStrengthMenuState(state);
        EXPECT_EQ(page()->getCurFunction(), function) << state;
    }
    pickBy(shown("treasureBoxSp1"), {0});
    EXPECT_EQ(pane()->chosenTreasure()->GetUIStar(), 7);

    const TreasureList& listed = page()->getTreasures().at(5);
    EXPECT_TRUE(std::is_sorted(listed.begin(), listed.end(), [](const auto& one, const auto& other) {
        return std::pair(-one.getGoodsId(), one.getEquipmentActorId() > 0) <
               std::pair(-other.getGoodsId(), other.getEquipmentActorId() > 0);
    }));
    page()->RemoveAllParentLayer();
    seconds(1.1f);
    EXPECT_FALSE(opened("TreasureFunLayer"));
    untilAnswered();
}

} // namespace
