// What the screens of the real-time rooms share.
#pragma once

#include "ui/kit/Kit.h"

inline constexpr const char* kRoomJade = "img_ui/city_battle/btn_4_1.png";
inline constexpr const char* kRoomRed = "img_ui/city_battle/btn_4_2.png";

// One of the small buttons that stand side by side below a panel, 107 points apart at least.
PictureButton* addRoomButton(Node* parent, const std::string& name, const char* picture, const char* key,
                             const Vec2& place, std::function<void()> onTap);
// The numbers of rooms and their passwords are six letters and digits.
bool isRoomCode(const std::string& text);
