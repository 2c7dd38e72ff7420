// What the notices of the city war share: a herald at the left, his words beside him, and below them
// a button that closes the notice and one that follows it.
#pragma once

#include "ui/kit/Labels.h"

struct CityWarNotice {
    uint8_t veil = 100;
    const char* title = "text_1";
    const char *cancel = "cancel", *confirm = "confirm";
    TextLook captions{};
    Vec2 cancelPlace{257, 40}, confirmPlace{427, 40};
};

// The panel in the middle of the screen. Either button closes the screen; `confirmed` is called then.
Sprite* addCityWarNotice(Node* screen, const CityWarNotice& look, std::function<void()> confirmed = nullptr);
// The server's answer opens the map.
void requestCityWarMap();
