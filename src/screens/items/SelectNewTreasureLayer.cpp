/*
 * Serves chests and fragments in one dialog, and recipe decides which: null means a chest, whose
 * slots the player fills one by one, otherwise fragments are turned into a fixed product. Both
 * share the counter, which keeps amount between 1 and what the stock allows. Changes to amount or
 * choices end in updateShow, which redraws everything from these two. callBackConfirm sends the
 * result through answer and closes the dialog.
 */
#include "screens/items/SelectNewTreasureLayer.h"

#include "core/ChessSound.h"
#include "model/HistoryGoods.h"
#include "screens/items/ChestSlots.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/SelectTreasureLayer.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr TextLook kCounterText{.size = 14, .color = {240, 240, 240}};
constexpr Color4B kLacking{215, 20, 21, 255}, kEnough{44, 186, 21, 255};
constexpr float kCounterY = 120, kButtonFromMiddle = 30, kButtonScale = 0.8f;

ChestSlots::Content contentOf(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    // Goods that the tables don't know, or that have no star, are shown with 0 stars.
    return {goodsId, item && item->star > 0 ? item->GetUIStar() : 0};
}

// Tells about the product of a recipe. openGeneralOf is tried first, and if it returns true
// nothing else is opened.
void describe(const HistoryGoods& product) {
    if (!product.isGoods() || openGeneralOf(product)) return;
    if (product.isConsume())
        openScreen(ConsumeInfoLayer::create(product.getGoodsId(), false));
    else
        openItemInfo(product);
}

} // namespace

bool SelectNewTreasureLayer::init(int usedGoodsId, EventDelegate* delegate) {
    // The id must be in the table, since initShow reads the item's name without a check.
    if (!vxData->m_mGoodsItem.count(usedGoodsId) || !YxLayer::init()) return false;
    goodsId = usedGoodsId;
    opener = delegate;
    // Asks with count first, because operator[] on a map would add an entry for a chest. The
    // fragment's id leads to a key, and that key to the recipe.
    if (vxData->m_mSuipianMakeByBefore.count(goodsId))
        recipe = vxData->m_mSuipianMake[vxData->m_mSuipianMakeByBefore[goodsId]];
    initShow();
    return true;
}

void SelectNewTreasureLayer::initShow() {
    Sprite* panel = addChestPanel(this);
    addChestTitle(panel, LL("shiyong") + vxData->m_mGoodsItem[goodsId]->name);
    slots = ChestSlots::addTo(panel, {.slotsY = 200, .arrowsY = 170, .centresLastPage = true},
                              [this](int position) { slotTapped(position); });
    addChestButtons(panel, this, true, [this] { callBackConfirm(); });
    addCounter(panel);
    updateShow();
}

void SelectNewTreasureLayer::addCounter(Node* panel) {
    const float middle = middleOf(panel).x;
    // The sign of the step also sets the side: minus lands 30 left of the middle, plus 30 right of
    // it.
    const auto addStep = [&](const char* name, const char* picture, int step) {
        addButton(panel, name, {.picture = picture, .press = Press::tint, .sound = kSilent},
                  {middle + kButtonFromMiddle * static_cast<float>(step), kCounterY},
                  [this, step] { changeAmount(step); })
            ->setScale(kButtonScale);
    };
    addStep("minusMenuItem", "img_ui/actor_info/menu_btn30.png", -1);
    addStep("plusMenuItem", "img_ui/actor_info/menu_btn31.png", 1);
    slideLab = addLabel(panel, "", kCounterText, {middle, kCounterY});
    slideLab->setName("slideLab");
    makeLab = addLabel(panel, "", kCounterText, {middle, 150});
    makeLab->setName("makeLab");
    makeLab->setVisible(recipe != nullptr);
}

void SelectNewTreasureLayer::updateShow() {
    slideLab->setString(std::to_string(amount));
    if (recipe) {
        const int owned = history->getConsumeNum(goodsId);
        // With 5 fragments owned and 10 needed for one product this reads 5/10, in the colour for
        // lacking.
        makeLab->setString(std::to_string(owned) + "/" + std::to_string(needed(amount)));
        makeLab->setTextColor(owned < needed(amount) ? kLacking : kEnough);
        // One slot shows the product, whatever the amount.
        return slots->show({contentOf(recipe->after)});
    }
    // One slot for each chest to be opened. The keys of choices stay below amount, so the writes
    // below keep inside the vector; slots without a choice stay empty.
    std::vector<ChestSlots::Content> contents(amount);
    for (const auto& [position, chosenId] : choices) contents[position] = contentOf(chosenId);
    slots->show(std::move(contents));
}

// Worked out in 64 bits, as 50000 products at 50000 fragments would overflow an int. A chest costs
// one of itself.
int64_t SelectNewTreasureLayer::needed(int wanted) const { return int64_t{wanted} * (recipe ? recipe->consume : 1); }

void SelectNewTreasureLayer::changeAmount(int step) {
    if (!history->consumableCounts.contains(goodsId)) return;
    PlayEffect(kClickSound);
    // Going down stops at 1. Going up stops when the next amount can't be paid: with 25 owned at
    // 10 each, 2 stands, since 3 would need 30.
    if (step < 0 ? amount == 1 : needed(amount + 1) > history->getConsumeNum(goodsId)) return;
    amount += step;
    // Going from 3 to 2 drops the choice at position 2, whose slot has just gone. Going up finds
    // nothing to erase, as no key is that high.
    choices.erase(amount);
    updateShow();
}

void SelectNewTreasureLayer::slotTapped(int position) {
    if (recipe) return describe(HistoryGoods(recipe->after));
    editPosition = position;
    openScreen(SelectTreasureLayer::create(goodsId, this));
}

void SelectNewTreasureLayer::connectingCallBack(int chosenId) {
    // A position at or above amount is ignored; storing it would make updateShow write past its
    // slots.
    if (editPosition < amount) choices[editPosition] = chosenId;
    updateShow();
}

void SelectNewTreasureLayer::callBackConfirm() {
    const RefPtr<Node> keep(this);
    if (!recipe) {
        // Closes the gaps that unfilled slots leave: choices at positions 0 and 2 go out under
        // keys 0 and 1.
        std::map<int, int> inOrder;
        for (const auto& [position, chosenId] : choices)
            if (vxData->m_mGoodsItem.count(chosenId)) inOrder.emplace(inOrder.size(), chosenId);
        answer(kChoices, inOrder);
    } else if (history->getConsumeNum(goodsId) >= needed(amount)) {
        // The consumption is that of a single product, with the count beside it: two products at
        // 10 fragments send 10 and 2, not 20.
        answer(kMaking, {{kFragmentKey, goodsId},
                         {kProductKey, recipe->after},
                         {kConsumeKey, recipe->consume},
                         {kCountKey, amount}});
    } else {
        // The counter refuses amounts beyond the stock, but it starts at 1 even when the fragments
        // don't suffice for that.
        toast(LL("cailiaobuzu"));
    }
    removeFromParent();
}

void SelectNewTreasureLayer::answer(Answer kind, const std::map<int, int>& values) {
    // The opener is held weakly; if it is gone, the answer is dropped.
    if (opener) opener->updateRTDate(kind, values);
}
