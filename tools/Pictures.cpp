// Lists of pictures: a line names path, kind, width and height, then options
// as pairs of name and value. Braces stand for several files.

#include <algorithm>
#include <memory>
#include <sstream>

#include "Plan.h"
#include "paint/BitmapFont.h"
#include "paint/Picture.h"

namespace {

struct Line {
    std::vector<std::string> words;
    std::string text;
    std::string where;
};

// Words are parted by blanks; quotes hold a text with blanks together.
std::vector<std::string> wordsOf(const std::string& line, const std::string& where) {
    std::vector<std::string> words;
    std::string word;
    bool quoted = false, open = false;
    for (const char c : line + ' ') {
        if (c == '"') {
            quoted = !quoted;
            open = true;
        } else if (!quoted && (c == ' ' || c == '\t')) {
            if (open) words.push_back(word);
            word.clear();
            open = false;
        } else {
            word += c;
            open = true;
        }
    }
    if (quoted) throw Failure(where, "a quote is not closed");
    return words;
}

// What the braces of a word stand for: {1..30}, {a,b,c} or both, {1..3,9}.
std::vector<std::string> alternatives(const std::string& braces, const std::string& where) {
    std::vector<std::string> found;
    std::istringstream parts(braces);
    for (std::string part; std::getline(parts, part, ',');) {
        const size_t dots = part.find("..");
        if (dots == std::string::npos) {
            found.push_back(part);
            continue;
        }
        const int first = std::atoi(part.c_str()), last = std::atoi(part.c_str() + dots + 2);
        if (last < first || last - first > 9999) throw Failure(where, "\"" + part + "\" is no range");
        for (int i = first; i <= last; ++i) found.push_back(std::to_string(i));
    }
    return found;
}

struct Variant {
    std::string text;
    std::vector<size_t> picks; // which alternative of each pair of braces
    int number = 0;
};

// Every file that a path with braces names.
std::vector<Variant> variantsOf(const std::string& pattern, const std::string& where) {
    std::vector<Variant> variants{{}};
    size_t at = 0;
    for (size_t open; (open = pattern.find('{', at)) != std::string::npos;) {
        const size_t close = pattern.find('}', open);
        if (close == std::string::npos) throw Failure(where, "a brace is not closed");
        const std::vector<std::string> parts = alternatives(pattern.substr(open + 1, close - open - 1), where);
        std::vector<Variant> longer;
        for (const Variant& variant : variants)
            for (size_t i = 0; i < parts.size(); ++i) {
                longer.push_back(variant);
                longer.back().text += pattern.substr(at, open - at) + parts[i];
                longer.back().picks.push_back(i);
                if (!parts[i].empty() && parts[i].find_first_not_of("0123456789") == std::string::npos)
                    longer.back().number = std::atoi(parts[i].c_str());
            }
        variants = std::move(longer);
        at = close + 1;
    }
    for (Variant& variant : variants) variant.text += pattern.substr(at);
    return variants;
}

// Braces in an option go along with the path's: the n-th value for the n-th
// file. With several pairs in the path "{2:…}" names the one that is meant.
std::string chosen(const std::string& value, const Variant& variant, const std::string& where) {
    const size_t open = value.find('{'), close = value.find('}');
    if (open == std::string::npos || close == std::string::npos || close < open) return value;
    std::string inner = value.substr(open + 1, close - open - 1);
    size_t pair = 0;
    if (inner.size() > 2 && inner[1] == ':' && inner[0] >= '1' && inner[0] <= '9') {
        pair = size_t(inner[0] - '1');
        inner = inner.substr(2);
    }
    const std::vector<std::string> parts = alternatives(inner, where);
    if (pair >= variant.picks.size() || variant.picks[pair] >= parts.size())
        throw Failure(where, "\"" + value + "\" has too few values for the path");
    return value.substr(0, open) + parts[variant.picks[pair]] + value.substr(close + 1);
}

// Runs a painter; whatever it objects to is laid to the line.
template <typename Work>
std::string checked(const Picture& picture, const std::string& where, const Work& work) {
    try {
        std::string file = work();
        const std::string unread = picture.unreadOption();
        if (!unread.empty()) throw std::runtime_error("this kind has no option \"" + unread + "\"");
        return file;
    } catch (const std::exception& error) {
        throw Failure(where, error.what());
    }
}

std::string painted(const Picture& picture, Painter paint, const std::string& path) {
    Canvas canvas(picture.width, picture.height);
    paint(canvas, picture);
    return path.ends_with(".jpg") ? canvas.jpg() : canvas.png();
}

// A bitmap font is two files, the description and the page beside it.
void addFont(Plan& plan, const Picture& picture, const std::string& path, uint64_t ingredients, const std::string& where) {
    const std::string page = path.substr(0, path.size() - 4) + ".png", name = fs::path(page).filename();
    plan.add({path, ingredients, [=] { return checked(picture, where, [&] { return paintBitmapFont(picture, name).description; }); }, where});
    plan.add({page, ingredients, [=] { return checked(picture, where, [&] { return paintBitmapFont(picture, name).page; }); }, where});
}

void addLine(Plan& plan, const std::string& line, const std::string& where) {
    const std::vector<std::string> words = wordsOf(line, where);
    if (words.size() < 4 || words.size() % 2 != 0) throw Failure(where, "expected: path kind width height [option value]...");
    const auto kind = AddKinds::all().find(words[1]);
    const bool font = words[1] == "font" && words[0].ends_with(".fnt");
    if (!font && kind == AddKinds::all().end()) throw Failure(where, "there is no kind of picture called \"" + words[1] + "\"");
    Picture picture;
    picture.width = std::atoi(words[2].c_str());
    picture.height = std::atoi(words[3].c_str());
    if (picture.width < 1 || picture.height < 1 || picture.width > 8192 || picture.height > 8192)
        throw Failure(where, "\"" + words[2] + " " + words[3] + "\" is no size");

    for (const Variant& variant : variantsOf(words[0], where)) {
        picture.number = variant.number;
        for (size_t i = 4; i + 1 < words.size(); i += 2) picture.options[words[i]] = chosen(words[i + 1], variant, where);
        const std::string path = (variant.text.starts_with("globalres/") ? "" : "globalres/") + variant.text;
        const uint64_t ingredients = hashOf(path, hashOf(line));
        if (font) {
            addFont(plan, picture, path, ingredients, where);
            continue;
        }
        plan.add({path, ingredients, [=, paint = kind->second] { return checked(picture, where, [&] { return painted(picture, paint, path); }); }, where});
    }
}

void collectPictures(Plan& plan) {
    for (const Source& source : plan.filesNamed("pictures.txt"))
        for (const auto& [number, line] : linesOf(readFile(source.path))) {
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
    static const std::map<std::string, Color> colors = {
        {"ink", dye::ink},       {"smoke", dye::smoke}, {"wood", dye::wood},     {"paper", dye::paper},   {"straw", dye::straw},
        {"red", dye::lacquer},   {"wine", dye::wine},   {"jade", dye::jade},     {"pine", dye::pine},     {"sky", dye::sky},
        {"gold", dye::gold},     {"shine", dye::shine}, {"bronze", dye::bronze}, {"plum", dye::plum},     {"white", dye::white},
        {"black", Color{}},
    };
    const auto color = colors.find(name);
    if (color != colors.end()) return color->second;
    if (name.size() == 7 && name[0] == '#') return hex(uint32_t(std::stoul(name.substr(1), nullptr, 16)));
    std::string known;
    for (const auto& [word, value] : colors) known += ' ' + word;
    throw std::runtime_error("\"" + name + "\" is no colour; there are #rrggbb and" + known);
}

std::map<std::string, Painter>& AddKinds::all() {
    static std::map<std::string, Painter> kinds;
    return kinds;
}

std::string Picture::text(const std::string& option, const std::string& standard) const {
    read.insert(option);
    const auto found = options.find(option);
    return found == options.end() ? standard : found->second;
}

float Picture::value(const std::string& option, float standard) const {
    const std::string word = text(option);
    if (word.empty()) return standard;
    char* end = nullptr;
    const float number = std::strtof(word.c_str(), &end);
    if (*end) throw std::runtime_error("\"" + word + "\" is no number for " + option);
    return number;
}

bool Picture::has(const std::string& option) const { return !text(option).empty(); }

Color Picture::color(const std::string& option, const Color& standard) const {
    const std::string name = text(option);
    return name.empty() ? standard : colorNamed(name);
}

int Picture::choice(const std::string& option, const std::vector<std::string>& words, int standard) const {
    const std::string word = text(option);
    if (word.empty()) return standard;
    const auto found = std::find(words.begin(), words.end(), word);
    if (found != words.end()) return int(found - words.begin());
    std::string known;
    for (const std::string& each : words) known += ' ' + each;
    throw std::runtime_error(option + " \"" + word + "\" is unknown; there are" + known);
}

std::string Picture::unreadOption() const {
    for (const auto& [name, value] : options)
        if (!read.count(name)) return name;
    return {};
}
