// Choosing a ticket for the next request, or one thing out of a box.
#include "model/GoodsSelectDataSet.h"
#include "net/ITools.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/GoodsSelectTableLayer.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"

namespace {

constexpr DataSetType kStrengthen = DataSetType::TREASURE_STRENGTHEN;
constexpr DataSetType kBox = DataSetType::GOODS_SELECT_ITEM;
constexpr int kSmallTicket = 5603;
constexpr int kLargeTicket = 5604;
constexpr int kChoiceBox = 834;

struct PressClock : HoldPressEnableGoodsElemSprite {
    using HoldPressEnableGoodsElemSprite::pressTimeMs;
};

class GoodsChoiceTest : public PlayedGameTest {
protected:
    void SetUp() override {
        PlayedGameTest::SetUp();
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref*) { ++posted; }, "GOODSSELECT_UPDATE");
    }
    void TearDown() override {
        NotificationCenter::getInstance()->removeObserver(this, "GOODSSELECT_UPDATE");
        DataSetTool::getInstance()->clearAll();
        PlayedGameTest::TearDown();
    }

    static void own(int small, int large) {
        history->consumableCounts[kSmallTicket] = small;
        history->consumableCounts[kLargeTicket] = large;
    }
    static GoodsSelectDataSet* tickets() {
        return dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(kStrengthen));
    }
    GoodsSelectElem* slot() {
        auto* made = GoodsSelectElem::create(kStrengthen);
        made->setPosition(300, 300);
        auto* panel = Layer::create();
        panel->addChild(made);
        show(panel);
        return made;
    }
    // The count that the slot shows.
    static std::string owned(GoodsSelectElem* offered) {
        const Text* count = find<Text>("text_num", offered);
        return count->getString() != LL("noticketyet") ? count->getString() : "";
    }
    // Chooses the icon at that place of the open choice.
    void choose(size_t index) {
        HoldPressEnableGoodsElemSprite* icon = open<HoldPressEnableGoodsElemSprite>().at(index);
        press(centreOf(icon));
        icon->*(&PressClock::pressTimeMs) += 10000; // a short one, however slow the machine
        release(centreOf(icon));
    }
    void end(const char* button) {
        tap(find(button));
        frames(20);
        EXPECT_TRUE(open<GoodsSelectTableLayer>().empty());
    }

    int posted = 0;
};

TEST_F(GoodsChoiceTest, OnlyAConfirmedChoiceCounts) {
    own(1, 1);
    slot();
    show(GoodsSelectTableLayer::create(kStrengthen));
    frames(20);
    choose(1);
    end("btn_cancel");
    EXPECT_EQ(tickets()->getSelectGoodId(), kSmallTicket);
    EXPECT_EQ(posted, 0);

    show(GoodsSelectTableLayer::create(kStrengthen));
    frames(20);
    choose(1);
    end("btn_confirm");
    EXPECT_EQ(tickets()->getSelectGoodId(), kLargeTicket);
    EXPECT_EQ(posted, 1);
}

TEST_F(GoodsChoiceTest, ATicketIsSpentOnlyWhenItIsChecked) {
    own(0, 0);
    GoodsSelectElem* offered = slot();
    tap(find("touch", offered));
    EXPECT_FALSE(tickets()->isUsed);
    EXPECT_EQ(posted, 0);

    own(0, 3);
    offered->resetShow();
    EXPECT_EQ(owned(offered), "3/1");
    EXPECT_EQ(tickets()->getUsedGoodId(), 0);
    tap(find("touch", offered));
    EXPECT_EQ(tickets()->getUsedGoodId(), kLargeTicket);

    // The last one is gone, and the slot hears of any change.
    own(0, 0);
    NotificationCenter::getInstance()->postNotification("GOODSSELECT_UPDATE");
    EXPECT_EQ(tickets()->getUsedGoodId(), 0);
    EXPECT_EQ(owned(offered), "");
}

TEST_F(GoodsChoiceTest, AClosedSlotTakesOnlyItsOwnListenerAway) {
    own(1, 0);
    GoodsSelectElem* closed = slot();
    GoodsSelectElem* stays = slot();
    closed->getParent()->removeFromParent();
    frames(2);
    own(2, 0);
    NotificationCenter::getInstance()->postNotification("GOODSSELECT_UPDATE");
    EXPECT_EQ(posted, 1);
    EXPECT_EQ(owned(stays), "2/1");
}

TEST_F(GoodsChoiceTest, ABoxOffersItsGoodsAnewEachTime) {
    for (int time = 0; time < 2; ++time) {
        show(GoodsSelectTableLayer::create(kBox, kChoiceBox));
        frames(20);
        auto* goods = dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(kBox));
        ASSERT_NE(goods, nullptr);
        EXPECT_EQ(goods->getSelectGoodId(), 103);
        choose(2);
        end("btn_confirm");
        EXPECT_EQ(goods->getSelectGoodId(), 133);
        EXPECT_EQ(goods->getSelectGoodCount(), 1);
    }
}

TEST_F(GoodsChoiceTest, ADragThroughALongBoxChoosesNothing) {
    constexpr int kLongBox = 845;
    show(GoodsSelectTableLayer::create(kBox, kLongBox));
    frames(20);
    auto* goods = dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(kBox));
    ASSERT_NE(goods, nullptr);
    const int before = goods->getSelectGoodId();
    const Vec2 start = centreOf(open<HoldPressEnableGoodsElemSprite>().at(2));
    drag(start, start - Vec2(60, 0), 4);
    EXPECT_EQ(goods->getSelectGoodId(), before);
    seconds(1);
    EXPECT_TRUE(open<GoodsInfoDialogLayer>().empty());
}

TEST_F(GoodsChoiceTest, TheChoiceFollowsWhatIsLeft) {
    own(1, 1);
    DataSetTool* tool = DataSetTool::getInstance();
    tool->generateDataSet(kStrengthen);
    GoodsSelectDataSet* set = tickets();
    set->pickIndex = 1;
    set->endUseDataSet();
    own(1, 0);
    set->verifyData();
    EXPECT_EQ(set->getSelectGoodId(), kSmallTicket);

    set->selectIndex = 1;
    tool->generateDataSet(kStrengthen); // keeps the place
    EXPECT_EQ(set->getSelectGoodId(), 0);
    EXPECT_EQ(tool->generateDataSet(static_cast<DataSetType>(7)), nullptr);
    EXPECT_EQ(tool->generateDataSet(kStrengthen, kChoiceBox), nullptr);
    EXPECT_EQ(tickets(), nullptr);
    tool->generateDataSet(kBox, kSmallTicket); // no box
    EXPECT_TRUE(dynamic_cast<GoodsSelectDataSet*>(tool->getDataSet(kBox))->getGoodsList().empty());
}

} // namespace
