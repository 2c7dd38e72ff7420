// The dialogs that tell about an item, and where their buttons lead.
#include "data/GameIds.h"
#include "model/HistoryActor.h"
#include "screens/items/AddTreasureLayer.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/items/NewBookListLayer.h"
#include "screens/items/NewBookListTableView.h"
#include "screens/items/TreasureFunction.h"
#include "tests/ServerTest.h"
#include "ui/generals/GearSlotSprite.h"

namespace {

using Dialog = GoodsInfoDialogLayer;
using Names = std::vector<std::string>;

// The arrows test counts on 103 having neighbours on both sides: it steps from there down to 101
// and up to 105, so another id here changes its numbers of taps.
constexpr int kPlainSword = 1, kTreasure = 103, kChest = 831, kTicket = 841;
constexpr int kWeaponSlot = 3;
constexpr Vec2 kBeside{20, 20};

// Opens the item dialogs on a logged-in client, taps their buttons by node name and looks at which
// screen opens, what is reported or what the model holds afterwards. The fixture is itself the
// delegate that the dialogs receive, so an answer arrives in RunFunction and is kept in order of
// arrival. The dialogs are handed the address of treasure, which is a member so that it outlives
// the body of each test.
class ItemDialogsTest : public ServerTest, public EventDelegate {
protected:
    // The base must be set up before anybody can log in. Every test starts as the veteran; one
    // that needs another player logs in again itself.
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
        treasure = HistoryGoods(kTreasure);
        // Strength 20 is chosen to lie between the thresholds used below: the effect cast at 6 is
        // reached, 12 is reached with nothing cast, and 24 is cast but out of reach. The
        // enchantments at 10 and 35 also fall on either side of it.
        treasure.strengLv = 20;
        treasure.strSeids = {{6, 3301}, {24, 3302}};
        treasure.enchantSeids = {{10, 3321}, {35, 3333}};
    }
    void RunFunction(int answer) override { answers.push_back(answer); }

    // Earlier layers go first, so that a lookup by name cannot find a button of the previous
    // dialog. The layer comes back with its own type, which lets a caller go on configuring it, as
    // the consumables test does with setIsCanUse.
    template <class T>
    T* show(T* layer) {
        application->removeAllFunctionLayer();
        openScreen(layer);
        frames();
        return layer;
    }
    // The names come in the order of this list and not as they stand on the screen, so expected
    // lists must keep the same order: "unload" before "forge", for instance. A button that is not
    // among these five goes unnoticed.
    Names buttons() const {
        Names shown;
        for (const char* name : {"change", "unload", "streng", "select", "forge"})
            if (isShown(Fmt("%sMenuItem", name))) shown.push_back(name);
        return shown;
    }
    static std::string text(const char* name) { return find<Label>(name)->getString(); }
    // Compares the whole text, so a label that merely contains the words does not match. Nodes of
    // other types fail the cast and are passed over.
    Node* labelOf(const std::string& words) const {
        return findIf(scene, [&](Node* node) {
            const auto* label = dynamic_cast<Label*>(node);
            return label && label->getString() == words;
        });
    }
    // As the general's screen has it.
    void openSlot(int slot) {
        // The dialog is opened by a tap on a slot icon rather than by Dialog::create, so it shows
        // the gear that the general wears and not the fixture's treasure. The icon needs its slot
        // number and view mode before the tap.
        Layer* screen = Layer::create();
        GearSlotSprite* icon = GearSlotSprite::create(worn(slot), 1);
        icon->setAttribute(1, slot);
        icon->setIsBattle(Dialog::kGeneralView);
        icon->setPosition({60, 300});
        screen->addChild(icon);
        show(screen);
        tap(icon);
    }
    // Looked up anew at each call, so that a test sees what the slot holds after the server has
    // answered.
    static HistoryGoods* worn(int slot) { return history->actorMap.at(0)->equipSlots.at(slot); }

    HistoryGoods treasure;
    std::vector<int> answers;
};

TEST_F(ItemDialogsTest, EachModeOffersItsOwnButtons) {
    changesOneSide();
    HistoryGoods plain(kPlainSword);
    // Makers are listed instead of finished dialogs, because each show() clears away the layers
    // before it; a dialog is built only when its turn comes.
    const std::pair<std::function<Dialog*()>, Names> kCases[] = {
        {[&] { return Dialog::create(&treasure, 1, this, Dialog::kGeneralView); }, {"change", "unload", "forge"}},
        {[&] { return Dialog::create(&plain, 1, this, Dialog::kGeneralView); }, {"streng"}},
        {[&] { return Dialog::create(&treasure, 1, this, Dialog::kBattleView); }, {}},
        {[&] { return Dialog::create(&treasure, this, 0); }, {"change", "unload"}},
        {[&] { return Dialog::create(&treasure, Dialog::kDocked); }, {}},
        {[&] { return Dialog::create(kTreasure, this, true); }, {"select"}},
        {[&] { return Dialog::create(&treasure, Dialog::kViewOnly); }, {}},
        {[&] { return Dialog::create(&treasure, Dialog::kInBackpack, 0, this); }, {"forge"}},
    };
    for (const auto& [make, offered] : kCases) {
        show(make());
        EXPECT_EQ(buttons(), offered);
    }
    history->setMasterLv(0); // the workshop is not open yet
    show(Dialog::create(&treasure, Dialog::kInBackpack, 0, this));
    EXPECT_EQ(buttons(), Names{});
    EXPECT_FALSE(Dialog::create(999999, this, true));
}

TEST_F(ItemDialogsTest, ButtonsLeadOnAndCloseTheDialog) {
    // The forge button has two destinations: with tatter 0 it leads to TreasureFunLayer, with
    // tatter 1 to TreasureRepairLayer.
    const struct {
        const char* button;
        int tatter;
        const char* screen;
    } kCases[] = {{"changeMenuItem", 0, "ChangeEquipmentTableView"},
                  {"forgeMenuItem", 0, "TreasureFunLayer"},
                  {"forgeMenuItem", 1, "TreasureRepairLayer"}};
    for (const auto& one : kCases) {
        treasure.tatter = one.tatter;
        // A weak reference, since the button is expected to destroy the dialog: a strong one would
        // keep it alive, and a raw pointer could not tell that it is gone.
        const Weak<Node> dialog = show(Dialog::create(&treasure, 1, this, Dialog::kGeneralView));
        ASSERT_TRUE(untilAnswered()); // what the closed workshop asks
        tapOn(one.button);
        EXPECT_TRUE(opened(one.screen)) << one.screen;
        EXPECT_FALSE(dialog.get()) << one.screen;
    }
    show(Dialog::create(&treasure, this, 0, true, false));
    tapOn("selectMenuItem");
    // The answers pile up over the whole test, so this also proves that the change and forge
    // buttons above reported nothing to the delegate.
    EXPECT_TRUE(answers.empty());
    show(Dialog::create(&treasure, this, 0, false, true));
    tapOn("selectMenuItem");
    EXPECT_EQ(answers, std::vector{3});
    EXPECT_FALSE(opened("GoodsInfoDialogLayer"));
}

TEST_F(ItemDialogsTest, GearRisesALevelForThePriceThatIsShown) {
    logIn();
    ASSERT_TRUE(untilAnswered());
    // Both numbers are taken before the purchase, as the checks after it compare against them.
    const int level = worn(kWeaponSlot)->getLevel(), seals = history->getJadeSeal();
    openSlot(kWeaponSlot);
    tapOn("strengMenuItem");
    // The table is keyed by the level to be reached: rising from 4 to 5 costs entry 5.
    const int price = vxData->m_mEquipUpSealConsume[level + 1];
    EXPECT_TRUE(says(std::to_string(price), opened("ActorPopLayer")));
    tapOn("confirm");
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(worn(kWeaponSlot)->getLevel(), level + 1);
    EXPECT_EQ(history->getJadeSeal(), seals - price);
    EXPECT_EQ(text("abilityNumLab1"), std::to_string(worn(kWeaponSlot)->GetGoodsAtk()));

    // The top level is set by hand to reach the refusal without paying for every step. The tap
    // must then bring the message and no price popup.
    worn(kWeaponSlot)->setLevel(worn(kWeaponSlot)->GetMaxLv());
    tapOn("strengMenuItem");
    EXPECT_TRUE(says(LL("yijingdaodazuidadengji")) && !opened("ActorPopLayer"));
    worn(kWeaponSlot)->setLevel(level + 1);
}

TEST_F(ItemDialogsTest, ATreasureIsUnloadedIntoTheBag) {
    // An empty slot would make the check after the unloading pass without anything having been
    // taken off.
    ASSERT_TRUE(worn(0)->isGoods());
    const int inBag = history->bagGoods.size();
    openSlot(0);
    tapOn("unloadMenuItem");
    ASSERT_TRUE(untilAnswered());
    EXPECT_FALSE(worn(0)->isGoods());
    EXPECT_EQ(history->bagGoods.size(), inBag + 1);
}

TEST_F(ItemDialogsTest, BesideAListItReportsStaysAndFollowsTheSelection) {
    changesOneSide();
    HistoryGoods plain(kPlainSword);
    Dialog* dialog = show(Dialog::create(&treasure, this, 2));
    dialog->setPosition({560, 40});
    dialog->updateGoodAttach();
    EXPECT_EQ(text("actorNameLab"), "关羽");
    tapOn("changeMenuItem");
    tapOn("unloadMenuItem");
    // In this mode a tap outside neither closes the dialog nor reports anything: the answers stay
    // at 1 for change and 2 for unload, and the same dialog is used further on.
    tap(kBeside);
    EXPECT_EQ(answers, (std::vector{1, 2}));

    // Hands the dialog another item and refreshes its panels, then tells whether the heading of
    // the enchantments is on show.
    const auto choose = [&](HistoryGoods* item) {
        dialog->updateAllShow(item, 0);
        dialog->initBattltShow();
        dialog->clickGooodAttach();
        return says("附魔属性");
    };
    EXPECT_FALSE(choose(&treasure));
    EXPECT_FALSE(isShown("actorNameLab"));
    // The panel is opened once by this tap and the choice lasts: the next treasure shows its
    // enchantments at once, while the plain sword has none to show.
    tapOn("attachMenuItem");
    EXPECT_TRUE(choose(&treasure));
    EXPECT_FALSE(choose(&plain));
    EXPECT_EQ(text("nameLab"), plain.GetGoodsName(0));

    treasure.netId = "in a preset";
    dialog->listMode = 18;
    dialog->generalId = 1;
    const int ownClass = history->actorMap.at(0)->getOccupationType()->cid;
    // The plan of the other class is still in place when the second case runs, so "unload" appears
    // because the general's own class now has the item too. With only the other class's plan, the
    // dialog offers "change".
    for (const auto& [jobClass, offered] : {std::pair{ownClass + 1, "change"}, {ownClass, "unload"}}) {
        history->quickEquipPlans[jobClass][5][2] = treasure.netId;
        choose(&treasure);
        EXPECT_EQ(buttons(), Names{offered});
    }
}

TEST_F(ItemDialogsTest, PanelsShowWhatTheStrengthUnlocksAndTellOfTheFirstEnchantments) {
    show(Dialog::create(&treasure, 1, this, Dialog::kBattleView));
    EXPECT_TRUE(says(vxData->m_mSeid[3301]->Info));
    EXPECT_FALSE(says("强化6级后可铸造"));
    EXPECT_TRUE(says("强化12级后可铸造")); // reached, but nothing cast
    EXPECT_TRUE(says("强化24级后可铸造")); // cast, but not reached
    tap(labelOf(vxData->m_mSeid[3321]->sename));
    EXPECT_TRUE(close("SeidElemDialogNewLayer"));
    // No enchantment dialog comes from this label, and the tap closes the item's dialog instead.
    tap(labelOf(vxData->m_mSeid[3333]->sename));
    EXPECT_FALSE(opened("SeidElemDialogNewLayer"));
    EXPECT_FALSE(opened("GoodsInfoDialogLayer"));
}

TEST_F(ItemDialogsTest, ARivalsItemHasNoBadges) {
    history->actorMap.at(0)->camp = kEnemyCamp;
    history->activeScreenId = kBattleScene;
    for (const auto& [type, hasBadge] : {std::pair{kArenaBattle, false}, {kCampaignBattle, true}}) {
        history->battleType = type;
        // The dialog is never put on a screen, so this reference alone keeps it alive while its
        // badge is looked up.
        const RefPtr<Node> dialog(Dialog::create(&treasure, 1, this, Dialog::kBattleView));
        EXPECT_EQ(find("starUpEnable", dialog.get())->isVisible(), hasBadge) << type;
    }
    history->activeScreenId = kNoScene;
}

TEST_F(ItemDialogsTest, EveryDescriptionCanBeScrolledIntoView) {
    for (const auto& [goodsId, item] : vxData->m_mGoodsItem) {
        if (item->consumable) continue;
        HistoryGoods goods(goodsId);
        const RefPtr<Node> dialog(Dialog::create(&goods, this, 1));
        const Node* content = find<ScrollView>("scrollView", dialog.get())->getContainer();
        // The origin of the label is its lower left corner. Carried over into the content's space,
        // a y of -30 would mean that the text ends 30 units below the area that can be scrolled
        // to.
        const Vec2 foot = find("infoLab", dialog.get())->convertToWorldSpace({});
        EXPECT_GE(content->convertToNodeSpace(foot).y, 0) << goodsId;
    }
}

TEST_F(ItemDialogsTest, AConsumablesButtonLeadsWhereItsActionSays) {
    // Action 1 on the same chest has three outcomes: a preview leads to SelectTreasureLayer, an
    // opener to SelectNewTreasureLayer, and with neither the info layer stays.
    const struct {
        int goodsId, action;
        bool withOpener, preview;
        const char* shown;
    } kCases[] = {{kChest, 1, false, true, "SelectTreasureLayer"},
                  {kChest, 1, true, false, "SelectNewTreasureLayer"},
                  {kChest, 1, false, false, "ConsumeInfoLayer"},
                  {kTicket, 2, false, false, "BagUseItemLayer"},
                  {kTicket, 4, true, false, "ConsumeInfoLayer"}};
    for (const auto& one : kCases) {
        show(ConsumeInfoLayer::create(one.goodsId, true))
            ->setIsCanUse(one.action, one.withOpener ? this : nullptr, one.preview);
        tapOn("useMenuItem");
        EXPECT_TRUE(opened(one.shown)) << one.shown;
        // One child means that the next layer took the place of the info layer instead of lying on
        // top of it.
        EXPECT_EQ(container->getChildren().size(), 1u) << one.shown;
    }
    show(ConsumeInfoLayer::create(kSilver, true));
    EXPECT_TRUE(says(Fmt("持有: %d", history->getMoney())));
    EXPECT_FALSE(isShown("useMenuItem"));
}

TEST_F(ItemDialogsTest, WhatWasMadeTellsAboutItselfAndClosesAtAnyOtherTap) {
    show(AddTreasureLayer::create({{0, &treasure}}, {{0, {{0, kChest}, {1, 2}}}}, kResetFunction));
    EXPECT_TRUE(says("恭喜，重置成功！"));
    tapOn("product");
    EXPECT_TRUE(opened("GoodsInfoDialogLayer"));
    // Two layers are open here, and each tap may close only the upper one: first the dialog, then
    // the layer that opened it.
    tap(kBeside);
    EXPECT_FALSE(opened("GoodsInfoDialogLayer"));
    EXPECT_TRUE(opened("AddTreasureLayer"));
    tap(kBeside);
    EXPECT_FALSE(opened("AddTreasureLayer"));
}

TEST_F(ItemDialogsTest, TheHandbookListsEveryFamilyOnceByItsTab) {
    show(createRef<NewBookListLayer>());
    const auto* list = dynamic_cast<NewBookListTableView*>(
        findIf(scene, [](Node* node) { return dynamic_cast<NewBookListTableView*>(node); }));
    const std::vector<int> all = list->shownGoods();
    EXPECT_EQ(all.size(), vxData->m_mAtlasData.size());
    std::vector<int> byTabs;
    for (int tab = 1; tab <= 12; ++tab) {
        tapOn(Fmt("tab%d", tab));
        byTabs.insert(byTabs.end(), list->shownGoods().begin(), list->shownGoods().end());
    }
    // Equal order and length rule out an item that is missing from the tabs or listed under two of
    // them.
    EXPECT_EQ(byTabs, all);
    EXPECT_EQ(list->shownGoods(), (std::vector{190, 244})); // shields have no tab of their own
}

TEST_F(ItemDialogsTest, TheHandbooksArrowsStepThroughTheStarsOfACopy) {
    Dialog* dialog = Dialog::create(&treasure, Dialog::kInHandbook);
    dialog->setResetNumVisible(false);
    show(dialog);
    const auto attackAfter = [&](const char* arrow, int taps) {
        for (int i = 0; i < taps; ++i) tapOn(arrow);
        return text("abilityNumLab1");
    };
    const auto attackOf = [](int goodsId) { return std::to_string(HistoryGoods(goodsId).GetGoodsAtk()); };
    // From 103 two taps reach 101, and a third changes nothing. Going back, four taps reach 105
    // and the fifth is spent at the end of the row.
    EXPECT_EQ(attackAfter("leftArrow", 2), attackOf(101));
    EXPECT_EQ(text("huoqufsLab"), vxData->m_mAtlasInfo[101]);
    EXPECT_FALSE(isShown("composeEnable")) << "nobody composes in a book";
    EXPECT_EQ(attackAfter("leftArrow", 1), attackOf(101));
    EXPECT_EQ(attackAfter("rightArrow", 5), attackOf(105));
    // The arrows change the dialog's own copy; the caller's item must keep its id.
    EXPECT_EQ(treasure.getGoodsId(), kTreasure);

    HistoryGoods single(226);
    show(Dialog::create(&single, Dialog::kInHandbook));
    EXPECT_FALSE(isShown("leftArrow"));
}

} // namespace
