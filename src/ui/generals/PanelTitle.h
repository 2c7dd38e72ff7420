#pragma once

#include "ui/kit/Pictures.h"

// The band with a caption that stands on top of a panel of a general's figures.
inline Sprite* addPanelTitle(Node* panel, const char* caption) {
    Sprite* strip = addPicture(panel, "img_ui/actor_info/0_0024_cont8.png",
                               {middleOf(panel).x, panel->getContentSize().height}, kAtBottom);
    addPicture(strip, "img_ui/actor_info/projection4.png", {middleOf(strip).x, strip->getContentSize().height - 4},
               kAtTop);
    addCentred(strip, uiPicture(caption));
    return strip;
}
