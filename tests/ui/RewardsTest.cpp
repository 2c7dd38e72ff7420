/*
 * Checks the two ways in which won goods are shown: a list of what was taken, and a chest that
 * deals cards to be turned over. Both fixtures build on the played game, open a layer with chosen
 * goods and then act through taps, drags and waiting. Results are read from the labels, from the
 * cards' positions and from whether the layer is still open. The chest tests need time to pass
 * between opening and touching, because the cards are dealt by an animation.
 */
#include "tests/ui/PlayedGameTest.h"

#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/LottoGoodShow.h"
#include "ui/goods/TakeGoodsLayer.h"

namespace {

// The last id stands in no item table; the list must still show a row for it.
constexpr int kSword = 101, kStones = 5013, kExperience = 5005, kUnknown = 99999;
constexpr Vec2 kBeside{60, 270};

using TakeGoods = PlayedGameTest;

using Cards = std::map<int, std::map<int, int>>;

// Finds cards by the name printed on their faces, so the goods of one chest need names that differ
// from each other.
class Chest : public PlayedGameTest {
protected:
    // Gives each item a card of its own, keyed by its place in the list: 112, 106 becomes card 0
    // with one 112 and card 1 with one 106. The order of the list is thus the order before
    // dealing. Show picks the kind of chest.
    template <class Show = LotteryLayer>
    LotteryLayer* openChest(const std::vector<int>& goods) {
        Cards cards;
        for (size_t i = 0; i < goods.size(); ++i) cards[static_cast<int>(i)] = {{goods[i], 1}};
        return show(Show::create(cards));
    }
    std::string nameOf(int goodsId) const { return vxData->m_mGoodsItem[goodsId]->name; }
    // The face with that item's name.
    Node* cardOf(int goodsId, Node* chest) const {
        // The label is found even while the card lies face down, because label() doesn't ask for
        // visibility. Null means that the chest has no such item.
        const Label* name = label(nameOf(goodsId), chest);
        return name ? name->getParent() : nullptr;
    }
    // Looks at the face's own flag, not at its parents', so it can tell turned cards from dealt
    // ones. All the ids must be in the chest, for a missing card would be a null pointer here.
    int turned(const std::vector<int>& goods, Node* chest) const {
        return static_cast<int>(
            std::count_if(goods.begin(), goods.end(), [&](int id) { return cardOf(id, chest)->isVisible(); }));
    }
    bool isOpen() const { return !open<LotteryLayer>().empty(); }
};

// Items with names of their own; their stars are 1, 2, 3, 1, 5, 2, 7, 1, 4, 5, 3.
const std::vector<int> kGoods{106, 112, 118, 121, 130, 132, 226, 136, 144, 5001, 5002};

} // namespace

TEST_F(TakeGoods, ListsTheGoodsByTheirIds) {
    history->playerInfo->setVipExpAddLv(vxData->m_mVipData[1]->exp);
    // The table holds the whole percentage, the list shows what exceeds 100: 120 would be shown as
    // +20%.
    const int bonus = vxData->m_mVipData[1]->expDouble - 100;
    // With no surplus the first list could not be told from the one without VIP below.
    ASSERT_GT(bonus, 0);
    // Handed over as 5013, 5005, 101, but the goods are kept in a map and so appear as 101, 5005,
    // 5013.
    const Node* layer = show(TakeGoodsLayer::create(nullptr, {{kStones, 20}, {kExperience, 1000}, {kSword, 1}}, false));
    const std::vector<std::string> expected{"倚天剑", "1", "主公经验", Fmt("1000(+%d%%)", bonus), "初级强化石", "20"};
    EXPECT_EQ(texts(layer), expected);

    history->playerInfo->setVipExpAddLv(0);
    // An unknown id keeps its row and its count, with an empty name.
    layer = show(TakeGoodsLayer::create(nullptr, {{kExperience, 1000}, {kUnknown, 3}}, false));
    EXPECT_EQ(texts(layer), (std::vector<std::string>{"主公经验", "1000(+0%)", "", "3"}));
}

TEST_F(TakeGoods, ClosesOnlyByATouchThatBeganBesideThePanel) {
    const auto isOpen = [this] { return !open<TakeGoodsLayer>().empty(); };
    show(TakeGoodsLayer::create(nullptr, {}, true));
    // Both drags join the same two points; the one that begins on the panel must leave it open.
    drag({480, 270}, kBeside);
    EXPECT_TRUE(isOpen());
    drag(kBeside, {480, 270});
    EXPECT_FALSE(isOpen());
}

TEST_F(TakeGoods, TellsAboutTheTappedItemAndScrolls) {
    // Seven rows, and the stones with the largest id come last, out of sight until the list is
    // scrolled.
    std::map<int, int> goods{{kStones, 20}};
    for (int id = kSword; id < kSword + 6; ++id) goods[id] = 1;
    Node* layer = show(TakeGoodsLayer::create(nullptr, goods, false));
    tap(label("倚天剑", layer));
    EXPECT_EQ(open<GoodsInfoDialogLayer>().size(), 1u);
    // This point lies beside the list's panel as well, so a touch that passed through the dialog
    // would close both. The list must still be there.
    tap(kBeside); // the dialog, which lies above
    EXPECT_EQ(open<GoodsInfoDialogLayer>().size(), 0u);
    ASSERT_EQ(open<TakeGoodsLayer>().size(), 1u);

    // Since label() also finds hidden texts, null means that the row has not been made yet.
    EXPECT_FALSE(label("初级强化石", layer));
    drag({480, 150}, {480, 420});
    // Lets the list come to rest, so that the tap meets the row where it was found.
    seconds(1);
    ASSERT_TRUE(label("初级强化石", layer));
    tap(label("初级强化石", layer));
    EXPECT_EQ(open<ConsumeInfoLayer>().size(), 1u);
}

TEST_F(Chest, DealsTheBestItemLast) {
    // The best item changes places with the one dealt last, and both ends of that exchange are
    // checked. Of the first ten items 226 has the most stars, seven, so it takes the last place
    // and 5001 goes to where 226 was. Where the best one is last already, both fields name the
    // same item.
    struct Case {
        std::vector<int> goods;
        int best;
        Vec2 bestPlace;
        int exchanged; // lies where the best one was
        Vec2 exchangedPlace;
    };
    const auto first = [](size_t count) {
        return std::vector<int>(kGoods.begin(), kGoods.begin() + static_cast<long>(count));
    };
    const std::vector<Case> cases{
        {{226}, 226, {480, 270}, 226, {480, 270}},
        {first(3), 118, {855, 224}, 118, {855, 224}},
        {{112, 106, 130, 118, 121, 5001, 132, 136}, 130, {108, 224}, 136, {855, 224}}, // two of five stars: the first
        {first(10), 226, {480, 435}, 5001, {130, 224}},
        {first(11), 226, {480, 435}, 5002, {260, 210}},
    };
    for (const Case& test : cases) {
        // The cases have no names; their size tells which one failed.
        SCOPED_TRACE(test.goods.size());
        LotteryLayer* chest = openChest(test.goods);
        ASSERT_TRUE(cardOf(test.best, chest));
        EXPECT_EQ(cardOf(test.best, chest)->getPosition(), test.bestPlace);
        EXPECT_EQ(cardOf(test.exchanged, chest)->getPosition(), test.exchangedPlace);
        chest->removeFromParent();
    }
}

TEST_F(Chest, TheCalmShowMovesOnlyRareItemsAndIsNotSwept) {
    // The places of three cards in the order of dealing, shared by all three cases.
    const Vec2 places[] = {{660, 435}, {825, 412}, {855, 224}};
    const std::pair<std::vector<int>, std::vector<int>> cases[] = {
        {{130, 118, 226}, {226, 118, 130}}, // stars 5, 3, 7: what came forward is not looked at again
        {{130, 226, 5001}, {5001, 130, 226}},
        {{118, 144, 112}, {118, 144, 112}}, // none above four
    };
    // The expected orders fit one pass from the front in which an item above four stars changes
    // places with the last card. So 130, 226, 5001 becomes 5001, 226, 130 and then 5001, 130, 226.
    // In the third case 144 has exactly four stars and stays.
    for (const auto& [goods, dealt] : cases) {
        LotteryLayer* chest = openChest<LottoGoodShow>(goods);
        for (size_t i = 0; i < dealt.size(); ++i)
            EXPECT_EQ(cardOf(dealt[i], chest)->getPosition(), places[i]) << dealt[i];
        seconds(2.5f);
        // Crosses two cards but may turn just the one where the touch began.
        drag(places[0], places[1]);
        EXPECT_EQ(turned(goods, chest), 1);
        chest->removeFromParent();
    }
}

TEST_F(Chest, PlaysDealsAndIsTurnedOverByHand) {
    const std::vector<int> goods{106, 112, 226};
    LotteryLayer* chest = openChest(goods);
    seconds(1);
    // The faces have flags of their own, so the parent is asked whether the cards are on the table
    // yet.
    EXPECT_FALSE(cardOf(106, chest)->getParent()->isVisible());
    seconds(1.5f); // the box has burst, the cards lie in their places
    EXPECT_TRUE(cardOf(106, chest)->getParent()->isVisible());
    EXPECT_EQ(turned(goods, chest), 0);

    tap({480, 300}); // hits none
    EXPECT_EQ(turned(goods, chest), 0);
    tap({660, 435});
    EXPECT_EQ(turned(goods, chest), 1);
    // Begins beside the cards and ends on the third; the second, at 825, 412, must stay face down.
    drag({940, 320}, {855, 224}); // leaves out the upper one
    EXPECT_EQ(turned(goods, chest), 2);
    drag({740, 412}, {825, 412});
    EXPECT_EQ(turned(goods, chest), 3);
    ASSERT_TRUE(isOpen());
    // With all cards turned a touch elsewhere would close the chest, but one on an item must not.
    tap(open<HumbleGoodsSprite>(chest)[0]); // tells about the item
    EXPECT_TRUE(isOpen());
}

TEST_F(Chest, CanBeSkippedAndTurnedOverAtOnce) {
    const std::vector<int> goods{106, 112, 226, 121};
    LotteryLayer* chest = openChest(goods);
    // Cuts the opening short: the cards are there after two seconds, and the skipping tap has
    // turned none of them.
    tap({480, 270});
    seconds(2);
    EXPECT_EQ(turned(goods, chest), 0);
    tap({480, 42});
    EXPECT_EQ(turned(goods, chest), 4);
    ASSERT_TRUE(isOpen());
    // The chest closes when the finger is lifted, not when it touches.
    press({480, 300});
    ASSERT_TRUE(isOpen());
    release({480, 300});
    EXPECT_FALSE(isOpen());

    show(LotteryLayer::create({})); // an empty reply leaves a way on, too
    tap({480, 300});
    tap({480, 300});
    EXPECT_FALSE(isOpen());
}
