/*
 * Paints letters, followed by numbered medals, in one row on a single page and writes the text
 * that tells where each of them stands. It goes over the same string twice: the first pass
 * measures the widths, whose sum sizes the page, and the second paints and describes. Both passes
 * must agree on order and widths, or the described boxes would miss their letters. Each box is
 * wider than its letter's advance, and the offsets written with it take the margin back.
 */
#include "paint/BitmapFont.h"

#include <cmath>
#include <stdexcept>

#include "paint/Marks.h"

namespace {

// The place counts from 0: it picks the metal, and the number shown is one higher. Places past the
// third stay bronze but keep counting.
void paintMedal(Canvas& canvas, float x, float y, float size, int place) {
    const Color metals[] = {hex(0xf0b93a), hex(0xb9c6d2), hex(0xc98a54)};
    const Color metal = metals[std::min(place, 2)];
    // The two ribbon tails mirror each other through side. They are painted first so that the disc
    // covers their upper ends.
    for (const float side : {-1.0f, 1.0f})
        canvas.fill(Path::polygon({{x, y},
                                   {x + side * size * 0.12f, y + size * 0.5f},
                                   {x + side * size * 0.26f, y + size * 0.4f},
                                   {x + side * size * 0.42f, y + size * 0.42f}}),
                    dye::lacquer);
    // A dark star slightly larger than the metal one leaves a rim: at size 50 the radii are 22 and
    // 20.
    canvas.fill(Path::star(x, y - size * 0.05f, size * 0.44f, 12, 0.88f), hex(0x2a1a0e));
    canvas.fill(Path::star(x, y - size * 0.05f, size * 0.4f, 12, 0.88f),
                Paint::down(y - size / 2, y + size / 2, lighter(metal, 0.5f), lighter(metal, -0.3f)));
    canvas.stroke(Path::circle(x, y - size * 0.05f, size * 0.27f), size * 0.04f, lighter(metal, 0.6f));
    paintCaption(canvas, std::to_string(place + 1), x, y - size * 0.05f, size * 0.48f, CaptionLook::Cream);
}

} // namespace

BitmapFont paintBitmapFont(const Picture& picture, const std::string& pageName) {
    const std::string letters = picture.text("text", "0123456789"), medals = picture.text("medals");
    // The picture's values are defaults from the height: 40 gives a base of 32 and letters of size
    // 34.4.
    const int height = picture.height, base = int(float(height) * 0.8f);
    const float size = picture.value("size", float(height) * 0.86f);
    const CaptionLook look =
        CaptionLook(picture.choice("look", {"cream", "gold", "red", "ink", "jade", "white", "faint"}, 1));

    // Medals come last, so an index from letters.size() on is a medal, and what exceeds that size
    // is its place.
    const std::string all = letters + medals;
    std::vector<int> widths;
    int wide = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        // The loops take one byte as one letter; a UTF-8 character of several bytes would be cut
        // apart.
        if (uint8_t(all[i]) >= 0x80)
            throw std::runtime_error("a bitmap font holds plain letters, digits and signs only");
        // Two points more on each side for the outline, which may overlap.
        widths.push_back(i < letters.size() ? int(std::ceil(Path::textWidth(all.substr(i, 1), size))) + 4 : height + 4);
        wide += widths.back();
    }

    // Keeps the page one point wide when there is nothing to paint.
    Canvas page(std::max(wide, 1), height);
    std::string chars;
    int x = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        const float middle = float(x) + float(widths[i]) / 2;
        if (i < letters.size())
            paintCaption(page, all.substr(i, 1), middle, float(height) / 2, size, look);
        else
            paintMedal(page, middle, float(height) / 2, float(height), int(i - letters.size()));
        // A letter that measures 20 has a box of 24: it is set 2 to the left and the pen advances
        // 20, so that neighbouring outlines overlap instead of spreading the text.
        chars += "char id=" + std::to_string(int(all[i])) + " x=" + std::to_string(x) +
                 " y=0 width=" + std::to_string(widths[i]) + " height=" + std::to_string(height) +
                 " xoffset=-2 yoffset=0 xadvance=" + std::to_string(widths[i] - 4) + " page=0 chnl=15\n";
        x += widths[i];
    }
    const std::string lines = std::to_string(height);
    // The face is the page's name up to its first dot. Size, line height and page height are all
    // the picture's height.
    return {"info face=\"" + pageName.substr(0, pageName.find('.')) + "\" size=" + lines +
                " bold=0 italic=0 charset=\"\" unicode=1 stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=0,0\n" +
                "common lineHeight=" + lines + " base=" + std::to_string(base) +
                " scaleW=" + std::to_string(page.width) + " scaleH=" + lines + " pages=1 packed=0\n" +
                "page id=0 file=\"" + pageName + "\"\nchars count=" + std::to_string(all.size()) + "\n" + chars,
            page.png()};
}
