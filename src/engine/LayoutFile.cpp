/*
 * Reads a layout from indented text: a size, then a tree of items with settings, then perhaps a
 * timeline with tracks and parts. The parser goes line by line and gives up at the first wrong
 * one, naming its number. Loaded layouts are kept by full path and shared as constants.
 */
#include "engine/LayoutFile.h"

#include <charconv>
#include <set>

#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {
namespace {

struct Word {
    std::string text;
    // Lets a quoted text that spells a key's name still count as a value; number_() refuses quoted
    // words.
    bool quoted;
};

// The whole text must be a finite number: 12px, inf and an empty text all fail.
bool toNumber(const std::string& text, float* number) {
    const char* end = text.data() + text.size();
    const auto [at, error] = std::from_chars(text.data(), end, *number);
    return error == std::errc() && at == end && std::isfinite(*number);
}

// Exactly # and six hexadecimal digits: #ff8000 becomes 255, 128, 0, each cast keeping the lowest
// eight bits.
bool toColor(const std::string& text, Color3B* color) {
    unsigned value = 0;
    const char* end = text.data() + text.size();
    if (text.size() != 7 || text[0] != '#') return false;
    const auto [at, error] = std::from_chars(text.data() + 1, end, value, 16);
    if (error != std::errc() || at != end) return false;
    *color = Color3B(static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8), static_cast<uint8_t>(value));
    return true;
}

// Words, and texts in quotes. False when a quote is left open.
bool split(const std::string& line, std::vector<Word>* words) {
    size_t i = 0;
    while (true) {
        while (i < line.size() && line[i] == ' ') ++i;
        if (i >= line.size()) return true;
        Word word{"", line[i] == '"'};
        // A quote counts only at the start of a word; further in, it is an ordinary character.
        if (!word.quoted) {
            while (i < line.size() && line[i] != ' ') word.text += line[i++];
            words->push_back(word);
            continue;
        }
        // A backslash before n gives a line break, before anything else that character itself, so
        // a quote can stand inside a text.
        for (++i; i < line.size() && line[i] != '"'; ++i) {
            if (line[i] != '\\' || i + 1 >= line.size())
                word.text += line[i];
            else
                word.text += line[++i] == 'n' ? '\n' : line[i];
        }
        // Here i is at the closing quote, which the increment steps over, or at the end because
        // there was none.
        if (i++ >= line.size()) return false;
        words->push_back(word);
    }
}

class Parser {
public:
    // Good for one run, as the stream and the state are used up by it.
    explicit Parser(const std::string& text) : input(text) {}

    std::shared_ptr<const LayoutFile> run(std::string* fault) {
        std::string line;
        while (std::getline(input, line)) {
            ++number;
            // Lines may end in the Windows manner; the return would otherwise stick to the last
            // word.
            if (!line.empty() && line.back() == '\r') line.pop_back();
            std::string wrong = readLine(line);
            if (!wrong.empty()) {
                *fault = "line " + std::to_string(number) + ": " + wrong;
                return nullptr;
            }
        }
        if (!sized) {
            *fault = "line 1: the size is missing";
            return nullptr;
        }
        return file;
    }

private:
    std::string readLine(const std::string& line) {
        const size_t indent = line.find_first_not_of(' ');
        // Decided before splitting, so a comment may hold an open quote and be indented at will.
        if (indent == std::string::npos || line[indent] == '#') return "";
        words.clear();
        place = 0;
        if (!split(line.substr(indent), &words)) return "a quote is left open";
        if (indent % 2 != 0) return "levels are two spaces wide";
        const size_t level = indent / 2;
        const std::string first = next();
        if (!sized) return first == "size" ? readSize() : "a layout begins with its size";
        if (level == 0 && first == "timeline") return readTimeline();
        // Once the timeline has begun, no more items are accepted.
        if (inTimeline) return level == 1 ? readTrack(first) : "a track stands one level in";
        return readItem(first, level);
    }

    std::string next() { return place < words.size() ? words[place++].text : ""; }
    // Moves on only when it succeeds, so a refused word can still be read as something else.
    bool number_(float* value) {
        if (place >= words.size() || words[place].quoted || !toNumber(words[place].text, value)) return false;
        ++place;
        return true;
    }

    std::string readSize() {
        sized = number_(&file->size.width) && number_(&file->size.height) && place == words.size();
        return sized ? "" : "a size is two numbers";
    }

    std::string readItem(const std::string& kind, size_t level) {
        LayoutFile::Item item;
        item.kind = layoutKind(kind);
        if (item.kind < 0) return "there is no " + kind;
        // The level may be at most one deeper than the last item: after level 0 come 0 or 1, not
        // 2.
        if (level > open.size()) return "a level is left out";
        item.name = next();
        if (item.name.empty()) return "a name is missing";
        while (place < words.size()) {
            const std::string wrong = readSetting(&item);
            if (!wrong.empty()) return wrong;
        }
        // Stable, so a key given twice keeps the order of the file.
        std::stable_sort(item.settings.begin(), item.settings.end(),
                         [](const auto& a, const auto& b) { return a.key < b.key; });
        // Cut back before the new item is added: adding may move the siblings in memory, and a
        // pointer to one of them would dangle. What remains are the ancestors, whose own lists
        // stay untouched. After an item at level 3, one at level 1 leaves just its parent.
        open.resize(level);
        auto& siblings = level == 0 ? file->items : open.back()->children;
        siblings.push_back(std::move(item));
        open.push_back(&siblings.back());
        return "";
    }

    std::string readSetting(LayoutFile::Item* item) {
        const std::string name = next();
        const LayoutKey* key = layoutKey(item->kind, name);
        if (!key) return std::string(layoutKindName(item->kind)) + " has no " + name;
        LayoutFile::Setting setting{key, {}, {}, {}};
        const auto isKey = [&](const Word& word) { return !word.quoted && layoutKey(item->kind, word.text); };
        size_t count = 0;
        for (; count < key->most && place < words.size(); ++count) {
            const Word& word = words[place];
            // Up to the fewest values a word is a value even if it spells a key; beyond that a
            // key's name ends the list. With fewest 1 and most 4, two numbers and then a key's
            // name give two values, and readItem() goes on at that name. A word of the wrong sort
            // ends the list too.
            if (count >= key->fewest && isKey(word)) break;
            float value = 0;
            if (key->sort == 'n') {
                if (!toNumber(word.text, &value)) break;
                setting.numbers.push_back(value);
            } else if (key->sort == 'c') {
                if (!toColor(word.text, &setting.color)) break;
            } else if (key->sort == 'f') {
                if (word.text != "yes" && word.text != "no") break;
                setting.numbers.push_back(word.text == "yes" ? 1 : 0);
            } else {
                setting.words.push_back(word.text);
            }
            ++place;
        }
        if (count < key->fewest) return name + " lacks a value";
        // A flag named without a value means yes.
        if (key->sort == 'f' && count == 0) setting.numbers.push_back(1);
        item->settings.push_back(std::move(setting));
        return "";
    }

    std::string readTimeline() {
        float frames = 0;
        if (inTimeline || !number_(&frames) || frames < 0) return "a timeline is told by its frames";
        file->frames = static_cast<int>(frames);
        file->loop = next() == "loop";
        inTimeline = true;
        return place == words.size() ? "" : "what follows the timeline's frames is unknown";
    }

    std::string readTrack(const std::string& node) {
        if (node == "part") return readPart();
        LayoutFile::Track track;
        track.node = node;
        const std::string property = next();
        track.property = layoutProperty(property);
        if (track.property < 0) return "a timeline cannot change " + property;
        while (place < words.size()) {
            float frame = 0;
            // The property decides how many numbers follow each frame. With two, 0 1 1 30 2 2
            // makes keys at frames 0 and 30.
            std::vector<float> values(layoutPropertyValues(track.property));
            bool whole = number_(&frame);
            for (float& value : values) whole = whole && number_(&value);
            if (!whole) return "a key is a frame and " + std::to_string(values.size()) + " numbers";
            // Strictly upwards: the same frame twice is refused as well.
            if (!track.keys.empty() && frame <= track.keys.back().first) return "frames go upwards";
            track.keys.emplace_back(frame, std::move(values));
        }
        if (track.keys.empty()) return "a track without keys";
        file->tracks.push_back(std::move(track));
        return "";
    }

    std::string readPart() {
        const std::string name = next();
        float first = 0, last = 0;
        // Both ends must lie within the timeline, whose frames are known by now; a part of a
        // single frame is allowed. The conditions read the words from left to right, so their
        // order matters.
        if (name.empty() || !number_(&first) || !number_(&last) || first < 0 || last < first ||
            last > static_cast<float>(file->frames))
            return "a part has a name, a first and a last frame";
        file->parts.push_back({name, static_cast<int>(first), static_cast<int>(last)});
        return "";
    }

    std::istringstream input;
    std::shared_ptr<LayoutFile> file = std::make_shared<LayoutFile>();
    std::vector<Word> words;
    size_t place = 0;
    int number = 0;
    bool sized = false, inTimeline = false;
    std::vector<LayoutFile::Item*> open; // the last item of each level
};

std::map<std::string, std::shared_ptr<const LayoutFile>> files; // null: damaged
std::set<std::string> missing;                                  // told already

} // namespace

std::shared_ptr<const LayoutFile> LayoutFile::parse(const std::string& text, std::string* fault) {
    return Parser(text).run(fault);
}

std::shared_ptr<const LayoutFile> LayoutFile::load(const std::string& name) {
    const std::string path = FileUtils::getInstance()->fullPathForFilename(name);
    if (const auto found = files.find(path); found != files.end()) return found->second;
    std::string text;
    if (path.empty() || !FileUtils::getInstance()->readFile(path, &text)) {
        // Told once for each name, but looked for at every call, so a file that turns up later is
        // found.
        if (missing.insert(name).second) log("The layout %s is missing", name.c_str());
        return nullptr;
    }
    std::string fault;
    const auto file = parse(text, &fault);
    if (!file) log("The layout %s is damaged, %s", name.c_str(), fault.c_str());
    // A damaged file is stored as null, so it is read and reported only once.
    files[path] = file;
    return file;
}

void LayoutFile::purge() {
    // Layouts still held elsewhere live on through their shared pointers; the next load reads the
    // file again and may report its faults anew.
    files.clear();
    missing.clear();
}

} // namespace engine
