#include "tests/screens/treasure/WorkshopTest.h"

#include "core/NumberText.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/GoodsInfoCard.h"
#include "screens/treasure_making/Workshop.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"

namespace {

constexpr int kSpear = 120, kTwoRows = 115;                   // strengthened to 24 and to 12
constexpr int kFirstRank = 221, kThirdRank = 223, kFan = 225; // the fan is at the last rank, strengthened to 40
constexpr int kTicket = 5607, kTicketWorth = 50000;

const ServesFunction setCount("setCountInCastingTest", [](ServerCall& call) {
    const int goodsId = jsonInt(call.fields, "goodID");
    Json::Value result;
    takeGoods(call.player, {{goodsId, countOf(call.player, goodsId)}});
    if (const int count = jsonInt(call.fields, "count")) giveGoods(call.player, {{goodsId, count}}, result);
    result["done"] = true;
    return result;
});

const ServesFunction wear("wearInCastingTest", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID");
    for (Json::Value& item : call.player["goods"])
        if (jsonInt(item, "heroID") == heroId) item.removeMember("heroID");
    (*findTreasure(call.player, jsonText(call.fields, "id")))["heroID"] = heroId;
    return call.fields;
});

class Casting : public WorkshopTest, public testing::WithParamInterface<WorkshopPage::Kind> {
protected:
    static constexpr int kWearer = 1;

    bool isTransformPage() const { return GetParam() == WorkshopPage::kTransformPage; }
    HistoryGoods* open(int function, int goodsId) {
        openWorkshop({function, {goodsId}, GetParam()});
        return pane()->chosenTreasure();
    }
    // Whether the server did it.
    bool ask(const char* function, const NetForm& form) {
        changesOneSide();
        bool isDone = false;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value&) { isDone = true; });
        untilAnswered();
        return isDone;
    }
    void own(int goodsId, int count) {
        ASSERT_TRUE(ask("setCountInCastingTest", NetForm::ofPlayer().add("goodID", goodsId).add("count", count)));
        logInVeteran();
    }
    void putOn(int goodsId) {
        const std::string netId = treasuresOf({goodsId}).at(0);
        ASSERT_TRUE(ask("wearInCastingTest", NetForm::ofPlayer().add("id", netId).add("heroID", kWearer)));
        logInVeteran();
    }
    static HistoryActor* wearer() { return history->actorMap.at(kWearer - 1); }

    std::string text(const std::string& name, Node* root = nullptr) { return find<Label>(name, root)->getString(); }
    std::string price(const std::string& name) { return text(name).substr(text(name).find('/') + 1); }
    void tapAndConfirm(const std::string& button) {
        tapOn(button);
        seconds(0.4f);
        tapOn(opened("DJPopLayer") ? "sure" : "confirm");
        untilAnswered();
    }
    void cast() {
        tapAndConfirm("maskMenuItem");
        seconds(0.4f);
    }
};

TEST_P(Casting, LocksRaiseThePriceUpToThreeAndGoWithTheTreasure) {
    const int lockPrice = isTransformPage() ? 500 : 100;
    open(kCastingFunction, kSpear);
    EXPECT_TRUE(isShown("cmenuItem4") && !isShown("cinfoSp4"));
    EXPECT_TRUE(!isShown("cmenuItem5") && isShown("cinfoSp5"));

    const struct { int row, locks, stones; } taps[] = {{1, 1, 10}, {2, 2, 15}, {4, 3, 25}, {3, 3, 25}, {2, 2, 15}};
    for (const auto& tap : taps) {
        tapOn(Fmt("cmenuItem%d", tap.row));
        EXPECT_EQ(text("clockNumLab"), std::to_string(tap.locks));
        EXPECT_EQ(price("czNumLab"), std::to_string(tap.stones));
        EXPECT_EQ(price("cgoldCNumLab"), std::to_string(tap.locks * lockPrice));
    }
    EXPECT_TRUE(says(LL("zdsd3tsx")));

    pane()->choose(treasuresOf({kTwoRows}));
    for (const char* button : {"cmenuItem1", "cmenuItem2", "maskMenuItem"}) tapOn(button);
    EXPECT_TRUE(says(LL("zslytbsd")) && !opened("DJPopLayer")) << "nothing is left to roll";

    pane()->choose(treasuresOf({kFan}));
    EXPECT_EQ(price("czNumLab"), "5");
    const auto silverColour = [] { return find<Label>("csilverSNumLab")->getTextColor(); };
    EXPECT_EQ(silverColour(), Color4B(kEnoughColour));
    changesOneSide();
    history->setMoney(110'000);
    pane()->choose(treasuresOf({kFan}));
    EXPECT_EQ(silverColour(), Color4B(kLackingColour));
    pane()->choose({});
    for (const char* label : {"czNumLab", "csilverSNumLab", "cgoldCNumLab"}) EXPECT_EQ(price(label), "0") << label;
    tapOn("maskMenuItem");
    EXPECT_TRUE(says(LL("qxzyrldbw")));
}

TEST_P(Casting, ARollIsPaidForAndCountsOnlyOnceItIsSaved) {
    own(kSilver, 1000000);
    own(kTicket, 1);
    putOn(kFan);
    const HistoryGoods* fan = open(kCastingFunction, kFan);
    const std::map<int, int> former = fan->getStrSeidArr();
    const auto formerEffects = wearer()->seidMap;
    const int gold = history->getGold(), stones = history->getGoodsCount(kCastingStone);
    tapOn("cmenuItem2");
    tapOn("cmenuItem7");
    const int saving = isTransformPage() ? kTicketWorth : 0;
    if (isTransformPage()) tapOn("touch", find("castingTicketElem"));
    EXPECT_EQ(price("csilverSNumLab"), IntToStringEx(400000 - saving));

    cast();
    EXPECT_EQ(history->getMoney(), 600000 + saving);
    EXPECT_EQ(history->getGold(), gold - (isTransformPage() ? 1000 : 200));
    EXPECT_EQ(history->getGoodsCount(kCastingStone), stones - 15);
    EXPECT_EQ(history->getGoodsCount(kTicket), isTransformPage() ? 0 : 1);
    EXPECT_EQ(price("csilverSNumLab"), IntToStringEx(400000));
    EXPECT_EQ(text("cnewSeidNameLab7"), text("cseidNameLab7"));
    for (const char* button : {"cmenuItem1", "close"}) tapOn(button, workshop);
    seconds(0.4f);
    ASSERT_TRUE(opened("CastingConfirmLayer"));
    EXPECT_TRUE(says(LL("qxzblsxhjxzz")));
    EXPECT_EQ(text("clockNumLab"), "2");
    tapOn("keepOldCasting");
    EXPECT_EQ(fan->getStrSeidArr(), former);
    EXPECT_FALSE(isShown("cnewSeidNameLab1"));

    fixRolls(std::vector<int>(10, 0)); // greater effects, each of the first kind that is left
    cast();
    tapOn("saveCasting");
    untilAnswered();
    const std::map<int, int> saved{{6, 3311}, {12, 3302}, {18, 3313}, {24, 3314}, {30, 3315}, {35, 3316}, {40, 3307}};
    EXPECT_EQ(fan->getStrSeidArr(), saved);
    EXPECT_EQ(text("cseidNameLab6"), vxData->m_mSeid[3316]->Info);
    EXPECT_NE(wearer()->seidMap, formerEffects);
    EXPECT_FALSE(opened("CastingConfirmLayer") || page()->getCIsSelectLayer());
    EXPECT_TRUE(isShown("maskMenuItem"));
    expectServerAgrees();
}

TEST_P(Casting, AWashKeepsTheHigherRollAndItsWearerGainsIt) {
    putOn(kFan);
    open(kWashFunction, kFan);
    const int gold = history->getGold(), intelligence = wearer()->equipBonus[kIntelligence];
    EXPECT_EQ(text("nSumLabel"), "500");

    fixRolls({29, 41, 24});
    tapAndConfirm("nConMenuItemWP");
    EXPECT_EQ(text("curComNumLabWP"), "30");
    EXPECT_FALSE(isShown("nextComNumLabWP"));

    tapAndConfirm("nConMenuItemWP");
    EXPECT_EQ(text("curComNumLabWP"), "30");
    EXPECT_TRUE(says("42", pane()));
    seconds(1.1f);
    EXPECT_EQ(text("curComNumLabWP"), "42");
    EXPECT_FALSE(isShown("nextComNumLabWP"));

    tapAndConfirm("nConMenuItemWP");
    EXPECT_TRUE(says(Fmt(LL("diyudangqianshuxingzhi"), 25)));
    EXPECT_EQ(text("curComNumLabWP"), "42");
    EXPECT_EQ(history->getGold(), gold - 1500);
    EXPECT_EQ(wearer()->equipBonus[kIntelligence], intelligence + 42);
    expectServerAgrees();
}

TEST_P(Casting, RefiningClimbsTheChainOnItsWearerAndOffersTheShopForMissingStones) {
    own(kArtificeStone, 119);
    putOn(kThirdRank);
    const HistoryGoods* bow = open(kArtificeFunction, kThirdRank);
    const int attack = wearer()->equipBonus[kPower], power = bow->getGoodCE();
    EXPECT_EQ(text("nSumLabel"), "40");
    EXPECT_EQ(text("BaseAttrValue_0", find("rightInfo")), "185");
    tapAndConfirm("nConMenuItemWP");
    EXPECT_EQ(bow->getGoodsId(), 238);
    EXPECT_GT(wearer()->equipBonus[kPower], attack);
    EXPECT_GT(bow->getGoodCE(), power);
    EXPECT_EQ(text("nSumLabel"), "80");

    tapAndConfirm("nConMenuItemWP");
    EXPECT_TRUE(close("AllShopLayer"));
    expectServerAgrees();

    own(kArtificeStone, 80);
    open(kArtificeFunction, 238);
    tapAndConfirm("nConMenuItemWP");
    EXPECT_TRUE(isShown("text2") && !isShown("rightInfo") && !isShown("arrow2"));
    tapOn("nConMenuItemWP");
    EXPECT_FALSE(opened("DJPopLayer"));
    EXPECT_EQ(says(LL("qxzyrldbw")), !isTransformPage());
    expectServerAgrees();
}

INSTANTIATE_TEST_SUITE_P(BothPages, Casting,
                         testing::Values(WorkshopPage::kStrengthenPage, WorkshopPage::kTransformPage));

class CastingRules : public Casting {};

TEST_F(CastingRules, TheServerRefusesWhatThePanesDoNotOfferAndTakesNothing) {
    own(kArtificeStone, 9);
    const auto of = [](int goodsId) { return NetForm::ofPlayer().add("id", treasuresOf({goodsId}).at(0)); };
    const auto locking = [&](int goodsId, const char* rows) { return of(goodsId).add("lockIndxes", rows, kRawJson); };
    const std::pair<const char*, NetForm> refused[] = {
        {"goodCasting", locking(kFirstRank, "[]")},
        {"goodCasting", locking(110, "[]")},         // broken
        {"goodCasting", locking(kTwoRows, "[0,1]")}, // nothing left to roll
        {"goodCasting", locking(kSpear, "[4]")},
        {"goodCasting", locking(kFan, "[0,1,2,3]")},
        {"goodCasting", locking(kFan, "[]").add("ticketID", kCastingStone)},
        {"saveGoodCasting", of(kFan)},
        {"goodClear", of(kSpear)},
        {"dfsqQualityUp", of(kSpear)},
        {"dfsqQualityUp", of(kFan)},
        {"dfsqQualityUp", of(kFirstRank)},
    };
    for (const auto& [function, form] : refused) EXPECT_FALSE(ask(function, form)) << function << form.formText();
    expectServerAgrees();

    ASSERT_TRUE(ask("goodCasting", locking(kFan, "[]")));
    EXPECT_FALSE(ask("saveGoodCasting", of(227))) << "the roll is another treasure's";
}

TEST_F(CastingRules, AnEffectThatALostLevelHasClosedOutlastsACasting) {
    const std::string spear = treasuresOf({kSpear}).at(0);
    const int closedEffect = treasure(spear)->getStrSeidArr().at(24);
    fixRolls({80}); // loses a level
    ASSERT_TRUE(ask("goodStrength", NetForm::ofPlayer().add("id", spear).add("useDropStone", 0)));
    logInVeteran();
    ASSERT_EQ(treasure(spear)->getStrengLv(), 23);

    openWorkshop({kCastingFunction, {kSpear}});
    cast();
    EXPECT_TRUE(isShown("cnewSeidNameLab3") && !isShown("cnewSeidNameLab4"));
    tapOn("saveCasting");
    untilAnswered();
    EXPECT_FALSE(opened("CastingConfirmLayer"));
    EXPECT_EQ(treasure(spear)->getStrSeidArr()[24], closedEffect);
    expectServerAgrees();
}

TEST_F(CastingRules, TheTransformPageKeepsItsQuestionWhenAWashCannotBePaid) {
    own(kGold, 499);
    openWorkshop({kWashFunction, {kFan}});
    tapAndConfirm("nConMenuItemWP");
    EXPECT_TRUE(says(LL("cailiaobuzu")));
    EXPECT_TRUE(opened("DJPopLayer"));
}

TEST_F(CastingRules, TheCardShowsThreeAttributesAndTwoEffectsAndForgetsThoseOfTheTreasureBefore) {
    openWorkshop({kArtificeFunction, {kFirstRank}});
    auto* card = find<GoodsInfoCard>("leftInfo");
    GoodsItem design = *vxData->m_mGoodsItem[226];
    design.seid.slot(1) = 650;
    design.atk = 0, design.burst = 5, design.ints = 6, design.fortune = 7, design.def = 9;
    HistoryGoods item(226);
    item.good = &design;
    card->updateGoodInfo(&item);
    for (int row = 0; row < 3; ++row) EXPECT_EQ(text(Fmt("BaseAttrValue_%d", row), card), std::to_string(5 + row));
    EXPECT_EQ(text("SeidInfo_1", card), vxData->m_mSeid[650]->sename);

    const HistoryGoods plain(122);
    card->updateGoodInfo(&plain);
    EXPECT_FALSE(isShown("BaseAttrValue_1", card) || isShown("SeidSpBg_1", card));
    tapOn("SeidSpBg_0", card);
    EXPECT_TRUE(opened("SeidElemDialogLayer"));
}

} // namespace
