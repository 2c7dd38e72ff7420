/*
 * Gathers candidate goods ids, either from a chest's row or by a search of the goods table, and
 * shows them as a grid of icons with one highlighted. Both create functions hand a finished vector
 * to init, which stores it before the list is built, since the item count and the cells read it. A
 * new selection is turned from an index into a goods id for the opener.
 */
#include "screens/items/SelectTreasureTableView.h"

#include "ui/goods/ItemIconParts.h"

namespace {

constexpr ListLook kGrid{.view = {440, 365}, .cell = {73, 73}, .columns = 6, .selects = true};
constexpr Vec2 kGridPlace{9, 30};

class SelectTreasureCell : public ListCell {
public:
    using ListCell::init;
    bool init(const SelectTreasureTableView* owner) {
        list = owner;
        bgSp = addPicture(this, plainIconFrame(IconSize::LARGE).ground, {36, 35});
        goodSp = addCentred(bgSp, itemSprite(0));
        starSp = addPicture(bgSp, starPicture(1), {middleOf(bgSp).x, 12});
        selectedSp = addCentred(bgSp, uiPicture("img_ui/book_ui/cont12.png"));
        return ListCell::init();
    }

    void show(int index) override {
        const int goodsId = list->getCandidates()[index];
        setName(Fmt("candidate%d", goodsId));
        showItem(goodSp, goodsId);
        // Both create functions admit only ids that the goods table holds, so the row can be
        // dereferenced here.
        showStars(starSp, *vxData->m_mGoodsItem[goodsId]);
    }
    void showSelected(bool on) override { selectedSp->setVisible(on); }
    bool takesTap(const Touch* touch) const override { return isTouched(bgSp, touch); }

private:
    const SelectTreasureTableView* list = nullptr;
    Sprite* bgSp = nullptr;
    Sprite* goodSp = nullptr;
    Sprite* starSp = nullptr;
    Sprite* selectedSp = nullptr;
};

} // namespace

SelectTreasureTableView* SelectTreasureTableView::create(int chestGoodsId, EventDelegate* opener) {
    std::vector<int> contents;
    if (const BagUseList* chest = vxData->m_mBagUseList[chestGoodsId])
        for (const auto& [position, goodsId] : chest->list)
            if (goodsId > 0 && vxData->m_mGoodsItem.count(goodsId)) contents.push_back(goodsId);
    return createRef<SelectTreasureTableView>(std::move(contents), opener);
}

SelectTreasureTableView* SelectTreasureTableView::create(int star, int peak, EventDelegate* opener) {
    std::vector<int> treasures;
    // With peak 0 a treasure of the right stars passes whatever its shenqi; with peak 1 it must
    // have shenqi 1 too.
    for (const auto& [goodsId, item] : vxData->m_mGoodsItem)
        if (item->treasure > 0 && item->star == star && item->dianfeng == peak && (peak < 1 || item->shenqi == 1))
            treasures.push_back(goodsId);
    return createRef<SelectTreasureTableView>(std::move(treasures), opener);
}

bool SelectTreasureTableView::init(std::vector<int> goodsIds, EventDelegate* delegate) {
    if (!ListLayer::init()) return false;
    candidates = std::move(goodsIds);
    opener = delegate;
    addList(this, kGrid, kGridPlace);
    // The opener is set before this, so that it can hear of the first highlight.
    select(0);
    return true;
}

ListCell* SelectTreasureTableView::makeCell() { return createRef<SelectTreasureCell>(this); }

void SelectTreasureTableView::selectionChanged() {
    if (const int index = selectedIndex(); opener && index != kNoItem) opener->updateShow(candidates[index]);
}
