// What the dispatch screens have in common.
#pragma once

#include "ui/kit/Buttons.h"

ButtonLook dispatchButton(const char* captionKey);

// Tells that a list goes on below: hidden while its end is in sight.
class DownArrow : public Sprite {
public:
    // The list lies in the same parent, so both go together.
    static DownArrow* add(Node* parent, const ScrollView* list, const Vec2& place);

private:
    void follow(float);

    const ScrollView* list = nullptr;
};
