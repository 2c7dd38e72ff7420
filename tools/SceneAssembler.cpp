/*
 * Turns an indented script into the bytes of a scene file. The text first becomes a tree, in which
 * deeper lines belong to the one above; then one Assembler walks the tree and appends records to a
 * single string, taking codes and parameters from the command table. What is known only later is
 * written as zeros and patched: a scene's offset when the scene begins, its jump targets when it
 * ends. Jumps name their target by a running serial number, so each step that writes a record has
 * to count it too.
 */
#include "SceneAssembler.h"

#include <algorithm>
#include <charconv>
#include <sstream>
#include <utility>

#include "Lists.h"
#include "Plan.h"
#include "SceneCommands.h"

namespace {

constexpr std::string_view kHeader = "vx scenes\n";
enum { kBlockEnd = 0, kBlockStart = 1, kNote = 2 };

// A line of a script with the lines that are indented below it.
struct Line {
    std::string where;
    std::vector<std::string> words;
    int indent = -1;
    std::vector<Line> below;

    const std::string& name() const { return words.front(); }
};

// For each line the walk starts at the top and follows the last child as long as that is indented
// less than the new line. Remarks and empty lines are counted but not kept, so that the numbers in
// messages match the script.
std::vector<Line> outlineOf(const std::string& script, const std::string& origin) {
    Line top;
    std::istringstream lines(script);
    int number = 0;
    for (std::string text; std::getline(lines, text);) {
        const std::string where = origin + ':' + std::to_string(++number), content = trimmed(text);
        if (content.empty() || content[0] == '#') continue;
        const int indent = int(text.find_first_not_of(' '));
        if (text[indent] == '\t') throw Failure(where, "lines are indented with blanks");
        // Found anew for each line, since push_back may move the lines that an older pointer
        // refers to.
        Line* above = &top;
        while (!above->below.empty() && above->below.back().indent < indent) above = &above->below.back();
        // Siblings share one indent. After lines at 0 and 4, a line at 2 belongs below the first
        // but differs from its child at 4, and fails.
        if (!above->below.empty() && above->below.back().indent != indent)
            throw Failure(where, "the line is indented like none above it");
        above->below.push_back({where, wordsOf(content, where), indent, {}});
    }
    return top.below;
}

const SceneCommand& commandOf(const Line& line) {
    for (const SceneCommand& command : sceneCommands())
        if (command.name == line.name()) return command;
    throw Failure(line.where, "no command is called \"" + line.name() + "\"; vxresources --commands lists them");
}

// The value of each parameter. Those without a name go first to the parameters that must
// be given, then to the others; a text takes all that are left, a line each.
std::vector<std::string> valuesOf(const SceneCommand& command, const Line& line) {
    const std::vector<Parameter>& parameters = command.parameters;
    std::vector<std::optional<std::string>> given(parameters.size());
    std::vector<std::string> unnamed;
    // A word is named only if a parameter of this very command stands before its "="; otherwise it
    // stays whole as an unnamed value. When a name is given twice, the last one wins.
    for (auto word = line.words.begin() + 1; word != line.words.end(); ++word) {
        const auto named = std::find_if(parameters.begin(), parameters.end(), [&](const Parameter& parameter) {
            return parameter.name != "_" && word->starts_with(parameter.name + '=');
        });
        if (named == parameters.end())
            unnamed.push_back(*word);
        else
            given[named - parameters.begin()] = word->substr(named->name.size() + 1);
    }

    auto next = unnamed.begin();
    // With "choice yes no" the required options take both words as "yes", line break, "no", and
    // nothing is left for speaker, which has to be named: speaker=3. With "say 3 hello" general
    // and text are filled, and "or" keeps its standard.
    for (const bool optional : {false, true})
        for (size_t i = 0; i < parameters.size() && next != unnamed.end(); ++i) {
            if (given[i] || parameters[i].name == "_" || parameters[i].standard.has_value() != optional) continue;
            given[i] = *next++;
            while (parameters[i].kind == "text" && next != unnamed.end()) *given[i] += '\n' + *next++;
        }
    if (next != unnamed.end()) throw Failure(line.where, '"' + *next + "\" is too much for: " + command.usage());

    std::vector<std::string> values;
    for (size_t i = 0; i < parameters.size(); ++i) {
        if (!given[i] && !parameters[i].standard)
            throw Failure(line.where, '"' + parameters[i].name + "\" is missing from: " + command.usage());
        // One value for each parameter, in the order of the table; putParameters() pairs them with
        // the kinds by index.
        values.push_back(given[i] ? *given[i] : *parameters[i].standard);
    }
    return values;
}

// The whole word must be a decimal number that fits an int: "-5" passes, while an empty word,
// "+5", "12a" and "3000000000" fail.
int numberOf(const std::string& word, const std::string& where) {
    int number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size())
        throw Failure(where, '"' + word + "\" is neither a number nor a word that fits here");
    return number;
}

// Scripts name generals and items as the tables do, from 1; the file counts them from 0.
int shortOf(const std::string& kind, const std::string& word, const std::string& where) {
    // Words are taken as they stand, before the step from 1 to 0, so "none" stays -1.
    if (const std::optional<int> value = valueOfWord(kind, word)) return *value;
    // "$0" becomes -2 and "$5" becomes -7, which keeps -1 free for "none".
    if (kind == "general" && word.starts_with('$')) return -2 - numberOf(word.substr(1), where);
    const int number = numberOf(word, where);
    if (kind != "general" && kind != "item") return number;
    if (number < 1) throw Failure(where, "generals and items are numbered from 1");
    return number - 1;
}

// Serves for one script only, because serial runs on through the scenes and is not set back.
class Assembler {
public:
    std::string assemble(const std::vector<Line>& scenes) {
        file = kHeader;
        file.append(4 * scenes.size(), '\0');
        // The header takes 10 bytes. With two scenes the table fills bytes 10 to 17, so the first
        // offset is 18.
        for (size_t i = 0; i < scenes.size(); ++i) {
            if (scenes[i].name() != "scene") throw Failure(scenes[i].where, "commands stand indented below \"scene\"");
            patch(kHeader.size() + 4 * i, int(file.size()));
            writeScene(scenes[i].below);
        }
        return file;
    }

private:
    // A jump that still holds zeros: where its four bytes lie in the file, the label it wants, and
    // the line to name if the scene lacks that label.
    struct Jump {
        size_t place;
        std::string label;
        std::string where;
    };

    // The low byte goes first. A negative number comes out in two's complement: -2 in two bytes is
    // FE FF.
    void put(int value, int bytes) {
        for (int i = 0; i < bytes; ++i) file += char(unsigned(value) >> 8 * i);
    }
    // Overwrites four bytes that must be in the file already.
    void patch(size_t place, int value) {
        for (int i = 0; i < 4; ++i) file[place + i] = char(unsigned(value) >> 8 * i);
    }
    // The game passes over tags, trailers and the start of a section.
    void putFiller() { put(0, 2); }
    // Block ends take a number here as well. A code written with put() alone would shift the
    // targets of later labels.
    void putCode(int code) {
        ++serial;
        put(code, 2);
    }
    void putBareShort(int value, const std::string& where) {
        if (value != short(value)) throw Failure(where, std::to_string(value) + " does not fit into 16 bits");
        put(value, 2);
    }
    void putShort(int value, const std::string& where) {
        putFiller();
        putBareShort(value, where);
    }
    void putLong(int value) {
        putFiller();
        put(value, 4);
    }

    // A backslash followed by n becomes a line break, and a zero byte ends the text.
    void putText(std::string text) {
        for (size_t at; (at = text.find("\\n")) != std::string::npos;) text.replace(at, 2, "\n");
        putFiller();
        file += text + '\0';
    }

    // "4,9" becomes a filler, the count 2, then 4 and 9 without fillers between them. An empty
    // text gives the count 0, and "4,,9" fails at the empty piece.
    void putList(const std::string& written, const std::string& where) {
        std::vector<int> numbers;
        std::istringstream pieces(written);
        for (std::string piece; std::getline(pieces, piece, ',');) numbers.push_back(numberOf(piece, where));
        putShort(int(numbers.size()), where);
        for (const int number : numbers) putBareShort(number, where);
    }

    // "$3" is written as the short 4 and the long 3, a plain "7" as 0 and 7.
    void putOperand(const std::string& written, const std::string& where) {
        enum { kNumber = 0, kVariable = 4 };
        const bool isVariable = written.starts_with('$');
        putShort(isVariable ? kVariable : kNumber, where);
        putLong(numberOf(written.substr(isVariable), where));
    }

    void putParameter(const std::string& kind, const std::string& value, const std::string& where) {
        if (kind == "text") return putText(value);
        if (kind == "list") return putList(value, where);
        if (kind == "operand") return putOperand(value, where);
        if (kind == "long") return putLong(numberOf(value, where));
        if (kind != "label") return putShort(shortOf(kind, value, where), where);
        // The label may stand further down, so zeros keep its place until writeScene() knows every
        // label of the scene.
        putLong(0);
        jumps.push_back({file.size() - 4, value, where});
    }

    void putParameters(const SceneCommand& command, const Line& line) {
        const std::vector<std::string> values = valuesOf(command, line);
        for (size_t i = 0; i < values.size(); ++i) putParameter(command.parameters[i].kind, values[i], line.where);
    }

    // The file holds exactly command.units units whatever the script lists, so the rest is filled
    // up with empty ones.
    void putUnits(const SceneCommand& command, const Line& line) {
        if (line.words.size() > 1 || int(line.below.size()) > command.units)
            throw Failure(line.where, "at most " + std::to_string(command.units) + " of: " + command.usage());
        for (const Line& unit : line.below) {
            if (unit.name() != "unit" || !unit.below.empty()) throw Failure(unit.where, "expected: " + command.usage());
            putParameters(command, unit);
        }
        // The three words go to the parameters without a standard: general, x and y.
        const Line nobody{line.where, {"unit", "none", "0", "0"}, 0, {}};
        for (int i = int(line.below.size()); i < command.units; ++i) putParameters(command, nobody);
    }

    // A command with lines below it opens a block, of which it is the first.
    void writeLine(const Line& line) {
        // Handled before the table is searched, since a label is no command and writes no bytes.
        if (line.name() == "label") return noteLabel(line);
        const SceneCommand& command = commandOf(line);
        if (command.code == kBlockStart) return writeBlock(line.below);
        // Lines below a command with units are its units, so they open no block. For others,
        // "if_clicked 3" with a "talk" below it gives the codes 1, 45, 20 and 0.
        if (command.units || line.below.empty()) return writeCommand(command, line);
        openBlock();
        writeCommand(command, line);
        for (const Line& inner : line.below) writeLine(inner);
        closeBlock();
    }

    void writeBlock(const std::vector<Line>& lines) {
        openBlock();
        for (const Line& line : lines) writeLine(line);
        closeBlock();
    }

    // The filler that belongs to a block's start comes only after its first command, so the flag
    // stays set until a command or the block's end clears it.
    void openBlock() {
        putCode(kBlockStart);
        atBlockStart = true;
    }

    void closeBlock() {
        putCode(kBlockEnd);
        // An empty block has no first command to bring the filler, so its end does.
        if (std::exchange(atBlockStart, false)) putFiller();
    }

    void writeCommand(const SceneCommand& command, const Line& line) {
        putCode(command.code);
        if (command.units)
            putUnits(command, line);
        else
            putParameters(command, line);
        // A note within a block is closed by a block end of its own, which closes nothing.
        const bool isFirst = std::exchange(atBlockStart, false);
        // This end takes a serial number too, so a note that is not first counts twice.
        if (!isFirst && command.code == kNote) putCode(kBlockEnd);
        if (isFirst || command.code == kNote) putFiller();
    }

    void noteLabel(const Line& line) {
        if (line.words.size() != 2 || !line.below.empty()) throw Failure(line.where, "expected: label name");
        // The label stands for the next record. In the first section of a script, scene and
        // section are 0 and 1, so a label at the top gets 2; if a block follows, that is the
        // block's start.
        if (!labels.emplace(line.words[1], serial + 1).second)
            throw Failure(line.where, "the scene has this label already");
    }

    // A section has no start code, but it has a number and closes with a block end.
    void writeSection(const std::vector<Line>& lines) {
        ++serial;
        putFiller();
        for (const Line& line : lines) writeLine(line);
        closeBlock();
    }

    void writeScene(const std::vector<Line>& lines) {
        const auto isSection = [](const Line& line) { return line.name() == "section"; };
        ++serial;
        labels.clear();
        // Without sections the lines, even none at all, form a single one, and the count before it
        // is 1.
        if (lines.empty() || !isSection(lines.front())) {
            put(1, 2);
            writeSection(lines);
        } else {
            put(int(lines.size()), 2);
            for (const Line& line : lines) {
                if (!isSection(line)) throw Failure(line.where, "a scene with sections has nothing beside them");
                writeSection(line.below);
            }
        }
        // Taking the list out leaves it empty for the next scene. Labels are cleared as well, so a
        // jump cannot leave its scene, and two scenes may use the same label.
        for (const Jump& jump : std::exchange(jumps, {})) {
            if (!labels.count(jump.label)) throw Failure(jump.where, "the scene has no label \"" + jump.label + '"');
            patch(jump.place, labels[jump.label]);
        }
    }

    std::string file;
    int serial = -1; // of the last record; scenes and sections count too
    bool atBlockStart = false;
    std::map<std::string, int> labels;
    std::vector<Jump> jumps;
};

} // namespace

std::string assembleScenes(const std::string& script, const std::string& origin) {
    const std::vector<Line> scenes = outlineOf(script, origin);
    if (scenes.empty()) throw Failure(origin, "the script has no scene");
    return Assembler().assemble(scenes);
}
