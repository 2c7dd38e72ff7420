#pragma once

#include "core/Geometry.h"

class DBufferGraphics;
class Screen;

// The base of what is painted on a full screen and takes its touches. It belongs to the
// screen that it was appended to. Points count from the screen's top left.
class VxControl {
public:
    VxControl() = default;
    explicit VxControl(const DRect* rect) : x(rect->x), y(rect->y), width(rect->width), height(rect->height) {}
    virtual ~VxControl() = default;
    VxControl(const VxControl&) = delete;
    VxControl& operator=(const VxControl&) = delete;

    // Not 0: taken, so that the next controls hear nothing of it. RpointerPressed is a
    // long press.
    virtual int pointerPressed(int, int) { return 0; }
    virtual int pointerReleased(int, int) { return 0; }
    virtual int RpointerPressed(int, int) { return 0; }
    virtual int RpointerReleased(int, int) { return 0; }
    virtual int pointerDragged(int, int) { return 0; }
    virtual int pointerPressDragged(int, int) { return 0; }
    virtual int pointerClicked(int, int) { return 0; }
    virtual void onPressed(int) {}
    virtual void onReleased(int) {}
    virtual void onPaint(DBufferGraphics*) {}
    virtual void handleTimer() { ++frameCount; }
    virtual void move(int dx, int dy) {
        x += dx;
        y += dy;
    }
    void setOwner(Screen* screen) { owner = screen; }

    int frameCount = 0;
    bool visible = true; // hidden ones hear no touch
    bool active = false; // has the keys
    bool enabled = true;
    int controlId = -1;
    int x = 0, y = 0, width = 0, height = 0;
    Screen* owner = nullptr;
};
