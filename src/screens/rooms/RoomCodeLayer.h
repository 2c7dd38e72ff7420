#pragma once

#include "ui/kit/Buttons.h"

// A pop-up that asks for six letters and digits: a room's number, or its password.
class RoomCodeLayer : public YxLayer {
public:
    struct Look {
        const char* picture;
        const char* key; // of the title, and of what the empty box says
        float titleSize;
        Color4B hintColor;
        TextLook button;
        int sound = kClickSound;
    };

protected:
    using YxLayer::init;
    bool init(const Look& look);
    virtual void confirmed(const std::string& code) = 0;

private:
    void confirm();

    EditBox* box = nullptr;
};
