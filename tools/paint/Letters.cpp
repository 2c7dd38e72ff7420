// Captions painted into pictures: titles, seals, digits and bitmap fonts.

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// The place of a word here is cast straight to CaptionLook, so the order must stay that of the
// enum. A look added to one has to be added at the same place in the other.
const std::vector<std::string> kLooks = {"cream", "gold", "red", "ink", "jade", "white", "faint"};

// Letters shade from top to bottom; an edge with alpha 0 means neither outline nor shadow.
struct Look {
    Color top, bottom, edge;
};

// Cream leaves the switch and takes the colours at the end, which also serve any value outside the
// enum.
Look lookOf(CaptionLook look) {
    switch (look) {
    case CaptionLook::Gold: return {hex(0xfff2b8), hex(0xe0a036), hex(0x3a1c08)};
    case CaptionLook::Red: return {hex(0xff9a70), hex(0xc92a1c), hex(0x2a0806)};
    // Dark letters are meant for light ground, and the clear edge makes paintLetters skip outline
    // and shadow.
    case CaptionLook::Ink: return {hex(0x2a211a), hex(0x14100d), Color{0, 0, 0, 0}};
    case CaptionLook::Jade: return {hex(0xd8ffdf), hex(0x4fae86), hex(0x0d2a20)};
    case CaptionLook::White: return {hex(0xffffff), hex(0xe6e2da), hex(0x15110e)};
    case CaptionLook::Faint: return {hex(0xc2b49a), hex(0x9a8c74), hex(0x17120e)};
    case CaptionLook::Cream: break;
    }
    return {hex(0xfffaea), hex(0xf0d9a4), hex(0x2b1209)};
}

// Splits UTF-8 text into its characters, each as a string of its own. Characters made of several
// code points come apart.
std::vector<std::string> singly(const std::string& text) {
    std::vector<std::string> letters;
    for (const char c : text) {
        // A byte of the form 10xxxxxx continues a character; any other byte starts a new one. So
        // the three bytes of 印 stay together, while "ab" gives two strings.
        if ((uint8_t(c) & 0xc0) != 0x80) letters.emplace_back();
        // Continuing bytes before any start are dropped, since there is no string yet to add them
        // to.
        if (!letters.empty()) letters.back() += c;
    }
    return letters;
}

// Paints letters already set in place. Top and size are needed besides the path so that the
// gradient spans the height of a line and not that of the single shape: low and high letters then
// share the same light.
void paintLetters(Canvas& canvas, const Path& letters, float top, float size, const Look& look) {
    if (look.edge.a > 0) {
        canvas.shadow(letters, 0, size * 0.05f, size * 0.1f, look.edge.faded(0.8f));
        // The stroke comes before the fill, which covers its inner half and keeps the strokes of
        // the letters from growing thin. Below a size of about 13 the edge stays at 1.6, so that
        // small text keeps an outline.
        canvas.stroke(letters, std::max(1.6f, size * 0.12f), look.edge);
    }
    canvas.fill(letters, Paint::down(top, top + size, look.top, look.bottom));
}

// Text as a picture of its own, as large as the picture allows.
void paintText(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const std::string text = picture.text("text");
    if (text.empty()) throw std::runtime_error("a caption needs its text");
    // Text runs downwards only in a picture more than one and a half times as high as wide, and
    // only if it has more than one character.
    const bool upright = h > w * 1.5f && singly(text).size() > 1;
    // Across is the room for the height of a line, or for the width of an upright column; along is
    // the room in the direction of reading. Both leave a margin for the outline.
    const float across = upright ? w - 6 : h - 4, along = (upright ? h : w) - 8;
    // The largest size that fits both ways. In a picture 100 by 30, a text 2 wide at size 1 could
    // have 22.4 by height and 46 by length, so 22.4 wins. The lower bound of 0.5 keeps very narrow
    // text from dividing by almost nothing.
    const float room = std::min(across * 0.86f, along / std::max(0.5f, Path::textWidth(text, 1)));
    // A given size is normally only a wish and is cut down to the room. With "tight" set it is
    // taken as it is, even if the text then runs past these margins.
    const float size =
        picture.value("tight", 0) != 0 ? picture.value("size", room) : std::min(picture.value("size", room), room);
    const int align = picture.choice("align", {"middle", "left", "right"});
    // paintCaption is given the middle of the text. A level text 40 wide that is set to the left
    // gets x 23 and so starts 3 from the edge.
    const float half = upright ? 0 : Path::textWidth(text, size) / 2;
    const float x = align == 0 ? w / 2 : align == 1 ? half + 3 : w - half - 3;
    paintCaption(canvas, text, x, h / 2, size, CaptionLook(picture.choice("look", kLooks, 1)), upright);
}

// A vermilion seal: a stamp for what is done, sold out or won.
void paintSeal(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", hex(0xc4281c));
    const std::vector<std::string> letters = singly(picture.text("text", "印"));
    // Inside, the origin is the middle of the seal, so frame and letters turn together.
    canvas.placed(w / 2, h / 2, 1, 1, picture.value("turn", 0), [&] {
        const bool round = picture.choice("shape", {"square", "round"}) == 1;
        const float rx = w / 2 - 3, ry = h / 2 - 3;
        const Path body = round ? Path::circle(0, 0, rx, ry) : Path::box(-rx, -ry, 2 * rx, 2 * ry, 5);
        const float line = std::max(1.8f, std::min(w, h) * 0.06f);
        canvas.stroke(body, line, Paint(color).grain(0.22f, 3, 21));
        // Four letters make a square of two by two. Otherwise a tall seal has one column and any
        // other a single row.
        const int columns = letters.size() == 4 ? 2
                            : h > w * 1.5f      ? 1
                                                : int(letters.size()),
                  rows = int(letters.size() + size_t(columns) - 1) / columns;
        // A letter is as large as the tighter of its column and row allows inside the frame line.
        // A round seal takes a smaller share, because the corners of the block would otherwise
        // touch the ring. A square seal of 60 by 60 with four letters has a line of 3.6 and
        // letters of about 21.5.
        const float size =
            std::min(2 * (rx - line) / float(columns), 2 * (ry - line) / float(rows)) * (round ? 0.72f : 0.92f);
        for (size_t i = 0; i < letters.size(); ++i) {
            // Four letters read from the right column down, as on a real seal.
            const int column = columns == 2 && rows == 2 ? 1 - int(i) / 2 : int(i) % columns,
                      row = columns == 2 && rows == 2 ? int(i) % 2 : int(i) / columns;
            // The block of letters is centred on the origin. With two columns the letters start at
            // minus one size and at 0.
            const float x = (float(column) - float(columns) / 2) * size,
                        y = (float(row) + 0.88f - float(rows) / 2) * size;
            canvas.fill(Path::text(letters[i], x, y, size, FontStyle::Bold), Paint(color).grain(0.22f, 3, 22));
        }
    });
}

// A name plate with wings, over panels and results.
void paintPlaque(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::lacquer);
    // The wings take at most a third of the width together, so a narrow plate keeps a body: 300 by
    // 50 gives wings of 45, while 120 by 50 gives 20.
    const float wing = std::min(h * 0.9f, w / 6);
    const Path body = Path()
                          .move(wing, 3)
                          .line(w - wing, 3)
                          .quad(w - wing * 0.6f, h / 2, w - 3, h / 2)
                          .quad(w - wing * 0.6f, h / 2, w - wing, h - 5)
                          .line(wing, h - 5)
                          .quad(wing * 0.6f, h / 2, 3, h / 2)
                          .quad(wing * 0.6f, h / 2, wing, 3);
    canvas.shadow(body, 0, 2, 4, Color{0, 0, 0, 0.7f});
    canvas.fill(body,
                Paint::linear({0, 0}, {w, 0},
                              {{0, lighter(color, -0.55f)}, {0.5f, lighter(color, 0.08f)}, {1, lighter(color, -0.55f)}})
                    .grain(0.08f, 6, 31));
    // The inner shadow follows the fill and precedes the bright edge, so that it darkens the plate
    // but not its rim.
    canvas.innerShadow(body, 0, 0, 5, Color{0, 0, 0, 0.5f});
    canvas.stroke(body, 2, Paint::down(0, h, dye::shine, dye::bronze));
    const std::string text = picture.text("text");
    // A plate without text is allowed, unlike a caption without it.
    if (text.empty()) return;
    const float size =
        std::min(picture.value("size", h * 0.56f), (w - 2 * wing) / std::max(1.0f, Path::textWidth(text, 1)));
    paintCaption(canvas, text, w / 2, h / 2 - 1, size, CaptionLook(picture.choice("look", kLooks, 1)));
}

// A ribbon across the upper left corner of a card or an item.
void paintCorner(Canvas& canvas, const Picture& picture) {
    const float side = float(std::min(canvas.width, canvas.height)) * picture.value("size", 0.62f);
    const bool right = picture.choice("side", {"left", "right"}) == 1;
    const Color color = picture.color("color", dye::lacquer);
    const std::string text = picture.text("text", "碎");
    // For the right corner the ribbon is mirrored by a negative scale around the right edge, so
    // its points need to be given only for the left.
    canvas.placed(right ? float(canvas.width) : 0, 0, right ? -1 : 1, 1, 0, [&] {
        // The ribbon lies between two slanting lines that cut the edges at 0.42 and at 1 of the
        // side.
        const Path ribbon = Path::polygon({{1, side * 0.42f}, {side * 0.42f, 1}, {side, 1}, {1, side}});
        canvas.fill(
            ribbon,
            Paint::linear({side * 0.2f, side * 0.2f}, {side * 0.5f, side * 0.5f},
                          {{0, lighter(color, -0.35f)}, {0.5f, lighter(color, 0.2f)}, {1, lighter(color, -0.3f)}}));
        canvas.stroke(ribbon, 1.2f, dye::gold);
    });
    // The middle of the ribbon: on the diagonal, x and y are each half the mean of 0.42 and 1,
    // which is 0.355. With a side of 100 the ribbon cuts the edges at 42 and 100, and its text
    // sits at 35.5 from both.
    const float middle = side * 0.355f,
                size = std::min(side * 0.34f, side * 0.8f / std::max(1.0f, Path::textWidth(text, 1)));
    // The text is placed apart from the ribbon, because the mirroring above would turn its letters
    // around. It is only moved and turned to follow the slant.
    canvas.placed(right ? float(canvas.width) - middle : middle, middle, 1, 1, right ? 45 : -45,
                  [&] { paintCaption(canvas, text, 0, 0, size, CaptionLook::Cream); });
}

// Some lines of text in the middle of the dark; "|" parts them. The first has a band of its own when the picture
// shall lie in a frame with a head.
void paintNotice(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), size = picture.value("size", 28);
    const bool lined = picture.has("edge");
    // With an edge the ground is drawn in by 1 and rounded, to leave room for the line around it;
    // without one it fills the whole picture.
    const Path ground = lined ? Path::box(1, 1, w - 2, h - 2, 6) : Path::box(0, 0, w, h);
    canvas.fill(ground, picture.color("color", hex(0x0c0a09)).faded(picture.value("alpha", 1)));
    if (lined) canvas.stroke(ground, 2, picture.color("edge", dye::gold));
    // Starting with one empty line keeps back() valid for the first letter. Two bars in a row give
    // an empty line that still takes up its step.
    std::vector<std::string> lines(1);
    for (const char c : picture.text("text")) {
        if (c == '|')
            lines.emplace_back();
        else
            lines.back() += c;
    }
    const float head = picture.value("head", 0), step = size * 1.7f;
    // Lines that share the body; with a head the first line is not among them.
    const float inBody = float(lines.size()) - (head > 0 ? 1 : 0);
    // The body is centred between the head and the lower edge. With height 200, head 40, size 20
    // and three lines, the two in the body get 103 and 137, around the middle of 120.
    float y = (head + h) / 2 - step * (inBody - 1) / 2;
    for (size_t i = 0; i < lines.size(); ++i) {
        const bool isTitle = i == 0, isInHead = isTitle && head > 0;
        // Text is measured at the size it is painted with, the title at 1.2 of the rest. A line
        // that does not fit stops the picture with an error, as it is neither wrapped nor shrunk.
        if (Path::textWidth(lines[i], isTitle ? size * 1.2f : size) > w)
            throw std::runtime_error('"' + lines[i] + "\" is wider than its picture");
        paintCaption(canvas, lines[i], w / 2, isInHead ? head / 2 : y, isTitle ? size * 1.2f : size,
                     isTitle ? CaptionLook::Gold : CaptionLook::White);
        // A title in the head does not move y, so the next line is still the first of the body.
        if (!isInHead) y += step;
    }
}

const AddKinds letters{{"corner", paintCorner},
                       {"notice", paintNotice},
                       {"caption", paintText},
                       {"seal", paintSeal},
                       {"plaque", paintPlaque}};

} // namespace

// Both x and y mean the middle. Level text is painted as one path, upright text letter by letter,
// each centred on x by its own width.
void paintCaption(Canvas& canvas, const std::string& text, float x, float y, float size, CaptionLook look,
                  bool upright) {
    if (!upright) {
        // Path::text starts at the left, so half the width is taken off. The shares of size added
        // to y set the letters around the middle by eye, not by their measured height.
        const float left = x - Path::textWidth(text, size) / 2;
        paintLetters(canvas, Path::text(text, left, y + size * 0.37f, size), y - size * 0.45f, size, lookOf(look));
        return;
    }
    const std::vector<std::string> letters = singly(text);
    // The column is one size high for each letter and centred on y: three letters of 20 around 50
    // start at 20, 40 and 60 and end at 80.
    float top = y - size * float(letters.size()) / 2;
    for (const std::string& letter : letters) {
        const float left = x - Path::textWidth(letter, size) / 2;
        paintLetters(canvas, Path::text(letter, left, top + size * 0.87f, size), top, size, lookOf(look));
        top += size;
    }
}
