// The icons of items: what they show, and what a finger does with them.
#include "data/GameIds.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

using Texts = std::vector<std::string>;

constexpr int kPlainSword = 2;
constexpr int kFirstTreasure = 101, kTreasure = 105;
constexpr int kToken = 7501;
constexpr int kUnknown = 999999;
constexpr Vec2 kPlace{400, 300};

class ItemIconsTest : public PlayedGameTest {
protected:
    template <class T>
    T* put(T* icon) {
        icon->setPosition(kPlace);
        auto* panel = Layer::create();
        panel->addChild(icon);
        show(panel);
        return icon;
    }
    // Taps, and closes what has opened: its class.
    std::string opened(const Vec2& place = kPlace) {
        tap(place);
        for (YxLayer* dialog : open<YxLayer>()) {
            if (dialog->getParent() != container) continue;
            const std::string name = dialog->className();
            dialog->removeFromParent();
            frames();
            return name;
        }
        return "";
    }
};

TEST_F(ItemIconsTest, CountsAreShownFromTwoOn) {
    auto* icon = GoodsElemSprite::create(kSilver, 1, 1, false);
    const auto shown = [&](int count, int plus) {
        icon->updateSprite(kSilver, count, plus);
        return texts(icon);
    };
    EXPECT_EQ(shown(1, 0), Texts{});
    EXPECT_EQ(shown(2, 0), Texts{"2"});
    EXPECT_EQ(shown(5, 1), Texts{"5+"});
    EXPECT_EQ(shown(20000, 1), Texts{"2万+"});
    EXPECT_EQ(shown(123456, 0), Texts{"12万"});
    EXPECT_EQ(shown(1, 0), Texts{});
}

TEST_F(ItemIconsTest, RewardsCountAsTheirRowWantsIt) {
    struct Case {
        int goods, count;
        bool folded, onRight;
        Texts shown;
    };
    const Case cases[] = {
        {kSilver, 1, false, false, {}},
        {kSilver, 2, false, false, {"2"}},
        {kSilver, 2, false, true, {"x2"}},
        {kSilver, 10000, true, false, {"10000"}},
        {kSilver, 10001, true, false, {"1万"}},
        {kSilver, 123456, true, true, {"x12万"}},
        {kSilver, 10000000, false, false, {"10000000"}},
        {kSilver, 10000001, false, false, {"1000万"}},
        {kTreasure, 7, false, false, {}},
        {kUnknown, 7, false, false, {}},
    };
    for (const Case& c : cases) {
        auto* icon = HumbleGoodsSprite::create(c.goods, c.count, 1, c.onRight, true);
        if (c.folded) icon->setNumIsFold();
        icon->updataShow(c.goods, c.count);
        EXPECT_EQ(texts(icon), c.shown) << c.goods << " x " << c.count;
    }
}

TEST_F(ItemIconsTest, AnOwnedItemShowsItsGrowth) {
    const std::pair<int, const char*> kLights[] = {{9, "white"},   {10, "green"},  {29, "blue"},
                                                   {30, "yellow"}, {39, "yellow"}, {40, "purple"}};
    for (const auto& [level, light] : kLights) EXPECT_STREQ(strengthenMovement(level), light) << level;

    HistoryGoods treasure(kTreasure);
    treasure.strengLv = 12;
    treasure.treasureLv = 3;
    GoodsElemSprite* icon = GoodsElemSprite::create(&treasure, 1);
    EXPECT_EQ(texts(icon), (Texts{"+12", "Lv3"}));
    icon->updateSprite(kSilver, 5, 0); // meant for the other kind of icon
    EXPECT_EQ(texts(icon), (Texts{"+12", "Lv3"}));
    icon->updateSprite(nullptr, kSilver, 5); // becomes one
    EXPECT_EQ(texts(icon), Texts{"5"});
    icon->updateSprite(&treasure);
    EXPECT_EQ(texts(icon), Texts{"5"});
    icon->updateSprite(&treasure, 0, 0);
    EXPECT_EQ(texts(icon), (Texts{"+12", "Lv3"}));
}

TEST_F(ItemIconsTest, ATapTellsAboutTheItem) {
    auto* counted = put(GoodsElemSprite::create(kSilver, 5, 1, false));
    EXPECT_EQ(opened(), "ConsumeInfoLayer");
    counted->touchEnabled = false;
    EXPECT_EQ(opened(), "");
    counted->touchEnabled = true;
    counted->getParent()->setVisible(false);
    EXPECT_EQ(opened(), "");
    counted->getParent()->removeFromParent();

    const std::pair<int, const char*> kRewards[] = {{kSilver, "ConsumeInfoLayer"},
                                                    {kTreasure, "GoodsInfoDialogLayer"},
                                                    {kToken, "ActorDetailsLayer"},
                                                    {kUnknown, ""}};
    for (const auto& [goods, dialog] : kRewards) {
        auto* reward = put(HumbleGoodsSprite::create(goods, 1, 1, false, false));
        EXPECT_EQ(opened(), dialog) << goods;
        reward->getParent()->removeFromParent();
    }
    // What it opens must not lie under the icon's own screen.
    constexpr int kHigh = 7;
    auto* high = put(HumbleGoodsSprite::create(kSilver, 1, 1, false, false));
    high->getParent()->setLocalZOrder(kHigh);
    tap(kPlace);
    ASSERT_EQ(open<ConsumeInfoLayer>().size(), 1u);
    EXPECT_EQ(open<ConsumeInfoLayer>().front()->getLocalZOrder(), kHigh);
    open<ConsumeInfoLayer>().front()->removeFromParent();
    high->getParent()->removeFromParent();

    int taps = 0;
    put(HumbleGoodsSprite::create(kToken, 1, 1, false, false))->setCallback([&](Ref*) { ++taps; });
    EXPECT_EQ(opened(), "");
    EXPECT_EQ(taps, 1);
}

TEST_F(ItemIconsTest, AGeneralsSlotOpensWhatFitsThere) {
    HistoryGoods sword(kPlainSword), none;
    GearSlotSprite* slot = put(GearSlotSprite::create(&none, 1));
    EXPECT_EQ(opened(), ""); // nobody's
    slot->setAttribute(1, 0);
    EXPECT_EQ(opened(), ""); // nothing fits
    history->bagGoods.addElement(new HistoryGoods(kFirstTreasure));
    EXPECT_EQ(opened(), "ChangeEquipmentTableView");
    slot->setIsBattle(1);
    EXPECT_EQ(opened(), "");
    slot->updateSprite(&sword);
    EXPECT_EQ(opened(), "GoodsInfoDialogLayer");
    for (const int lineUp : {4, 6, 13, 24}) {
        slot->rosterMode = lineUp;
        slot->setAttribute(1, 3);
        EXPECT_EQ(opened(), "") << lineUp;
        slot->setAttribute(1, 2);
        EXPECT_EQ(opened(), "GoodsInfoDialogLayer") << lineUp;
    }
    slot->rosterMode = 18;
    slot->setAttribute(1, 0);
    EXPECT_EQ(opened(), ""); // a plan that is not open
    history->quickEquipPlans[history->actorMap.at(0)->getOccupationType()->cid][0];
    EXPECT_EQ(opened(), "ChangeEquipmentTableView");
}

TEST_F(ItemIconsTest, ADragInAListIsNoTap) {
    GoodsElemSprite* icon = put(GoodsElemSprite::create(kSilver, 5, 1, false));
    int taps = 0;
    icon->setCallback([&](Ref*) { ++taps; });
    const Vec2 near = kPlace + Vec2(6, 0);
    drag(kPlace, near);
    EXPECT_EQ(taps, 1);
    icon->setSupDrag(true);
    drag(kPlace, near);
    EXPECT_EQ(taps, 1);
    icon->setSupDrag(false);
    drag(kPlace, kPlace + Vec2(80, 0));
    EXPECT_EQ(taps, 1);
}

// Its clock can be put back.
struct HeldIcon : HoldPressEnableGoodsElemSprite {
    using HoldPressEnableGoodsElemSprite::pressTimeMs;
};

TEST_F(ItemIconsTest, ALongPressTellsWhatATapChooses) {
    auto* icon = put(createRef<HeldIcon>(kSilver, 1, 1.0f, false));
    std::string heard;
    icon->setClickback([&](Ref*) { heard += "tap "; });
    const auto press = [&](int earlier) {
        Fixture::press(kPlace);
        icon->pressTimeMs -= earlier;
        release(kPlace);
    };
    press(-10000);
    EXPECT_EQ(heard, "tap ");
    press(200);
    ASSERT_EQ(open<ConsumeInfoLayer>().size(), 1u);
    open<ConsumeInfoLayer>()[0]->removeFromParent();
    icon->setHoldBack([&](Ref*) { heard += "held "; });
    press(200);
    EXPECT_EQ(heard, "tap held ");
}

TEST_F(ItemIconsTest, AWorkshopSlotIsTappedWhenThereIsSomethingToChoose) {
    int taps = 0;
    const auto tapsOn = [&](TreasureBoxSprite* slot, float way) {
        taps = 0;
        slot->setCallback([&](Ref*) { ++taps; });
        slot->setAnchorPoint(0.5f, 0.5f);
        press(kPlace);
        moveTo(kPlace + Vec2(way, 0));
        release(kPlace + Vec2(way, 0));
        return taps;
    };
    TreasureBoxSprite* product = put(TreasureBoxSprite::create(1, 0, 1));
    EXPECT_EQ(tapsOn(product, 0), 0);
    product->updateTBoxShow(kSilver, 2);
    EXPECT_EQ(texts(product), Texts{"2"});
    EXPECT_EQ(tapsOn(product, 4), 1);
    EXPECT_EQ(tapsOn(product, 6), 0);
    product->setIsNULL();
    EXPECT_EQ(tapsOn(product, 0), 0);
    HistoryGoods made(kTreasure);
    product->updateTBoxShow(&made);
    EXPECT_EQ(product->getChildren()[0]->getContentSize(), product->getContentSize()); // its frame
    product->getParent()->removeFromParent();

    TreasureBoxSprite* material = put(TreasureBoxSprite::create(3, 0, 0));
    EXPECT_EQ(tapsOn(material, 0), 1);
    HistoryGoods treasure(kTreasure);
    treasure.strengLv = 25;
    treasure.treasureLv = 3;
    material->updateTBoxShow(&treasure);
    EXPECT_EQ(texts(material), (Texts{"+25", "Lv3"}));
    material->setCallback(nullptr);
    EXPECT_EQ(opened(), "GoodsInfoDialogLayer");
    material->setIsMAX();
    EXPECT_EQ(material->getGoods(), nullptr);
}

} // namespace
