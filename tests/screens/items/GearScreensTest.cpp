// Changing equipment, presets, jewels and the set bonuses, on the veteran's account.
#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "screens/general_detail/AddJewelAnimature.h"
#include "screens/general_detail/AddJewelSeidLayer.h"
#include "screens/general_growth/QuicklyPrepareGoods.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/NewJewelryNode.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterMode.h"
#include "screens/treasure_strengthening/ArtifactProtectLayer.h"
#include "server/Treasures.h"
#include "tests/ServerTest.h"
#include "ui/generals/GearSlotSprite.h"

namespace {

constexpr int kLord = 1, kOtherLord = 9; // of one class, and both dressed
constexpr int kFirstMetal = 401, kThirdMetal = 403, kFifthMetal = 405, kFirstWood = 407;

class GearScreensTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    static HistoryActor& lord() { return *actorOfHero(kLord); }
    static std::string weaponOf(int heroId) {
        const HistoryGoods* worn = actorOfHero(heroId)->equipSlots.at(0);
        return worn->isGoods() ? worn->getNetIdS() : "";
    }
    static int attack() { return lord().getRealAbility(0, false, true, -1, -1, -1, false, false); }

    void tapAndWait(const std::string& name) {
        tapOn(name);
        ASSERT_TRUE(untilAnswered());
        frames();
    }
    bool succeeds(const char* function, const NetForm& form) {
        changesOneSide();
        bool heard = false;
        ITools::getInstance()->call(function, form, scene, [&heard](const Json::Value&) { heard = true; });
        return untilAnswered() && heard;
    }
    void confirm(const std::string& button) {
        tapOn(button);
        ASSERT_TRUE(opened("DJPopLayer")) << button;
        tapAndWait("sure");
    }

    // --- the list ---------------------------------------------------------
    ChangeEquipmentTableView* list() const {
        return dynamic_cast<ChangeEquipmentTableView*>(opened("ChangeEquipmentTableView"));
    }
    void openWeapons(int heroId = kLord, int rosterMode = 0) {
        GearSlotSprite* icon = GearSlotSprite::create(nullptr, 1);
        icon->setAttribute(heroId, 0);
        icon->rosterMode = rosterMode;
        icon->setPosition(50, 50);
        scene->addChild(icon);
        frames();
        tap(icon);
        icon->setVisible(false);
        ASSERT_TRUE(list());
    }
    // Of the first item that this general wears, or that lies in the bag; answers its net id.
    std::string ask(const char* button, int wearer) {
        int index = 0;
        while (list()->getElemDataByIndex(index) && list()->getElemDataByIndex(index)->actorId != wearer) ++index;
        const EquipmentElem* entry = list()->getElemDataByIndex(index);
        if (!entry) return ADD_FAILURE() << "nothing of " << wearer, "";
        const std::string netId = entry->goods->getNetIdS();
        list()->setClickMenu(index);
        tapAndWait(button);
        return netId;
    }
    std::string putOn(int wearer) { return ask("changeMenuItem", wearer); }
    std::string takeOff(int wearer) { return ask("unloadMenuItem", wearer); }

    // --- presets and jewels -----------------------------------------------
    void openPresets(int mode) {
        openScreen(QuicklyPrepareGoods::create(&lord(), nullptr, mode));
        frames();
    }
    std::string planOtherLordsWeapon() {
        tapAndWait("buttonYellow0");
        tapOn("GoodsElem0");
        return list() ? putOn(kOtherLord) : "no list";
    }
    void openSocket(int socket) {
        NewJewelryNode* page = NewJewelryNode::create();
        scene->addChild(page, -1);
        page->updateShow(kLord);
        page->onClickAddJewelry(socket);
        frames();
    }
    void pickJewel(int goodsId) {
        // No frame between: the icon tells a long press by the machine's clock.
        const Vec2 place = centreOf(find(Fmt("jewel%d", goodsId)));
        director->getEventDispatcher()->touchBegan(0, place);
        release(place);
    }
    static std::string textOf(const char* name, Node* root) { return find<Text>(name, root)->getString(); }
};

TEST_F(GearScreensTest, TheListOffersWhatHeCanWearByStars) {
    changesOneSide();
    lord().level = 30;
    openWeapons();
    std::set<int> stars;
    int lastStar = INT_MAX;
    for (int index = 0; const EquipmentElem* entry = list()->getElemDataByIndex(index); ++index) {
        EXPECT_EQ(entry->goods->GetGoodsType(), GoodsItem::weapon);
        EXPECT_TRUE(vxData->m_ppJobItem[lord().jobId][entry->goods->getItId()]);
        EXPECT_LE(entry->goods->getGoodAttr()->fit_lv, 30);
        EXPECT_LE(entry->goods->GetGoodsStar(), std::exchange(lastStar, entry->goods->GetGoodsStar()));
        stars.insert(lastStar);
    }
    EXPECT_GT(stars.size(), 1u);
    const std::string users = find<Label>("enableLab")->getString();
    EXPECT_NE(users.find(lord().getOccupationType()->name), std::string::npos) << "no weapon suits all: " << users;
    tapOn("goods1");
    EXPECT_EQ(list()->selectedIndex(), 1);
    tapOn("attachMenuItem");
    picture("gear-list-with-effects");
    tapOn("close");
    EXPECT_FALSE(list());

    history->battleType = kEventBattle; // nothing is lent
    EXPECT_FALSE(ChangeEquipmentTableView::create(kLord, GoodsItem::weapon, nullptr, 0));
}

TEST_F(GearScreensTest, AChangeOfWeaponsLasts) {
    openWeapons();
    const int armed = attack();
    takeOff(kLord);
    EXPECT_EQ(weaponOf(kLord), "");
    EXPECT_LT(attack(), armed);
    const std::string taken = putOn(kOtherLord);
    for (int login = 0; login < 2; ++login) {
        EXPECT_EQ(weaponOf(kLord), taken);
        EXPECT_EQ(weaponOf(kOtherLord), "");
        close("ChangeEquipmentTableView");
        logInVeteran();
    }
}

TEST_F(GearScreensTest, AnItemOfTheBagCannotBeTakenOff) {
    const std::string worn = weaponOf(kLord);
    openWeapons();
    takeOff(EquipmentElem::kInBag);
    EXPECT_FALSE(says("该装备不存在。")); // the server was not asked
    history->battleType = kEventBattle;
    takeOff(EquipmentElem::kInBag);
    EXPECT_EQ(weaponOf(kLord), worn);
}

TEST_F(GearScreensTest, LentItemsChangeHandsWithoutTheServerOrTheBag) {
    constexpr int kFirst = 2801, kSecond = 2802;
    const std::string own = weaponOf(kLord);
    const int inBag = history->bagGoods.size();
    vxData->initActivityActorDicData({{0, kLord}, {1, kOtherLord}});
    for (const int heroId : {kFirst, kSecond}) {
        actorOfHero(heroId)->level = lord().level;
        history->eventGoods.addElement(new HistoryGoods(lord().equipSlots.at(0)));
    }
    history->battleType = kEventBattle;
    openWeapons(kSecond);
    putOn(EquipmentElem::kInBag);
    close("ChangeEquipmentTableView");
    openWeapons(kFirst);
    putOn(EquipmentElem::kInBag);
    EXPECT_EQ(history->eventGoods.size(), 0);
    takeOff(kSecond);
    EXPECT_EQ(weaponOf(kSecond), "");
    EXPECT_NE(weaponOf(kFirst), "");
    takeOff(kFirst);
    EXPECT_EQ(weaponOf(kFirst), "");
    EXPECT_EQ(history->eventGoods.size(), 2);
    EXPECT_EQ(history->bagGoods.size(), inBag);
    EXPECT_EQ(weaponOf(kLord), own);
    close("ChangeEquipmentTableView");

    // The battle is given up, and a link leads to his own generals.
    openScreen(ActorListLayer::create(kGeneralsRoster, true, 0));
    frames();
    close("ActorListLayer");
    openWeapons();
    EXPECT_EQ(takeOff(kLord), own);
    EXPECT_EQ(history->bagGoods.size(), inBag + 1);
}

TEST_F(GearScreensTest, InTheTowerCopiesShareTheBagAndLeaveTheirOriginalsAlone) {
    constexpr int kFirst = 2801, kSecond = 2802;
    const std::string own = weaponOf(kLord);
    vxData->initActivityActorDicData({{0, kLord}, {1, kOtherLord}});
    for (const int heroId : {kFirst, kSecond}) actorOfHero(heroId)->level = lord().level;
    history->battleType = kTrialTowerBattle;
    openWeapons(kSecond, kTrialTowerRoster);
    const std::string taken = putOn(EquipmentElem::kInBag);
    EXPECT_EQ(weaponOf(kSecond), taken);
    close("ChangeEquipmentTableView");
    openWeapons(kFirst, kTrialTowerRoster);
    putOn(kSecond);
    tapAndWait("sure");
    EXPECT_EQ(weaponOf(kFirst), taken);
    EXPECT_EQ(weaponOf(kSecond), "");
    takeOff(kFirst);
    EXPECT_EQ(weaponOf(kFirst), "");
    close("ChangeEquipmentTableView");
    logInVeteran();
    EXPECT_EQ(weaponOf(kLord), own);
}

TEST_F(GearScreensTest, TheServerRefusesAWeaponOfAnotherJob) {
    for (int index = 0; index < history->bagGoods.size(); ++index) {
        const HistoryGoods& item = *history->bagGoods.elementAt(index);
        if (item.GetGoodsType() != GoodsItem::weapon || !item.EnableEquip(kLord)) continue;
        if (vxData->m_ppJobItem[lord().getJobId()][item.getItId()]) continue;
        EXPECT_FALSE(
            succeeds("equipment", NetForm::ofPlayer().add("heroID", kLord).add("id", item.getNetIdS()).add("s", 1)));
        return;
    }
    FAIL() << "he can use all that is in the bag";
}

TEST_F(GearScreensTest, PresetsOpenInTheirOrderForTheirPrices) {
    openPresets(kGeneralsRoster);
    const int gold = history->getGold();
    tapAndWait("buttonYellow2"); // free, and so unasked
    for (const char* wear : {"buttonBlue0", "buttonBlue1", "buttonBlue2"}) EXPECT_TRUE(isShown(wear)) << wear;
    picture("gear-presets");
    confirm("buttonYellow3");
    EXPECT_EQ(history->getGold(), gold - 500);
    EXPECT_TRUE(isShown("buttonBlue3"));
    tapOn("buttonBlue3"); // empty
    EXPECT_FALSE(opened("DJPopLayer"));

    history->setGold(999);
    tapOn("buttonYellow4");
    EXPECT_FALSE(opened("DJPopLayer"));
    history->setGold(2000);
    tapOn("buttonYellow5");
    EXPECT_TRUE(says(LL("qxkqqmdfa")));
    EXPECT_FALSE(opened("DJPopLayer"));

    logInVeteran();
    EXPECT_EQ(quickPlansOf(kOtherLord).size(), 4u);
    EXPECT_EQ(history->getGold(), gold - 500);
}

TEST_F(GearScreensTest, APresetTakesItsItemsFromWhoeverWearsThem) {
    openPresets(kGeneralsRoster);
    const std::string former = weaponOf(kLord), planned = planOtherLordsWeapon();
    EXPECT_EQ(weaponOf(kLord), former);
    EXPECT_FALSE(isShown("equipStateSp0"));
    const int inBag = history->bagGoods.size();
    confirm("buttonBlue0");
    EXPECT_TRUE(isShown("equipStateSp0"));
    close("QuicklyPrepareGoods");
    for (int login = 0; login < 2; ++login) {
        EXPECT_EQ(weaponOf(kLord), planned);
        EXPECT_EQ(weaponOf(kOtherLord), "");
        EXPECT_EQ(history->bagGoods.size(), inBag + 1);
        logInVeteran();
    }
}

TEST_F(GearScreensTest, APlannedItemComesFirstAndLeavesOnlyItsPreset) {
    openPresets(kGeneralsRoster);
    const std::string planned = planOtherLordsWeapon();
    tapAndWait("buttonYellow1");
    tapOn("GoodsElem6");
    ASSERT_TRUE(list());
    EXPECT_EQ(list()->getElemDataByIndex(0)->goods->getNetIdS(), planned);
    takeOff(kOtherLord);
    EXPECT_EQ(quickPlansOf(kLord)[0][0], "");
    EXPECT_EQ(weaponOf(kOtherLord), planned);
}

TEST_F(GearScreensTest, InALineUpAPresetLeavesHisOwnGearAlone) {
    openPresets(kArenaDefenceRoster);
    const std::string own = weaponOf(kLord), planned = planOtherLordsWeapon();
    confirm("buttonBlue0");
    EXPECT_EQ(weaponOf(kLord), planned);
    EXPECT_TRUE(isShown("equipStateSp0"));
    close("QuicklyPrepareGoods");
    AthleticsDataManager::getInstance()->restoreMirrorGoods();
    logInVeteran();
    EXPECT_EQ(weaponOf(kLord), own);
}

TEST_F(GearScreensTest, AKeptJewelMakesHimStrongerForGood) {
    const int plain = attack(), silver = history->getMoney(), jewels = history->getConsumeNum(kFifthMetal);
    openSocket(3);
    EXPECT_TRUE(isShown("text_no_seid"));
    pickJewel(kFifthMetal);
    tapAndWait("btn_add");
    tapOn("btn_close");
    tapOn("btn_cancel");
    EXPECT_EQ(attack(), plain);

    tapAndWait("btn_add");
    tapAndWait("btn_confirm");
    EXPECT_TRUE(isShown("seidCell_2"));
    EXPECT_FALSE(isShown("add", find("jewelry_3")));
    const JewelLine first = jewelLineAt(jewelSocketOf(kLord, 3), 0);
    const int setBonus = 5, jewelled = plain + setBonus + first.value * (lord().level - 1) / 100;
    EXPECT_GE(first.value, 25);
    tapOn("btn_close");
    EXPECT_FALSE(opened("NewAddJewelryLayer"));
    for (int login = 0; login < 2; ++login) {
        EXPECT_EQ(attack(), jewelled);
        EXPECT_EQ(jewelSocketOf(kLord, 3).goodID, kFifthMetal);
        EXPECT_EQ(history->getMoney(), silver - 2 * 1600);
        EXPECT_EQ(history->getConsumeNum(kFifthMetal), jewels - 2);
        logInVeteran();
    }
}

TEST_F(GearScreensTest, OnlyALineThatDiffersIsMarked) {
    openSocket(0);
    pickJewel(kFirstMetal);
    const std::pair<int, bool> kRolls[] = {{0, true}, {0, false}, {1, true}};
    for (const auto& [value, isMarked] : kRolls) {
        fixRolls({0, 0, 0, 0, 0, value}); // the order of the six abilities comes first
        tapAndWait("btn_add");
        EXPECT_EQ(isShown("changed", find("newSeidList")), isMarked) << value;
        tapAndWait("btn_confirm");
    }
    pickJewel(kFirstMetal);
    EXPECT_TRUE(says(LL("wxzzb")));
}

TEST_F(GearScreensTest, TheSelectionEndsWithTheLastJewelOfItsKind) {
    const NetForm roll = NetForm::ofPlayer().add("id", 1).add("goodID", kFirstMetal).add("hid", kLord);
    for (int left = history->getConsumeNum(kFirstMetal); left > 1; --left)
        ASSERT_TRUE(succeeds("openHeroFiveElements", roll));
    openSocket(0);
    pickJewel(kFirstMetal);
    EXPECT_TRUE(says("100"));
    tapAndWait("btn_add");
    tapOn("btn_cancel");
    EXPECT_FALSE(isShown("jewel401"));
    EXPECT_TRUE(says(LL("wxzzb")));
    EXPECT_FALSE(find<Widget>("btn_add")->isTouchEnabled());
}

TEST_F(GearScreensTest, TheServerKeepsOnlyWhatItRolled) {
    const auto place = [](int socket, int heroId) { return NetForm::ofPlayer().add("id", socket).add("hid", heroId); };
    EXPECT_FALSE(succeeds("addHeroFiveElements", place(1, kLord)));
    EXPECT_FALSE(succeeds("openHeroFiveElements", place(6, kLord).add("goodID", kFirstMetal)));
    EXPECT_FALSE(succeeds("openHeroFiveElements", place(1, kLord).add("goodID", 5002)));
    EXPECT_FALSE(succeeds("openHeroFiveElements", place(1, kLord).add("pos", 1).add("goodID", kFirstWood)));
    EXPECT_TRUE(succeeds("openHeroFiveElements", place(1, kLord).add("goodID", kFirstWood)));
    EXPECT_FALSE(succeeds("addHeroFiveElements", place(2, kLord)));
    EXPECT_FALSE(succeeds("addHeroFiveElements", place(1, kOtherLord)));
    EXPECT_TRUE(succeeds("addHeroFiveElements", place(1, kLord)));
    EXPECT_FALSE(succeeds("addHeroFiveElements", place(1, kLord)));
}

TEST_F(GearScreensTest, ASingleLineIsRolledAndKept) {
    openScreen(AddJewelSeidLayer::create(0, kLord - 1, nullptr));
    frames();
    const int jewels = history->getConsumeNum(kThirdMetal);
    tapOn("button1");
    EXPECT_FALSE(find("jewel407"));
    tapOn("jewel403");
    confirm("strengMenuItem");
    confirm("changeMenuItem");
    EXPECT_EQ(history->getConsumeNum(kThirdMetal), jewels - 2);
    tapOn("close");
    tapOn("cancel");
    tapAndWait("unloadMenuItem");
    const JewelGain gain = jewelGainOf(kLord, 0, 1);
    EXPECT_GT(gain.amount, 0);
    EXPECT_TRUE(says(Fmt("+%d", gain.amount)));
    seconds(2.2f);
    EXPECT_FALSE(opened("AddJewelAnimature"));
    tapOn("close");
    EXPECT_FALSE(opened("ShowJewelSeidLayer"));
    EXPECT_TRUE(says(jewelAttributeName(gain.type)));

    const std::vector<JewelLine> lines = jewelLinesOf(jewelSocketOf(kLord, 0));
    logInVeteran();
    EXPECT_EQ(jewelLinesOf(jewelSocketOf(kLord, 0)), lines);
    EXPECT_EQ(jewelSocketOf(kLord, 0).goodID, kThirdMetal);
}

TEST_F(GearScreensTest, TheOverviewShowsTheReachedLevelAndTheNext) {
    changesOneSide();
    const struct {
        int eachStrengthened;
        const char *level, *hp, *nextHp;
    } kCases[] = {{3, "0级", "+0", "+100"}, {8, "2级", "+200", "+300"}, {40, "10级", "+1000", nullptr}};
    for (const auto& expected : kCases) {
        for (int slot = 0; slot < 3; ++slot) lord().equipSlots.at(slot)->setStrengLv(expected.eachStrengthened);
        openScreen(ArtifactProtectLayer::create(kLord));
        EXPECT_EQ(textOf("pLv_num", find("cur_state")), expected.level);
        EXPECT_EQ(textOf("hp_num", find("cur_state")), expected.hp);
        EXPECT_EQ(isShown("later_state"), expected.nextHp != nullptr);
        if (expected.nextHp) EXPECT_EQ(textOf("hp_num", find("later_state")), expected.nextHp);
        close("ArtifactProtectLayer");
    }
    lord().jewels[4].goodID = kThirdMetal;
    openScreen(ArtifactProtectLayer::create(kLord));
    frames();
    tapOn("btn_1");
    EXPECT_TRUE(says(LF("zbhyqh", 6, 2)));
    for (const char* ability : {"attack", "intell", "defence"}) EXPECT_EQ(textOf("num", find(ability)), "+5");
}

} // namespace
