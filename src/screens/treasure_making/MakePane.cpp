/*
 * Arranges the recipe's materials in a ring around the product and keeps the label of each amount
 * by goods id. The ring is built once from the amounts for one piece; a refresh rewrites the
 * labels for the chosen number of pieces. The base class asks for confirmation, calls the request
 * here and books the reply.
 */
#include "screens/treasure_making/MakePane.h"

#include "net/NetForm.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kCountMenuPlace{86, 16};
constexpr float kTextInset = 35, kTextGap = 3;
constexpr Color3B kNameColour{254, 254, 254};

} // namespace

void MakePane::initElemShow() {
    // The number of labels so far is also the next free place, since addMaterial adds one each
    // time. Materials beyond the ring's places are left out.
    for (const auto& [goodsId, amount] : allRecipeMaterials(function))
        if (amounts.size() < std::size(kRingPlaces)) addMaterial(goodsId, static_cast<int>(amounts.size()));
    addProductSlot();
    addCountMenu("zhizuo", kCountMenuPlace);
}

// The texts stand on the outer side of the ring.
void MakePane::addMaterial(int goodsId, int position) {
    const Vec2 place = kRingPlaces[position];
    uiAdd(this, TreasureBoxSprite::create(goodsId, 1), place)->setScale(kNarrowSlotScale);
    // Even positions are on the right, odd ones on the left: position 3 gets its texts 35 to the
    // left of its place, right-aligned.
    const bool onRight = position % 2 == 0;
    const float x = place.x + (onRight ? kTextInset : -kTextInset);
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    addLabel(this, item ? item->name : "",
             {.size = 14, .color = kNameColour, .anchor = onRight ? kAtBottomLeft : kAtBottomRight},
             {x, place.y + kTextGap});
    Label* amount =
        addLabel(this, "", {.size = 12, .anchor = onRight ? kAtTopLeft : kAtTopRight}, {x, place.y - kTextGap});
    amount->setName(Fmt("goodsConsumeLab%d", position + 1));
    amounts[goodsId] = amount;
}

// A shortage is only shown: the server refuses it.
void MakePane::refreshShow() {
    // The test keeps the lookup from inserting a null label for a material that found no place in
    // the ring.
    for (const auto& [goodsId, needed] : recipeMaterials(getOrder()))
        if (amounts.contains(goodsId)) showCost(amounts[goodsId], goodsId, needed, kNeverFolded);
}

void MakePane::SendNetRequest() {
    NetForm form = NetForm::ofPlayer().add("num", count);
    addExclusions(form);
    send("treasureGenerate", form, "Treasure_Make");
}
