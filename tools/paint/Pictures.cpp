// Lists of pictures: a line names path, kind, width and height, then options
// as pairs of name and value. Braces stand for several files.

#include "Plan.h"
#include "paint/BitmapFont.h"
#include "paint/Picture.h"

namespace {

// A large picture without a hole, such as a screen's ground, is shown twice as soon as JPEG. The game goes by
// a file's first bytes, not by its name.
bool isGround(const Canvas& canvas) {
    constexpr int kLeastPixels = 300000;
    // The size is tested first, so small pictures are not searched for holes. 960 by 540 gives
    // 518400 and passes, 500 by 500 gives 250000 and does not.
    return canvas.width * canvas.height >= kLeastPixels && canvas.isOpaque();
}

std::string painted(const Picture& picture, Painter paint, const std::string& path) {
    Canvas canvas(picture.width, picture.height);
    paint(canvas, picture);
    // Can be decided only after painting, since the pixels tell whether there is a hole.
    return path.ends_with(".jpg") || isGround(canvas) ? canvas.jpg() : canvas.png();
}

// A bitmap font is two files, the description and the page beside it.
void addFont(Plan& plan, const Picture& picture, const std::string& path, uint64_t ingredients,
             const std::string& where) {
    // Relies on the caller having checked for an ending of four letters: globalres/big.fnt gives
    // the page globalres/big.png and the name big.png.
    const std::string page = path.substr(0, path.size() - 4) + ".png", name = fs::path(page).filename();
    // Each of the two jobs paints the font for itself and keeps its own half, so both must be
    // given the same picture and name to fit together. They hold copies, because the caller's
    // variables change with the next entry.
    plan.add({path, ingredients,
              [=] { return madeFor(picture, where, [&] { return paintBitmapFont(picture, name).description; }); },
              where, Craft::Paint});
    plan.add({page, ingredients,
              [=] { return madeFor(picture, where, [&] { return paintBitmapFont(picture, name).page; }); }, where,
              Craft::Paint});
}

int sideOf(const Options& options, const char* side, const std::string& where) {
    const std::string text = options.text(side);
    // atoi gives 0 for a text that does not start with a number, so an empty or misspelt side
    // fails the same test as a side of 0.
    const int points = std::atoi(text.c_str());
    if (points < 1 || points > 8192) throw Failure(where, "\"" + text + "\" is no " + side);
    return points;
}

void addLine(Plan& plan, const std::string& line, const std::string& where) {
    std::vector<std::string> words = wordsOf(line, where);
    // Four words are required and the options come in pairs, so a valid line has an even number of
    // words.
    if (words.size() < 4 || words.size() % 2 != 0)
        throw Failure(where, "expected: path kind width height [option value]...");
    // Kind and size may go along with the path's braces, as options do.
    words.insert(words.begin() + 1, {"kind", words[1], "width", words[2], "height", words[3]});
    // The named pairs now stand before the bare kind, width and height, which are dropped here:
    // "a.png icon 64 32 tone red" has become "a.png kind icon width 64 height 32 tone red".
    words.erase(words.begin() + 7, words.begin() + 10);

    for (const Entry& entry : entriesOf(words, 1, where)) {
        Picture picture;
        // Fills just the Options part. Width and height are fields of Picture and follow below,
        // once the braces have been resolved.
        static_cast<Options&>(picture) = entry.options;
        const std::string name = picture.text("kind"),
                          path = (entry.path.starts_with("globalres/") ? "" : "globalres/") + entry.path;
        picture.width = sideOf(picture, "width", where);
        picture.height = sideOf(picture, "height", where);
        const uint64_t ingredients = entry.ingredients();
        // Decided by kind and ending together. A font with another ending goes on to the table of
        // kinds like the rest.
        if (name == "font" && path.ends_with(".fnt")) {
            addFont(plan, picture, path, ingredients, where);
            continue;
        }
        const auto kind = AddKinds::all().find(name);
        // Looked up while the list is read, so an unknown kind is reported with its line and not
        // in the middle of painting.
        if (kind == AddKinds::all().end()) throw Failure(where, "there is no kind of picture called \"" + name + "\"");
        plan.add({path, ingredients,
                  [=, paint = kind->second] {
                      return madeFor(picture, where, [&] { return painted(picture, paint, path); });
                  },
                  where, Craft::Paint});
    }
}

void collectPictures(Plan& plan) {
    for (const Source& source : plan.filesNamed("pictures.txt"))
        for (const auto& [number, line] : linesOf(readFile(source.path))) {
            // Caught line by line, so one bad line is reported and the following ones are still
            // read. Entries that the line added before it failed stay in the plan.
            try {
                addLine(plan, line, source.path.string() + ':' + std::to_string(number));
            } catch (const Failure& failure) {
                plan.fail(failure.what());
            }
        }
}

const AddCollector pictures(collectPictures);

} // namespace

Color colorNamed(const std::string& name) {
    // The names are those of the lists, not always those of dye: "red" is lacquer.
    static const std::map<std::string, Color> colors = {
        {"ink", dye::ink},       {"smoke", dye::smoke}, {"wood", dye::wood},   {"paper", dye::paper},
        {"straw", dye::straw},   {"red", dye::lacquer}, {"wine", dye::wine},   {"jade", dye::jade},
        {"pine", dye::pine},     {"sky", dye::sky},     {"gold", dye::gold},   {"shine", dye::shine},
        {"bronze", dye::bronze}, {"plum", dye::plum},   {"white", dye::white}, {"black", Color{}},
    };
    const auto color = colors.find(name);
    if (color != colors.end()) return color->second;
    // "#d2a64c" gives the same colour as "gold".
    if (name.size() == 7 && name[0] == '#') return hex(uint32_t(std::stoul(name.substr(1), nullptr, 16)));
    std::string known;
    for (const auto& [word, value] : colors) known += ' ' + word;
    throw std::runtime_error("\"" + name + "\" is no colour; there are #rrggbb and" + known);
}

// The map is made on the first call. AddKinds objects in several files run before main in no fixed
// order, and a plain global might not exist yet. A name announced twice keeps the painter that
// came last.
std::map<std::string, Painter>& AddKinds::all() {
    static std::map<std::string, Painter> kinds;
    return kinds;
}

// A missing option gives the standard colour, while an unknown name throws from colorNamed.
Color Picture::color(const std::string& option, const Color& standard) const {
    const std::string name = text(option);
    return name.empty() ? standard : colorNamed(name);
}
