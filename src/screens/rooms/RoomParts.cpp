/*
 * Makes the small buttons of the room screens and checks the form of a room code.
 */
#include "screens/rooms/RoomParts.h"

#include <regex>

PictureButton* addRoomButton(Node* parent, const std::string& name, const char* picture, const char* key,
                             const Vec2& place, std::function<void()> onTap) {
    constexpr float kScale = 0.8f, kCaption = 19;
    const ButtonLook look{
        .picture = picture, .caption = LL(key), .text = {.size = kCaption}, .pressedScale = kScale, .sound = kSilent};
    PictureButton* button = addButton(parent, name, look, place, std::move(onTap));
    // Shrinks the caption too: 19 points show as 19 * 0.8 = 15.2.
    button->setScale(kScale);
    return button;
}

bool isRoomCode(const std::string& text) {
    // Static, so that the pattern is compiled only once.
    static const std::regex code("[a-zA-Z0-9]{6}");
    return std::regex_search(text, code);
}
