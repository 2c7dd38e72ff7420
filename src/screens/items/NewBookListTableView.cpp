/*
 * Picks one item from each family of the atlas, sorts these by type and shows one type at a time.
 * initElemData does the sorting once, during init; setMyType afterwards just switches the key and
 * reloads. Cells and taps both go through shownGoods with the same index, so a tap opens the item
 * that the cell shows.
 */
#include "screens/items/NewBookListTableView.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/goods/ItemIconParts.h"

namespace {

class NewBookListTableViewCell : public ListCell {
public:
    using ListCell::init;
    bool init(const NewBookListTableView* owner) {
        list = owner;
        frame = addPicture(this, framePicture(0), {38, 38});
        icon = addCentred(frame, itemSprite(0));
        return ListCell::init();
    }

    void show(int index) override {
        const HistoryGoods goods(list->shownGoods()[index]);
        // Peak grade and stars add up to the number of the frame picture: a grade of 1 with 5
        // stars takes frame 6.
        uiSetPicture(frame, framePicture(goods.getGoodAttr()->dianfeng + goods.GetGoodsStar()));
        showItem(icon, goods.getGoodsId());
        frame->setName(Fmt("family%d", index));
    }
    bool takesTap(const Touch* touch) const override { return isTouched(frame, touch); }

private:
    static std::string framePicture(int grade) { return Fmt("img_ui/bg_frame/eq_frame60/eq_frame60_%d.png", grade); }

    const NewBookListTableView* list = nullptr;
    Sprite* frame = nullptr;
    Sprite* icon = nullptr;
};

} // namespace

bool NewBookListTableView::init() {
    if (!ListLayer::init()) return false;
    // Comes before addList because itemCount reads shownGoods, whose at() throws while the map has
    // no key for the category.
    initElemData();
    addList(this, {.view = {770, 350}, .cell = {76, 73}, .columns = 10}, {14, 10});
    return true;
}

void NewBookListTableView::initElemData() {
    // Gives each tab a list, even an empty one, so that at() finds it and the count below can tell
    // which types have a tab.
    for (const int category : kCategories) goodsByCategory[category] = {};
    for (const auto& [family, members] : vxData->m_mAtlasData) {
        // The last member by key stands for the family. A family whose item the tables don't know
        // is left out.
        const GoodsItem* best = vxData->m_mGoodsItem[members.rbegin()->second->good_id];
        if (!best) continue;
        // Type 0 is the key of the full list, which is replaced below, so an item of that type
        // goes to the other types, as does one without a tab, such as type 7.
        const bool hasTab = best->itid != kAllCategories && goodsByCategory.count(best->itid);
        goodsByCategory[hasTab ? best->itid : kOtherTypes].push_back(best->good_id);
    }
    std::vector<int> all;
    // The list under key 0 is still empty here, so no item is taken twice. The result runs by
    // ascending type.
    for (const auto& [category, goods] : goodsByCategory) all.insert(all.end(), goods.begin(), goods.end());
    goodsByCategory[kAllCategories] = std::move(all);
}

void NewBookListTableView::setMyType(int category) {
    myType = goodsByCategory.count(category) ? category : kAllCategories;
    reloadFromStart();
}

ListCell* NewBookListTableView::makeCell() { return createRef<NewBookListTableViewCell>(this); }

void NewBookListTableView::itemTapped(int index) {
    PlayEffect(kClickSound);
    HistoryGoods goods(shownGoods()[index]);
    GoodsInfoDialogLayer* dialog = GoodsInfoDialogLayer::create(&goods, GoodsInfoDialogLayer::kInHandbook);
    if (!dialog) return;
    dialog->setResetNumVisible(false);
    openScreen(dialog);
}
