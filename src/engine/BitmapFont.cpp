/*
 * Reads the text form of a bitmap font into tables of letters, kerning pairs and page files. get()
 * is the way in: it reads a path once and keeps the outcome, good or bad, until purge(). A font is
 * handed out only after the check at the end of read(), on which getTexture() relies. Page
 * pictures are loaded when first asked for.
 */
#include "engine/BitmapFont.h"

#include "engine/Director.h"
#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

namespace {

// Bounds the table of pages, which grows to the highest id that a file names.
const size_t kMostPages = 64;

std::map<std::string, std::shared_ptr<BitmapFont>>& knownFonts() {
    static std::map<std::string, std::shared_ptr<BitmapFont>> fonts;
    return fonts;
}

// The entries of a line: `char id=48 x=1`; texts may stand in quotes.
std::map<std::string, std::string> entriesOf(const std::string& line) {
    std::map<std::string, std::string> entries;
    // In `char id=48 x=1` the search starts at the first space: `id` lies before the equals sign,
    // `48` runs to the next space, and the next round starts behind that. Without a closing quote
    // a text runs to the end of the line.
    for (size_t at = line.find(' '); at != std::string::npos;) {
        const size_t name = line.find_first_not_of(" \t\r", at);
        const size_t equals = line.find('=', at);
        if (name == std::string::npos || equals == std::string::npos) break;
        const bool quoted = equals + 1 < line.size() && line[equals + 1] == '"';
        const size_t first = equals + (quoted ? 2 : 1);
        const size_t end = std::min(line.find_first_of(quoted ? "\"" : " \t\r", first), line.size());
        entries[line.substr(name, equals - name)] = line.substr(first, end - first);
        at = end < line.size() ? end + 1 : std::string::npos;
    }
    return entries;
}

// The order counts: A before V puts 65 in the upper half and 86 in the lower, V before A the
// reverse.
uint64_t pairOf(char32_t first, char32_t second) { return static_cast<uint64_t>(first) << 32 | second; }

} // namespace

std::shared_ptr<BitmapFont> BitmapFont::get(const std::string& path) {
    if (const auto known = knownFonts().find(path); known != knownFonts().end()) return known->second;
    auto font = std::make_shared<BitmapFont>();
    if (!font->read(path)) {
        log("%s: missing or damaged bitmap font, taking the standard font", path.c_str());
        font = nullptr;
    }
    // Null is stored too, so a damaged font is read and logged once.
    return knownFonts()[path] = font;
}

// Whoever still holds a font keeps it; the next get() reads the file again.
void BitmapFont::purge() { knownFonts().clear(); }

bool BitmapFont::read(const std::string& path) {
    std::string text;
    if (!FileUtils::getInstance()->readFile(path, &text)) return false;
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (!readLine(line, folder)) return false;
    }
    // Checked after the last line, as letters may stand before their page. Page ids 0 and 2 alone
    // leave entry 1 empty, and a letter on page 1 then fails the whole font.
    const bool whole =
        lineHeight > 0 && !letters.empty() && std::all_of(letters.begin(), letters.end(), [&](const auto& entry) {
            return entry.second.page < files.size() && !files[entry.second.page].empty();
        });
    textures.resize(files.size());
    return whole;
}

bool BitmapFont::readLine(const std::string& line, const std::string& folder) {
    const std::string kind = line.substr(0, line.find(' '));
    auto entries = entriesOf(line);
    const auto number = [&](const char* name) {
        // A missing entry counts as 0. The upper bound is the last Unicode code point, which a
        // float still holds exactly.
        return static_cast<float>(std::clamp(std::atoi(entries[name].c_str()), -100000, 0x10FFFF));
    };
    if (kind == "common") lineHeight = number("lineHeight");
    if (kind == "page") {
        const auto id = static_cast<size_t>(std::max(number("id"), 0.0f));
        if (id >= kMostPages) return false;
        files.resize(std::max(files.size(), id + 1));
        files[id] = folder + entries["file"];
    }
    if (kind == "char") {
        letters[static_cast<char32_t>(std::max(number("id"), 0.0f))] = {
            Rect(number("x"), number("y"), number("width"), number("height")), number("xoffset"), number("yoffset"),
            number("xadvance"), static_cast<size_t>(std::max(number("page"), 0.0f))};
    }
    if (kind == "kerning") {
        const auto first = static_cast<char32_t>(number("first")), second = static_cast<char32_t>(number("second"));
        kernings[pairOf(first, second)] = number("amount");
    }
    return true;
}

const BitmapFont::Letter* BitmapFont::find(char32_t character) const {
    const auto letter = letters.find(character);
    return letter == letters.end() ? nullptr : &letter->second;
}

float BitmapFont::kerning(char32_t first, char32_t second) const {
    if (kernings.empty()) return 0;
    const auto amount = kernings.find(pairOf(first, second));
    return amount == kernings.end() ? 0 : amount->second;
}

Texture2D* BitmapFont::getTexture(size_t page) {
    // The page must come from a letter of this font, as the index is not checked here.
    if (!textures[page]) textures[page] = Director::getInstance()->getTextureCache()->addImage(files[page]);
    return textures[page];
}

} // namespace engine
