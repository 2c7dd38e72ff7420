/*
 * Collects a treasure for each chest of a reward and hands them all over at once. init turns the
 * chests into entries; a tapped slot is an index into these. choose notes the index and opens the
 * picker, whose answer returns through connectingCallBack and is drawn by updateShow.
 */
#include "screens/items/SelectAllTreasureLayer.h"

#include "screens/items/ChestSlots.h"
#include "screens/items/SelectTreasureLayer.h"

bool SelectAllTreasureLayer::init(std::map<int, int> chests, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    chestCount = static_cast<int>(chests.size());
    for (const auto& [position, goodsId] : chests)
        if (const GoodsItem* chest = vxData->m_mGoodsItem[goodsId])
            entries.push_back({chest->GetUIStar(), chest->dianfeng});
        else
            log("unknown chest %d cannot be opened", goodsId);
    initShow();
    return true;
}

void SelectAllTreasureLayer::initShow() {
    Sprite* panel = addChestPanel(this);
    addChestTitle(panel, LL("shiyongxzzq"));
    slots = ChestSlots::addTo(panel, {.slotsY = 180, .arrowsY = 180}, [this](int position) { choose(position); });
    addChestButtons(panel, this, true, [this] { callBackConfirm(); });
    updateShow();
}

void SelectAllTreasureLayer::updateShow() {
    std::vector<ChestSlots::Content> contents;
    // Stars are passed on for chests without a peak grade; with one, the slot gets 0.
    for (const Chest& chest : entries) contents.push_back({chest.chosen, chest.peak == 0 ? chest.stars : 0});
    slots->show(std::move(contents));
}

void SelectAllTreasureLayer::choose(int position) {
    // Kept because the picker's answer brings a goods id but no position.
    openPosition = position;
    openScreen(SelectTreasureLayer::create(entries[position].stars, entries[position].peak, this));
}

void SelectAllTreasureLayer::connectingCallBack(int goodsId) {
    if (openPosition < std::ssize(entries)) entries[openPosition].chosen = goodsId;
    updateShow();
}

void SelectAllTreasureLayer::callBackConfirm() {
    std::map<int, int> choices;
    // Chests without a known treasure are passed over, and the size of the map serves as the next
    // key, so keys run 0, 1, 2 without gaps.
    for (const Chest& chest : entries)
        if (vxData->m_mGoodsItem.count(chest.chosen)) choices.emplace(choices.size(), chest.chosen);
    // With two choices for three chests the dialog stays open and the opener hears nothing.
    if (std::ssize(choices) < chestCount) return toast(LL("noshiyongxzzq"));
    // Keeps the layer alive to the end of the method, even if the opener's answer to the call
    // removes it.
    const RefPtr<Node> keep(this);
    if (opener) opener->connectingCallBack(choices);
    removeFromParent();
}
