#pragma once

#include "core/DString.h"
#include "core/VxControl.h"

class VxImage;

// A painted button: a bevelled plate with a picture at its left and one at its right. It
// sends its id to its screen when it is pressed, and the next number when it is released
// on itself. Beside the engine's widget it is written ::Button.
class Button : public VxControl {
public:
    Button(const DRect* rect, const char* caption, int id, VxImage* normal = nullptr, VxImage* right = nullptr);

    int pointerPressed(int px, int py) override;
    int pointerReleased(int px, int py) override;
    int pointerPressDragged(int px, int py) override;
    void onPaint(DBufferGraphics* g) override;

    void setDrawButtonRect(bool on) { drawButtonRect = on; }
    void setTextColor(int rgb) { textColor = rgb; }
    void setLeftDisableImage(VxImage* image) { leftDisableImage = image; }
    void setCaption(const DString& text) { caption = text; }
    void SetNormalImage(VxImage* image) { normalImage = image; }
    // One step of a slide: waits 301 steps, then moves to one of the two ends.
    void UpdateBtnState(int lower, int upper);

    DString caption; // the screen writes it
    int pressed = 0;
    // Not owned.
    VxImage* normalImage;
    VxImage* rightImage;
    VxImage* leftDisableImage = nullptr;
    bool drawButtonRect = true;
    int textColor = -1;
    int slideState = 0;
    int slideCounter = -1;
    int slideStep = 1;
    bool slideForward = false; // to the upper end
    bool slideVertical = false;

private:
    bool isHit(int px, int py) const;
    bool reacts() const { return enabled && visible; }
    void tellOwner(int code);
    void paintPictures(DBufferGraphics* g) const;
    void paintFrame(DBufferGraphics* g) const;
    void paintActiveFrame(DBufferGraphics* g) const;
};
