/*
 * Keeps the frame in main memory, paints points and lines into it and shows it as one texture.
 * resetClip sets the length of a row and the area that may be painted, so it comes before the
 * painting. drawLine and drawRect end in drawPoint, which tests the clip rectangle and writes
 * `color`. postScreen then hands the rows to the texture and draws it through showAgain, which
 * works alone while the picture stays the same.
 */
#include "core/DBufferGraphics.h"

#include "core/ChessViewTool.h"
#include "core/PixelBlend.h"

namespace {

constexpr uint32_t kOpaque = 0xff000000;

// Red goes into the lowest byte and blue into the third, so 0xff8c63 becomes the word 0xff638cff.
// The masks let the overload below pass its shifted values uncut.
uint32_t wordOf(int r, int g, int b) {
    return kOpaque | static_cast<uint32_t>((b & 0xff) << 16 | (g & 0xff) << 8 | (r & 0xff));
}

uint32_t wordOf(int rgb) { return wordOf(rgb >> 16, rgb >> 8, rgb); }

} // namespace

DBufferGraphics::DBufferGraphics(int width, int height)
    : pixels(static_cast<size_t>(width) * static_cast<size_t>(height + 1)), clipRight(width), clipBottom(height),
      width(width), height(height), screenWidth(width), screenHeight(height) {
    resetFont();
}

void DBufferGraphics::resetBuffer() { std::fill_n(pixels.begin(), static_cast<ptrdiff_t>(width) * height, 0); }

void DBufferGraphics::postScreen() {
    if (texture)
        texture->updateWithData(pixels.data(), screenWidth, screenHeight);
    else
        texture = Texture2D::createWithData(pixels.data(), screenWidth, screenHeight);
    showAgain();
}

void DBufferGraphics::showAgain() {
    if (!texture) return;
    // The buffer lacks a fraction of the screen's last column or row: stretched over it.
    const Size screen = Director::getInstance()->getWinSize();
    const Color4B white(255, 255, 255, 255);
    const Vertex corners[4] = {{0, 0, 0, 1, white},
                               {screen.width, 0, 1, 1, white},
                               {0, screen.height, 0, 0, white},
                               {screen.width, screen.height, 1, 0, white}};
    Director::getInstance()->getRenderer()->drawQuad(texture, corners, {});
}

void DBufferGraphics::resetClip() {
    const DSizeF& screen = ChessViewTool::getInstance()->getScreenSize();
    // screenWidth is also the distance between rows in the buffer, so a new value shifts whatever
    // was painted before: call this ahead of painting, not in the middle of it.
    screenWidth = std::min(static_cast<int>(screen.width), width);
    screenHeight = std::min(static_cast<int>(screen.height), height);
    setClip(0, 0, screenWidth, screenHeight);
}

void DBufferGraphics::setClip(int x, int y, int w, int h) {
    clipLeft = std::max(x, 0);
    clipTop = std::max(y, 0);
    // The end is exclusive and counted from the uncut x: x -10 with w 30 leaves columns 0 to 19.
    clipRight = std::min(x + std::max(w, 0), screenWidth);
    clipBottom = std::min(y + std::max(h, 0), screenHeight);
}

void DBufferGraphics::setColor_R_G_B(int r, int g, int b) { color = baseColor = wordOf(r, g, b); }
void DBufferGraphics::setColor_RGB(int rgb) { color = baseColor = wordOf(rgb); }
void DBufferGraphics::setBgColor_R_G_B(int r, int g, int b) { bgColor = wordOf(r, g, b); }
void DBufferGraphics::setBgColor_RGB(int rgb) { bgColor = wordOf(rgb); }

void DBufferGraphics::drawPixel(unsigned char* dst, const unsigned char* src) {
    uint32_t below, above;
    std::memcpy(&below, dst, 4);
    std::memcpy(&above, src, 4);
    blendPixel(below, above);
    std::memcpy(dst, &below, 4);
}

void DBufferGraphics::drawPoint(int x, int y) {
    if (x >= clipLeft && x < clipRight && y >= clipTop && y < clipBottom) rowAt(y)[x] = color;
}

void DBufferGraphics::drawLine(int x1, int y1, int x2, int y2) {
    const bool beside = std::max(x1, x2) < clipLeft || std::min(x1, x2) >= clipRight;
    if (beside || std::max(y1, y2) < clipTop || std::min(y1, y2) >= clipBottom) return;
    x1 = std::max(x1, clipLeft);
    x2 = std::min(x2, clipRight);
    y1 = std::max(y1, clipTop);
    y2 = std::min(y2, clipBottom);
    const bool steep = std::abs(y2 - y1) > std::abs(x2 - x1);
    // The loop below advances along x, so a steep line trades its axes to get a point in each row;
    // drawPoint gets them back in order.
    if (steep) {
        std::swap(x1, y1);
        std::swap(x2, y2);
    }
    if (x1 > x2) {
        std::swap(x1, x2);
        std::swap(y1, y2);
    }
    const int length = x2 - x1, rise = std::abs(y2 - y1), step = y2 > y1 ? 1 : -1;
    // Bresenham's error term, doubled to stay whole. From (0, 0) to (4, 2) it starts at 0 and y
    // runs 0, 1, 1, 2, 2.
    int error = 2 * rise - length;
    for (int x = x1, y = y1; x <= x2; ++x) {
        steep ? drawPoint(y, x) : drawPoint(x, y);
        if (error >= 0) {
            y += step;
            error -= 2 * length;
        }
        error += 2 * rise;
    }
}

void DBufferGraphics::drawRect(int x1, int y1, int x2, int y2) {
    drawLine(x1, y1, x1, y2);
    drawLine(x1, y1, x2, y1);
    drawLine(x2, y1, x2, y2);
    drawLine(x1, y2, x2, y2);
}
