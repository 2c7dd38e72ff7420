/*
 * Compares the names written in the C++ sources with what a plan will deliver, and reports
 * layouts, nodes and pictures that nothing provides. checkAgainstCode drives it: the sources are
 * gathered into classes, the layouts are read into a Checker, then the layouts' own pictures and
 * after them the classes are checked. Sources are searched as text and not compiled, so a name is
 * seen only where it stands as a literal. Messages go to the error stream and are counted, and the
 * count decides the result.
 */
#include "Check.h"

#include <algorithm>
#include <iostream>
#include <regex>
#include <set>
#include <sstream>

namespace {

struct Layout {
    std::set<std::string> nodes, pictures;
    std::string file;
};

// A name with the place it was read from, as path and line, ready to stand at the head of a
// message.
struct Name {
    std::string text;
    std::string where;
};

// What one class looks for, gathered from all of its source files.
struct Class {
    std::vector<Name> layouts, nodes, pictures;
    std::set<std::string> made;     // names that its own code gives to nodes
    std::set<std::string> includes; // classes whose nodes it may meet
};

// Goes by the ending alone and minds upper and lower case. Bitmap fonts count as pictures because
// they must be delivered in the same way.
bool isPicture(const std::string& name) {
    return name.ends_with(".png") || name.ends_with(".jpg") || name.ends_with(".fnt");
}

// Reads a line as kind, name and further words. From "sprite logo art/x.png" it takes the node
// logo and the picture art/x.png; words without a picture's ending are passed over.
Layout readLayout(const Source& source) {
    Layout layout;
    layout.file = source.path.string();
    for (const auto& [number, line] : linesOf(readFile(source.path))) {
        std::istringstream words(line);
        std::string kind, name, word;
        words >> kind >> name;
        // What follows the timeline names no new nodes, so reading ends here.
        if (kind == "timeline") break;
        // The second word of this line is no node's name.
        if (kind == "size") continue;
        layout.nodes.insert(name);
        while (words >> word)
            if (isPicture(word)) layout.pictures.insert(word);
    }
    return layout;
}

std::vector<std::string> textsIn(const std::string& code) {
    // An escaped character is taken as a pair, so \" doesn't end the text. The result is as
    // written in the source, with its escapes.
    static const std::regex literal(R"re("((?:[^"\\]|\\.)*)")re");
    std::vector<std::string> texts;
    for (std::sregex_iterator found(code.begin(), code.end(), literal), end; found != end; ++found)
        texts.push_back((*found)[1]);
    return texts;
}

void readSource(Class& into, const fs::path& path) {
    // Remarks are blanked and not cut out, so positions still lead to the right line.
    const std::string code = withoutRemarks(readFile(path));
    const auto where = [&](size_t at) {
        return path.string() + ':' + std::to_string(1 + std::count(code.begin(), code.begin() + long(at), '\n'));
    };

    // Takes the header's name without folder and ending, which is also how classes are keyed:
    // "ui/kit/TitleShowSprite.h" gives TitleShowSprite.
    static const std::regex include(R"re(#include "(?:[^"]*/)?([A-Za-z0-9_]+)\.h")re");
    for (std::sregex_iterator found(code.begin(), code.end(), include), end; found != end; ++found)
        into.includes.insert((*found)[1]);

    // Unlike in textsIn, a literal may not run over a line's end, so an odd quotation mark can
    // spoil no more than its own line.
    static const std::regex literal(R"re("((?:[^"\\\n]|\\.)*)")re");
    for (std::sregex_iterator found(code.begin(), code.end(), literal), end; found != end; ++found) {
        const std::string text = (*found)[1];
        const size_t at = size_t(found->position());
        // A pattern is filled in at run time; which files it means can't be told here.
        if (text.find('%') != std::string::npos) continue;
        if (text.size() > 4 && text.ends_with(".csb")) into.layouts.push_back({text, where(at)});
        // Without a folder it may be a bare ending or a part to be joined, so it isn't looked up.
        if (isPicture(text) && text.find('/') != std::string::npos) into.pictures.push_back({text, where(at)});
    }

    static const std::regex call(
        R"re(\b(assignUINode|findChildNode|getChildByName|seekWidgetByName|getNodeByName|setName|addChild)\s*(<[^;(]*>)?\s*\()re");
    for (std::sregex_iterator found(code.begin(), code.end(), call), end; found != end; ++found) {
        const std::string name = (*found)[1];
        const size_t at = size_t(found->position());
        // These two give a node its name; the other calls look for one.
        const bool makes = name == "setName" || name == "addChild";
        // The match ends with the opening bracket, hence the - 1. All literals among the arguments
        // count, also those inside nested calls.
        for (const std::string& text : textsIn(argumentsAt(code, at + size_t(found->length()) - 1))) {
            if (text.empty()) continue;
            if (makes)
                into.made.insert(text);
            else
                into.nodes.push_back({text, where(at)});
        }
    }
}

// Name patterns such as "item_%d" stand for any name of that form.
bool meets(const std::string& wanted, const std::set<std::string>& names) {
    if (names.count(wanted)) return true;
    const auto patternOf = [](const std::string& text) {
        // Special characters must be escaped first, or the escaping would spoil the expressions
        // put in afterwards. The percent sign is not among them, so the forms are still found:
        // "item_%d" becomes item_-?[0-9]+, which fits item_12 but not item_a.
        static const std::regex special(R"re([.^$|()\[\]{}*+?\\])re"), number("%0?[0-9]*l*[dui]"), word("%s");
        std::string pattern = std::regex_replace(text, special, "\\$&");
        return std::regex(std::regex_replace(std::regex_replace(pattern, number, "-?[0-9]+"), word, ".*"));
    };
    // A wanted pattern is held against the names as they are written, so "item_%d" does not meet
    // "item_%02d"; equal patterns were met above.
    if (wanted.find('%') != std::string::npos) {
        const std::regex pattern = patternOf(wanted);
        return std::any_of(names.begin(), names.end(),
                           [&](const std::string& name) { return std::regex_match(name, pattern); });
    }
    // The other way round: a plain "item_3" is met by a node that was named with "item_%d".
    return std::any_of(names.begin(), names.end(), [&](const std::string& name) {
        return name.find('%') != std::string::npos && std::regex_match(wanted, patternOf(name));
    });
}

// A class is a header with all sources whose names begin like it.
std::map<std::string, Class> readClasses(const fs::path& code) {
    std::vector<fs::path> files;
    std::set<std::string> headers;
    for (const auto& entry : fs::recursive_directory_iterator(code)) {
        const std::string extension = entry.path().extension();
        if (extension != ".cpp" && extension != ".h") continue;
        files.push_back(entry.path());
        // Kept with the folder, so a source is joined only to a header that lies beside it.
        if (extension == ".h") headers.insert(entry.path().parent_path() / entry.path().stem());
    }
    // The order of a directory walk is not defined; sorting keeps the messages in the same order
    // from run to run.
    std::sort(files.begin(), files.end());
    std::map<std::string, Class> classes;
    for (const fs::path& file : files) {
        // Shortened from the end until a header fits, so the longest one wins: with Box.h beside
        // it, BoxTouch.cpp belongs to Box.
        std::string name = file.parent_path() / file.stem();
        const std::string whole = name;
        while (!name.empty() && !headers.count(name)) name.pop_back();
        // Nothing but the folder is left, so no header fits and the source is a class by itself.
        // The 1 is for the slash.
        if (name.size() <= file.parent_path().string().size() + 1) name = whole;
        // Keyed by the bare name, as the includes are. Classes of the same name in different
        // folders are therefore taken together.
        readSource(classes[fs::path(name).filename()], file);
    }
    return classes;
}

// Holds a reference to the plan, which must outlive it.
class Checker {
public:
    Checker(const Plan& plan) : plan(plan) {
        for (const Source& source : plan.filesIn("layouts", ".csb")) {
            // Filed under its full name and below under the bare one. try_emplace doesn't replace,
            // so of two layouts with the same bare name the first keeps it.
            layouts[source.name] = readLayout(source);
            // Some folders of layouts are search paths of their own.
            layouts.try_emplace(fs::path(source.name).filename(), layouts[source.name]);
        }
    }

    void checkLayouts() {
        // A layout can stand under two keys; its file tells whether it was checked already.
        std::set<std::string> seen;
        for (const auto& [name, layout] : layouts)
            if (seen.insert(layout.file).second)
                for (const std::string& picture : layout.pictures) checkPicture(picture, layout.file);
    }

    // A node counts as present if the class names it itself, if one of its layouts has it, or if a
    // directly included class makes or loads it. Includes of includes are not followed.
    void checkClass(const std::string& name, const Class& looks, const std::map<std::string, Class>& classes) {
        for (const Name& picture : looks.pictures) checkPicture(picture.text, picture.where);
        std::set<std::string> names = looks.made;
        bool loaded = false;
        for (const Name& layout : looks.layouts) {
            const auto found = layouts.find(layout.text);
            if (found == layouts.end()) {
                miss(layout.where + ": there is no layout " + layout.text);
                continue;
            }
            names.insert(found->second.nodes.begin(), found->second.nodes.end());
            loaded = true;
        }
        // Without a known layout there is nothing to hold the names against, and each lookup would
        // be reported.
        if (!loaded) return;
        for (const std::string& other : looks.includes) {
            const auto found = classes.find(other);
            // Headers from outside the code folder have no entry.
            if (found == classes.end()) continue;
            names.insert(found->second.made.begin(), found->second.made.end());
            for (const Name& layout : found->second.layouts)
                if (layouts.count(layout.text))
                    names.insert(layouts[layout.text].nodes.begin(), layouts[layout.text].nodes.end());
        }
        // One message for a name in each class, at the first place that looks for it.
        std::set<std::string> told;
        for (const Name& node : looks.nodes)
            if (!meets(node.text, names) && told.insert(node.text).second)
                miss(node.where + ": no layout of " + name + " has a node \"" + node.text + '"');
    }

    int missing = 0;

private:
    // The one place that counts, so the total agrees with the messages printed.
    void miss(const std::string& message) {
        std::cerr << message << '\n';
        ++missing;
    }

    void checkPicture(const std::string& name, const std::string& where) {
        // "a/b.png" is present as globalres/a/b.png, as game/a/b.png or under its own name.
        for (const char* const root : {"globalres/", "game/", ""})
            if (plan.products.count(root + name)) return;
        // Remembered for the whole run: a picture missing in several places is told once, where it
        // was first met.
        if (toldPictures.insert(name).second) miss(where + ": nothing paints " + name);
    }

    const Plan& plan;
    std::map<std::string, Layout> layouts;
    std::set<std::string> toldPictures;
};

} // namespace

std::string withoutRemarks(const std::string& text) {
    std::string code = text;
    enum { Code, Quote, Line, Block } state = Code;
    for (size_t i = 0; i < code.size(); ++i) {
        // Reads the untouched text while the copy is being blanked. After the last character a
        // zero stands in, so nothing is read beyond the end.
        const char c = text[i], next = i + 1 < text.size() ? text[i + 1] : '\0';
        if (state == Code && c == '"')
            state = Quote;
        else if (state == Code && c == '\'')
            i += next == '\\' ? 3 : 2;
        else if (state == Code && c == '/' && (next == '/' || next == '*'))
            state = next == '/' ? Line : Block;
        else if (state == Quote && c == '\\')
            ++i;
        else if (state == Quote && c == '"')
            state = Code;
        else if (state == Line && c == '\n')
            state = Code;
        else if (state == Block && c == '*' && next == '/') {
            // Both characters are blanked here because the state is Code again before the line
            // below could do it. Skipping the slash keeps it from beginning another remark.
            code[i] = code[i + 1] = ' ';
            ++i;
            state = Code;
        }
        // Line breaks stay, for the line numbers in the messages are counted from them.
        if ((state == Line || state == Block) && c != '\n') code[i] = ' ';
    }
    return code;
}

// Expects the position of the opening bracket and gives what lies between it and its partner.
// Brackets inside texts don't count: f(a, g(")")) gives a, g(")"). If the bracket is never closed,
// the result is empty.
std::string argumentsAt(const std::string& code, size_t open) {
    int depth = 0;
    bool quoted = false;
    for (size_t i = open; i < code.size(); ++i) {
        if (quoted && code[i] == '\\')
            ++i;
        else if (code[i] == '"')
            quoted = !quoted;
        else if (!quoted && code[i] == '(')
            ++depth;
        else if (!quoted && code[i] == ')' && --depth == 0)
            return code.substr(open + 1, i - open - 1);
    }
    return {};
}

bool checkAgainstCode(const Plan& plan, const fs::path& code) {
    const std::map<std::string, Class> classes = readClasses(code);
    Checker checker(plan);
    // Goes before the classes, so a picture missing in both is reported with its layout.
    checker.checkLayouts();
    for (const auto& [name, looks] : classes) checker.checkClass(name, looks, classes);
    if (checker.missing) std::cerr << checker.missing << " missing\n";
    return checker.missing == 0;
}
