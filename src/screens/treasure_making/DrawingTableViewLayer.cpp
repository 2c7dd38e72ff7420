/*
 * Lists the player's drawings in a grid and describes the selected one in a panel at the right.
 * init copies the drawings, builds the window and selects the first; a change of selection leads
 * to updateShow, which fills the panel. The button asks for confirmation, and on that the goods id
 * goes to the opener and the layer goes away.
 */
#include "screens/treasure_making/DrawingTableViewLayer.h"

#include "screens/items/PickerWindow.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr TextLook kNameLook{
    .size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtLeft};
constexpr float kTitleDrop = 26;
constexpr Vec2 kPanelInset{4, 50}, kIconPlace{47, 358};

// Builds its icon and selection frame once, empty; show then fills the icon for a position by
// asking the owner for the goods id.
class DrawingCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DrawingTableViewLayer* picker) {
        owner = picker;
        icon = uiAdd(this, GoodsElemSprite::create(0, 1, 1.0f, false), kPickerIconPlace);
        icon->closeTouchFun();
        selectSp = addPickerSelection(icon);
        return true;
    }

    void show(int position) override {
        const int goodsId = owner->getDataByIndex(position);
        icon->updateSprite(goodsId, history->getConsumeNum(goodsId), 0);
    }
    void showSelected(bool selected) override { selectSp->setVisible(selected); }

private:
    const DrawingTableViewLayer* owner = nullptr;
    GoodsElemSprite* icon = nullptr;
    Sprite* selectSp = nullptr;
};

} // namespace

bool DrawingTableViewLayer::init(const std::map<int, int>& owned, EventDelegate* opener) {
    if (!ListLayer::init()) return false;
    // A copy, since the opener's map may be a local that ends before this layer does.
    drawings = IntMap(owned);
    delegate = opener;
    initShow();
    // With no drawings nothing is selected, and the panel keeps its blank texts.
    if (!drawings.empty()) select(0);
    return true;
}

void DrawingTableViewLayer::initShow() {
    Sprite* window = addPickerWindow(this, "");
    addLabel(window, LL("xuanzetuzhi"), kPickerTitleLook,
             {kPickerPaneWidth / 2, window->getContentSize().height - kTitleDrop});
    addList(window, kPickerGrid, kPickerGridPlace);
    addPickerClose(window, kCloseSound, [this] { removeFromParent(); });
    initRightShow(window);
}

void DrawingTableViewLayer::initRightShow(Node* window) {
    // Twice the middle is the window's top right corner: in a window of 600 by 400 the panel's
    // corner lies at 596, 350.
    Sprite* panel = addPicture(window, "img_ui/bg/bg3.png", middleOf(window) * 2 - kPanelInset, kAtTopRight);
    ptrGoodsItem = uiAdd(panel, GoodsElemSprite::create(0, 1, 1.0f, false), kIconPlace);
    goodName = addLabel(panel, "", kNameLook, kIconPlace + Vec2(50, 0));
    addLabel(panel, LL("shuoming"), {.size = 16, .color = {255, 255, 166}, .anchor = kAtLeft}, {15, 295});
    infoLab =
        addLabel(panel, "", {.size = 14, .color = {254, 254, 254}, .anchor = kAtTopLeft, .width = 251}, {15, 278});
    addButton(panel, "choose", {.picture = kRedButton, .caption = LL("queding"), .text = {.size = 20}},
              {middleOf(panel).x, 36}, [this] { askToChoose(); });
}

ListCell* DrawingTableViewLayer::makeCell() { return createRef<DrawingCell>(this); }

int DrawingTableViewLayer::getDataByIndex(int position) const { return drawings[position]; }

void DrawingTableViewLayer::updateShow(int position) {
    const GoodsItem* item = vxData->m_mGoodsItem[getDataByIndex(position)];
    // An id without a record leaves the panel as it was.
    if (!item) return;
    ptrGoodsItem->updateSprite(item->good_id, 1, 0);
    goodName->setString(item->name);
    infoLab->setString(item->info);
}

void DrawingTableViewLayer::askToChoose() {
    askQuestion(this, LL("tuzhixuanze"), [this] {
        // The opener is held weakly and may be gone by the time of the answer; the layer closes
        // all the same. The selection is read now, not when the question was put.
        if (EventDelegate* opener = delegate) opener->wield(getDataByIndex(selectedIndex()));
        removeFromParent();
    });
}
