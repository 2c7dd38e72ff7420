#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "screens/items/BackPackFunMenuSprite.h"
#include "screens/items/BackPackLayer.h"
#include "screens/items/BackPackTableView.h"
#include "screens/items/BagUseItemLayer.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "screens/items/SelectNewTreasureLayer.h"
#include "screens/items/SelectTreasureTableView.h"
#include "screens/items/TreasureTransformData.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "server/Treasures.h"
#include "tests/ServerTest.h"
#include "ui/kit/Kit.h"

namespace {

using Ids = std::map<int, int>;

constexpr int kPlainSword = 101, kSword = 103, kSpear = 118, kOutfit = 301, kRation = 801;
constexpr int kGiftBox = 831, kWeaponChest = 834, kBookBox = 837, kThreeStarTicket = 838;
constexpr int kRangeTicket = 841, kLevelTicket = 843, kLuckTicket = 844;
constexpr int kFragment = 5135, kBook = 5098, kCastingStone = 5019;

// It is also the opener of the dialogs that are tried alone.
class BackPack : public ServerTest, public EventDelegate {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }
    void connectingCallBack(Ids choices) override { heard.push_back(choices); }
    void updateRTDate(int, Ids values) override { heard.push_back(values); }

    void show(Layer* screen) {
        openScreen(screen);
        frames();
    }
    void tapIn(const char* className, const std::string& name) {
        ASSERT_TRUE(opened(className)) << className;
        tapOn(name, opened(className));
    }
    BackPackTableView* grid() const { return static_cast<BackPackTableView*>(opened("BackPackTableView")); }
    void useProp(int goodsId) {
        if (!grid()) show(BackPackLayer::create());
        tapIn("BackPackLayer", "menuItem3");
        tapIn("BackPackLayer", Fmt("goods%d", goodsId));
        tapIn("ConsumeInfoLayer", "useMenuItem");
    }
    void choose(const char* dialog, int slot, int goodsId) {
        tapIn(dialog, Fmt("goodBg%d", slot));
        tapIn("SelectTreasureLayer", Fmt("candidate%d", goodsId));
        const int attack = vxData->m_mGoodsItem[goodsId]->GetBaseAtk();
        EXPECT_TRUE(says(attack > 0 ? std::to_string(attack) : "-", find("abilityNumLab1")));
        tapIn("SelectTreasureLayer", "menuSp");
        tapIn("SelectTreasureNoticeLayer", "confirm");
    }
    void logInAgain() {
        application->removeAllFunctionLayer();
        restartServer();
        logInVeteran();
    }

    static std::vector<HistoryGoods*> bagged(int goodsId) {
        std::vector<HistoryGoods*> found;
        for (int i = 0; i < history->bagGoods.size(); ++i)
            if (HistoryGoods* item = history->bagGoods.elementAt(i); item->goodsId == goodsId) found.push_back(item);
        return found;
    }
    // Without the screens' own checks; false when the server refuses.
    bool isGranted(const char* function, const NetForm& form) {
        changesOneSide();
        answer = Json::Value();
        ITools::getInstance()->call(function, form, scene, [this](const Json::Value& result) { answer = result; });
        untilAnswered();
        return !answer.isNull();
    }
    bool strengthens(int ticketId, const std::string& netId) {
        return isGranted("goodStrengthStraight", NetForm::ofPlayer().add("goodID", ticketId).add("id", netId));
    }

    std::vector<Ids> heard;
    Json::Value answer;
};

TEST_F(BackPack, ListsTreasuresByStarsAndKeyWithTheBagBeforeTheGenerals) {
    changesOneSide();
    const auto [worn, wearer] = wornTreasures().front();
    history->bagGoods.removeAllElements();
    for (const int goodsId : {worn->goodsId, kSword, 1, kOutfit, 99999, kSpear, kSword}) {
        auto* item = new HistoryGoods(goodsId);
        item->netId = std::to_string(history->bagGoods.size());
        history->bagGoods.addElement(item);
    }
    std::vector<std::string> inBag;
    std::vector<int> wearersOfOneKind;
    for (const auto& [stars, list] : listBackPack())
        for (const BackPackData& entry : list) {
            if (entry.counted) continue;
            EXPECT_EQ(vxData->m_mGoodsItem[entry.goodsId]->GetUIStar(), stars);
            if (entry.wearer == 0) inBag.push_back(entry.netId);
            if (entry.goodsId == worn->goodsId) wearersOfOneKind.push_back(entry.wearer);
        }
    EXPECT_EQ(inBag, (std::vector<std::string>{"5", "1", "6", "0"}));
    ASSERT_GE(wearersOfOneKind.size(), 2u);
    EXPECT_EQ(wearersOfOneKind[0], 0);
    EXPECT_EQ(wearersOfOneKind[1], wearer);
}

TEST_F(BackPack, PutsCountedGoodsOnTheirTabs) {
    changesOneSide();
    history->consumableCounts = {{kRation, 1},      {kRation + 1, 0},      {kWeaponChest, 1}, {kBookBox, 1},
                                 {99999, 1},        {kThreeStarTicket, 1}, {kLevelTicket, 1}, {kCastingStone, 1},
                                 {kOutfit + 10, 1}, {kFragment, 1}};
    std::map<int, Ids> useKinds;
    for (const auto& [key, list] : listBackPack())
        for (const BackPackData& entry : list)
            if (entry.counted) useKinds[key][entry.goodsId] = entry.useKind;
    EXPECT_EQ(useKinds, (std::map<int, Ids>{
                            {kConsumablesList, {{kRation, 0}}},
                            {kSpecialList, {{kThreeStarTicket, 0}, {kCastingStone, 0}}},
                            {kPropsList, {{kWeaponChest, 1}, {kBookBox, 3}, {kLevelTicket, 2}, {kFragment, 1}}}}));
}

TEST_F(BackPack, KeepsItsStarsAcrossTabsAndLeavesForTheWorkshop) {
    changesOneSide();
    show(BackPackLayer::create());
    tapIn("BackPackLayer", "iconItem4");
    tapIn("BackPackLayer", "menuItem1");
    EXPECT_FALSE(isShown("itemNode"));
    EXPECT_EQ(grid()->getMyAllMapListByIndex(0)->goodsId, kRation);
    history->consumableCounts[kRation] = 0;
    history->consumableCounts[kRation + 1] = 123456;
    NotificationCenter::getInstance()->postNotification("EQU_RE_SCE");
    EXPECT_TRUE(says(Fmt("12%s", LL("cnwan")), grid()->cellOf(0)));

    tapIn("BackPackLayer", "menuItem0");
    EXPECT_EQ(vxData->m_mGoodsItem[grid()->getMyAllMapListByIndex(0)->goodsId]->GetUIStar(), 5);
    picture("backpack-five-stars");
    tapIn("BackPackLayer", Fmt("goods%d", grid()->getMyAllMapListByIndex(0)->goodsId));
    ASSERT_TRUE(opened("GoodsInfoDialogLayer"));
    BackPackFunMenuSprite* menu = BackPackFunMenuSprite::create(bagged(kSword).front(), grid());
    EXPECT_FALSE(find("function3", menu));
    find<PictureButton>("function2", menu)->activate();
    EXPECT_TRUE(opened("TreasureFunLayer"));
    EXPECT_FALSE(opened("GoodsInfoDialogLayer") || opened("BackPackLayer"));

    close("TreasureFunLayer");
    ASSERT_TRUE(untilAnswered());
    show(BackPackLayer::create());
    tap(grid()->cellOf(0));
    tapIn("GoodsInfoDialogLayer", "forgeMenuItem");
    seconds(1.5f);
    EXPECT_TRUE(opened("TreasureFunLayer"));
    EXPECT_FALSE(opened("BackPackLayer"));
}

TEST_F(BackPack, OpensChestsAndMakesThingsForGood) {
    const int chests = history->getConsumeNum(kWeaponChest), fragments = history->getConsumeNum(kFragment);
    const int boxes = history->getConsumeNum(kBookBox), books = history->getConsumeNum(kBook);
    const int silver = history->getMoney();
    const size_t swords = bagged(kSword).size(), spears = bagged(kSpear).size(), plain = bagged(kPlainSword).size();
    const char* const dialog = "SelectNewTreasureLayer";

    useProp(kWeaponChest);
    for (int i = 0; i < 2; ++i) tapIn(dialog, "plusMenuItem");
    choose(dialog, 0, kSpear);
    choose(dialog, 2, kSword);
    picture("backpack-chests");
    tapIn(dialog, "confirm");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_TRUE(says(std::to_string(chests - 2), grid())) << "the chest without a choice stays";

    useProp(kGiftBox);
    choose(dialog, 0, kSilver);
    tapIn(dialog, "confirm");
    ASSERT_TRUE(close("TakeGoodsLayer", true));

    useProp(kFragment);
    tapIn(dialog, "plusMenuItem");
    tapIn(dialog, "confirm");
    ASSERT_TRUE(close("TakeGoodsLayer", true));

    useProp(kBookBox);
    tapIn("BagUseItemLayer", "slot");
    tapIn("GoodsSelectTableLayer", "btn_confirm");
    ASSERT_TRUE(until([&] { return !opened("GoodsSelectTableLayer"); }));
    tapIn("BagUseItemLayer", "btn_confirm");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    seconds(0.3f);
    EXPECT_FALSE(opened("BagUseItemLayer"));

    for (const char* when : {"at once", "after a login"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(history->getConsumeNum(kWeaponChest), chests - 2);
        EXPECT_EQ(bagged(kSword).size(), swords + 1);
        EXPECT_EQ(bagged(kSpear).size(), spears + 1);
        EXPECT_EQ(history->getMoney(), silver + 5000);
        EXPECT_EQ(history->getConsumeNum(kFragment), fragments - 60);
        EXPECT_EQ(bagged(kPlainSword).size(), plain + 2);
        EXPECT_EQ(history->getConsumeNum(kBookBox), boxes - 1);
        EXPECT_EQ(history->getConsumeNum(kBook), books + 5);
        logInAgain();
    }
}

TEST_F(BackPack, ATicketStrengthensAWornTreasureForGood) {
    constexpr int kStars = 5;
    const char* const picker = "TreasureSelectGoodsTableView";
    history->consumableCounts[kLevelTicket] = 1;

    useProp(kLevelTicket);
    tapIn("BagUseItemLayer", "slot");
    tapIn(picker, Fmt("tab%d", kStars));
    auto* offered = static_cast<TreasureSelectGoodsTableView*>(opened(picker));
    const std::string netId = offered->getElemDataByIndex(0)->getNetId();
    const OwnedTreasure worn = findOwnedTreasure(netId);
    ASSERT_GT(worn.wearerHeroId, 0);
    tap(offered->cellOf(0));
    tapIn("GoodsInfoDialogLayer", "selectMenuItem");
    tapIn(picker, "confirm");
    Node* dialog = opened("BagUseItemLayer");
    tapIn("BagUseItemLayer", "btn_confirm");
    ASSERT_TRUE(untilAnswered());
    picture("backpack-ticket");
    EXPECT_TRUE(says("+10", dialog));
    EXPECT_FALSE(find<Widget>("btn_confirm", dialog)->isTouchEnabled()) << "it was the last";
    EXPECT_FALSE(isShown(Fmt("goods%d", kLevelTicket)));
    const Ids effects = worn.goods->getStrSeidArr();
    ASSERT_EQ(effects.size(), 1u);
    EXPECT_TRUE(vxData->m_mSeid.count(effects.at(6)));

    logInAgain();
    EXPECT_EQ(findOwnedTreasure(netId).goods->getStrengLv(), 10);
    EXPECT_EQ(findOwnedTreasure(netId).goods->getStrSeidArr(), effects);
}

TEST_F(BackPack, TheServerHoldsTicketsToTheirLevelsAndLuck) {
    const std::string plain = bagged(kPlainSword).front()->netId, fine = bagged(105).front()->netId;
    EXPECT_FALSE(strengthens(kRangeTicket + 1, plain)) << "below its range";
    EXPECT_FALSE(strengthens(kWeaponChest, plain));
    EXPECT_FALSE(strengthens(kRangeTicket, "nobody's"));
    ASSERT_TRUE(strengthens(kLevelTicket, plain));
    EXPECT_EQ(answer["successType"], 2) << "ten is the most for one star";
    EXPECT_FALSE(strengthens(kRangeTicket + 1, plain));

    ASSERT_TRUE(strengthens(kLevelTicket, fine));
    EXPECT_FALSE(strengthens(kLevelTicket, fine));
    EXPECT_FALSE(strengthens(kRangeTicket, fine)) << "above its range";
    for (int level = 10; level < 20; ++level) ASSERT_TRUE(strengthens(kRangeTicket + 1, fine));
    EXPECT_EQ(jsonIdSet(answer["sts"]).size(), 3u);
    fixRolls({50, 49});
    ASSERT_TRUE(strengthens(kLuckTicket, fine));
    EXPECT_EQ(answer["successType"], 0);
    EXPECT_EQ(answer["consume"][0]["goodID"], kLuckTicket);
    ASSERT_TRUE(strengthens(kLuckTicket, fine));
    EXPECT_EQ(answer["goodSTlv"], 21);
}

TEST_F(BackPack, TheServerGivesOnlyWhatIsOfferedAndPaidFor) {
    std::string tooMany = "[103";
    for (int i = history->getConsumeNum(kWeaponChest); i > 0; --i) tooMany += ",103";
    const std::pair<int, std::string> chests[] = {{kWeaponChest, "[103,105]"},
                                                  {kWeaponChest, "[]"},
                                                  {kWeaponChest, tooMany + "]"},
                                                  {kLevelTicket, "[0]"},
                                                  {kBookBox, "[103]"}};
    for (const auto& [chest, choices] : chests)
        EXPECT_FALSE(isGranted("selectGoods", NetForm::ofPlayer().add("goodID", chest).add("arr", choices, kRawJson)))
            << chest << choices;
    const int most = history->getConsumeNum(kFragment) / 30;
    const auto makes = [&](int product, int count) {
        return isGranted("jewelleryComposed", NetForm::ofPlayer().add("goodID", product).add("count", count));
    };
    for (const int count : {0, -1, most + 1, 143165577}) EXPECT_FALSE(makes(kPlainSword, count)) << count;
    EXPECT_FALSE(makes(kSword, 1));
    EXPECT_TRUE(makes(kPlainSword, most));
}

TEST_F(BackPack, TheAmountOfChestsPagesAndDropsTheChoiceOfARemovedSlot) {
    changesOneSide();
    const char* const dialog = "SelectNewTreasureLayer";
    history->consumableCounts[kWeaponChest] = 7;
    show(SelectNewTreasureLayer::create(kWeaponChest, this));
    tapIn(dialog, "minusMenuItem");
    EXPECT_TRUE(says("1"));
    for (int i = 0; i < 8; ++i) tapIn(dialog, "plusMenuItem");
    EXPECT_TRUE(says("7"));
    choose(dialog, 5, kSpear);
    tapIn(dialog, "menuUp");
    EXPECT_FALSE(isShown("goodBg1"));
    choose(dialog, 0, kSword);
    tapIn(dialog, "minusMenuItem");
    EXPECT_TRUE(isShown("goodBg5") && !isShown("menuDown"));
    tapIn(dialog, "plusMenuItem");
    tapIn(dialog, "confirm");
    EXPECT_EQ(heard, (std::vector<Ids>{{{0, kSpear}}}));
}

TEST_F(BackPack, FragmentsMakeNoMoreThanTheyAreEnoughFor) {
    changesOneSide();
    const char* const dialog = "SelectNewTreasureLayer";
    for (const auto& [owned, counter] : {std::pair(29, "29/30"), std::pair(89, "89/60")}) {
        history->consumableCounts[kFragment] = owned;
        show(SelectNewTreasureLayer::create(kFragment, this));
        for (int i = 0; i < 3; ++i) tapIn(dialog, "plusMenuItem");
        EXPECT_TRUE(says(counter));
        tapIn(dialog, "goodBg0");
        EXPECT_TRUE(close("GoodsInfoDialogLayer"));
        tapIn(dialog, "confirm");
        EXPECT_FALSE(opened(dialog));
    }
    EXPECT_EQ(heard, (std::vector<Ids>{{{0, kFragment}, {1, kPlainSword}, {2, 30}, {3, 2}}}));
}

TEST_F(BackPack, ARewardsChestsAllNeedAChoice) {
    const char* const dialog = "SelectAllTreasureLayer";
    Ids chests, wanted;
    for (int position = 0; position < 7; ++position) {
        chests[position] = position < 6 ? kThreeStarTicket : kThreeStarTicket + 1;
        wanted[position] = position < 6 ? kSword + 5 * position : kSword + 1;
    }
    show(SelectAllTreasureLayer::create(chests, this));
    for (int position = 0; position < 6; ++position) choose(dialog, position, wanted[position]);
    tapIn(dialog, "confirm");
    EXPECT_TRUE(heard.empty());
    EXPECT_TRUE(says(LL("noshiyongxzzq")));
    tapIn(dialog, "menuDown");
    choose(dialog, 0, wanted[6]);
    tapIn(dialog, "confirm");
    EXPECT_EQ(heard, std::vector<Ids>{wanted});
    EXPECT_FALSE(opened(dialog));

    EXPECT_TRUE(SelectTreasureTableView::create(6, 1, this)->getCandidates().empty()) << "none of them is divine";
    EXPECT_TRUE(SelectTreasureTableView::create(kLevelTicket, this)->getCandidates().empty());
}

} // namespace
