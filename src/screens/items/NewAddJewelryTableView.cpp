/*
 * Shows the player's jewels in a grid and tells the inlay dialog, by a notice, which cell was
 * tapped. The table owns the list of goods ids; a cell keeps a pointer to the table and asks it
 * for the id at its index. Counts are not stored here but read from history when a cell is shown,
 * so resetTable has to reload the grid after a jewel is spent.
 */
#include "screens/items/NewAddJewelryTableView.h"

#include "model/History.h"
#include "screens/items/Jewels.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Five cells of 88 fill the 440 of the view exactly, while its height of 136 shows not quite two
// and a half rows of 55.
constexpr ListLook kGrid{.view = {440, 136}, .cell = {88, 55}, .columns = 5, .emptyText = "noJewels"};
constexpr float kIconScale = 0.8f;
constexpr float kFitScale = 0.92f; // leaves a gap between the rows

class NewAddJewelryElem : public ListCell {
public:
    using ListCell::init;
    bool init(const JewelList* list) {
        ownerTable = list;
        jewelIcon = uiAdd(this, HoldPressEnableGoodsElemSprite::create(0, 1, kIconScale, false),
                          {kGrid.cell.width / 2, kGrid.cell.height / 2});
        jewelIcon->setScale(kFitScale);
        jewelIcon->setSupDrag(true);
        jewelIcon->setClickback(
            [this](Ref*) { NotificationCenter::getInstance()->postNotification(kJewelrySelectNotice, this); });
        selectedFrame = addCentred(jewelIcon, uiPicture("img_ui/treasure/new/3/selected.png"));
        // The frame is a child of the icon, so both scales multiply: 0.8 times 0.92 draws it at
        // 0.736 of its picture's size.
        selectedFrame->setScale(kIconScale);
        return true;
    }

    void show(int index) override {
        const int goodsId = ownerTable->jewelAt(index);
        jewelIcon->setName(Fmt("jewel%d", goodsId));
        jewelIcon->updateSpriteWithCount(goodsId, history->getConsumeNum(goodsId));
    }
    void showSelected(bool on) override { selectedFrame->setVisible(on); }

private:
    const JewelList* ownerTable = nullptr;
    HoldPressEnableGoodsElemSprite* jewelIcon = nullptr;
    Sprite* selectedFrame = nullptr;
};

} // namespace

bool NewAddJewelryTableView::init() {
    if (!JewelList::init()) return false;
    jewelList = ownedJewels();
    addList(this, kGrid);
    return true;
}

void NewAddJewelryTableView::resetTable() {
    jewelList = ownedJewels();
    reloadKeepingPlace();
}

ListCell* NewAddJewelryTableView::makeCell() { return createRef<NewAddJewelryElem>(this); }
