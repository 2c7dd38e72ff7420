// Rectangles of the frame buffer.
#include "core/DBufferGraphics.h"

namespace {

// One bit lower; an opaque pixel stays opaque.
uint32_t halved(uint32_t pixel) { return static_cast<uint32_t>(static_cast<int32_t>(pixel) >> 1); }
// The shift moves the lowest bit of each byte into the top of the next one; the mask removes it.
// So 0xff8040c0 becomes 0xff402060, each colour halved and the alpha kept by the sign.
uint32_t darkened(uint32_t pixel) { return halved(pixel) & 0xff7f7f7f; }
// Half of each colour plus 0x80: 0xff8040c0 becomes 0xffc0a0e0. Setting the top bits also hides
// those shifted in from the neighbour.
uint32_t lightened(uint32_t pixel) { return halved(pixel) | 0x00808080; }

uint32_t sevenEighths(uint32_t pixel) {
    // Takes two bytes at once, with a free byte above each to hold the product with 7. Alpha is
    // scaled like the colours: 0xff becomes 0xdf in all four.
    constexpr uint32_t kPair = 0x00ff00ff;
    return ((pixel & kPair) * 7 >> 3 & kPair) | ((pixel >> 8 & kPair) * 7 >> 3 & kPair) << 8;
}

} // namespace

// Changes the rectangle in place; on false it may be cut in one direction only, so callers must
// stop. With a start of -5 and a length of 20, 0 and 15 remain.
bool DBufferGraphics::cutToScreen(int& x, int& y, int& w, int& h) const {
    const auto cut = [](int& start, int& length, int end) {
        if (start < 0) {
            length += start;
            start = 0;
        }
        length = std::min(length, end - start);
        return length > 0;
    };
    return cut(x, w, screenWidth) && cut(y, h, screenHeight);
}

void DBufferGraphics::fillRect(int x, int y, int w, int h) {
    if (!cutToScreen(x, y, w, h)) return;
    for (int row = y; row < y + h; ++row) std::fill_n(rowAt(row) + x, w, color);
}

template <class Change>
void DBufferGraphics::changeRect(int x, int y, int w, int h, Change change) {
    if (!cutToScreen(x, y, w, h)) return;
    for (int row = y; row < y + h; ++row) {
        uint32_t* pixel = rowAt(row) + x;
        for (int i = 0; i < w; ++i) pixel[i] = change(pixel[i]);
    }
}

void DBufferGraphics::fillTransRect_Black(int x, int y, int w, int h) { changeRect(x, y, w, h, darkened); }
void DBufferGraphics::fillTransRect_White(int x, int y, int w, int h) { changeRect(x, y, w, h, lightened); }
void DBufferGraphics::fillTransRect_Grey(int x, int y, int w, int h) { changeRect(x, y, w, h, sevenEighths); }

void DBufferGraphics::fillTransRect_TintGreen(int x, int y, int w, int h) {
    changeRect(x, y, w, h, [](uint32_t pixel) { return pixel >> 1 & 0x7f00; });
}

void DBufferGraphics::fillTransRect_TintBlue(int x, int y, int w, int h) {
    changeRect(x, y, w, h, [](uint32_t pixel) { return pixel >> 1 & 0x7f; });
}

void DBufferGraphics::stipple(int x, int y, int w, int h, uint32_t colours) {
    if (!cutToScreen(x, y, w, h)) return;
    for (int row = y; row < y + h; ++row) {
        uint32_t* pixel = rowAt(row) + x;
        // Odd rows start one pixel later, which gives a chessboard. The colours are in buffer
        // order, red lowest, and the pixel's own alpha stays.
        for (int i = row & 1; i < w; i += 2) pixel[i] = (pixel[i] & 0xff000000) | colours;
    }
}

void DBufferGraphics::fillTransRect_Red(int x, int y, int w, int h) { stipple(x, y, w, h, 0x0000ff); }
void DBufferGraphics::fillTransRect_Green(int x, int y, int w, int h) { stipple(x, y, w, h, 0x00ff00); }
void DBufferGraphics::fillTransRect_Blue(int x, int y, int w, int h) { stipple(x, y, w, h, 0xff0000); }
void DBufferGraphics::fillTransRect_TintRed(int x, int y, int w, int h) { stipple(x, y, w, h, 0x00007f); }
void DBufferGraphics::fillTransRect_TintBlack(int x, int y, int w, int h) { stipple(x, y, w, h, 0); }

void DBufferGraphics::fillTransRectButRect_Black(int x, int y, int w, int h, int x1, int y1, int w1, int h1, int x2,
                                                 int y2, int w2, int h2) {
    if (!cutToScreen(x, y, w, h)) return;
    for (int row = y; row < y + h; ++row) {
        // The holes are given in screen coordinates and include their far edge: y1 20 with h1 10
        // spares rows 20 to 30. One pass over both holes darkens no pixel twice.
        const bool besideFirst = row < y1 || row > y1 + h1, besideSecond = row < y2 || row > y2 + h2;
        uint32_t* pixels = rowAt(row);
        for (int i = x; i < x + w; ++i) {
            const bool outside = (besideFirst || i < x1 || i > x1 + w1) && (besideSecond || i < x2 || i > x2 + w2);
            if (outside) pixels[i] = darkened(pixels[i]);
        }
    }
}

void DBufferGraphics::DrawTransRect_FrameBlack(int x, int y, int w, int h) {
    fillTransRect_Black(x, y, w, h);
    const int right = x + w - 1, bottom = y + h - 1;
    const auto lowerEdges = [&](int inset) {
        drawLine(x + inset, bottom - inset, right - inset, bottom - inset);
        drawLine(right - inset, y + inset, right - inset, bottom - inset);
    };
    setColor_R_G_B(148, 148, 148);
    drawLine(x, y, right, y);
    drawLine(x, y, x, bottom);
    // The dark edges come after the light ones and so own the corners they share. Afterwards
    // `color` and `baseColor` hold the last grey, so a caller must set its own colour again.
    setColor_R_G_B(0, 0, 0);
    lowerEdges(0);
    setColor_R_G_B(32, 32, 32);
    lowerEdges(1);
    setColor_R_G_B(65, 65, 65);
    lowerEdges(2);
}
