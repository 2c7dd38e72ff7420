// What only the panels over the battle map are made of.

#include <sstream>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// Fields with a fine edge; where they are clear, it frames what lies below.
void paintBoxes(Canvas& canvas, const std::string& list) {
    // Six words parted by blanks make one record: colour, alpha, x, y, width and height. Reading
    // ends without an error at the first record that is short or has a word where a number is due,
    // so an empty list paints nothing.
    std::istringstream boxes(list);
    std::string color;
    for (float alpha, x, y, w, h; boxes >> color >> alpha >> x >> y >> w >> h;) {
        const Path body = Path::box(x, y, w, h, 5);
        const Color full = colorNamed(color);
        // The lower end of the gradient is the same colour darkened, and both ends share the
        // alpha, so a field at alpha 0 shows only its edge.
        canvas.fill(body, Paint::down(y, y + h, full.faded(alpha), lighter(full, -0.4f).faded(alpha)));
        // The wide dark stroke must come before the narrow bright one: of its 3 units, 0.8 stay
        // visible on either side of the 1.4 in the middle.
        canvas.stroke(body, 3, dye::ink);
        canvas.stroke(body, 1.4f, alpha > 0 ? dye::bronze : dye::gold);
    }
}

// Another kind's picture, with fields, title bands, things and words on it.
void paintHeaded(Canvas& canvas, const Picture& picture) {
    // The choice is an index into this list, and the name found there is looked up among the
    // kinds. A name added here therefore needs a painter registered under the same name, or the
    // lookup throws. The ground reads its settings from the same picture.
    const std::vector<std::string> grounds = {"panel", "strip", "plain", "button", "circle", "sheet", "scene"};
    AddKinds::all().at(grounds[size_t(picture.choice("ground", grounds))])(canvas, picture);
    // From here on each layer covers the one before: boxes, bands, lines, things and, on top,
    // words.
    paintBoxes(canvas, picture.text("boxes"));

    // The band grows with its letters: size 18 gives a height of 26.1.
    const float size = picture.value("letters", 18), height = size * 1.45f;
    const Color red = dye::lacquer;
    std::istringstream bands(picture.text("bands"));
    std::string text;
    // The caption is read as one word, so it cannot hold a blank. The same string serves as a
    // buffer for the things and words below.
    for (float x, y, width; bands >> text >> x >> y >> width;) {
        canvas.fill(Path::box(x, y, width, height),
                    Paint::linear({x, 0}, {x + width, 0}, {{0, red}, {0.45f, dye::wine}, {1, dye::wine.faded(0)}}));
        canvas.fill(Path::box(x, y, 3, height), dye::gold);
        // paintCaption wants the middle of the text, so half its width is added. A text 60 wide in
        // a band at x 10 gets its middle at 54 and starts at 24, which is 14 from the band's left
        // edge.
        paintCaption(canvas, text, x + 14 + Path::textWidth(text, size) / 2, y + height / 2, size, CaptionLook::Gold);
    }
    std::istringstream lines(picture.text("lines"));
    for (Point from, to; lines >> from.x >> from.y >> to.x >> to.y;)
        canvas.stroke(Path().move(from.x, from.y).line(to.x, to.y), 2, dye::bronze, false);
    std::istringstream things(picture.text("things"));
    // An unknown thing makes paintMark throw, unlike a broken record, which just ends the list.
    for (float x, y, side; things >> text >> x >> y >> side;) paintMark(canvas, text, x, y, side);
    std::istringstream words(picture.text("words"));
    for (float x, y, letters; words >> text >> x >> y >> letters;)
        paintCaption(canvas, text, x, y, letters, CaptionLook::Cream);
}

// Scatters drops or flakes over what is already painted. The count is also the seed, so a picture
// starts from the same chance for the same count. A count of 0 or less paints nothing.
void paintFalling(Canvas& canvas, int count, bool isSnow) {
    Chance chance{uint32_t(count)};
    for (int i = 0; i < count; ++i) {
        // The ranges reach past the picture because a streak runs 4 to the left and 13 down: one
        // that starts at y -10 still ends at 3, and one that starts 3 beyond the right edge ends 1
        // inside it. The order in which chance is asked decides the whole pattern, so another draw
        // in between would move what follows.
        const float x = chance.between(0, float(canvas.width) + 10), y = chance.between(-10, float(canvas.height));
        const Color color = dye::white.faded(chance.between(0.25f, isSnow ? 0.95f : 0.6f));
        if (isSnow)
            canvas.fill(Path::circle(x, y, chance.between(0.8f, 2.2f)), color);
        else
            canvas.stroke(Path().move(x, y).line(x - 4, y + 13), 1, color, false);
    }
}

// Thick enough at the top to hide the sun.
void paintOvercast(Canvas& canvas, const Color& haze) {
    // Haze keeps its full strength over the top 0.3 of the height and then thins out. In a picture
    // 200 high it is full down to 60, at 0.55 by 110 and at 0.4 on the ground.
    const float w = float(canvas.width), h = float(canvas.height);
    canvas.fill(
        Path::box(0, 0, w, h),
        Paint::linear({0, 0}, {0, h}, {{0, haze}, {0.3f, haze}, {0.55f, haze.faded(0.55f)}, {1, haze.faded(0.4f)}})
            .grain(0.2f, 40, 3));
}

// A landscape under a weather, with its sign and its name.
void paintWeather(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    // The landscape gets a canvas of its own, so that it can be finished first and then laid into
    // the rounded frame in one piece.
    Canvas view(canvas.width, canvas.height);
    AddKinds::all().at("scene")(view, picture);
    // Haze goes over the landscape but under rain and snow, which would otherwise be dimmed by it.
    if (picture.has("haze")) paintOvercast(view, picture.color("haze", dye::white));
    paintFalling(view, int(picture.value("rain", 0)), false);
    paintFalling(view, int(picture.value("snow", 0)), true);

    const Path frame = Path::box(1, 1, w - 2, h - 2, 5);
    canvas.inside(frame, [&] {
        canvas.draw(view, 0, 0, w, h);
        // A dark fade over the lowest 48 units keeps the sign and the name readable on a bright
        // landscape.
        canvas.fill(Path::box(0, h - 48, w, 48), Paint::down(h - 48, h, dye::ink.faded(0), dye::ink.faded(0.95f)));
    });
    // Stroked after the clipped view, so that the line covers the cut edge.
    canvas.stroke(frame, 1.5f, dye::bronze);
    const std::string name = picture.text("name");
    // At size 34 around x 28 the sign takes up 11 to 45, and the name starts at 54. The sign must
    // be a known thing, or paintMark throws.
    paintMark(canvas, picture.text("sign"), 28, h - 24, 34);
    paintCaption(canvas, name, 54 + Path::textWidth(name, 22) / 2, h - 23, 22, CaptionLook::Cream);
}

// The ground of a general's card. His name is written in dark blue, so it gets a slip of paper.
void paintCard(Canvas& canvas, const Picture& picture) {
    // The slip value is the right end of the paper, not its width, and has to be above 20, where
    // the paper starts. With 150 the paper is 130 wide, solid up to about 121 and faded out at
    // 150.
    const float w = float(canvas.width), h = float(canvas.height), slip = picture.value("slip", 150);
    canvas.fill(Path::box(0, 0, w, h), Paint::down(0, h, dye::smoke.faded(0.95f), dye::ink).grain(0.05f, 5, 8));
    canvas.fill(Path::box(0, 0, w, 2), Paint::down(0, 2, dye::shine, dye::bronze));
    canvas.fill(Path::box(20, 7, slip - 20, 22),
                Paint::linear({20, 0}, {slip, 0}, {{0, dye::paper}, {0.78f, dye::paper}, {1, dye::straw.faded(0)}}));
}

// A small triangle: the tip of a box, or a sign that something opens above.
void paintPointer(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const bool up = picture.choice("to", {"down", "up"}) == 1;
    // Base and point swap ends with the direction. In a picture 10 high, a pointer that looks up
    // has its base at 9 and its point at 1; one that looks down goes from 0 to 9.
    const float base = up ? h - 1 : 0, point = up ? 1 : h - 1;
    const Path body = Path::polygon({{1, base}, {w - 1, base}, {w / 2, point}});
    canvas.fill(body, Paint::down(0, h, dye::shine, dye::gold));
    canvas.stroke(body, 1, dye::wood);
}

// A disc with a tip that points up, to be turned around its middle.
void paintDial(Canvas& canvas, const Picture& picture) {
    // Everything is set out from the middle of the picture, so that turning it there keeps the
    // disc in place and moves only the tip around it.
    const float w = float(canvas.width), h = float(canvas.height), r = w * 0.38f;
    const Path tip =
        Path::polygon({{w / 2 - r * 0.4f, h / 2 - r * 0.8f}, {w / 2 + r * 0.4f, h / 2 - r * 0.8f}, {w / 2, 2}});
    // The tip must be painted before the disc. Its lower corners lie about 0.89 of the radius from
    // the middle, so the disc hides them and the two look like one piece.
    canvas.fill(tip, Paint::down(0, h / 2, dye::shine, dye::gold));
    canvas.stroke(tip, 1.2f, dye::wood);
    const Path disc = Path::circle(w / 2, h / 2, r);
    const Color color = picture.color("color", dye::lacquer);
    canvas.fill(disc, Paint::down(h / 2 - r, h / 2 + r, color, dye::ink).grain(0.05f, 5, 8));
    canvas.stroke(disc, 3, dye::gold);
}

// Lines that part a bar into equal pieces.
void paintTicks(Canvas& canvas, const Picture& picture) {
    // The lines are 2 wide and end where their piece ends. With 4 pieces in a width of 200 they
    // start at 48, 98, 148 and 198, the last one closing the bar. Fewer than 1 piece paints
    // nothing.
    const int pieces = int(picture.value("pieces", 2));
    for (int i = 1; i <= pieces; ++i)
        canvas.fill(Path::box(float(canvas.width * i) / float(pieces) - 2, 0, 2, float(canvas.height)), dye::shine);
}

// The names under which pictures ask for these painters. Headed and weather look up further kinds
// only while they paint, not while this list is built.
const AddKinds hud{{"headed", paintHeaded},   {"weather", paintWeather}, {"card", paintCard},
                   {"pointer", paintPointer}, {"dial", paintDial},       {"ticks", paintTicks}};

} // namespace
