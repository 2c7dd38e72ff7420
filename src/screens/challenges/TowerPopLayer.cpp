/*
 * Puts a question on a veiled panel, with one button to cancel and one to confirm. The count given
 * to init goes two ways: into the coloured message, and into the confirm button's closure, which
 * passes it on to the opener.
 */
#include "screens/challenges/TowerPopLayer.h"

#include "screens/challenges/TowerParts.h"

namespace {

// Three runs make one sentence. The middle one carries the count and the accent colour, and the
// tags run from 0 to 2.
RichText* sweepMessage(int count) {
    constexpr Color3B kPlain{240, 240, 240}, kAccent{249, 249, 161};
    const std::pair<std::string, Color3B> runs[] = {
        {LL("saodangrichtext1"), kPlain}, {LF("saodangrichtext2", count), kAccent}, {LL("saodangrichtext3"), kPlain}};
    RichText* message = uiRichText(400);
    int tag = 0;
    for (const auto& [text, color] : runs)
        message->pushBackElement(RichElementText::create(tag++, color, 255, text, uiFont(), 20));
    return message;
}

} // namespace

bool TowerPopLayer::init(int count, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    panel->setCascadeOpacityEnabled(true);
    const Vec2 middle = middleOf(panel);
    addLabel(panel, LL("tishi"), {.size = 22, .spacing = 15}, {middle.x, 2 * middle.y - 40});
    uiAdd(panel, sweepMessage(count), middle + Vec2(0, 44));

    ButtonLook cancel = towerButton(kBrownButton, "cancel");
    cancel.sound = kCloseSound;
    addButton(panel, "cancel", cancel, {middle.x - 130, 47}, [this] { removeFromParent(); });
    addButton(panel, "confirm", towerButton(kBronzeButton, "confirm"), {middle.x + 130, 47},
              [this, count, opener = Weak<EventDelegate>(delegate)] {
                  // The opener is held weakly: if it is gone, the dialog merely closes. Removal
                  // comes last, since it can free this layer and the closure with it.
                  if (EventDelegate* tower = opener) tower->callBackListClick(count);
                  removeFromParent();
              });
    return true;
}
