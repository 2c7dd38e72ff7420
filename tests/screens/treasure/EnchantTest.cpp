#include "data/EnchantRules.h"
#include "model/JsonFields.h"
#include "net/ServerTool.h"
#include "screens/treasure_strengthening/EnchantChooseTicketLayer.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"
#include "tests/screens/treasure/WorkshopTest.h"

namespace {

constexpr int kPlus24 = 120, kPlus40 = 225;
constexpr int kLowTicket = 5201, kMiddleTicket = 5202, kHighTicket = 5203, kChoosingTicket = 5393,
              kSupremeTicket = 5477;
constexpr int kSmallSilverTicket = 5611;
constexpr int kFaintEdge = 3321, kEdge = 3331, kKeenEdge = 3341; // the first effect of each grade
constexpr int kRefused = 666;

struct Listener : EventDelegate {
    void updateRTDate(int seid) override { heard.push_back({seid}); }
    void updateRTDate(int seid, int kind, int ticket) override { heard.push_back({seid, kind, ticket}); }
    void updateRTDate(std::map<int, int> seids) override { saved = seids; }
    using EventDelegate::updateRTDate;
    virtual ~Listener() = default;

    std::vector<std::vector<int>> heard;
    std::optional<std::map<int, int>> saved;
};

class Enchanting : public WorkshopTest {
protected:
    Node* picker() const { return opened("EnchantChooseTicketLayer"); }
    Node* list() const { return opened("EnchantTableViewLayer"); }
    void agree() {
        tapOn("sure");
        untilAnswered();
    }
    // In the open picker, by its place in the list.
    void useTicket(int position) {
        tapOn(Fmt("goodSp%d", position), picker());
        tapOn("enchantMenu", picker());
    }
    void keep(const char* box) {
        tapOn(box);
        tapOn("showInfo");
        agree();
    }
    void watchAnimation() {
        ASSERT_TRUE(opened("EnchantAnimature"));
        seconds(2);
        EXPECT_FALSE(opened("EnchantAnimature"));
    }
    CloudClient::Reply ask(const char* function, CloudClient::Fields fields) {
        changesOneSide();
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields);
    }
    static std::string idOf(int goodsId) { return treasuresOf({goodsId}).at(0); }
};

TEST_F(Enchanting, AnEmptyPositionTakesTheRollAndAHeldOneAsks) {
    openWorkshop({kEnchantFunction, {kPlus24}});
    const HistoryGoods* blade = pane()->chosenTreasure();
    const int silver = history->getMoney();
    tapOn("p_show3");
    EXPECT_TRUE(says(Fmt(LL("qhlvkq"), 30)));
    tapOn("btn_go");
    EXPECT_FALSE(picker());

    tapOn("btn_1");
    tapOn("btn_go");
    fixRolls({10, 0}); // just beyond the odds of the lowest ticket
    useTicket(0);
    agree();
    watchAnimation();
    EXPECT_EQ(blade->enchantSeids, (std::map<int, int>{{10, 0}, {20, kFaintEdge}}));
    EXPECT_TRUE(says(enchantmentName(kFaintEdge)));

    tapOn("btn_go");
    fixRolls({44, 1});
    useTicket(1);
    agree();
    EXPECT_TRUE(says(enchantmentName(kEdge + 1)));
    tapOn("showInfo");
    EXPECT_FALSE(opened("DJPopLayer"));
    tapOn("rightCheckBox");
    keep("leftCheckBox");
    EXPECT_FALSE(opened("EnchantChooseLayer") || opened("EnchantAnimature"));
    EXPECT_EQ(enchantmentIn(blade, 1), kFaintEdge);

    tapOn("btn_go");
    fixRolls({99, 2});
    useTicket(2);
    agree();
    keep("rightCheckBox");
    watchAnimation();
    EXPECT_EQ(enchantmentIn(blade, 1), kEdge + 2);
    EXPECT_EQ(history->getMoney(), silver - 50000 - 300000 - 1000000);
    EXPECT_EQ(history->getConsumeNum(kMiddleTicket), 199);

    tapOn("btn_go");
    useTicket(4);
    tapOn("nomalSp2", list());
    agree();
    keep("rightCheckBox");
    watchAnimation();
    page()->openFunction(kComposeFunction);
    page()->openFunction(kEnchantFunction);
    EXPECT_TRUE(says(LL("bwwxz")));
    EXPECT_FALSE(find<Widget>("btn_0")->isEnabled());
    expectServerAgrees();
}

TEST_F(Enchanting, OnTheOlderPageTheWearerGetsTheNamedEffectAtThePromisedPrice) {
    std::string worn;
    for (const auto& [star, entries] : ownedTreasuresByStar())
        for (const TreasureTransformData& entry : entries)
            if (entry.getEquipmentActorId() > 0 && isEnchantSlotOpen(entry.getPtrGoods(), 0)) worn = entry.getNetId();
    ASSERT_FALSE(worn.empty());
    const auto wearersDamage = [&] {
        HistoryActor* wearer = history->actorMap.at(findOwnedTreasure(worn).wearerHeroId - 1);
        return wearer->getSpecialInt(vxData->m_mSeid[kEdge + 2]->type);
    };
    const int raisedDamage = wearersDamage() + 6;
    const int silver = history->getMoney(), power = treasure(worn)->getGoodCE();

    openWorkshop({kEnchantFunction, {}, WorkshopPage::kStrengthenPage});
    pane()->choose({worn});
    tapOn("effects");
    tapOn("close", list());
    tapOn("checkBox0");
    tapOn("enchantMenu");
    tapOn("touch", picker());
    useTicket(3);
    EXPECT_TRUE(says("1980000", picker()));
    tapOn("nomalSp2", list());
    agree();
    watchAnimation();

    EXPECT_EQ(history->getMoney(), silver - 1980000);
    EXPECT_EQ(history->getConsumeNum(kSmallSilverTicket), 199);
    EXPECT_EQ(wearersDamage(), raisedDamage);
    EXPECT_GT(treasure(worn)->getGoodCE(), power);
    EXPECT_FALSE(find<MenuItem>("enchantMenu")->isEnabled());
    expectServerAgrees();
    EXPECT_EQ(wearersDamage(), raisedDamage);
}

TEST_F(Enchanting, TheOlderPaneHasAtMostOneOpenSlotChosen) {
    openWorkshop({kEnchantFunction, {kPlus24}, WorkshopPage::kStrengthenPage});
    const struct {
        const char* tapped;
        int chosen;
    } steps[] = {{"chooseBg2", -1}, {"checkBox1", 1}, {"chooseBg0", 0}, {"checkBox2", 0},
                 {"chooseBg0", -1}, {"chooseBg1", 1}, {"checkBox1", -1}};
    for (const auto& step : steps) {
        tapOn(step.tapped);
        for (int slot = 0; slot < 3; ++slot)
            EXPECT_EQ(find<CheckBox>(Fmt("checkBox%d", slot))->isSelected(), slot == step.chosen) << step.tapped;
        EXPECT_EQ(find<MenuItem>("enchantMenu")->isEnabled(), step.chosen >= 0) << step.tapped;
    }
}

TEST_F(Enchanting, ThePickerListsOwnedTicketsAndTellsOfAClosedList) {
    changesOneSide();
    Listener opener;
    for (const int ticket : {kLowTicket, kHighTicket, kChoosingTicket}) history->consumableCounts[ticket] = 0;
    openScreen(EnchantChooseTicketLayer::create(&opener, 4));
    EXPECT_TRUE(says("300000"));
    useTicket(1);
    EXPECT_TRUE(says(enchantSlotTitle(3)));
    tapOn("close", list());
    EXPECT_EQ(opener.heard, (std::vector<std::vector<int>>{{0, 1, kSupremeTicket}}));
    EXPECT_FALSE(picker());

    history->consumableCounts.clear();
    openScreen(EnchantChooseTicketLayer::create(&opener, 1));
    EXPECT_FALSE(find<MenuItem>("enchantMenu")->isEnabled());
}

TEST_F(Enchanting, ATicketForTheFirstSlotsOffersNoEffectsOfTheLastOnes) {
    openWorkshop({kEnchantFunction, {kPlus40}});
    tapOn("btn_3");
    tapOn("btn_go");
    useTicket(3);
    EXPECT_TRUE(says(LL("enchantTicketUnfit")));
    EXPECT_FALSE(list());
    useTicket(4);
    EXPECT_TRUE(list());
}

TEST_F(Enchanting, SteppingThroughReportsOnlyTheGroupsThatWereTouched) {
    Listener opener;
    const std::map<int, int> two{{4, kEdge}, {7, kKeenEdge}};
    auto* steps = EnchantTableViewLayer::create(&opener, {{0, two}, {1, two}, {2, two}}, 2);
    steps->setSelectedList({{1, kKeenEdge}, {2, kEdge}});
    openScreen(steps);
    EXPECT_TRUE(isShown("selectSp1"));
    tapOn("next");
    EXPECT_TRUE(says(LL("baocun")));
    tapOn("nomalSp0");
    tapOn("clickBg0");
    tapOn("nomalSp0");
    tapOn("nomalSp1");
    EXPECT_FALSE(isShown("selectSp0"));
    for (int step = 0; step < 3; ++step) tapOn("next");
    EXPECT_EQ(opener.saved, (std::map<int, int>{{0, kKeenEdge}, {2, 0}}));
    EXPECT_FALSE(list());
}

TEST_F(Enchanting, TheServerRefusesRollsThatTheRulesForbid) {
    const struct {
        const char* what;
        int treasure, pos, ticket, seid = 0, silverTicket = 0;
    } cases[] = {
        {"a closed slot", kPlus24, 30, kLowTicket},
        {"no slot", kPlus40, 15, kLowTicket},
        {"no ticket", kPlus40, 10, kSilver},
        {"another slot's effect", kPlus40, 10, kSupremeTicket, kKeenEdge},
        {"beyond the ticket's slots", kPlus40, 35, kChoosingTicket, kKeenEdge},
        {"another function's silver ticket", kPlus40, 10, kLowTicket, 0, 5601},
    };
    for (const auto& c : cases) {
        const CloudClient::Fields fields{{"id", idOf(c.treasure)},
                                         {"pos", c.pos},
                                         {"goodID", c.ticket},
                                         {"seid", c.seid},
                                         {"ticketID", c.silverTicket}};
        EXPECT_EQ(jsonInt(ask("openGoodsAttachSeid", fields).body, "code"), kRefused) << c.what;
    }
    expectServerAgrees();
}

// The game may end before it has asked for the second half.
TEST_F(Enchanting, AnEmptyPlaceHasItsEffectAsSoonAsItIsPaid) {
    const std::string id = idOf(kPlus24);
    const auto rolledAfter = [&](std::vector<int> rolls) {
        fixRolls(std::move(rolls));
        return jsonInt(ask("openGoodsAttachSeid", {{"id", id}, {"pos", 20}, {"goodID", kLowTicket}}).result, "seid");
    };
    const int first = rolledAfter({99, 1});
    catchUp();
    EXPECT_EQ(enchantmentIn(treasure(id), 1), first);
    EXPECT_NE(rolledAfter({99, 2}), first);
    catchUp();
    EXPECT_EQ(enchantmentIn(treasure(id), 1), first) << "what is there stays until he has chosen";
}

TEST_F(Enchanting, ATokenAttachesItsOwnRollOnce) {
    const std::string id = idOf(kPlus40);
    const auto roll = [&] {
        fixRolls({99, 1});
        return ask("openGoodsAttachSeid", {{"id", id}, {"pos", 20}, {"goodID", kLowTicket}, {"seid", kEdge}}).result;
    };
    const auto attaches = [&](const std::string& treasureId, int pos, int seid, const Json::Value& token) {
        return ask("addGoodsAttachSeid", {{"id", treasureId}, {"pos", pos}, {"seid", seid}, {"encrypted", token}})
            .result.isMember("attach");
    };
    EXPECT_FALSE(attaches(id, 10, 0, ""));
    const Json::Value former = roll()["encrypted"], rolled = roll(), token = rolled["encrypted"];
    const int seid = kFaintEdge + 1;
    ASSERT_EQ(jsonInt(rolled, "seid"), seid) << "an ordinary ticket hears no wish";
    EXPECT_FALSE(attaches(id, 20, seid, former));
    EXPECT_FALSE(attaches(id, 20, kEdge, token));
    EXPECT_FALSE(attaches(id, 10, seid, token));
    EXPECT_FALSE(attaches(idOf(kPlus24), 20, seid, token));
    EXPECT_TRUE(attaches(id, 20, seid, token));
    EXPECT_FALSE(attaches(id, 20, seid, token));
}

} // namespace
