// The icons of items and the slots of the workshop, in each of their states.
#include "core/ChessApplication.h"
#include "data/GameIds.h"
#include "demo/Pages.h"
#include "gallery/Gallery.h"
#include "model/History.h"
#include "model/HistoryGoods.h"
#include "ui/goods/AnimationGoodElemSprite.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/GoodsSelectTableLayer.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

// Sample ids, one for each sort of item that the states below need.
constexpr int kGrownSword = 2;
constexpr int kTreasure = 105;
constexpr int kPeakTreasure = 224;
constexpr int kOutfit = 301;
constexpr int kTickets[] = {5603, 5604};
constexpr int kChoiceBox = 834;
constexpr int kBattleItem = 801;
constexpr int kDrawing = 501;
// Stands for an id without a known item, for the states that show how an icon copes with one.
constexpr int kUnknown = 999999;

// How far a sample item has grown. The defaults describe a fresh, whole item that nobody wears, so
// a state names only what differs. Designated initializers have to follow the order of
// declaration, strength before treasureLevel.
struct Growth {
    int strength = 0;
    int treasureLevel = 0;
    int exp = 0;
    int wearer = -1;
    int broken = 0;
};

// The icons keep pointing to their items.
HistoryGoods* owned(int goodsId, const Growth& growth = {}) {
    // A deque doesn't move its elements when it grows at the end, so pointers given out earlier
    // stay valid. A vector would break them. Nothing is removed here, so each call adds one item
    // for the rest of the run.
    static std::deque<HistoryGoods> items;
    HistoryGoods& item = items.emplace_back(goodsId);
    item.strengLv = growth.strength;
    item.treasureLv = growth.treasureLevel;
    item.goodsExp = growth.exp;
    item.wearer = growth.wearer;
    item.tatter = growth.broken;
    return &item;
}

// Captures the growth by value, since the temporary it is called with is gone by the time the icon
// is made. Each call of the result creates a new item.
std::function<Node*()> ownedIcon(int goodsId, const Growth& growth, float scale = 1) {
    return [=] { return GoodsElemSprite::create(owned(goodsId, growth), scale); };
}

std::function<Node*()> countedIcon(int goodsId, int count, float scale, bool special = false) {
    return [=] {
        auto* icon = GoodsElemSprite::create(goodsId, count, scale, false);
        // The id and count are given again after creation, to bring the icon up to date before the
        // special look is added.
        icon->updateSprite(goodsId, count, 0);
        if (special) icon->setSpecialShow(true);
        return icon;
    };
}

std::function<Node*()> humble(int goodsId, int count, float scale, bool onRight, bool graded, bool folded = false) {
    return [=] {
        auto* icon = HumbleGoodsSprite::create(goodsId, count, scale, onRight, graded);
        // The folding is switched on first, and the update after it draws the count again in that
        // form. Without the second call the icon would keep what it drew at creation.
        if (folded) icon->setNumIsFold();
        if (folded) icon->updataShow(goodsId, count);
        return icon;
    };
}

// Returns a maker for one slot of the workshop. The optional change runs on the finished slot,
// which lets a state fill, mask or mark it without a maker of its own.
std::function<Node*()> box(int style, int large, const std::function<void(TreasureBoxSprite*)>& change = nullptr) {
    return [=] {
        auto* slot = TreasureBoxSprite::create(style, 0, large);
        // An empty std::function throws when it is called, so slots without a change skip it.
        if (change) change(slot);
        return slot;
    };
}

std::function<Node*()> drawing(int kind) {
    // A small material slot that first takes the drawing as its content and then gets the look of
    // its kind, with the same number for both arguments.
    return box(3, 0, [kind](TreasureBoxSprite* slot) {
        slot->updateTBoxShow(kDrawing, 1);
        slot->updateDrawingShow(kind, kind);
    });
}

Node* chosenIcon() {
    // The item comes from owned() and not from a local, because the icon goes on pointing to it
    // after this returns.
    auto* icon = GoodsElemSprite::create(owned(kTreasure), 1);
    icon->setSelected(true);
    return icon;
}

Node* waitingReward() {
    auto* icon = AnimationGoodElemSprite::create(kSilver, 500, 1, false);
    icon->updateSprite(kSilver, 500, 0);
    // The glow is added last, on an icon that already shows its 500 silver.
    icon->addAnimation("yellow");
    return icon;
}

Node* pressedIcon() {
    auto* icon = HoldPressEnableGoodsElemSprite::create(kSilver, 20, 0.8f, false);
    icon->updateSpriteWithCount(kSilver, 20);
    // A tap only reports itself through demoSay(), which makes it possible to tell it from a long
    // press.
    icon->setClickback([](Ref*) { demoSay("点按"); });
    return icon;
}

// Builds the slot for strengthening tickets in a given state. That state lies in two shared
// places, the player's counts and the data set, and it stays there after the slot is gone. Both
// are written on every call, so the states can be opened in any order.
Node* ticketSlot(bool owns, bool used) {
    // Sets both tickets alike, to 3 or to 0, before the slot is created.
    for (const int ticket : kTickets) history->consumableCounts[ticket] = owns ? 3 : 0;
    auto* slot = GoodsSelectElem::create(DataSetType::TREASURE_STRENGTHEN);
    auto* tickets =
        dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(DataSetType::TREASURE_STRENGTHEN));
    tickets->isUsed = used;
    // The flag was changed after the slot was created, so the slot has to be drawn again to show
    // it.
    slot->updateShow();
    return slot;
}

Node* openTickets() {
    // Called only for what it writes: 3 of each ticket and none in use. The slot it returns is
    // dropped, and the table opened next finds those tickets.
    ticketSlot(true, false);
    ChessApplication::getInstance()->AddFunctionLayer(GoodsSelectTableLayer::create(DataSetType::TREASURE_STRENGTHEN));
    // There is no node to place in a cell, because the table has been added as a function layer.
    return nullptr;
}

Node* openBox() {
    constexpr DataSetType kBox = DataSetType::GOODS_SELECT_ITEM;
    // The table is opened for one box here, whose id goes along as the second argument. The
    // player's counts are left as they are.
    ChessApplication::getInstance()->AddFunctionLayer(GoodsSelectTableLayer::create(kBox, kChoiceBox));
    return nullptr;
}

// Covers the icon from an empty cell, made with a null item, through growth and wear to plain
// counts. Strengths 39 and 40 are neighbours, so the two icons show what that one step changes.
// The same growth, strength 12 at level 3, appears at scales 1, 0.8 and 0.7 for comparing sizes.
const Gallery::Page kGoodsElemPage("GoodsElemSprite",
                                   {
                                       {"空格", [] { return GoodsElemSprite::create(nullptr, 1); }},
                                       {"经验六成", ownedIcon(kGrownSword, {.exp = 60})},
                                       {"宝物", ownedIcon(kTreasure, {})},
                                       {"巅峰", ownedIcon(kPeakTreasure, {})},
                                       {"时装", ownedIcon(kOutfit, {})},
                                       {"破损", ownedIcon(kTreasure, {.broken = 1})},
                                       {"强化 9", ownedIcon(kTreasure, {.strength = 9})},
                                       {"强化 12，等级 3", ownedIcon(kTreasure, {.strength = 12, .treasureLevel = 3})},
                                       {"强化 25", ownedIcon(kTreasure, {.strength = 25})},
                                       {"强化 39", ownedIcon(kTreasure, {.strength = 39})},
                                       {"强化 40", ownedIcon(kTreasure, {.strength = 40})},
                                       {"已装备", ownedIcon(kTreasure, {.wearer = 2})},
                                       {"中", ownedIcon(kTreasure, {.strength = 12, .treasureLevel = 3}, 0.8f)},
                                       {"小", ownedIcon(kTreasure, {.strength = 12, .treasureLevel = 3}, 0.7f)},
                                       {"选中", chosenIcon},
                                       {"五件", countedIcon(kSilver, 5, 1)},
                                       {"十二万", countedIcon(kSilver, 123456, 0.8f)},
                                       {"特别", countedIcon(kSilver, 1, 1, true)},
                                       {"未知物品", countedIcon(kUnknown, 3, 1)},
                                       {"战场道具",
                                        [] {
                                            // The last argument is true only for this battle item.
                                            // countedIcon() passes false there, so this state
                                            // can't use it.
                                            auto* icon = GoodsElemSprite::create(kBattleItem, 3, 1, true);
                                            icon->updateSprite(kBattleItem, 3, 0);
                                            return icon;
                                        }},
                                       {"带加号", [] { return GoodsElemSprite::create(kSilver, 5, 1, 1.0f); }},
                                   },
                                   6);

const Gallery::Page kAnimationGoodElemPage("AnimationGoodElemSprite", {{"待领取", waitingReward}});

const Gallery::Page kHoldPressEnableGoodsElemPage("HoldPressEnableGoodsElemSprite", {{"长按查看", pressedIcon}});

// Varies the count, the scale and the place of the number. Ten million and ten million and one
// stand side by side, to compare the number on either side of that step. Only the state with 10001
// asks for folding.
const Gallery::Page kHumbleGoodsPage("HumbleGoodsSprite",
                                     {
                                         {"一件", humble(kSilver, 1, 1, false, false)},
                                         {"两件", humble(kSilver, 2, 1, false, false)},
                                         {"角上", humble(kSilver, 25, 1, true, false)},
                                         {"一万零一，缩写", humble(kSilver, 10001, 1, false, false, true)},
                                         {"一千万", humble(kSilver, 10000000, 1, false, false)},
                                         {"一千万零一", humble(kSilver, 10000001, 1, false, false)},
                                         {"宝物", humble(kTreasure, 1, 1, false, true)},
                                         {"巅峰", humble(kPeakTreasure, 1, 1, false, true)},
                                         {"中", humble(kTreasure, 1, 0.8f, false, true)},
                                         {"中，两件", humble(kSilver, 2, 0.8f, false, true)},
                                         {"小", humble(kTreasure, 1, 0.7f, false, true)},
                                         {"小，角上", humble(kSilver, 25, 0.7f, true, true)},
                                         {"武将信物", humble(7501, 1, 1, false, true)},
                                         {"时装", humble(kOutfit, 1, 1, false, true)},
                                         {"未知物品", humble(kUnknown, 1, 1, false, false)},
                                         {"宝箱奖励",
                                          [] {
                                              auto* icon = HumbleGoodsSprite::create(kSilver, 1, 1, false, true);
                                              // Replaces the count of 1 from creation with 123456,
                                              // through the update meant for rewards.
                                              icon->updataRewardShow(kSilver, 123456);
                                              return icon;
                                          }},
                                         {"特别",
                                          [] {
                                              auto* icon = HumbleGoodsSprite::create(kSilver, 8, 1, false, false);
                                              icon->setSpecialShow(true);
                                              return icon;
                                          }},
                                     },
                                     6);

// The first number given to box() is the style, which the captions call product for 1, target for
// 2 and material for 3. The second chooses the large slot with 1 and the small one with 0. States
// that need other arguments call create() themselves.
const Gallery::Page kTreasureBoxPage(
    "TreasureBoxSprite",
    {
        {"产物", box(1, 1)},
        {"目标", box(2, 1)},
        {"材料", box(3, 1)},
        {"小材料", box(3, 0)},
        {"类型与星级", [] { return TreasureBoxSprite::create(2, 4, 1, 1); }},
        {"已满", box(3, 1, [](TreasureBoxSprite* slot) { slot->setIsMAX(); })},
        {"宝物", box(3, 0, [](TreasureBoxSprite* slot) { slot->updateTBoxShow(owned(kTreasure)); })},
        {"强化 25，等级 3", box(3, 0,
                                [](TreasureBoxSprite* slot) {
                                    // The item is made when the slot is built, so every opening of
                                    // this state gets a new one.
                                    slot->updateTBoxShow(owned(kTreasure, {.strength = 25, .treasureLevel = 3}));
                                })},
        {"破损", box(3, 0, [](TreasureBoxSprite* slot) { slot->updateTBoxShow(owned(kTreasure, {.broken = 1})); })},
        {"两件", [] { return TreasureBoxSprite::create(kSilver, 2); }},
        {"遮住", box(3, 0,
                     [](TreasureBoxSprite* slot) {
                         slot->updateTBoxShow(owned(kTreasure));
                         // The mask goes over a slot that already holds its treasure.
                         slot->setIsMaskSp(true);
                     })},
        {"空，四星", box(3, 0, [](TreasureBoxSprite* slot) { slot->resetAndUpdateStar(4); })},
        {"图纸一", drawing(1)},
        {"图纸二", drawing(2)},
    },
    6);

// The three states differ in what ticketSlot() writes beforehand: no tickets, tickets left unused,
// and tickets in use.
const Gallery::Page kGoodsSelectElemPage("GoodsSelectElem", {
                                                                {"没有券", [] { return ticketSlot(false, false); }},
                                                                {"有券", [] { return ticketSlot(true, false); }},
                                                                {"使用", [] { return ticketSlot(true, true); }},
                                                            });

// Both openers return null and put up a layer of their own, and both entries carry true as a third
// value, which no other entry in these pages has.
const Gallery::Page kGoodsSelectTablePage("GoodsSelectTableLayer",
                                          {{"选券", openTickets, true}, {"选宝物", openBox, true}});

} // namespace
