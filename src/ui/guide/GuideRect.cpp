/*
 * Holds the two forms of a tutorial step, an area that stays bright or a picture over the whole
 * screen, and works out where a step's area lies on the screen.
 */
#include "ui/guide/GuideRect.h"

#include "model/History.h"

GuideRect::GuideRect(float x, float y, float width, float height, int coordKind, std::string imagePath, int touchType)
    : x(x), y(y), width(width), height(height), coordKind(coordKind), touchType(touchType),
      imagePath(std::move(imagePath)) {}

GuideRect::GuideRect(std::string imagePath, int touchType, float delay, float width, float height)
    : width(width), height(height), touchType(touchType), imagePath(std::move(imagePath)), isPicture(true),
      delay(delay) {}

Rect GuideRect::getRect() const {
    // Only a cell's place is converted; width and height are used as they are for each kind.
    if (coordKind != kCell) return {x, y, width, height};
    // Rows count downwards from the top but the screen's y grows upwards, so y + 1 gives the lower
    // edge of the row: unscrolled, row 0 begins one cell size below the top.
    constexpr float kSize = History::kCellSize;
    return {x * kSize - static_cast<float>(history->mapScrollX),
            Director::getInstance()->getVisibleSize().height - (y + 1) * kSize +
                static_cast<float>(history->mapScrollY),
            width, height};
}
