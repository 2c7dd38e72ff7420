/*
 * Builds the pieces of which chest dialogs are made: a veiled panel, its title, two buttons and a
 * paged row of slots. The row makes its six slots once and reuses them for every page. show()
 * stores the whole list, and showPage() puts the part that belongs to `page` into the slots. An
 * arrow changes `page` and calls showPage() again, while a tap is turned back from a slot of this
 * page into an index in the whole list.
 */
#include "screens/items/ChestSlots.h"

#include "ui/goods/ItemIconParts.h"

namespace {

constexpr const char* kEmptySlot = "img_ui/treasure/icon3.png";
constexpr float kSlotSide = 66, kSlotStep = 86;
constexpr float kArrowMargin = 20, kArrowWidth = 28;

} // namespace

Sprite* addChestPanel(Node* dialog) {
    dialog->addChild(LayerColor::create(kDialogVeil));
    return addPicture(dialog, "img_ui/actor_info/bg52.png", uiScreenCentre());
}

void addChestTitle(Node* panel, const std::string& title) {
    addLabel(panel, title, {.size = 20}, {middleOf(panel).x, panel->getContentSize().height - 40});
}

void addChestButtons(Node* panel, Node* dialog, bool sounds, std::function<void()> confirm) {
    addButton(panel, "cancel",
              {.picture = kBronzeButton,
               .captionPicture = "img_ui/text/text35.png",
               .press = Press::tint,
               .sound = sounds ? kCloseSound : kSilent},
              {204, 55}, [dialog] { dialog->removeFromParent(); });
    addButton(panel, "confirm",
              {.picture = kBrownButton,
               .captionPicture = "img_ui/text/text32.png",
               .press = Press::tint,
               .sound = sounds ? kClickSound : kSilent},
              {393, 55}, std::move(confirm));
}

ChestSlots* ChestSlots::addTo(Node* panel, const Look& look, std::function<void(int)> onTap) {
    return addCentred(panel, createRef<ChestSlots>(panel->getContentSize(), look, std::move(onTap)));
}

bool ChestSlots::init(const Size& size, const Look& wanted, std::function<void(int)> heard) {
    if (!Node::init()) return false;
    setContentSize(size);
    // Must be set before addArrow(), which reads arrowsY from it.
    look = wanted;
    onTap = std::move(heard);
    while (slots.size() < kPerPage) addSlot();
    addArrow("menuUp", -1);
    addArrow("menuDown", 1);
    listenToTaps(this, [this](Touch* touch) { tapped(touch); });
    return true;
}

void ChestSlots::addSlot() {
    const int index = static_cast<int>(slots.size());
    Slot& slot = slots.emplace_back();
    slot.area = uiAdd(this, Node::create(), {});
    slot.area->setContentSize({kSlotSide, kSlotSide});
    slot.area->setName(Fmt("goodBg%d", index));
    Sprite* ground = addCentred(slot.area, uiPicture("img_ui/treasure/new/1/cont_1.png"));
    ground->setScale(kSlotSide / ground->getContentSize().width);
    slot.icon = addCentred(slot.area, uiPicture(kEmptySlot));
    slot.icon->setName(Fmt("icon%d", index));
    slot.stars = addPicture(slot.area, starPicture(1), {kSlotSide / 2, 2}, kAtBottom);
    slot.stars->setName(Fmt("starSp%d", index));
}

void ChestSlots::addArrow(const char* name, int step) {
    // Both arrows stand equally far from the middle, mirrored by `step`: on a panel 600 wide this
    // is 300 - 20 - 14 = 266, so they lie at 34 and 566.
    const float fromMiddle = middleOf(this).x - kArrowMargin - kArrowWidth / 2;
    const Vec2 place(middleOf(this).x + fromMiddle * static_cast<float>(step), look.arrowsY);
    PictureButton* arrow =
        addButton(this, name, {.picture = "img_ui/qianlixing/new/btn_left.png"}, place, [this, step] {
            // Adding pageCount() keeps the sum from going negative: with three pages, a step back
            // from page 0 gives (0 - 1 + 3) % 3 = 2.
            page = (page + step + pageCount()) % pageCount();
            showPage();
        });
    arrow->getFace()->setFlippedX(step > 0);
    arrow->setScale(kArrowWidth / arrow->getContentSize().width);
    arrows.push_back(arrow);
}

// Rounds up, so 13 chests need 18 / 6 = 3 pages. An empty list still counts as one page, or the
// arrows would divide by zero and show() would set `page` to -1.
int ChestSlots::pageCount() const { return std::max(1, static_cast<int>(contents.size() + kPerPage - 1) / kPerPage); }

void ChestSlots::show(std::vector<Content> all) {
    contents = std::move(all);
    page = std::min(page, pageCount() - 1);
    showPage();
}

void ChestSlots::showPage() {
    for (Node* arrow : arrows) arrow->setVisible(pageCount() > 1);
    const int first = page * kPerPage, count = static_cast<int>(contents.size());
    // How many slots the row is centred for. On the second page of 8 chests that is 2 with
    // centresLastPage, otherwise 6, which leaves the slots where a full page has them.
    const int centred = std::min(kPerPage, look.centresLastPage ? count - first : count);
    for (int index = 0; index < kPerPage; ++index) {
        const Slot& slot = slots[index];
        slot.area->setVisible(first + index < count);
        if (first + index >= count) continue;
        // Counts in half steps from the middle: two centred slots get 43 * -1 and 43 * 1, so they
        // are 86 apart.
        slot.area->setPosition(middleOf(this).x + kSlotStep / 2 * static_cast<float>(2 * index + 1 - centred),
                               look.slotsY);
        const Content& content = contents[first + index];
        // An id that the item table lacks makes an empty slot, which shows the plus and no stars
        // but still answers taps.
        const bool filled = vxData->m_mGoodsItem.count(content.goodsId);
        if (filled)
            showItem(slot.icon, content.goodsId);
        else
            uiSetPicture(slot.icon, kEmptySlot);
        slot.stars->setVisible(filled && content.stars > 0);
        uiSetPicture(slot.stars, starPicture(content.stars));
    }
}

void ChestSlots::tapped(const Touch* touch) {
    for (int index = 0; index < kPerPage; ++index)
        if (slots[index].area->isVisible() && isTouched(slots[index].area, touch))
            return onTap(page * kPerPage + index);
}
