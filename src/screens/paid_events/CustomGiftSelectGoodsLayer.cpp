/*
 * Lets the player choose one option for each slot of the gift that the shared record names as the
 * present one. Taps change a temporary choice in that record, and confirming copies it to the
 * gift's own selection and posts a notice for the page behind. Closing leaves the selection as it
 * was. Going to another slot redraws everything, while picking an option only moves the marks and
 * refreshes the icons of the choice.
 */
#include "screens/paid_events/CustomGiftSelectGoodsLayer.h"

#include "model/CustomGiftData.h"
#include "model/PayActivityDataModel.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kOptionsInRow = 4;
constexpr Vec2 kIconPlace{20, 20};
constexpr float kIconScale = 0.8f;
// Their number also sets how many slot icons are built.
constexpr const char* kTitles[] = {"dydxz", "dedxz", "dsdxz"}; // by slot

} // namespace

CustomGiftData* CustomGiftSelectGoodsLayer::data() {
    return dynamic_cast<CustomGiftData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::customGift));
}

bool CustomGiftSelectGoodsLayer::init() {
    // The record is tested first because everything after it reads from it. The widgets must be
    // found before loadDataToShow() fills them, and the temporary choice must be ready by then
    // too.
    if (!data() || !YxLayer::init() || !initElemShow()) return false;
    data()->generateTempItemSelect();
    loadDataToShow();
    return true;
}

void CustomGiftSelectGoodsLayer::onEnter() {
    YxLayer::onEnter();
    runFadeScaleInAction(bg);
}

bool CustomGiftSelectGoodsLayer::initElemShow() {
    initCsbNodeAndAction("CustomGiftSelectGoodsNode.csb");
    Widget *confirmButton = nullptr, *closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(titleText, "text_title") || !assignUINode(itemList, "list_itemList") ||
        !assignUINode(listCell, "listCell") || !assignUINode(itemCell, "itemCell") ||
        !assignUINode(confirmButton, "btn_confirm") || !assignUINode(closeButton, "btn_close"))
        return false;
    itemList->setScrollBarEnabled(false);
    // The layout has to make this model a list view, for the cast does not check it. addOption()
    // relies on the same for its copies.
    static_cast<ListView*>(listCell)->setScrollBarEnabled(false);
    for (Widget* model : {listCell, itemCell}) model->setVisible(false);
    for (int slot = 0; slot < static_cast<int>(std::size(kTitles)); ++slot) {
        auto* icon = GoodsElemSprite::create(0, 1, kIconScale, false);
        icon->setName(Fmt("choice%d", slot));
        icon->setCallback([this, slot](Ref*) { onClickSwitchGoods(slot); });
        // An icon's position in choices is its slot, which updateMyChoiceShow() counts on.
        choices.push_back(uiAdd(cellPart(bg, Fmt("itemNode_%d", slot).c_str()), icon, kIconPlace));
    }
    addBtnEvent(confirmButton, [this] { onClickConfrimBtn(); });
    addBtnEvent(closeButton, [this] { destroyThis(); });
    return true;
}

void CustomGiftSelectGoodsLayer::destroyThis() { runFadeScaleOutAction(bg, true); }

void CustomGiftSelectGoodsLayer::loadDataToShow() {
    updateMyChoiceShow();
    updateChooseTextShow();
    updateChooseListViewShow();
}

void CustomGiftSelectGoodsLayer::updateMyChoiceShow() {
    const auto& slots = data()->giftItems[data()->curGiftIndex].options;
    for (int slot = 0; slot < static_cast<int>(choices.size()); ++slot) {
        // Stays empty when the slot has no choice yet or the chosen option is not on offer. It is
        // drawn even so, to clear what the icon showed before.
        ItemDataCount shown;
        const auto chosen = data()->tempItemSelect.find(slot);
        const auto offered = slots.find(slot);
        if (chosen != data()->tempItemSelect.end() && offered != slots.end())
            if (const auto option = offered->second.find(chosen->second); option != offered->second.end())
                shown = option->second;
        choices[slot]->updateSprite(shown.goodID, shown.count, 0);
        choices[slot]->setSelected(slot == data()->curSlot);
    }
}

void CustomGiftSelectGoodsLayer::updateChooseTextShow() {
    const int slot = data()->curSlot;
    // A slot outside the table gives an empty title instead of a read beyond its end.
    titleText->setString(slot >= 0 && slot < static_cast<int>(std::size(kTitles)) ? LL(kTitles[slot]) : "");
}

// There is a row also when there is nothing to choose.
void CustomGiftSelectGoodsLayer::updateChooseListViewShow() {
    itemList->removeAllItems();
    // Cleared together with the list, because the pointers in it lead to icons that have just been
    // removed.
    options.clear();
    Widget* row = appendCopy(itemList, listCell);
    // Looking up a slot that has no entry adds an empty one, so the loop simply does not run.
    for (const auto& [option, goods] : data()->giftItems[data()->curGiftIndex].options[data()->curSlot]) {
        // Options 0 to 3 go into the row made above, and option 4 opens the second. Option 0 is
        // left out of the test, or the first row would stay blank. The options have to be numbered
        // from 0 without a gap, as updateChooseStatus() takes the position of an icon for its
        // option.
        if (option > 0 && option % kOptionsInRow == 0) row = appendCopy(itemList, listCell);
        addOption(row, option, goods.goodID, goods.count);
    }
    updateChooseStatus();
}

void CustomGiftSelectGoodsLayer::addOption(Widget* row, int option, int goodsId, int count) {
    auto* icon = HoldPressEnableGoodsElemSprite::create(0, 0, kIconScale, false);
    icon->setName(Fmt("option%d", option));
    icon->updateSpriteWithCount(goodsId, count);
    icon->setClickback([this, option](Ref*) { onClickSelectGood(option); });
    Widget* cell = appendCopy(static_cast<ListView*>(row), itemCell);
    options.push_back(uiAdd(cellPart(cell, "itemNode"), icon, kIconPlace));
}

void CustomGiftSelectGoodsLayer::updateChooseStatus() {
    // Without a choice for this slot every icon loses its mark.
    const auto chosen = data()->tempItemSelect.find(data()->curSlot);
    for (int option = 0; option < static_cast<int>(options.size()); ++option)
        options[option]->setSelected(chosen != data()->tempItemSelect.end() && chosen->second == option);
}

// --- taps -------------------------------------------------------------------

void CustomGiftSelectGoodsLayer::onClickSwitchGoods(int slot) {
    // The choice made for the slot before stays in the temporary selection, so the player can go
    // back and forth.
    data()->curSlot = slot;
    loadDataToShow();
}

void CustomGiftSelectGoodsLayer::onClickSelectGood(int option) {
    // Replaces an earlier choice for the slot. The list is not rebuilt, since its goods are the
    // same and the tapped icon is still in its own callback.
    data()->tempItemSelect[data()->curSlot] = option;
    updateChooseStatus();
    updateMyChoiceShow();
}

void CustomGiftSelectGoodsLayer::onClickConfrimBtn() {
    // The selection has to be in the record before the notice goes out, for CustomGiftNode redraws
    // its row from it. The whole set of slots is replaced, including those without a choice.
    data()->itemSelectList[data()->curGiftIndex] = data()->tempItemSelect;
    NotificationCenter::getInstance()->postNotification(kGiftChosen, this);
    destroyThis();
}
