// Pictures in the frame buffer.
#include <numeric>

#include "core/DBufferGraphics.h"
#include "core/PixelBlend.h"
#include "core/PixelEffect.h"
#include "core/VxImage.h"

namespace {

constexpr uint32_t kOpaque = 0xff000000;
constexpr int kCell = 60; // of the battle map, which masks cover

// Cuts one direction of a region to its picture and to where may be painted.
bool cut(int& source, int& length, int& target, int sourceEnd, int clipFrom, int clipTo) {
    // The larger of what lies before the clip and before the picture is skipped on both sides,
    // which keeps them in step. For source 0, length 50, target -8, a picture of 40 and a clip
    // from 0 to 100, this gives source 8, target 0, length 32.
    const int before = std::max({0, clipFrom - target, -source});
    source += before;
    target += before;
    length = std::min({length - before, clipTo - target, sourceEnd - source});
    return length > 0;
}

// Draws every pixel that is not wholly blank, without an effect.
void coverRow(uint32_t* to, const uint32_t* from, int step, int count) {
    for (int i = 0; i < count; ++i) {
        const uint32_t pixel = from[i * step];
        // Even a half-transparent pixel covers fully here, as its alpha is raised to 255.
        to[i] = pixel ? pixel | kOpaque : to[i];
    }
}

// Masks are centred on their cell. What lies outside of one is let through.
bool passesMask(const VxImage& mask, int row, int column) {
    const int beyond = (mask.width - kCell) / 2;
    if (row < -beyond || row > beyond + kCell - 1 || column < -beyond || column >= 4 * (beyond + kCell)) return true;
    const int line = row + beyond, byte = column + beyond;
    // The offset comes from the mask's width, so a mask that is lower than it is wide has rows
    // missing here. The second test keeps the read of four bytes within the row.
    if (line >= mask.height || byte + 4 > mask.width * 4) return true;
    uint32_t pixel;
    std::memcpy(&pixel, reinterpret_cast<const char*>(mask.rows[static_cast<size_t>(line)]) + byte, 4);
    return pixel == 0;
}

// Masks hide feet, so most of their rows are blank.
bool hidesInRow(const VxImage& mask, int row) {
    // The same vertical offset as in passesMask; the two must agree, or rows would be tested
    // against the wrong line.
    const int line = row + (mask.width - kCell) / 2;
    if (line < 0 || line >= mask.height) return false;
    const uint32_t* pixels = mask.rows[static_cast<size_t>(line)];
    // The OR of all words is 0 only if each is blank. One look at the row spares a mask test for
    // every pixel of it.
    return std::accumulate(pixels, pixels + mask.width, 0u, std::bit_or()) != 0;
}

uint32_t wordAt(const unsigned char* bytes) {
    uint32_t word;
    std::memcpy(&word, bytes, 4);
    return word;
}

} // namespace

void DBufferGraphics::copyLinePixel(uint32_t* dst, const uint32_t* src, int bytes) {
    const int count = bytes / 4;
    // Unlike coverRow, this copies the alpha as it is.
    for (int i = 0; i < count; ++i) dst[i] = src[i] ? src[i] : dst[i];
}

void DBufferGraphics::drawLinePixel(uint32_t* dst, const uint32_t* src, int bytes) {
    const int count = bytes / 4;
    int i = 0;
    // Blocks of four first, then the rest singly: 7 pixels make one block and three single ones.
    for (; i + 4 <= count; i += 4) blendFourPixels(dst + i, src + i);
    for (; i < count; ++i) blendPixel(dst[i], src[i]);
}

void DBufferGraphics::drawRegion(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy) {
    // Leaves 0, 1 and 2 for the code below, so the flags can be compared as plain values there.
    if (flags >= 3) {
        drawRegion_UnNormal(img, sx, sy, w, h, flags, dx, dy);
        return;
    }
    if (!img || flags < 0 || !cut(sx, w, dx, img->width, clipLeft, clipRight) ||
        !cut(sy, h, dy, img->height, clipTop, clipBottom))
        return;
    const bool blended = img->hasTransparency && img->hasAlpha;
    // A picture with blanks but no alpha has them skipped under kDrawTransparent; under kDrawCopy
    // it is copied blanks and all.
    const bool keyed = flags != kDrawCopy && img->hasTransparency && !img->hasAlpha;
    for (int i = 0; i < h; ++i) {
        const uint32_t* from = img->rows[static_cast<size_t>(sy + i)] + sx;
        uint32_t* to = rowAt(dy + i) + dx;
        if (flags == kDrawMirrored) {
            // `from` already stands at sx, so this moves it to width - 1 - sx: with a width of 40
            // and sx 10 it goes from 10 to 29, and is then read leftwards. Mirrored, sx thus
            // counts from the right edge, and what a clip cuts at the left of the screen comes off
            // the right of the picture.
            from += img->width - 1 - 2 * sx;
            if (img->hasTransparency)
                for (int j = 0; j < w; ++j) blendPixel(to[j], from[-j]);
            else
                for (int j = 0; j < w; ++j) to[j] = from[-j];
        } else if (blended) {
            drawLinePixel(to, from, w * 4);
        } else if (keyed) {
            copyLinePixel(to, from, w * 4);
        } else {
            std::copy_n(from, w, to);
        }
    }
}

void DBufferGraphics::drawRegion_UnNormal(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy) {
    if (!img || !cut(sx, w, dx, img->width, clipLeft, clipRight) || !cut(sy, h, dy, img->height, clipTop, clipBottom))
        return;
    const PixelEffect effect(flags);
    // The flag without a mask picture counts as no mask, and everything is drawn.
    const VxImage* const mask = flags & kDrawMasked ? maskImage : nullptr;
    const bool mirrored = flags & kDrawMirror;
    const int step = mirrored ? -1 : 1;
    // The mask's column, in bytes, of the first pixel drawn.
    const int firstColumn = 4 * ((mirrored ? w - 1 - sx : 0) - (w - kCell) / 2);
    for (int i = 0; i < h; ++i) {
        const uint32_t* from = img->rows[static_cast<size_t>(sy + i)] + (mirrored ? img->width - 1 - sx : sx);
        uint32_t* to = rowAt(dy + i) + dx;
        // Row 0 of the mask is the top of the cell, on which the picture is centred: at a height
        // of 100, picture row 20 meets it.
        const int maskRow = i - (h - kCell) / 2;
        const bool isMasked = mask && hidesInRow(*mask, maskRow);
        // Decided anew for each row, so those the mask leaves alone can still take the short way.
        if (!isMasked && effect.isPlain()) {
            coverRow(to, from, step, w);
            continue;
        }
        for (int j = 0; j < w; ++j) {
            const uint32_t pixel = from[j * step];
            if (!pixel) continue;
            if (isMasked && !passesMask(*mask, maskRow, firstColumn + 4 * j * step)) continue;
            // The result replaces the pixel instead of being blended onto it; what lies below
            // takes part only through the effect.
            to[j] = effect.apply(pixel, to[j]);
        }
    }
}

void DBufferGraphics::drawImage(const VxImage* img, int x, int y, int flags) {
    if (img) drawRegion(img, 0, 0, img->width, img->height, flags, x, y);
}

void DBufferGraphics::drawImage(const VxImage* img, int cw, int ch, int x, int y, int flags) {
    if (!img) return;
    const int columns = std::min<int>(img->width, cw);
    // A ch of the full height or more leaves no rows, and drawRegion then draws nothing.
    drawRegion(img, img->width - columns, 0, columns, img->height - ch, flags, x, y);
}

void DBufferGraphics::drawTileImage(const VxImage* img, int sx, int sy, int tw, int th, int x, int y, int areaW,
                                    int areaH) {
    // A step of 0 or less would keep the loops below from ending.
    if (tw <= 0 || th <= 0) return;
    for (int row = y; row < y + areaH; row += th) {
        const int high = std::min(th, y + areaH - row);
        for (int column = x; column < x + areaW; column += tw) {
            // An area 100 wide with tiles of 30 gets them at 0, 30, 60 and 90, the last one cut to
            // 10.
            drawRegion(img, sx, sy, std::min(tw, x + areaW - column), high, kDrawTransparent, column, row);
        }
    }
}

void DBufferGraphics::TransPoint(unsigned char src[4], const unsigned char* dst, int flags) {
    // Without a dst, flags that mix see a blank pixel below.
    const uint32_t pixel = PixelEffect(flags).apply(wordAt(src), dst ? wordAt(dst) : 0);
    std::memcpy(src, &pixel, 4);
}

bool DBufferGraphics::isBGTrans(int row, int column, int flags) const {
    return !(flags & kDrawMasked) || !maskImage || passesMask(*maskImage, row, column);
}

void DBufferGraphics::AveragePoint(unsigned char out[4], const unsigned char* p1, const unsigned char* p2,
                                   const unsigned char* p3, const unsigned char* p4) {
    int sums[3] = {}, count = 0;
    for (const unsigned char* point : {p1, p2, p3, p4}) {
        // Missing points and those close to full magenta are left out of both sum and count, so
        // they do not tint the mean: 100 and 50 with two null points give 75.
        const bool blank = !point || (point[0] > 246 && point[1] == 0 && point[2] > 246);
        if (blank) continue;
        ++count;
        for (int i = 0; i < 3; ++i) sums[i] += point[i];
    }
    for (int i = 0; i < 3; ++i) out[i] = static_cast<unsigned char>(count ? sums[i] / count : 0);
    out[3] = 255;
}

void DBufferGraphics::drawRegion_Large(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy) {
    if (!img || !(flags & (kDrawTransparent | kDrawMirrored))) return;
    // kDrawTransparent wins over kDrawMirrored here: 3 is drawn unmirrored, while
    // drawRegion_UnNormal mirrors it.
    const bool mirrored = !(flags & kDrawTransparent);
    const PixelEffect effect(flags & ~kDrawMirror);
    // Null beyond the picture, which AveragePoint leaves out; so edge pixels need no case of their
    // own.
    const auto at = [&](int x, int y) -> const unsigned char* {
        const bool inside = x >= 0 && y >= 0 && x < img->width && y < img->height;
        return inside ? reinterpret_cast<const unsigned char*>(&img->rows[static_cast<size_t>(y)][x]) : nullptr;
    };
    const auto put = [&](int x, int y, const unsigned char* point) {
        // The region is not cut beforehand, so each point is tested against the clip here.
        if (x < clipLeft || x >= clipRight || y < clipTop || y >= clipBottom) return;
        blendPixel(rowAt(y)[x], effect.apply(wordAt(point), 0));
    };
    for (int y = 0; y < h; ++y) {
        for (int x = 0; x < w; ++x) {
            const unsigned char* point = at(sx + x, sy + y);
            if (!point || !wordAt(point)) continue;
            // Neighbours may lie outside the region, as long as they are in the picture.
            const unsigned char *right = at(sx + x + 1, sy + y), *below = at(sx + x, sy + y + 1);
            unsigned char between[3][4];
            AveragePoint(between[0], point, right, nullptr, nullptr);
            AveragePoint(between[1], point, below, nullptr, nullptr);
            AveragePoint(between[2], point, right, below, at(sx + x + 1, sy + y + 1));
            // Each pixel becomes a block of 2 x 2, the blocks placed from the right when mirrored:
            // with w 10, pixel 0 fills columns dx + 18 and dx + 19.
            const int left = dx + 2 * (mirrored ? w - 1 - x : x), top = dy + 2 * y;
            // Mirrored, the pixel itself is the right one of its block.
            const int own = mirrored ? left + 1 : left, next = mirrored ? left : left + 1;
            put(own, top, point);
            put(next, top, between[0]);
            put(own, top + 1, between[1]);
            put(next, top + 1, between[2]);
        }
    }
}
