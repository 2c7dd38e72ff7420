/*
 * Turns pointer events into messages to the owning screen and paints the button out of lines and
 * pictures. A press sends the control's id and a release the id plus one, so the ids of two
 * buttons on a screen must lie at least two apart. `pressed` links the events: the press sets it,
 * dragging off the button clears it, and a release without it sends nothing. UpdateBtnState is
 * independent of that and moves the button by one step per call.
 */
#include "core/Button.h"

#include "core/ChessSound.h"
#include "core/DBufferGraphics.h"
#include "core/Message.h"
#include "core/Screen.h"
#include "core/VxImage.h"

namespace {

constexpr int kWhite = 0xffffff;
constexpr int kShade = 0x84868c;
constexpr int kSoftShade = 0xa5a6ad;
constexpr int kDrawDisabled = kDrawTransparent | kDrawFlat;
constexpr int kSlideDelay = 300;

// Kept in slideState as an int, whose starting value 0 is kSlideStart.
enum SlideState { kSlideStart, kSlideWaiting, kSlideToLower, kSlideToUpper, kSlideOver };

} // namespace

::Button::Button(const DRect* rect, const char* caption, int id, VxImage* normal, VxImage* right)
    : VxControl(rect), caption(caption), normalImage(normal), rightImage(right) {
    controlId = id;
}

bool ::Button::isHit(int px, int py) const { return isPointerInBound(px, py, x, y, width, height); }

void ::Button::tellOwner(int code) {
    if (!owner) return;
    Message* message = CreateMessage(code, this);
    owner->onMessage(message);
    // The message lives only as long as onMessage runs, so the screen must not keep the pointer.
    DelMessage(message);
}

int ::Button::pointerPressed(int px, int py) {
    if (!reacts() || !isHit(px, py)) return 0;
    // Set before the owner is told, so that its handler already finds the button pressed.
    pressed = 1;
    tellOwner(controlId);
    if (owner) owner->setActiveControl(this);
    PlayEffect(0);
    return 1;
}

int ::Button::pointerReleased(int px, int py) {
    if (!pressed || !reacts() || !isHit(px, py)) return 0;
    pressed = 0;
    tellOwner(controlId + 1);
    return 1;
}

// The other controls hear of the drag too.
int ::Button::pointerPressDragged(int px, int py) {
    // Coming back onto the button doesn't press it again; that takes a new press.
    if (visible && !isHit(px, py)) pressed = 0;
    return 0;
}

void ::Button::onPaint(DBufferGraphics* g) {
    g->setColor_RGB(kWhite);
    if (drawButtonRect) g->fillRect(x, y, width, height);
    // The pictures go over the plate and under the frame, which stays whole where they touch the
    // edge.
    paintPictures(g);
    if (drawButtonRect) active ? paintActiveFrame(g) : paintFrame(g);
}

void ::Button::paintPictures(DBufferGraphics* g) const {
    const int mode = enabled ? kDrawTransparent : kDrawDisabled;
    if (normalImage) {
        // A picture made for the disabled state is drawn as it is. Without one, the normal picture
        // is drawn flat.
        const bool replaced = !enabled && leftDisableImage;
        const VxImage* image = replaced ? leftDisableImage : normalImage;
        // The inset of 3 is given only where it leaves room: a picture 40 wide is moved in a
        // button of 50, but not in one of 42.
        const int left = image->width + 3 < width ? x + 3 : x;
        g->drawImage(image, left, y + (height - image->height) / 2, replaced ? kDrawTransparent : mode);
    }
    if (rightImage)
        g->drawImage(rightImage, x + width - rightImage->width - 2, y + (height - rightImage->height) / 2, mode);
}

void ::Button::paintFrame(DBufferGraphics* g) const {
    // These lie one past the last pixel, hence the -1 in the lines below.
    const int right = x + width, bottom = y + height;
    g->setColor_RGB(kWhite);
    g->drawLine(x, y, right - 1, y);
    g->drawLine(x, y, x, bottom - 1);
    // The dark edges come after the white ones and take the corners where both meet.
    g->setColor_RGB(kShade);
    g->drawLine(x, bottom - 1, right - 1, bottom - 1);
    g->drawLine(right - 1, y, right - 1, bottom - 1);
    g->setColor_RGB(kSoftShade);
    g->drawLine(x + 1, bottom - 2, right - 3, bottom - 2);
    g->drawLine(right - 2, y, right - 2, bottom - 3);
}

void ::Button::paintActiveFrame(DBufferGraphics* g) const {
    const int right = x + width, bottom = y + height;
    g->setColor_RGB(0);
    // The black outline uses the outermost pixels, so the bevel below lies one pixel further in
    // than in paintFrame.
    g->drawRect(x, y, right - 1, bottom - 1);
    if (pressed) {
        g->setColor_RGB(kSoftShade);
        g->drawRect(x + 1, y + 1, right - 2, bottom - 2);
        return;
    }
    g->setColor_RGB(kWhite);
    g->drawLine(x + 1, y + 1, right - 3, y + 1);
    g->drawLine(x + 1, y + 1, x + 1, bottom - 3);
    g->setColor_RGB(kShade);
    g->drawLine(x + 1, bottom - 2, right - 3, bottom - 2);
    g->drawLine(right - 2, y + 1, right - 2, bottom - 2);
    g->setColor_RGB(kSoftShade);
    g->drawLine(x + 2, bottom - 3, right - 4, bottom - 3);
    g->drawLine(right - 3, y + 2, right - 3, bottom - 4);
}

void ::Button::UpdateBtnState(int lower, int upper) {
    // A reference, so that the same steps serve both directions.
    int& place = slideVertical ? y : x;
    switch (slideState) {
    case kSlideStart:
        slideCounter = 0;
        slideState = kSlideWaiting;
        break;
    case kSlideWaiting:
        // Compared before it is raised: calls that find 0 to 299 wait, and the one that finds 300
        // goes on.
        if (slideCounter++ < kSlideDelay) break;
        slideCounter = -1;
        slideState = slideForward ? kSlideToUpper : kSlideToLower;
        break;
    case kSlideToLower:
        // A step may overshoot, and the next call sets it right: from 5 to a lower end of 0 by
        // steps of 2, the place goes 3, 1, -1, 0.
        if (place > lower) {
            place -= slideStep;
            break;
        }
        place = lower;
        // If slideForward was turned on during the way down, this is the wrong end, and the slide
        // starts again with its wait.
        slideState = slideForward ? kSlideStart : kSlideOver;
        break;
    case kSlideToUpper:
        if (place < upper) {
            place += slideStep;
            break;
        }
        place = upper;
        slideState = slideForward ? kSlideOver : kSlideStart;
        break;
    // A finished slide stays put until slideState is set from outside.
    default: break;
    }
}
