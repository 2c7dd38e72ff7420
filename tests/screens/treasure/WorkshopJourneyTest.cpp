// One long visit to the workshop, in which each function finds the bag as the others have left it.
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "net/ServerTool.h"
#include "screens/treasure_making/ExpItemTableView.h"
#include "screens/treasure_making/TreasureRepairLayer.h"
#include "tests/battle/BattleTest.h"
#include "tests/screens/treasure/WorkshopTest.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kWearer = 1, kWar = 201;
constexpr int kSpear = 120, kFan = 225, kPeakSword = 234, kSpiritSword = 295, kFirstRank = 221;
constexpr int kSwordDrawing = 501, kLegend = 433;
constexpr int kBestRoll = 0, kWorstRoll = 99;

class WorkshopJourney : public WorkshopTest, public BattleTest {
protected:
    void SetUp() override { WorkshopTest::SetUp(); }
    void TearDown() override {
        fixRolls({});
        BattleTest::TearDown();
    }

    // --- handling -----------------------------------------------------------
    // Without drawing, which would take most of the journey's time.
    void pass(float time) { run(static_cast<int>(60 * time)); }
    void turnTo(int function, const std::vector<std::string>& netIds = {}, int child = 0) {
        page()->openFunction(function, child);
        if (!netIds.empty()) pane()->choose(netIds);
    }
    // Taps the one of that name that shows, agrees to what is asked, and waits for the server.
    void order(const std::string& button) {
        Node* shown = findIf(page(), [&](Node* node) { return node->getName() == button && isShownWhole(node); });
        ASSERT_TRUE(shown) << button;
        tap(shown);
        agree();
    }
    void agree() {
        pass(0.4f);
        for (const auto& [dialog, yes] :
             {std::pair{"ActorPopLayer", "confirm"}, {"ConfirmLayer", "btn_confirm"}, {"DJPopLayer", "sure"}})
            if (Node* question = opened(dialog)) tapOn(yes, question);
        ASSERT_TRUE(untilAnswered());
        pass(0.4f);
    }
    // For what ends in the pop-up of gains and uses up the treasures in the slots.
    void make(int function, const std::vector<std::string>& used = {}, const char* button = "maskMenuItem") {
        turnTo(function, used);
        order(button);
        expectMadeOf(used);
    }
    void expectMadeOf(const std::vector<std::string>& used) {
        EXPECT_TRUE(close("AddTreasureLayer")) << "function " << page()->getCurFunction();
        for (const std::string& netId : used) EXPECT_FALSE(treasure(netId)) << "function " << page()->getCurFunction();
    }
    static HistoryGoods* wornBy(int heroId, int slot) { return history->actorMap.at(heroId - 1)->equipSlots.at(slot); }
    static std::string newest() { return history->bagGoods.elementAt(history->bagGoods.size() - 1)->netId; }

    // --- the stations -------------------------------------------------------
    void levelUpFully(const std::string& netId) {
        turnTo(kLevelUpFunction, {netId});
        tapMaterialAt(2); // the largest experience item
        const Vec2 slider = centreOf(find("Slider"));
        drag(slider, slider + Vec2(400, 0), 2);
        tapOn("btn_confirm", opened("NumSelectLayer"));
        order("btn_confirm");
        EXPECT_TRUE(treasureExpOf(*treasure(netId)).isFull());
    }
    void strengthenTo(const std::string& netId, int level) {
        turnTo(kStrengthenFunction, {netId});
        for (int left = level - treasure(netId)->getStrengLv(); left > 0; --left) {
            fixRolls({kBestRoll});
            order("img_btn");
        }
        EXPECT_EQ(treasure(netId)->getStrengLv(), level);
    }
    void breakAndRepairWithAWornOne(const std::string& netId) {
        turnTo(kStrengthenFunction, {netId});
        fixRolls({kWorstRoll});
        order("img_btn");
        ASSERT_EQ(treasure(netId)->getTatter(), 1);

        order("img_btn");
        auto* repair = static_cast<TreasureRepairLayer*>(opened("TreasureRepairLayer"));
        ASSERT_TRUE(repair);
        const int star = treasure(netId)->GetUIStar();
        const TreasureList candidates = repair->getCandidates().at(star);
        const auto worn =
            std::ranges::find_if(candidates, [](auto& one) { return one.getEquipmentActorId() > kWearer; });
        ASSERT_NE(worn, candidates.end());
        repair->updateRTDate(std::map<int, std::map<int, int>>{{star, {{worn->getIndex(), 1}}}});
        tapOn("btn_ok");
        ASSERT_TRUE(opened("DJPopLayer")) << "somebody wears it";
        agree();
        EXPECT_EQ(treasure(netId)->getTatter(), 0);
        EXPECT_FALSE(worn->getPtrGoods());
    }
    void cast(const std::string& netId) {
        const std::map<int, int> former = treasure(netId)->getStrSeidArr();
        const int power = treasure(netId)->getGoodCE();
        turnTo(kCastingFunction, {netId});
        fixRolls(std::vector(2 * reachedCastingRows(treasure(netId)->getStrengLv()), kBestRoll));
        order("maskMenuItem");
        tapOn("saveCasting");
        agree();
        EXPECT_NE(treasure(netId)->getStrSeidArr(), former);
        EXPECT_GT(treasure(netId)->getGoodCE(), power);
    }
    void enchant(const std::string& netId) {
        turnTo(kEnchantFunction, {netId});
        for (const char* button : {"btn_0", "btn_go", "goodSp0", "enchantMenu"}) tapOn(button);
        agree();
        pass(2);
        EXPECT_GT(treasure(netId)->getEnchantSeidArr()[10], 0);
    }
    void washAndRefine() {
        const std::vector<std::string> peak = treasuresOf({kFirstRank});
        turnTo(kArtificeFunction, peak);
        order("nConMenuItemWP");
        EXPECT_NE(treasure(peak[0])->getGoodsId(), kFirstRank);

        turnTo(kWashFunction, treasuresOf({kFan}));
        order("nConMenuItemWP");
        EXPECT_GT(std::ranges::max(pane()->chosenTreasure()->randomAttrs), 0);
    }
    void forge() {
        const std::vector<std::string> used = treasuresOf({104, 108});
        turnTo(kDrawingFunction);
        pane()->wield(kSwordDrawing);
        pane()->choose(used);
        order("maskMenuItem");
        pass(3);
        expectMadeOf(used);
    }
    void fuse() {
        const std::vector<std::string> used = treasuresOf({kFan, kPeakSword, 237, 239, 240});
        turnTo(kPowerMakeFunction, used);
        tapOn("maskMenuItem");
        for (int step = 0; step < 3; ++step) tapOn("next", opened("EnchantTableViewLayer"));
        order("maskMenuItem");
        expectMadeOf(used);
    }
    void merge() {
        turnTo(kSpiritWillFunction);
        order("WillFaceItemMenu");
        EXPECT_TRUE(history->isOwnActor(kLegend));
        EXPECT_TRUE(close("ActorRecruitOrJobUpLayer"));
    }
    void strengthenAndMeltOnTheOlderPage() {
        workshop->chooseFunMenu(WorkshopPage::kStrengthenPage);
        const std::vector<std::string> plain = treasuresOf({111});
        turnTo(kOldStrengthenFunction, plain);
        fixRolls({kBestRoll});
        order("maskMenuItem");
        EXPECT_EQ(treasure(plain[0])->getStrengLv(), 1);

        turnTo(kMeltFunction, plain);
        order("maskMenuItem");
        EXPECT_TRUE(close("TakeGoodsLayer"));
        EXPECT_FALSE(treasure(plain[0]));
    }

    // --- what comes of it ---------------------------------------------------
    // The wearer's, on the field at the player's first command.
    int attackInBattle() {
        EXPECT_TRUE(enterWar(kWar, {kWearer}));
        HistoryActor& general = *history->ownBattleActors[0];
        EXPECT_EQ(general.actorId + 1, kWearer);
        const int attack = general.getRealAbility(0, false, true, -1, -1, -1, false, false);
        kernel->removeAllScreen();
        kernel->OnTimer();
        application->removeAllFunctionLayer();
        logInVeteran();
        return attack;
    }
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) const {
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
};

TEST_F(WorkshopJourney, EveryFunctionIsBookedAsTheServerHasItAndTheWearerFightsHarder) {
    const int formerAttack = attackInBattle(), formerBlade = wornBy(kWearer, 0)->GetGoodsAtk();
    const std::string blade = wornBy(kWearer, 0)->netId;
    openWorkshop({kLevelUpFunction});

    levelUpFully(blade);
    strengthenTo(blade, 10);
    cast(blade);
    enchant(blade);
    breakAndRepairWithAWornOne(treasuresOf({kSpear})[0]);
    washAndRefine();

    make(kUpStarFunction, treasuresOf({104}), "img_btn");
    make(kComposePaneFunction, treasuresOf({105, 105}), "btn_compose");
    make(kComposeFunction, treasuresOf({101, 106}));
    make(kDecomposeFunction, {newest()});
    make(kFragmentFunction);
    make(kMakeFunction);
    make(kResetFunction, treasuresOf({226}));
    forge();
    fuse();
    make(kSQDecomposeFunction, treasuresOf({kFan}));
    merge();
    strengthenAndMeltOnTheOlderPage();

    const int bladesGain = treasure(blade)->GetGoodsAtk() - formerBlade;
    expectServerAgrees();
    EXPECT_GT(bladesGain, 0);
    EXPECT_GE(attackInBattle(), formerAttack + bladesGain);

    const Json::Value progress = ask("getModelTaskData")["taskInfo"];
    EXPECT_EQ(jsonInt(progress, "305"), 3) << "all ways of composing count";
    for (const char* task : {"306", "307", "308", "309"}) EXPECT_EQ(jsonInt(progress, task), 1) << task;
}

TEST_F(WorkshopJourney, AWornPeakTreasureIsStarredUpAtThePeakPriceAndGoesToTheBagWithItsEffects) {
    constexpr int kCrystal = 5028;
    ask("equipment", {{"heroID", kWearer}, {"id", treasuresOf({kPeakSword})[0]}, {"s", 1}});
    logInVeteran();
    const HistoryGoods former = *wornBy(kWearer, 0);
    ASSERT_EQ(former.getGoodsId(), kPeakSword);
    openWorkshop({kLevelUpFunction});
    levelUpFully(former.netId);
    const int silver = history->getMoney(), crystals = history->getConsumeNum(kCrystal);
    make(kUpStarFunction, {former.netId}, "img_btn");

    const HistoryGoods& risen = *treasure(newest());
    EXPECT_FALSE(wornBy(kWearer, 0)->isGoods());
    EXPECT_EQ(std::tuple(risen.getGoodsId(), risen.getStrengLv(), risen.getTreasureLv()),
              std::tuple(kSpiritSword, former.getStrengLv(), 0));
    EXPECT_EQ(risen.getStrSeidArr(), former.getStrSeidArr());
    EXPECT_EQ(risen.getEnchantSeidArr(), former.getEnchantSeidArr());
    EXPECT_EQ(history->getMoney(), silver - 500000);
    EXPECT_EQ(history->getConsumeNum(kCrystal), crystals - 30);
    expectServerAgrees();
}

} // namespace
