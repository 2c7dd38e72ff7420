/*
 * Fills a single slot with a treasure and sends it off to be decomposed or reset. The function
 * given at creation selects the hint, the extra title tab and the request.
 */
#include "screens/treasure_making/DecomposePane.h"

#include "net/NetForm.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kHintPlace{281, 128}, kTitlePlace{104, 427};
constexpr TextLook kTitleLook{.size = 14, .color = {233, 247, 255}, .outline = Color4B(96, 19, 11, 255)};

// A function that is neither of the two named here gets the last hint.
const char* hintOf(int function) {
    if (function == kResetFunction) return "qxzyczd7xbw";
    return function == kDecomposeFunction ? "qxzyfjdbw" : "qxzyfjdsq";
}

} // namespace

void DecomposePane::initElemShow() {
    addLabel(this, LL(hintOf(function)), {.color = kHintColour, .anchor = kAtBottom},
             kHintPlace + Vec2(0, function == kResetFunction ? 12 : 0)); // clear of the filters
    slots = {addTreasureSlot(this, kCirclePlace)};
    if (function != kSQDecomposeFunction) return;
    Sprite* tab = addPicture(this, "img_ui/treasure/Strengthen/cont_1.png", kTitlePlace, kAtTopLeft);
    addLabel(tab, LL("sqfjtitle"), kTitleLook, middleOf(tab));
}

void DecomposePane::SendNetRequest() {
    NetForm form = NetForm::ofPlayer();
    if (function == kDecomposeFunction) form.add("lv", star);
    // front() needs a chosen treasure, so this must not be reached with an empty choice.
    form.add("id", chosenIds().front());
    if (function == kDecomposeFunction) return send("treasureDeCompose", form, "Treasure_Decompose");
    if (function == kSQDecomposeFunction) return send("dfsqDeCompose", form, "Treasure_SQDecompose");
    // Both decomposing functions have returned by now; what is left goes out as a reset.
    addExclusions(form);
    send("reworked", form, "Treasure_Reset");
}
