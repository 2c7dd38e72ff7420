/*
 * Draws a treasure with lines forking to three slot rows and lets the player choose one open slot
 * to enchant. refreshShow fills the rows from the chosen treasure and drops the choice. A tap on a
 * tick box or on its row goes through selectedEvent to updateEnchantStateShow, which sets
 * enchantSlot, the ticks, the row pictures and the ticket button together.
 */
#include "screens/treasure_strengthening/EnchantPane.h"

#include <numbers>

#include "core/ChessApplication.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kFirstRow{232, 388}, kTreasure{74, 251}, kFork{122, 251};
constexpr float kRowStep = 105, kMiddleX = 283;
constexpr Color3B kPlainText{254, 254, 254};
constexpr const char* kRowPicture = "img_ui/treasure/fumo/frame_2_1.png";
constexpr const char* kChosenRowPicture = "img_ui/treasure/fumo/frame_2_2.png";

void addLine(Node* parent, const Vec2& from, const Vec2& to) {
    const Vec2 way = to - from;
    Sprite* line = addPicture(parent, "img_ui/treasure/fumo/line_1.png", from, kAtLeft);
    // The picture is anchored at its left end, so stretching and turning leave that end on `from`.
    // For a way of (3, 4) it is stretched to a length of 5 and the angle is about 53 degrees;
    // setRotation turns clockwise, hence the minus.
    line->setScaleX(std::hypot(way.x, way.y) / line->getContentSize().width);
    line->setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

} // namespace

void EnchantPane::initElemShow() {
    setName("EnchantNode");
    useGood = addTreasureSlot(this, kTreasure);
    const ButtonLook effects{.picture = "img_ui/treasure/fumo/btn_1.png",
                             .caption = LL("fumoxiaoguo"),
                             .text = {.size = 14, .color = kPlainText},
                             .anchor = kAtTop};
    addButton(this, "effects", effects, kTreasure - Vec2(0, 50),
              [this] { openScreen(EnchantTableViewLayer::create(this, EnchantTableViewLayer::kReadOnly)); });
    for (int index = 0; index < kShownSlots; ++index) addSlotRow(index);

    addEnchantDivider(this, 552, {7, 101}, kAtTopLeft);
    addLabel(this, LL("fumoxinxi"), {.color = kHintColour, .anchor = kAtTop}, {kMiddleX, 90});
    const ButtonLook tickets{.picture = kRedButton,
                             .caption = Fmt("%s%s", LL("select"), LL("fumoquan")),
                             .text = {.size = 20, .color = {240, 240, 240}}};
    // enchantSlot is read at the tap, not while the button is built; slot 3 opens the picker for
    // index 2.
    enchantMenu =
        addButton(this, "enchantMenu", tickets, {kMiddleX, 36}, [this] { openTicketPicker(enchantSlot - 1); });

    listenToTaps(this, [this](Touch* touch) {
        for (int index = 0; index < kShownSlots; ++index)
            if (isTouched(rows[index].frame, touch) && rows[index].box->isEnabled())
                selectedEvent(index, !rows[index].box->isSelected());
    });
}

void EnchantPane::addSlotRow(int index) {
    // Bound by reference, in the order of SlotRow's fields, so the assignments below fill
    // rows[index].
    auto& [frame, box, icon, label] = rows[index];
    frame = addPicture(this, kRowPicture, kFirstRow - Vec2(0, kRowStep * static_cast<float>(index)), kAtTopLeft);
    frame->setName(Fmt("chooseBg%d", index));
    const float middle = middleOf(frame).y;
    // The frame hangs by its top left corner; half its height lower is the middle of its left
    // edge, where the line ends.
    addLine(this, kFork, frame->getPosition() - Vec2(0, middle));

    Sprite* plate = addPicture(frame, "img_ui/treasure/fumo/frame_1.png", {41, 2 * middle + 3}, kAtBottomLeft);
    addLabel(plate, enchantSlotTitle(index), {.size = 14, .color = {227, 245, 255}, .anchor = kAtLeft},
             {8, middleOf(plate).y});
    box = addTickBox(frame, Fmt("checkBox%d", index), {7, middle}, kAtLeft,
                     [this, index](bool ticked) { selectedEvent(index, ticked); });
    icon = uiAdd(frame, SeidElemSprite::create(1, 0.8f, 0), {41, middle}, kAtLeft);
    icon->setName(Fmt("seidSp%d", index));
    label = addLabel(icon, "", {.size = 16, .color = kPlainText, .anchor = kAtLeft},
                     {icon->getContentSize().width + 10, middleOf(icon).y});
    label->setName(Fmt("seidLabel%d", index));
}

void EnchantPane::refreshShow() {
    HistoryGoods* treasure = chosenTreasure();
    showInSlot(useGood, treasure);
    for (int index = 0; index < kShownSlots; ++index) {
        const bool isOpen = isEnchantSlotOpen(treasure, index);
        const int held = enchantmentIn(treasure, index);
        rows[index].box->setEnabled(isOpen);
        showEnchantment(rows[index].icon, held);
        // The words for an empty slot tell open from locked. Without a treasure every slot counts
        // as locked.
        rows[index].label->setString(held > 0 ? enchantmentName(held)
                                              : std::string(LL(isOpen ? "zanweikaiqi" : "fumotiaojianbugou")));
    }
    // A slot chosen for the former treasure may be locked in this one, so each refresh starts
    // without a choice.
    updateEnchantStateShow(-1);
}

void EnchantPane::selectedEvent(int index, bool ticked) {
    PlayEffect(kClickSound);
    updateEnchantStateShow(ticked ? index : -1);
}

void EnchantPane::updateEnchantStateShow(int slotIndex) {
    for (int index = 0; index < kShownSlots; ++index) {
        uiSetPicture(rows[index].frame, index == slotIndex ? kChosenRowPicture : kRowPicture);
        rows[index].box->setSelected(index == slotIndex);
    }
    // Turns an index into a count from 1: 2 becomes 3, and -1 becomes 0, no choice.
    enchantSlot = std::max(0, slotIndex + 1);
    enchantMenu->setEnabled(enchantSlot > 0);
}
