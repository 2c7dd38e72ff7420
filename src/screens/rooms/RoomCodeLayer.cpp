/*
 * Builds a pop-up with one text box and a confirm button, in the look that its subclass passes in.
 * A tap on confirm checks the form of the text, and only a well-formed code reaches the subclass
 * through confirmed(). Otherwise a toast appears and the pop-up stays, with the text still in its
 * box.
 */
#include "screens/rooms/RoomCodeLayer.h"

#include "screens/rooms/RoomParts.h"

bool RoomCodeLayer::init(const Look& look) {
    if (!YxLayer::init()) return false;
    constexpr int kLongest = 6;
    Sprite* panel = addPicture(this, look.picture, uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL(look.key), {.size = look.titleSize}, {width / 2, height - 40});
    box = addTextBox(panel, "code",
                     {.picture = "img_ui/pvpMain/findBox.png",
                      .hint = LL(look.key),
                      .longest = kLongest,
                      .hintColor = look.hintColor},
                     middleOf(panel));
    addButton(panel, "confirm",
              {.picture = "img_ui/city_battle/btn_2.png",
               .caption = LL("confirm"),
               .text = look.button,
               .pressedScale = 0.8f,
               .sound = look.sound},
              {width / 2, 35}, [this] { confirm(); });
    closeOnTapOutside(this, panel);
    return true;
}

void RoomCodeLayer::confirm() {
    const std::string code = box->getText();
    isRoomCode(code) ? confirmed(code) : toast(LL("errorcode"));
}
