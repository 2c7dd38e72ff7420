/*
 * Carries an order from the choice of star, count and treasures to the booked result. A change of
 * star or count starts the choice anew and prices the exclusions again. Confirming checks the
 * materials, asks about the price, checks the money and asks about the treasures to be used up,
 * and only then calls the derived pane's SendNetRequest. That comes back through send, which ties
 * the reply to the order as it was sent.
 */
#include "screens/treasure_making/MakingPane.h"

#include "data/MakingRules.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/TreasureTransformLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/MenuListData.h"
#include "ui/kit/MenuListSprite.h"

namespace {

constexpr int kCounts[] = {1, 3, 5}; // of the drop-down
constexpr int kProductSlot = 1;

// What differs between the functions. Those that don't stand here only take counted goods.
struct Making {
    int function = kNoFunction;
    int treasures = 0;     // that each piece takes
    bool hasStars = false; // its menu entry has a sub-entry for each
    ActorPopTypeEnum question = kMakePop;
    bool tellsCoins = false; // the arena's, in the reply
};
constexpr Making kMakings[] = {
    {kComposeFunction, 2, true},
    {kDecomposeFunction, 1, true},
    {kFragmentFunction, 0, true},
    {kResetFunction, 1},
    {kSQDecomposeFunction, 1, false, kDecomposePop, true},
    {kPowerMakeFunction, kPowerMaterials, false, kComposePop, true},
};

const Making& makingOf(int function) {
    // Static because a reference to it is returned.
    static constexpr Making kOfCountedGoods;
    const auto* found = std::ranges::find(kMakings, function, &Making::function);
    return found == std::end(kMakings) ? kOfCountedGoods : *found;
}

// Composing several at once fills the slots so that they stay balanced around the product.
int nodeOfSlot(int count, int slot) {
    // The tables have 6 and 10 entries, two treasures for each of 3 or 5 pieces, and name each
    // node once. With 3 pieces, slot 2 goes to node 3; with 5, slot 0 goes to node 7. Another
    // count in kCounts would need its own table.
    constexpr int kOfThree[] = {0, 2, 3, 5, 4, 1}, kOfFive[] = {7, 6, 0, 2, 3, 5, 4, 1, 9, 8};
    return count == 1 ? slot : count == 3 ? kOfThree[slot] : kOfFive[slot];
}

} // namespace

// The cast is unchecked, so these panes may only stand on a TreasureTransformLayer.
TreasureTransformLayer& MakingPane::transformPage() const { return *static_cast<TreasureTransformLayer*>(page); }

void MakingPane::resetShow() {
    count = kCounts[0];
    // Panes without addCountMenu have no such child and skip this.
    if (auto* counts = dynamic_cast<MenuListSprite*>(getChildByName("tsMenuList"))) counts->resetMenuShow();
    startAnew();
}

void MakingPane::startAnew() {
    // The qualifier is needed: a plain resetShow would be the one above, which calls startAnew
    // again without end. Star and count are kept here, unlike there.
    WorkshopPane::resetShow();
    transformPage().getFilters().reset(exclusionPrice(getOrder()));
}

void MakingPane::chooseChild(int child) {
    if (!makingOf(function).hasStars) return;
    // Children count from 0 and stars from 1.
    star = child + 1;
    startAnew();
}

void MakingPane::addCountMenu(const char* verbKey, const Vec2& place) {
    MenuListData data;
    data.setMenuSpPath("img_ui/treasure/new/1/btn_3.png");
    data.setBgSpPath("img_ui/treasure/choose1_3_5.png");
    data.setUpOrDown(1);
    data.setDialogVec(place);
    data.setTag(function);
    // The key is the size before the insertion, so the rows are 0, 1 and 2, the same indexes that
    // takeRow uses for kCounts.
    for (const int pieces : kCounts)
        data.items.emplace(data.items.size(), Fmt("%s%d%s", LL(verbKey), pieces, LL("ge")));
    uiAdd(this, MenuListSprite::create(this, &data), place, kAtBottomLeft)->setName("tsMenuList");
}

void MakingPane::takeRow(int row) {
    // Row 1 means 3 pieces. An unknown row keeps the count, but still starts anew.
    if (row >= 0 && row < std::ssize(kCounts)) count = kCounts[row];
    startAnew();
}

// --- the slots ------------------------------------------------------------------

TreasureBoxSprite* MakingPane::addProductSlot() {
    return uiAdd(this, TreasureBoxSprite::create(kProductSlot, 0, true), kCirclePlace);
}

// Composing 3 pieces takes 2 * 3 = 6 treasures; functions of counted goods give 0.
int MakingPane::pickLimit() const { return makingOf(function).treasures * count; }

void MakingPane::toggle(const std::string& netId) {
    // A second tap takes the treasure out and leaves a gap, which the next one fills: with slots
    // 0, 1 and 2 taken and 1 given back, the next goes to 1, not 3.
    if (std::erase_if(chosen, [&](const auto& slot) { return slot.second == netId; }) == 0) {
        int free = 0;
        while (chosen.contains(free)) ++free;
        if (free >= pickLimit()) return toast(LL("cailiaoyiman"));
        chosen[free] = netId;
    }
    refreshShow();
}

void MakingPane::showSlots() {
    const int used = std::min(pickLimit(), static_cast<int>(slots.size()));
    // All nodes are emptied first, so that a treasure taken out does not stay in the picture.
    for (int node = 0; node < std::ssize(slots); ++node) {
        slots[node]->setVisible(node < used);
        slots[node]->setIsNULL();
    }
    for (const auto& [slot, netId] : chosen)
        if (slot >= 0 && slot < used) showInSlot(slots[nodeOfSlot(count, slot)], findOwnedTreasure(netId).goods);
}

// --- making ---------------------------------------------------------------------

MakingOrder MakingPane::getOrder() const {
    MakingOrder order{function, star, count, transformPage().getFilters().tickedCount()};
    if (const HistoryGoods* treasure = chosenTreasure()) order.reworked = treasure->getReworkedNum();
    return order;
}

void MakingPane::clickConfirm() {
    if (!enough) return toast(Fmt("%s%s", LL("cailiao"), LL("buzu")));
    // With a limit of 0 this passes at once, and only the check of the counted goods above
    // decides.
    if (std::ssize(chosen) < pickLimit()) return toast(LL("cailiaobuzu"));
    askToMake();
}

void MakingPane::askToMake() {
    const IntMap price = getMaskGoodsSpend(getOrder());
    // The price is captured, so the money is checked against exactly what the player has agreed
    // to.
    confirm(makingOf(function).question, price, "", [this, price] {
        if (canPay({{kSilver, price[ActorPopLayer::kSilverPrice]}, {kGold, price[ActorPopLayer::kGoldPrice]}}))
            askToUseUp(this, chosenIds(), [this] { SendNetRequest(); });
    });
}

void MakingPane::addExclusions(NetForm& form) const {
    const ExclusionBar& filters = transformPage().getFilters();
    form.add("WQExclude", filters.isTicked(ExclusionBar::kWeapons) ? 1 : 0)
        .add("FJExclude", filters.isTicked(ExclusionBar::kArmour) ? 1 : 0)
        .add("FZExclude", filters.isTicked(ExclusionBar::kAssists) ? 1 : 0);
}

void MakingPane::send(const char* cloudFunction, const NetForm& form, const char* tag) {
    // Order and treasures are captured at sending, because the player may change the choice before
    // the reply arrives.
    const auto answered = [this, order = getOrder(), used = chosenIds()](const Json::Value& result) {
        onHttpRequestCompleted(order, used, result);
    };
    ITools::getInstance()->call(cloudFunction, form, this, answered, {.tag = tag});
}

void MakingPane::onHttpRequestCompleted(const MakingOrder& order, const std::vector<std::string>& used,
                                        const Json::Value& result) {
    // Without goods in the reply nothing is used up and no gains are shown.
    if (!jsonMember(result, "goods").isNull()) {
        const WorkshopGains gains = bookReply(result);
        if (order.function == kResetFunction && !gains.treasures.empty())
            if (HistoryGoods* renewed = findOwnedTreasure(gains.treasures.front()).goods)
                renewed->setReworkedNum(order.reworked.value_or(0) + 1);
        maskSuccessReduceGoods(order, used, gains);
    }
    // Stands outside the block above, so the coins are also taken over from a reply without goods.
    if (makingOf(order.function).tellsCoins && jsonMember(result, "arenaCoin").isInt())
        history->setPvpCoin(jsonCount(result, "arenaCoin"));
}

void MakingPane::maskSuccessReduceGoods(const MakingOrder& order, const std::vector<std::string>& used,
                                        const WorkshopGains& gains) {
    // Empty for functions that take only treasures; those are removed by useUp.
    for (const auto& [goodsId, amount] : recipeMaterials(order)) history->packGoodsReduce(goodsId, "", amount);
    useUp(used);
    showGains(gains, order.function);
}

void MakingPane::useUp(const std::vector<std::string>& used) {
    for (const std::string& netId : used) removeTreasure(netId);
    // Comes after the removal, so that the page reads its data without the used treasures.
    page->reinputData();
    startAnew();
}
