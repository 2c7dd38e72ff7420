#pragma once

#include "core/YxLayer.h"

// The board with the notice that the account server has for everyone who starts the game.
// It shows the notice as it was when the board opened, until it is closed.
class NoticeLayer : public YxLayer {
public:
    static NoticeLayer* create() { return createRef<NoticeLayer>(); }
    const char* className() const override { return "NoticeLayer"; }
    bool init() override;

    void callBackClose();

private:
    void initControl();
    void addText(Sprite* board, const std::string& content);
};
