/*
 * Shows the one kind of fragment that the chosen star's recipe needs, with the amount for the
 * chosen number of pieces. Star and count come from the base class; each refresh works out the
 * cost anew and sets whether the confirm button may go on. The request is then sent through the
 * base class, which also handles the reply.
 */
#include "screens/treasure_making/FragmentPane.h"

#include "net/NetForm.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kTopStar = 7;
constexpr float kRangeDrop = 47, kAmountDrop = 80;
constexpr Color3B kBrightGreen{50, 229, 20}, kBrightRed{255, 20, 20};

} // namespace

void FragmentPane::initElemShow() {
    fragment = addProductSlot();
    fragment->setName("treasureBoxSp1");
    starRange = addLabel(this, "", {.size = 16, .anchor = kAtTop}, kCirclePlace - Vec2(0, kRangeDrop));
    starRange->setName("treasureInfoLab");
    amount = addLabel(this, "", {.size = 16}, kCirclePlace - Vec2(0, kAmountDrop));
    amount->setName("fragmentNumLab");
    addCountMenu("zhizuo");
}

void FragmentPane::refreshShow() {
    // Star 3 gives "3~7" and the caption, the top star just "7". The 7 is also written in the
    // texts, so it has to change together with kTopStar.
    starRange->setString(star < kTopStar ? Fmt("%d~7%s", star, LL("sdjbwsp")) : Fmt("7%s", LL("sdjbwsp")));
    const std::map<int, int> materials = recipeMaterials(getOrder());
    amount->setVisible(!materials.empty());
    if (materials.empty()) {
        // Without a recipe there is no cost to compare, so clickConfirm must refuse.
        enough = false;
        return fragment->setIsNULL();
    }
    const auto [goodsId, needed] = *materials.begin();
    fragment->updateTBoxShow(goodsId, 1);
    enough = showCost(amount, goodsId, needed, kNeverFolded);
    amount->setTextColor(Color4B(enough ? kBrightGreen : kBrightRed));
}

void FragmentPane::SendNetRequest() {
    NetForm form = NetForm::ofPlayer().add("num", count);
    addExclusions(form);
    send("chipCompose", form.add("lv", star), "Treasure_Fragment");
}
