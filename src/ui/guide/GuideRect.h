#pragma once

// One step of the older tutorial: the part of the screen that stays bright, or a picture
// over the whole screen, and what passes it.
struct GuideRect {
    enum { kCell = 8 };                                     // kind of place: a cell of the battle map
    enum { kWaits = 0, kTap = 2, kSlide = 3, kReport = 4 }; // kinds of touch

    GuideRect(float x, float y, float width, float height, int coordKind, std::string imagePath, int touchType);
    GuideRect(std::string imagePath, int touchType, float delay, float width, float height);

    // On the screen, wherever the map is scrolled to.
    Rect getRect() const;

    float x = 0;
    float y = 0;
    float width;
    float height;
    int coordKind = 0;
    int touchType;
    std::string imagePath;
    bool isPicture = false;
    float delay = 0;       // before the picture fades in
    std::string eventName; // sent when a tap has passed the step
};
