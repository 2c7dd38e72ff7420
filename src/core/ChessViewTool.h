#pragma once

#include "core/Geometry.h"

// The design size before it grows to the device's shape.
inline constexpr int SCREEN_SIZE_X = 960;
inline constexpr int SCREEN_SIZE_Y = 540;

// Knows how large the screen is in design units, for nodes and painted screens alike.
class ChessViewTool {
public:
    static ChessViewTool* getInstance();

    // The design size with one side grown to the shape of the device's frame.
    void computeFullSize(float frameWidth, float frameHeight);
    const DSizeF& getFullSize() const { return fullSize; }
    // What the frame buffer and the battle paint into.
    const DSizeF& getScreenSize() const { return screenSize; }

    void setScreenFullSize();
    void setScreenDefaultSize() { setScreenFullSize(); }
    // Only gives the frame buffer its whole area back.
    void setScreenSize(float width, float height);

    DPointF getScreenCenterPoint() const { return {fullSize.width * 0.5f, fullSize.height * 0.5f}; }
    DPointF getCenterAnchor() const { return {0.5f, 0.5f}; }

    // From an origin at the top left to one at the bottom left.
    DPointF screen2GL(const DPointF& point) const;
    DRectF screen2GL(const DRectF& rect) const;

private:
    static ChessViewTool* s_instance;

    DSizeF fullSize{SCREEN_SIZE_X, SCREEN_SIZE_Y};
    DSizeF designSize{SCREEN_SIZE_X, SCREEN_SIZE_Y};
    DSizeF screenSize{SCREEN_SIZE_X, SCREEN_SIZE_Y};
};
