#pragma once

#include "core/ChessViewTool.h"

// Where the first of a row of buttons stands in the lower left of a painted scene: whole
// in sight, a little above the edge.
inline Vec2 sceneCorner(const Node* icon) {
    constexpr int kAboveEdge = 4;
    const DSizeF& full = ChessViewTool::getInstance()->getFullSize();
    const DSizeF& shown = ChessViewTool::getInstance()->getScreenSize();
    const int half = static_cast<int>(icon->getContentSize().width) / 2;
    return {std::trunc((full.width - std::trunc(shown.width)) / 2 + static_cast<float>(half)),
            std::trunc((full.height - std::trunc(shown.height)) / 2 + static_cast<float>(half + kAboveEdge))};
}
