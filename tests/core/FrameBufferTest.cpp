/*
 * Draws into small frame buffers and compares the resulting pixels with expected words, rows or
 * letter pictures. Each test builds its buffer, sets colour, clip, font or mask on it, and then
 * calls the drawing methods that depend on that state. Pictures come from pictureOf with a kind of
 * alpha that takes part in choosing how they are blended. The tables hold expected values, many of
 * which can be worked out by whole-number arithmetic, and a failing case prints its index.
 */
#include "core/DBufferGraphics.h"
#include "core/DPixelFont.h"
#include "tests/core/PaintedPicture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

constexpr uint32_t kWhite = rgba(255, 255, 255);
constexpr uint32_t kRed = rgba(255, 0, 0);

// Pixels lie row by row without gaps. The position is not checked, so x and y must be inside the
// buffer.
uint32_t at(const DBufferGraphics& g, int x, int y) { return g.pixels[static_cast<size_t>(y * g.width + x)]; }

std::vector<uint32_t> rowOf(const DBufferGraphics& g, int y) {
    const auto from = g.pixels.begin() + y * g.width;
    return {from, from + g.width};
}

// What is not blank, a letter a pixel.
std::string shape(const DBufferGraphics& g) {
    std::string lines;
    for (int y = 0; y < g.height; ++y) {
        // Blank means the whole word is 0; opaque black would still show as drawn.
        for (uint32_t pixel : rowOf(g, y)) lines += pixel ? '#' : '.';
        lines += '\n';
    }
    return lines;
}

// One pixel drawn over another.
uint32_t drawn(uint32_t pixel, uint32_t below, int flags, Alpha alpha = Alpha::BLENDED) {
    DBufferGraphics g(1, 1);
    g.pixels[0] = below;
    g.drawImage(pictureOf(1, {pixel}, alpha).get(), 0, 0, flags);
    return g.pixels[0];
}

} // namespace

TEST(FrameBuffer, DrawsPointsLinesAndRectanglesWithinItsClip) {
    // drawRect takes two corners and includes both: (1, 0, 4, 2) covers columns 1 to 4 and rows 0
    // to 2. fillRect and setClip take a width and a height instead, so fillRect(-2, -2, 4, 4)
    // leaves a square of two by two at the corner.
    const struct {
        std::function<void(DBufferGraphics&)> draw;
        const char* shape;
    } cases[] = {
        {[](auto& g) { g.drawLine(0, 0, 5, 2); }, "##....\n..##..\n....##\n......\n"},
        {[](auto& g) { g.drawLine(2, 3, 2, 0); }, "..#...\n..#...\n..#...\n..#...\n"},
        {[](auto& g) { g.drawLine(-9, 1, 99, 1); }, "......\n######\n......\n......\n"},
        {[](auto& g) { g.drawRect(-1, -1, 3, 2); }, "...#..\n...#..\n####..\n......\n"},
        {[](auto& g) { g.drawRect(6, 0, 9, 9); }, "......\n......\n......\n......\n"},
        {[](auto& g) { g.drawRect(1, 0, 4, 2); }, ".####.\n.#..#.\n.####.\n......\n"},
        {[](auto& g) { g.fillRect(-2, -2, 4, 4); }, "##....\n##....\n......\n......\n"},
        {[](auto& g) { g.fillRect(4, 3, 99, 99); }, "......\n......\n......\n....##\n"},
        {[](auto& g) {
             // A width of zero and a rectangle beyond the right edge both draw nothing.
             g.fillRect(2, 2, 0, 9);
             g.fillRect(9, 0, 2, 2);
         },
         "......\n......\n......\n......\n"},
        {[](auto& g) {
             g.setClip(1, 1, 2, 2);
             for (int i = 0; i < 24; ++i) g.drawPoint(i % 6, i / 6);
         },
         "......\n.##...\n.##...\n......\n"},
        {[](auto& g) {
             // A clip of negative width lets nothing through.
             g.setClip(1, 1, -1, 5);
             g.drawPoint(1, 1);
             g.drawLine(0, 0, 5, 3);
         },
         "......\n......\n......\n......\n"},
        {[](auto& g) {
             // A clip larger than the buffer is cut to it. The two points after the first lie just
             // outside, where an unchecked index would run past the 24 pixels.
             g.setClip(-5, -5, 99, 99);
             g.drawPoint(5, 3);
             g.drawPoint(6, 3);
             g.drawPoint(5, 4);
         },
         "......\n......\n......\n.....#\n"},
    };
    for (const auto& c : cases) {
        DBufferGraphics g(6, 4);
        g.setColor_RGB(0xffffff);
        c.draw(g);
        EXPECT_EQ(shape(g), c.shape) << &c - cases;
    }
}

TEST(FrameBuffer, ColoursAreOpaqueWords) {
    DBufferGraphics g(1, 1);
    g.setColor_RGB(0x102030);
    // Red goes from the high byte of the argument to the low byte of the pixel word, and the alpha
    // is set to 255.
    EXPECT_EQ(g.color, 0xff302010);
    g.setBgColor_R_G_B(1, 2, 3);
    EXPECT_EQ(g.bgColor, 0xff030201);
    EXPECT_EQ(g.color, g.baseColor);
}

TEST(FrameBuffer, DarkensAndTintsRectangles) {
    // All values are cut to whole numbers. Black halves, so 201 becomes 100, and an alpha of 100
    // becomes 50 while 255 stays. White halves and adds 128, which gives 228. Grey takes seven
    // eighths, alpha included: 175 from 201 and 223 from 255.
    const uint32_t pixel = rgba(201, 101, 51), thin = rgba(201, 101, 51, 100);
    const struct {
        void (DBufferGraphics::*fill)(int, int, int, int);
        uint32_t before, even, odd;
    } cases[] = {
        {&DBufferGraphics::fillTransRect_Black, pixel, rgba(100, 50, 25), rgba(100, 50, 25)},
        {&DBufferGraphics::fillTransRect_Black, thin, rgba(100, 50, 25, 50), rgba(100, 50, 25, 50)},
        {&DBufferGraphics::fillTransRect_White, pixel, rgba(228, 178, 153), rgba(228, 178, 153)},
        {&DBufferGraphics::fillTransRect_Grey, pixel, rgba(175, 88, 44, 223), rgba(175, 88, 44, 223)},
        {&DBufferGraphics::fillTransRect_TintGreen, pixel, rgba(0, 50, 0, 0), rgba(0, 50, 0, 0)},
        {&DBufferGraphics::fillTransRect_TintBlue, pixel, rgba(100, 0, 0, 0), rgba(100, 0, 0, 0)},
        {&DBufferGraphics::fillTransRect_Red, thin, rgba(255, 0, 0, 100), thin},
        {&DBufferGraphics::fillTransRect_Green, pixel, rgba(0, 255, 0), pixel},
        {&DBufferGraphics::fillTransRect_Blue, pixel, rgba(0, 0, 255), pixel},
        {&DBufferGraphics::fillTransRect_TintRed, pixel, rgba(127, 0, 0), pixel},
        {&DBufferGraphics::fillTransRect_TintBlack, pixel, rgba(0, 0, 0), pixel},
    };
    for (const auto& c : cases) {
        DBufferGraphics g(4, 2);
        std::fill(g.pixels.begin(), g.pixels.end(), c.before);
        (g.*c.fill)(1, -1, 2, 9);
        // The rectangle starts above the buffer and ends below it, so both rows are covered in
        // columns 1 and 2. Where even and odd differ, the fill works like a chessboard: the next
        // row swaps the two.
        EXPECT_THAT(rowOf(g, 0), ElementsAre(c.before, c.even, c.odd, c.before)) << &c - cases;
        EXPECT_THAT(rowOf(g, 1), ElementsAre(c.before, c.odd, c.even, c.before)) << &c - cases;
    }
    DBufferGraphics g(6, 1);
    std::fill(g.pixels.begin(), g.pixels.end(), kWhite);
    // The two areas left out include their far edge: start 1 with width 1 spares columns 1 and 2,
    // and start 4 with width 0 spares column 4.
    g.fillTransRectButRect_Black(0, 0, 6, 1, 1, 0, 1, 0, 4, 0, 0, 0);
    const uint32_t dark = rgba(127, 127, 127);
    EXPECT_THAT(rowOf(g, 0), ElementsAre(dark, kWhite, kWhite, dark, kWhite, dark));
}

TEST(FrameBuffer, DrawsPicturesByTheirMode) {
    const uint32_t below = rgba(0, 100, 100), half = rgba(200, 0, 100, 128);
    // The source has a weight of 128 / 255 and the ground 127 / 255. Red is 200 * 128 / 255 = 100,
    // green 100 * 127 / 255 = 49, and blue the sum of 50 and 49, each part cut before adding.
    const uint32_t blended = rgba(100, 49, 49 + 50);
    // Some steps in numbers: kDrawWhiten goes a fifth of the way to 255, so 100 becomes 131, and
    // 0x200 goes three fifths, so 0 becomes 153. kDrawMix keeps nine tenths of the source, 0x40000
    // half and 0x400000 one tenth. The colour step comes before the mixing: grey 100 mixed in
    // halves with a red of 0 gives 50.
    const struct {
        uint32_t pixel;
        int flags;
        Alpha alpha;
        uint32_t result;
    } cases[] = {
        // Plain copies blend only what a decoder found transparent.
        {half, kDrawCopy, Alpha::BLENDED, blended},
        {half, kDrawCopy, Alpha::NONE, half},
        {0, kDrawCopy, Alpha::KEYED, 0},
        {half, kDrawTransparent, Alpha::BLENDED, blended},
        {half, kDrawTransparent, Alpha::NONE, half},
        {half, kDrawTransparent, Alpha::KEYED, half},
        {0, kDrawTransparent, Alpha::KEYED, below},
        {half, kDrawMirrored, Alpha::BLENDED, blended},
        {half, kDrawMirrored, Alpha::NONE, half},
        {0, kDrawMirrored, Alpha::KEYED, below},
        {half, -1, Alpha::BLENDED, below},
        // From 3 on, all that is not blank covers.
        {half, kDrawMasked, Alpha::BLENDED, rgba(200, 0, 100)},
        {0, kDrawMasked, Alpha::BLENDED, below},
        {half, kDrawDarken, Alpha::NONE, rgba(100, 75, 50)},
        {half, kDrawThird, Alpha::NONE, rgba(66, 0, 33)},
        {half, kDrawGrey, Alpha::NONE, rgba(100, 100, 100)},
        {half, kDrawFlat, Alpha::NONE, rgba(160, 160, 160)},
        {rgba(200, 200, 200), kDrawFlat, Alpha::NONE, rgba(240, 240, 240)},
        {rgba(0, 100, 255), kDrawWhiten, Alpha::NONE, rgba(51, 131, 255)},
        {rgba(0, 0, 0), 0x200, Alpha::NONE, rgba(153, 153, 153)},
        {half, 0x2000, Alpha::NONE, kWhite},
        {half, 0x2000 | 0x20, Alpha::NONE, rgba(200, 0, 100)}, // two steps at once are none
        {half, kDrawMix, Alpha::NONE, rgba(180, 10, 100)},
        {half, 0x40000, Alpha::NONE, rgba(100, 50, 100)},
        {half, 0x400000, Alpha::NONE, rgba(20, 90, 100)},
        {half, kDrawLighten, Alpha::NONE, rgba(200, 70, 100)},
        {half, kDrawGrey | 0x40000, Alpha::NONE, rgba(50, 100, 100)},
    };
    for (const auto& c : cases) EXPECT_EQ(drawn(c.pixel, below, c.flags, c.alpha), c.result) << &c - cases;

    EXPECT_EQ(drawn(rgba(0, 0, 0, 128), kWhite, kDrawTransparent), rgba(127, 127, 127));
    // Cut to whole numbers, for every alpha.
    for (int alpha = 1; alpha < 255; ++alpha) {
        // The two parts are cut separately, not their sum. For alpha 128 red is 100 + 16 = 116. An
        // exact sum rounded to the nearest number would give 117, so a changed formula shows up
        // here.
        const uint32_t expected = rgba(201 * (255 - alpha) / 255 + 33 * alpha / 255, 7 * alpha / 255,
                                       255 * (255 - alpha) / 255 + 254 * alpha / 255);
        ASSERT_EQ(drawn(rgba(33, 7, 254, alpha), rgba(201, 0, 255), kDrawTransparent), expected) << alpha;
    }
}

TEST(FrameBuffer, CutsPicturesAtItsClip) {
    // Columns 1 to 6; what is drawn shows as digits.
    const std::vector<uint32_t> columns{rgba(1, 0, 0), rgba(2, 0, 0), rgba(3, 0, 0),
                                        rgba(4, 0, 0), rgba(5, 0, 0), rgba(6, 0, 0)};
    // When mirrored, sx counts from the right edge of the picture, as if the picture had been
    // turned first: sx 1 with width 3 gives 543, and sx 4 gives 21. The target stays at dx either
    // way. A negative sx moves the start to the right, so -2 at dx 1 first draws in column 3.
    const struct {
        int sx, w, dx;
        const char *straight, *mirrored;
    } cases[] = {
        {0, 6, 1, ".12345..", ".65432.."}, // the clip ends at 6
        {0, 6, -2, ".456....", ".321...."}, {0, 6, 4, "....12..", "....65.."},  {1, 3, 2, "..234...", "..543..."},
        {4, 9, 2, "..56....", "..21...."}, // beyond the picture
        {-2, 4, 1, "...12...", "...65..."}, {0, 6, -5, "........", "........"}, {0, 6, 6, "........", "........"},
        {0, 0, 2, "........", "........"},  {9, 2, 2, "........", "........"},
    };
    for (Alpha alpha : {Alpha::NONE, Alpha::BLENDED, Alpha::KEYED}) {
        const std::unique_ptr<VxImage> image = pictureOf(6, columns, alpha);
        for (const auto& c : cases) {
            for (int flags : {kDrawCopy, kDrawTransparent, kDrawMirrored, kDrawMasked, kDrawMasked | kDrawMirror}) {
                DBufferGraphics g(8, 3);
                // Columns 1 to 5 of row 1 are open. The same region is also drawn at rows 0 and 2,
                // which must stay blank.
                g.setClip(1, 1, 5, 1);
                g.drawRegion(image.get(), c.sx, 0, c.w, 1, flags, c.dx, 1);
                g.drawRegion(image.get(), c.sx, 0, c.w, 1, flags, c.dx, 0);
                g.drawRegion(image.get(), c.sx, 0, c.w, 1, flags, c.dx, 2);
                std::string row;
                for (uint32_t pixel : rowOf(g, 1)) row += pixel ? static_cast<char>('0' + (pixel & 0xff)) : '.';
                // This bit is set in kDrawMirrored as well as in the combined masked mode, so one
                // test picks the right column of the table for all modes.
                EXPECT_EQ(row, flags & kDrawMirror ? c.mirrored : c.straight) << &c - cases << " flags " << flags;
                EXPECT_EQ(rowOf(g, 0), std::vector<uint32_t>(8));
                EXPECT_EQ(rowOf(g, 2), std::vector<uint32_t>(8));
            }
        }
    }
    // A missing picture is passed over by both methods.
    DBufferGraphics g(2, 2);
    g.drawRegion(nullptr, 0, 0, 1, 1, kDrawCopy, 0, 0);
    g.drawImage(nullptr, 0, 0, kDrawMasked);
}

TEST(FrameBuffer, TilesAnArea) {
    DBufferGraphics g(30, 20);
    const std::unique_ptr<VxImage> tile = pictureOf(10, std::vector<uint32_t>(100, kWhite));
    // The red top row and left column mark where each tile begins.
    for (int i = 0; i < 10; ++i) tile->rows[0][i] = tile->rows[static_cast<size_t>(i)][0] = kRed;
    g.drawTileImage(tile.get(), 0, 0, 10, 10, 1, 2, 25, 13);
    for (int y = 0; y < 20; ++y) {
        for (int x = 0; x < 30; ++x) {
            const bool inside = x >= 1 && x < 26 && y >= 2 && y < 15;
            // The pattern starts at the corner of the area, (1, 2), not at that of the buffer. An
            // area of 25 by 13 cuts the last tiles to 5 columns and 3 rows.
            const uint32_t expected = !inside ? 0 : (x - 1) % 10 == 0 || (y - 2) % 10 == 0 ? kRed : kWhite;
            ASSERT_EQ(at(g, x, y), expected) << x << ' ' << y;
        }
    }
    // A tile without width would never advance, so the call has to return without tiling.
    g.drawTileImage(tile.get(), 0, 0, 0, 10, 0, 0, 10, 10);
}

// Units stand 80 pixels high and wide on cells of 60, and grass hides their feet.
TEST(FrameBuffer, MasksHideWhatStandsInACell) {
    DBufferGraphics g(80, 80);
    const std::unique_ptr<VxImage> unit = pictureOf(80, std::vector<uint32_t>(6400, kRed));
    const std::unique_ptr<VxImage> mask = pictureOf(60, std::vector<uint32_t>(3600));
    // The white pixels of the mask hide: here the bottom ten rows of its first 20 columns.
    for (int y = 50; y < 60; ++y) std::fill_n(mask->rows[static_cast<size_t>(y)], 20, kWhite);
    const auto hidden = [&](int flags) {
        // Red left from the last drawing would show through the hidden pixels, so the buffer is
        // cleared first.
        g.resetBuffer();
        g.drawImage(unit.get(), 0, 0, flags);
        // Finds the smallest box around the blank pixels, as left, top, right and bottom. The
        // start values survive when nothing is blank, which is what the comparison with nothing
        // relies on.
        std::array<int, 4> edges{80, 80, 0, 0};
        for (int i = 0; i < 6400; ++i) {
            if (at(g, i % 80, i / 80)) continue;
            edges = {std::min(edges[0], i % 80), std::min(edges[1], i / 80), std::max(edges[2], i % 80),
                     std::max(edges[3], i / 80)};
        }
        return edges;
    };
    const std::array<int, 4> nothing{80, 80, 0, 0};
    EXPECT_EQ(hidden(kDrawMasked), nothing);
    g.maskImage = mask.get();
    // The mask is centred on the unit, (80 - 60) / 2 = 10 pixels in from each side, so its columns
    // 0 to 19 and rows 50 to 59 land on 10 to 29 and 60 to 69.
    EXPECT_EQ(hidden(kDrawMasked), (std::array{10, 60, 29, 69}));
    EXPECT_EQ(hidden(kDrawMasked | kDrawGrey), (std::array{10, 60, 29, 69}));
    // Mask and unit are mirrored together: columns 10 to 29 become 79 - 29 = 50 to 79 - 10 = 69.
    EXPECT_EQ(hidden(kDrawMasked | kDrawMirror), (std::array{50, 60, 69, 69}));
    // Without kDrawMasked the mask that is set has no effect.
    EXPECT_EQ(hidden(kDrawGrey), nothing);
    // A mask of another size is never read beyond its end.
    for (int side : {1, 30, 64, 90}) {
        const std::unique_ptr<VxImage> other =
            pictureOf(side, std::vector<uint32_t>(static_cast<size_t>(side), kWhite));
        // The buffer just points to the mask, so each round sets a living one before it draws.
        g.maskImage = other.get();
        hidden(kDrawMasked);
    }
}

TEST(FrameBuffer, DrawsTwiceAsLarge) {
    DBufferGraphics g(4, 2);
    const std::unique_ptr<VxImage> image = pictureOf(2, {rgba(10, 0, 0), rgba(20, 0, 0)});
    g.drawRegion_Large(image.get(), 0, 0, 2, 1, 1, 0, 0);
    // Between two pixels stands their average, 15, and the last one is repeated because it has no
    // neighbour. Each row is drawn twice.
    EXPECT_THAT(rowOf(g, 0), ElementsAre(rgba(10, 0, 0), rgba(15, 0, 0), rgba(20, 0, 0), rgba(20, 0, 0)));
    EXPECT_EQ(rowOf(g, 0), rowOf(g, 1));
    g.drawRegion_Large(image.get(), 0, 0, 2, 1, 2, 0, 0);
    // Mirroring turns the finished row around, so the repeated pixel is now on the left.
    EXPECT_THAT(rowOf(g, 0), ElementsAre(rgba(20, 0, 0), rgba(20, 0, 0), rgba(15, 0, 0), rgba(10, 0, 0)));
}

TEST(FrameBuffer, WritesTextWithColoursInIt) {
    DPixelFont font;
    font.rows = 1;
    font.size = 2;
    // One pixel each; the character 关 has two.
    font.glyphs = {{'a', 1, "\x80"}, {'b', 1, "\x80"}, {0x5173, 2, "\xc0"}};
    const uint32_t brown = rgba(0xbd, 0x9c, 0x52);
    // A colour mark takes no room, and the closing bracket returns to the colour set before. A
    // missing character leaves a gap of the font size, 2, plus the spacing of 1, so the 'a' after
    // it stands in column 3. A mark that is cut off ends the text.
    const struct {
        const char* text;
        int x, spacing;
        std::vector<uint32_t> row;
    } cases[] = {
        {"ab", 0, 0, {kWhite, kWhite, 0, 0, 0, 0}},
        {"[C11ab]a", 0, 1, {brown, 0, brown, 0, kWhite, 0}},
        {"a关", 1, 0, {0, kWhite, kWhite, kWhite, 0, 0}},
        {"?a", 0, 1, {0, 0, 0, kWhite, 0, 0}}, // no such character
        {"aaaaaaaa", 4, 0, {0, 0, 0, 0, kWhite, kWhite}},
        {"ab", -1, 0, {kWhite, 0, 0, 0, 0, 0}},
        {"a[C", 0, 0, {kWhite, 0, 0, 0, 0, 0}}, // cut off
        {"a[C1", 0, 0, {kWhite, 0, 0, 0, 0, 0}},
        {"a]", 0, 0, {kWhite, 0, 0, 0, 0, 0}},
        {"", 0, 0, {0, 0, 0, 0, 0, 0}},
    };
    for (const auto& c : cases) {
        DBufferGraphics g(6, 2);
        g.setFont(&font);
        g.setColor_RGB(0xffffff);
        g.drawString(c.text, c.x, 0, c.spacing);
        EXPECT_THAT(rowOf(g, 0), ElementsAreArray(c.row)) << c.text;
    }
    DBufferGraphics g(6, 20);
    // Without a font the drawing call has to pass without effect.
    g.drawString("a", 0, 0, 0);
    EXPECT_EQ(g.getStringWidth("a"), 0); // no font yet
    g.setFont(&font);
    EXPECT_EQ(g.getStringWidth("a关?"), 5);
    EXPECT_EQ(g.getCurrFontHeight(), 2);
    g.setColor_RGB(0xffffff);
    g.drawString("a\nb", 1, 1, 0);
    EXPECT_EQ(at(g, 1, 1), kWhite);
    // A new line starts at the same x, 12 pixels further down, although this font is just 2 high.
    EXPECT_EQ(at(g, 1, 13), kWhite);
    // The buffer refers to this font and does not copy it, so the emptied glyph reaches the next
    // drawing.
    font.glyphs[0].bits.clear(); // a font file that was cut off
    g.drawString("a", 3, 3, 0);
    EXPECT_EQ(at(g, 3, 3), 0u);
}

TEST(FrameBuffer, ConvertsTextsWithinTheirEnds) {
    // A length of 0 means up to the terminator, otherwise it counts bytes: 3 covers 'a' and the
    // two bytes of é. The limit max includes the terminator, so 3 leaves room for two codes and 1
    // for none. After the left-out first byte, 9f 98 is read as a pair: 0x1f * 64 + 0x18 = 0x7d8.
    const struct {
        const char* text;
        int length, max;
        std::vector<unsigned short> codes;
    } cases[] = {
        {"aé关", 0, 9, {'a', 0xe9, 0x5173}},
        {"aé关", 3, 9, {'a', 0xe9}},
        {"aé关", 0, 3, {'a', 0xe9}},
        {"a\xf0\x9f\x98\x80", 0, 9, {'a', 0x7d8}}, // only the first of four bytes is left out
        {"a\xe5\x85", 0, 9, {'a'}},
        {"a\xe5", 0, 9, {'a'}},
        {"ab", 0, 1, {}},
    };
    for (const auto& c : cases) {
        // The filling of 7 makes a missing terminator visible.
        std::vector<unsigned short> codes(10, 7);
        const int count = DBufferGraphics::MoreUTF8ToUCS(c.text, c.length, codes.data(), c.max);
        // Stops the test here if the count is too high, since it is used as an index next.
        ASSERT_LT(count, c.max);
        EXPECT_EQ(codes[static_cast<size_t>(count)], 0);
        codes.resize(static_cast<size_t>(count));
        EXPECT_EQ(codes, c.codes) << c.text;
    }
    EXPECT_EQ(DBufferGraphics::MoreUTF8ToUCS(nullptr, 0, nullptr, 0), 0);

    const unsigned short text[] = {'a', 0xe9, 0x5173, 0};
    char bytes[8];
    EXPECT_EQ(DBufferGraphics::MoreUCSToUTF8(text, 0, bytes, 8), 6);
    EXPECT_STREQ(bytes, "aé关");
    // The three characters take 1 + 2 + 3 = 6 bytes and a terminator. With room for 6 the last
    // character is left out whole, not cut, and 3 bytes remain.
    EXPECT_EQ(DBufferGraphics::MoreUCSToUTF8(text, 0, bytes, 6), 3);
    EXPECT_STREQ(bytes, "aé");
}
