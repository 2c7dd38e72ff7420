/*
 * Lists the pool's prizes in a grid. show() copies the prizes and reloads the list, and each cell
 * asks getPrize() for the one at its index.
 */
#include "screens/paid_events/TurntableTableView.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{290, 255};
constexpr float kCellHeight = 55;
constexpr float kMaskScale = 0.8f;

class TurntableElem : public ListCell {
public:
    using ListCell::init;
    bool init(const TurntableTableView* owner) {
        table = owner;
        // The centre of a cell: 290 / 5 / 2 = 29 across and 55 / 2 = 27.5 up.
        const Vec2 middle(kView.width / TurntableTableView::kColumns / 2, kCellHeight / 2);
        icon = uiAdd(this, HumbleGoodsSprite::create(0, 1, 0.7f, false, false), middle);
        mask = addPicture(icon, "img_ui/treasure/new/3/se_mask48.png", middleOf(icon));
        mask->setScale(kMaskScale);
        // The tick hangs on the mask, so show() hides or shows both with one call.
        addPicture(mask, "img_ui/treasure/new/3/wish_gou.png", middleOf(mask));
        return true;
    }
    void show(int index) override {
        const ActiveTurntableData& prize = table->getPrize(index);
        icon->updataShow(prize.goodID, prize.count);
        mask->setVisible(prize.isReceive);
    }

private:
    const TurntableTableView* table = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Sprite* mask = nullptr;
};

} // namespace

bool TurntableTableView::init() {
    if (!ListLayer::init()) return false;
    addList(this, {.view = kView, .cell = {kView.width / kColumns, kCellHeight}, .columns = kColumns});
    return true;
}

void TurntableTableView::show(const std::vector<ActiveTurntableData>& prizes) {
    // A copy, so later changes to the caller's pool appear only after another call.
    pool = prizes;
    reloadKeepingPlace();
}

ListCell* TurntableTableView::makeCell() { return createRef<TurntableElem>(this); }
