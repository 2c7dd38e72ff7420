/*
 * Shows a bar of goods and, below it, the ways to the chosen one, both read straight from vxData's
 * tables. A tap on a good or a press on an arrow ends in updateTableViewShowByClick, which sets
 * chosenGood, marks the good in the bar and reloads the ways. The list of ways has no data of its
 * own: itemCount and getDataByIdx look everything up through chosenGood. A way's button leads
 * through takeWay to followWayLink, and only when that succeeds is the target asked to close.
 */
#include "screens/main_page/OperateGetGoodTableView.h"

#include "screens/main_page/OperateManualLinks.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kBarPlace{24, 284};
constexpr Size kBar{560, 72}, kGoodCell{85, 72}, kWayRow{592, 66};
constexpr float kGoodScale = 0.7f;
// Cells that fit whole: the bar's view is 558 wide, six cells of 85 take 510 and seven would take
// 595. It has to be worked out anew when kBar or kGoodCell changes.
constexpr int kGoodsInSight = 6;
constexpr float kArrowGap = 14;

Node* addStretched(Node* parent, const char* picture, const Rect& insets, const Size& size, const Vec2& place) {
    Scale9Sprite* ground = Scale9Sprite::create(getRespath(picture, 0, 1), insets);
    ground->setContentSize(size);
    return uiAdd(parent, ground, place, kAtBottomLeft);
}

class GoodCell : public ListCell {
public:
    using ListCell::init;
    bool init(Armature* light) {
        constexpr Vec2 kMiddle{40, 36};
        constexpr float kPlateFoot = 7;
        Sprite* frame = addPicture(this, "img_ui/sevenday/frame_4.png", kMiddle);
        frame->setScale(kGoodScale);
        // Half the frame's height as drawn, since middleOf measures it unscaled. For a frame 100
        // high this is 35, which puts the icon 5 above the cell's middle and the plate's foot 28
        // below it.
        const float reach = middleOf(frame).y * kGoodScale;
        icon = uiAdd(this, itemSprite(0), kMiddle + Vec2(0, reach - 30));
        icon->setScale(kGoodScale);
        highlight = uiAdd(this, light, {41, 43});
        Sprite* plate =
            addPicture(this, "img_ui/sevenday/frame_3_2.png", kMiddle + Vec2(0, kPlateFoot - reach), kAtBottom);
        plate->setScale(kGoodScale);
        // setScale sets both axes, so the plate's own width factor has to come after it.
        plate->setScaleX(1.1f);
        name = addLabel(this, "", {.size = 12}, plate->getPosition() + Vec2(0, middleOf(plate).y - 3));
        return true;
    }
    void show(int position) override {
        // The position is itself the key, so the goods' keys must run from 0 without a gap to
        // match the count that GoodsBar reports.
        const NetManualGetGoodDate& good = *vxData->m_mManualGoods[position];
        setName(Fmt("lightSp%d", position));
        showItem(icon, good.goods);
        name->setString(good.info);
    }
    void showSelected(bool selected) override { highlight->setVisible(selected); }

private:
    Sprite* icon = nullptr;
    Node* highlight = nullptr;
    Label* name = nullptr;
};

class GoodsBar : public ListLayer {
public:
    GoodsBar() : ListLayer(false) {}
    const char* className() const override { return "GoodsBar"; }

    using ListLayer::init;
    bool init(OperateGetGoodTableView* owner, const FigureFile* light) {
        if (!ListLayer::init()) return false;
        pane = owner;
        // Only the address is kept. The file is a member of the pane that holds this bar, and
        // makeCell needs it whenever a cell is made.
        highlight = light;
        setName("scrollView");
        addList(this, {.view = {kBar.width - 2, kBar.height}, .cell = kGoodCell, .horizontal = true}, {1, 0});
        return true;
    }

private:
    int itemCount() const override { return vxData->m_mManualGoods.size(); }
    // Each cell plays an armature of its own from the shared file, because a node can have only
    // one parent.
    ListCell* makeCell() override { return createRef<GoodCell>(highlight->play()); }
    void itemTapped(int position) override { pane->updateTableViewShowByClick(position); }

    OperateGetGoodTableView* pane = nullptr;
    const FigureFile* highlight = nullptr;
};

class OperateGetGoodCell : public ListCell {
public:
    using ListCell::init;
    bool init(OperateGetGoodTableView* owner) {
        pane = owner;
        ground = addStretched(this, "img_ui/recharge/cont_2.png", {1, 1, 590, 88}, {kWayRow.width, 60}, {0, 2});
        text = addLabel(ground, "", {.size = 22, .color = {255, 255, 166}, .anchor = kAtLeft}, {24, 30});
        // The row is asked for at the press, not captured here, because show() can give the cell
        // another row.
        addButton(ground, "receiveItem",
                  {.picture = "img_ui/city_battle/btn_1.png",
                   .captionPicture = "img_ui/recharge/text_4.png",
                   .captionShift = {0, -1},
                   .press = Press::tint},
                  {522, 30}, [this] { pane->takeWay(getIndex()); });
        return true;
    }
    void show(int row) override {
        const GetGoodTypeDate* way = pane->getDataByIdx(row);
        // A way that the tables lack leaves an empty row: the text and the button are children of
        // the ground and vanish with it.
        ground->setVisible(way != nullptr);
        setName(way ? Fmt("way%d", way->id) : std::string());
        if (way) text->setString(way->info);
    }

private:
    OperateGetGoodTableView* pane = nullptr;
    Node* ground = nullptr;
    Label* text = nullptr;
};

} // namespace

bool OperateGetGoodTableView::init(EventDelegate* window) {
    if (!ListLayer::init()) return false;
    target = window;
    initShowElem();
    // The bar exists only once initShowElem has run, so the first good can be marked no earlier.
    goodsBar->select(chosenGood);
    return true;
}

void OperateGetGoodTableView::initShowElem() {
    Node* ground = addStretched(this, "img_ui/recharge/btn_unselected.png", {10, 10, 20, 20}, kBar, kBarPlace);
    goodsBar = uiAdd(ground, createRef<GoodsBar>(this, &highlight), {}, kAtBottomLeft);
    addPicture(this, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    addList(this, {.view = {kWayRow.width, 260}, .cell = kWayRow}, {9, 8});
    addArrow("previousGood", kBarPlace.x - kArrowGap, -1);
    addArrow("nextGood", kBarPlace.x + kBar.width + kArrowGap, 1);
}

// Centres the arrow on the bar's height, at y 284 + 36 = 320. The x comes to 24 - 14 = 10 for the
// left arrow and 24 + 560 + 14 = 598 for the right one. Both use one picture, mirrored when the
// step is negative.
void OperateGetGoodTableView::addArrow(const char* name, float x, int step) {
    PictureButton* arrow = addButton(this, name, {.picture = "img_ui/actor_info/icon_1.png"},
                                     {x, kBarPlace.y + kBar.height / 2}, [this, step] { clickChooseMenu(step); });
    arrow->getFace()->setFlippedX(step < 0);
    arrow->setScaleX(1.4f);
    arrow->setScaleY(1.8f);
}

int OperateGetGoodTableView::itemCount() const {
    const NetManualGetGoodDate* good = vxData->m_mManualGoods[chosenGood];
    // Without a good there are no ways, and the list is just empty.
    return good ? static_cast<int>(good->taskType.size()) : 0;
}

ListCell* OperateGetGoodTableView::makeCell() { return createRef<OperateGetGoodCell>(this); }

// Goes through two tables: the good's taskType holds at this row the key of the way in
// m_mManualGoodType. With 3 and 8 in taskType, row 1 gives the way stored under 8. The row must be
// below itemCount().
const GetGoodTypeDate* OperateGetGoodTableView::getDataByIdx(int row) const {
    const NetManualGetGoodDate* good = vxData->m_mManualGoods[chosenGood];
    return good ? vxData->m_mManualGoodType[good->taskType[row]] : nullptr;
}

void OperateGetGoodTableView::updateTableViewShowByClick(int position) {
    if (!vxData->m_mManualGoods.count(position)) return;
    // Must be set before the reload, which counts and fills the rows by it.
    chosenGood = position;
    goodsBar->select(position);
    reloadFromStart();
}

// The bar moves only as far as it must to show the chosen good whole.
void OperateGetGoodTableView::clickChooseMenu(int step) {
    const int position = chosenGood + step;
    // A step off either end, such as from 0 to -1, is dropped here, before the bar is scrolled.
    if (!vxData->m_mManualGoods.count(position)) return;
    const float scrolled = goodsBar->getScrolled();
    // The scroll offsets at which the good would be the first and the last of the six whole cells;
    // anything between shows it whole. For position 7 they are 595 and 595 - 425 = 170, so a bar
    // at 0 moves to 170 and one at 300 stays. Near the start asLast is negative and does not move
    // the bar.
    const float asFirst = kGoodCell.width * position, asLast = asFirst - kGoodCell.width * (kGoodsInSight - 1);
    goodsBar->setScrolled(std::clamp(scrolled, asLast, asFirst));
    updateTableViewShowByClick(position);
}

void OperateGetGoodTableView::takeWay(int row) {
    const GetGoodTypeDate* way = getDataByIdx(row);
    // The order matters: the link is tried first, and a refused one leaves the guide open with its
    // message. The target is held weakly and may be gone by now.
    if (way && followWayLink(*way) && target) target->RemoveAllParentLayer();
}
