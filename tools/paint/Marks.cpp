// Things as small pictures: alone, on tiles, or as part of other pictures.

#include "paint/MarkTools.h"

#include <algorithm>
#include <stdexcept>

namespace {

// Finds a thing by the part of its name before a colon: "horse:wine" looks for "horse". Without a
// colon the whole name is used. An unknown name throws and lists the known ones, which helps with
// a typing error in a picture.
const Mark& markOf(const std::string& name) {
    const auto found = AddMarks::all().find(name.substr(0, name.find(':')));
    if (found != AddMarks::all().end()) return found->second;
    std::string known;
    for (const auto& [word, mark] : AddMarks::all()) known += ' ' + word;
    throw std::runtime_error("there is no icon of \"" + name + "\"; there are" + known);
}

// The part after the colon is the name of a colour and replaces the thing's own: "horse:wine" is a
// horse in wine.
Color colorOfMark(const std::string& name) {
    const size_t colon = name.find(':');
    return colon == std::string::npos ? markOf(name).color : colorNamed(name.substr(colon + 1));
}

// Sets a thing off from whatever lies below.
void paintDisc(Canvas& canvas, float x, float y, float radius, const Color& color) {
    const Path disc = Path::circle(x, y, radius);
    canvas.shadow(disc, 0, 1, 2, Color{0, 0, 0, 0.5f});
    canvas.fill(disc, Paint::radial({x, y - radius * 0.3f}, radius * 1.3f,
                                    {{0, lighter(color, 0.3f).faded(0.85f)}, {1, lighter(color, -0.2f).faded(0.85f)}}));
    canvas.stroke(disc, 2, Paint::down(y - radius, y + radius, dye::shine, dye::bronze));
}

// A thing alone, turned or in another colour where wanted.
void paintIcon(Canvas& canvas, const Picture& picture) {
    // Size is a share of the smaller side, not a length.
    const float w = float(canvas.width), h = float(canvas.height), size = std::min(w, h) * picture.value("size", 0.86f);
    const std::string name = picture.text("of");
    if (name.empty()) throw std::runtime_error("an icon needs \"of\" and the name of a thing");
    const bool gray = picture.choice("state", {"on", "off"}) == 1;
    const std::string text = picture.text("text");
    // With a text below, the thing and its disc move up from the middle to 0.42 of the height.
    const float y = text.empty() ? h / 2 : h * 0.42f;
    if (picture.has("disc")) paintDisc(canvas, w / 2, y, std::min(w, h) * 0.41f, picture.color("disc", dye::ink));
    // Two such halves make a round gauge.
    const int half = picture.choice("half", {"none", "left", "right"});
    // In a half the thing moves a little towards the straight side, where the half disc is widest.
    const float x = half == 0 ? w / 2 : half == 1 ? w * 0.56f : w * 0.44f;
    // The circle is as large as the picture is wide and has its middle on one edge, so only half
    // of it is seen. The left half has it on the right edge, and the two halves meet there.
    if (half != 0) canvas.fill(Path::circle(half == 1 ? w : 0, h / 2, w), lighter(dye::sky, 0.25f).faded(0.75f));
    // On a disc the thing shrinks to stay within the rim.
    const float part = picture.has("disc") ? 0.84f : text.empty() ? 1 : 0.97f;
    canvas.placed(x, y, picture.choice("flip", {"no", "yes"}) ? -1 : 1, 1, picture.value("turn", 0),
                  [&] { paintMark(canvas, name, 0, 0, size * part); });
    if (!text.empty())
        paintCaption(canvas, text, w / 2, h * 0.87f,
                     std::min(h * 0.24f, (w - 4) / std::max(1.0f, Path::textWidth(text, 1))), CaptionLook::Cream);
    // Last, so that disc, thing and caption all lose their colour.
    if (gray) canvas.gray();
}

// A thing on a tile of its own colour, as skills and effects are shown.
void paintTile(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const std::string name = picture.text("of");
    // The thing's own colour, mixed with ink, is worked out even when the picture names another,
    // so an unknown thing fails here already. A colour after a colon tints the tile as well.
    const Color color = picture.color("color", mix(colorOfMark(name), dye::ink, 0.35f));
    const Path body = Path::box(1, 1, w - 2, h - 2, w * 0.1f);
    canvas.fill(body,
                Paint::radial({w / 2, h * 0.42f}, w * 0.75f,
                              {{0, lighter(color, 0.3f)}, {0.55f, lighter(color, -0.2f)}, {1, lighter(color, -0.7f)}})
                    .grain(0.1f, 5, 23));
    paintMark(canvas, name, w / 2, h / 2, std::min(w, h) * 0.84f);
    // After the mark, so that the shadow also falls on parts of it that reach the edge and the
    // thing seems set into the tile.
    canvas.innerShadow(body, 0, 0, w * 0.07f, Color{0, 0, 0, 0.55f});
    canvas.stroke(Path::box(1.5f, 1.5f, w - 3, h - 3, w * 0.09f), std::max(1.0f, w * 0.03f), lighter(color, 0.25f));
}

const AddKinds icons{{"tile", paintTile}, {"icon", paintIcon}};

} // namespace

// The table is made on its first use. Marks are entered by static objects in several files, whose
// order of construction is not fixed, and a plain global table might not exist yet when the first
// of them runs.
std::map<std::string, Mark>& AddMarks::all() {
    static std::map<std::string, Mark> marks;
    return marks;
}

// Scales the units of the mark to the picture. The divisor is 2.25 and not 2, to leave room for
// outlines: at size 90 one unit is 40, so -1 to 1 takes up 80 and 5 are left on each side.
void paintMark(Canvas& canvas, const std::string& name, float x, float y, float size) {
    const auto draw = markOf(name).draw;
    const Color color = colorOfMark(name);
    canvas.placed(x, y, size / 2.25f, size / 2.25f, 0, [&] { draw(canvas, color); });
}
