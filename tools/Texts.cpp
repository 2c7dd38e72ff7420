// The two text dictionaries, written by the features as lines "key = text".

#include "Plan.h"

namespace {

// The place of the first definition, as "path:line", is kept for the message about a second one
// that differs.
struct Text {
    std::string text;
    std::string where;
};

// Only backslash-n and a double backslash are escapes; before another character or at the end a
// backslash stays. The increment consumes the second character, so two backslashes and an n give
// one backslash and an n, not a line break.
std::string unescaped(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool escape = text[i] == '\\' && i + 1 < text.size() && (text[i + 1] == 'n' || text[i + 1] == '\\');
        plain += escape ? (text[++i] == 'n' ? '\n' : '\\') : text[i];
    }
    return plain;
}

// Works character by character into a new string, so the ampersand of an entity just written isn't
// escaped again.
std::string forXml(const std::string& text) {
    std::string safe;
    for (const char c : text) {
        if (c == '&')
            safe += "&amp;";
        else if (c == '<')
            safe += "&lt;";
        else if (c == '>')
            safe += "&gt;";
        else
            safe += c;
    }
    return safe;
}

// The first equals sign divides the line, so the text may contain more of them. Bad lines are
// recorded and skipped, which lets one run report them all.
void readTexts(Plan& plan, const Source& source, const std::string& content, std::map<std::string, Text>& texts) {
    for (const auto& [number, line] : linesOf(content)) {
        const std::string where = source.path.string() + ':' + std::to_string(number);
        const size_t equals = line.find('=');
        const std::string key = trimmed(line.substr(0, equals));
        if (equals == std::string::npos || key.empty()) {
            plan.fail(where + ": expected \"key = text\"");
            continue;
        }
        const std::string text = unescaped(trimmed(line.substr(equals + 1)));
        // The first definition stays. Repeating a key with the same text is allowed; another text
        // is a failure that names both places.
        const auto [at, fresh] = texts.try_emplace(key, Text{text, where});
        if (!fresh && at->second.text != text)
            plan.fail(where + ": " + key + " has another text at " + at->second.where);
    }
}

// The map is sorted by key, so the order of the source files doesn't alter the output or its hash.
std::string propertyList(const std::map<std::string, Text>& texts) {
    std::string xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n";
    for (const auto& [key, entry] : texts)
        xml += "<key>" + forXml(key) + "</key><string>" + forXml(entry.text) + "</string>\n";
    return xml + "</dict>\n</plist>\n";
}

void collectTexts(Plan& plan) {
    for (const std::string name : {"strings", "strings1"}) {
        std::map<std::string, Text> texts;
        for (const Source& source : plan.filesNamed(name + ".txt"))
            readTexts(plan, source, readFile(source.path), texts);
        // Built at once rather than when the plan runs: the texts are already read to find
        // clashes, and the hash covers the finished XML. With no sources the file still gets an
        // empty dictionary.
        const std::string xml = propertyList(texts);
        plan.add({"globalres/" + name + ".xml", hashOf(xml), [xml] { return xml; }, name + ".txt"});
    }
}

const AddCollector texts(collectTexts);

} // namespace
