/*
 * Lays out ten narrow slots for the treasures to be composed and a preview one star above them,
 * then sends the chosen ids with their star and the count.
 */
#include "screens/treasure_making/SynthesisPane.h"

#include "net/NetForm.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Places alternate between left and right, mirrored about x = 283, so slots 0 and 1 face each
// other, as do 2 and 3.
constexpr Vec2 kSlotPlaces[] = {{137, 281}, {429, 281}, {137, 343}, {429, 343}, {137, 219},
                                {429, 219}, {71, 250},  {495, 250}, {71, 312},  {495, 312}};
constexpr int kResultSlot = 2;

} // namespace

void SynthesisPane::initElemShow() {
    for (const Vec2& place : kSlotPlaces) {
        slots.push_back(addTreasureSlot(this, place, false));
        slots.back()->setScale(kNarrowSlotScale);
    }
    product = uiAdd(this, TreasureBoxSprite::create(kResultSlot, star + 1, true), kCirclePlace);
    product->setName("generateTreasureBoxSp");
    addCountMenu("hecheng");
}

void SynthesisPane::refreshShow() {
    showSlots();
    product->updateStarShow(star + 1);
}

void SynthesisPane::SendNetRequest() {
    NetForm form = NetForm::ofPlayer().add("num", count);
    addExclusions(form);
    form.add("lv", star).add("ids", netIdListText(chosenIds()), kRawJson);
    send("treasureCompose", form, "Treasure_Compose");
}
