/*
 * Lays out two slots side by side with an arrow between them, a strip of costs and a confirm
 * button. Everything is built once; a refresh only puts the chosen treasure into the left slot.
 * Confirming leads to a message and sends nothing.
 */
#include "screens/treasure_making/InheritPane.h"

#include "screens/treasure_making/Workshop.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kGiverPlace{136, 321}, kHeirPlace{430, 321};
constexpr Vec2 kSlotDrop{0, 7}, kHeirGroundDrop{0, 18};
constexpr int kResultSlot = 2;
constexpr int kSampleMaterial = 1;

// The amount hangs 6 below the icon and is centred on it. The bounding box is in the strip's
// coordinates and includes the icon's scale, so the text follows if that changes.
void addCost(Node* strip, int goodsId, float x, const char* iconName, const char* amountName) {
    auto* icon = uiAdd(strip, HumbleGoodsSprite::create(goodsId, 1, 0.8f, false, false),
                       {x, strip->getContentSize().height - 16}, kAtTopLeft);
    icon->setName(iconName);
    const Rect box = icon->getBoundingBox();
    addLabel(strip, "100/1000", {.size = 12, .color = kEnoughColour, .anchor = kAtTop},
             {box.getMidX(), box.getMinY() - 6})
        ->setName(amountName);
}

} // namespace

void InheritPane::initElemShow() {
    // The inner rectangle is the part that stretches, so the 5 wide border keeps its shape when
    // the picture is brought to 280 by 267.
    auto* backdrop = Scale9Sprite::createWithTexture(uiPicture("img_ui/treasure/lianhua/frame_1.png")->getTexture(),
                                                     {5, 5, 270, 370});
    uiAdd(this, backdrop, {564, 437}, kAtTopRight)->setContentSize({280, 267});

    // Children added later lie on top, so each side goes from the ground through its picture to
    // the slot.
    addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", kGiverPlace);
    addPicture(this, "img_ui/treasure/lianhua/lianhua_1.png", kGiverPlace - kSlotDrop);
    giver = addTreasureSlot(this, kGiverPlace - kSlotDrop);
    addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", kHeirPlace);
    addPicture(this, "img_ui/treasure/lianhua/lianhua_2.png", kHeirPlace - kHeirGroundDrop);
    uiAdd(this, TreasureBoxSprite::create(kResultSlot, 0, true), kHeirPlace - kSlotDrop);
    addPicture(this, "img_ui/treasure/lianhua/arrow_1.png", {283, 323});

    addCostStrip();
    const ButtonLook look{
        .picture = kRedButton, .caption = LL("queding"), .text = {.size = 20, .spacing = 14}, .captionShift = {7, 0}};
    addButton(this, "nIConMenuItemWP", look, {283, 38}, [this] { clickConfirm(); });
}

void InheritPane::addCostStrip() {
    Sprite* strip = addPicture(this, "img_ui/treasure/Strengthen/cont_3_2.png", {0, 170}, kAtTopLeft);
    // The small width wraps the caption, so that it runs down the strip.
    addLabel(strip, LL("spxh"), {.color = {241, 219, 170}, .anchor = kAtLeft, .width = 19}, {20, middleOf(strip).y});
    addCost(strip, kSampleMaterial, 140, "rIGoodsSp", "rINumLab");
    addCost(strip, kSilver, 254, "silverISp", "silverIINumLab");
}

void InheritPane::refreshShow() { showInSlot(giver, chosenTreasure()); }

void InheritPane::clickConfirm() { toast(Fmt("%s%s", LL("cailiao"), LL("buzu"))); }
