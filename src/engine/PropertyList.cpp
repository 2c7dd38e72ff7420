/*
 * Turns an XML property list into a Json::Value in one forward pass. nextTag() moves to the next
 * tag and leaves its name, its self-closing mark and the text before it in members; readValue()
 * picks a reader by that name, and dictionaries and arrays call it again for what they hold. Each
 * nextTag() overwrites those members, so callers copy what they still need. A false from any step
 * travels up to parse(), which then gives a null value.
 */
#include "engine/PropertyList.h"

#include "engine/Encoding.h"
#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

namespace {

// Bounds the recursion, so that deeply nested text fails instead of using up the stack. The
// outermost value has depth 0.
const int kDeepest = 64;

// One pass over the text. Whatever does not fit ends the reading for good.
class Reader {
public:
    // Keeps a reference, so the text must outlive the reader.
    explicit Reader(const std::string& text) : text(text) {}

    bool read(Json::Value* value) {
        if (!nextTag()) return false;
        if (tag == "plist") {
            // An empty list is valid and gives null.
            if (closed) {
                *value = Json::Value();
                return true;
            }
            return nextTag() && readValue(value, 0) && nextTag() && tag == "/plist";
        }
        // The plist element around the value may be absent.
        return readValue(value, 0);
    }

private:
    // To the next tag, past comments and declarations; `content` is what stood before it.
    bool nextTag() {
        // Cleared once per call and not per round, so text on both sides of a comment or CDATA
        // section is joined.
        content.clear();
        for (;;) {
            const size_t open = text.find('<', at);
            if (open == std::string::npos) return false;
            if (!appendText(open)) return false;
            // Tested before the other marks because it also begins like a declaration. Its text is
            // copied raw, with no entities replaced.
            if (text.compare(open, 9, "<![CDATA[") == 0) {
                const size_t end = text.find("]]>", open);
                if (end == std::string::npos) return false;
                content.append(text, open + 9, end - open - 9);
                at = end + 3;
            } else if (text.compare(open, 4, "<!--") == 0) {
                // Starts behind the opening mark, whose own dashes must not count as the end.
                if (!skipTo("-->", open + 4)) return false;
            } else if (text.compare(open, 2, "<?") == 0 || text.compare(open, 2, "<!") == 0) {
                if (!skipTo(">", open)) return false;
            } else {
                return readTag(open);
            }
        }
    }

    bool readTag(size_t open) {
        const size_t close = text.find('>', open);
        if (close == std::string::npos) return false;
        closed = text[close - 1] == '/';
        // Starting two past the bracket keeps the slash of a closing tag in the name, as in
        // "/dict". Attributes are left out.
        const size_t nameEnd = text.find_first_of(" \t\r\n/>", open + 2);
        tag = text.substr(open + 1, nameEnd - open - 1);
        at = close + 1;
        return true;
    }

    bool skipTo(const char* mark, size_t from) {
        const size_t end = text.find(mark, from);
        if (end == std::string::npos) return false;
        at = end + std::strlen(mark);
        return true;
    }

    bool appendText(size_t end) {
        while (at < end) {
            // Without a further entity, find gives npos, and min turns that into `end`.
            const size_t mark = std::min(text.find('&', at), end);
            content.append(text, at, mark - at);
            at = mark;
            if (at < end && !appendEntity(end)) return false;
        }
        return true;
    }

    bool appendEntity(size_t end) {
        const size_t close = text.find(';', at);
        // Also true for npos: an ampersand without its semicolon before the next tag is an error.
        if (close >= end) return false;
        const std::string name = text.substr(at + 1, close - at - 1);
        at = close + 1;
        static const std::map<std::string, char> names = {
            {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}};
        if (const auto known = names.find(name); known != names.end()) {
            content += known->second;
            return true;
        }
        if (name.size() < 2 || name[0] != '#') return false;
        // Both #65 and #x41 give the letter A. Where no digits follow, strtoul gives 0, which is
        // refused below.
        const bool hex = name[1] == 'x';
        const unsigned long code = std::strtoul(name.c_str() + (hex ? 2 : 1), nullptr, hex ? 16 : 10);
        if (code == 0 || code > 0x10FFFF) return false;
        content += encodeUtf8(std::u32string(1, static_cast<char32_t>(code)));
        return true;
    }

    // The present tag has just been opened.
    bool readValue(Json::Value* value, int depth) {
        if (depth > kDeepest) return false;
        // A copy, because `tag` changes before the closing name is compared.
        const std::string kind = tag;
        if (kind == "dict") return readDictionary(value, depth);
        if (kind == "array") return readArray(value, depth);
        if (kind == "true" || kind == "false") {
            *value = kind == "true";
            return closed || (nextTag() && tag == "/" + kind);
        }
        // For a self-closing element `content` still holds what stood before the tag, which is not
        // its value.
        content.clear();
        if (!closed && (!nextTag() || tag != "/" + kind)) return false;
        return readPlain(kind, value);
    }

    bool readPlain(const std::string& kind, Json::Value* value) const {
        if (kind == "string" || kind == "date") {
            *value = content;
            return true;
        }
        if (kind == "data") {
            const std::string bytes = base64Decode(content);
            *value = bytes;
            // Empty bytes are right only for blank text; otherwise the decoding failed.
            return !bytes.empty() || content.find_first_not_of(" \t\r\n") == std::string::npos;
        }
        // Stays null for an element of unknown kind, which makes the check at the end fail.
        char* end = nullptr;
        // Base 10 is given outright, so 010 reads as ten and not as octal eight.
        const int base = content.find('x') == std::string::npos ? 10 : 16;
        if (kind == "integer")
            *value = static_cast<Json::Int64>(std::strtoll(content.c_str(), &end, base));
        else if (kind == "real")
            *value = std::strtod(content.c_str(), &end);
        // At least one digit must have been read, and only blanks may follow.
        return end && end != content.c_str() &&
               content.find_first_not_of(" \t\r\n", static_cast<size_t>(end - content.c_str())) == std::string::npos;
    }

    bool readDictionary(Json::Value* value, int depth) {
        *value = Json::Value(Json::objectValue);
        if (closed) return true;
        while (nextTag()) {
            if (tag == "/dict") return true;
            if (tag != "key" || closed || !nextTag() || tag != "/key") return false;
            const std::string key = content;
            // A repeated key finds its earlier member again, so the last value wins.
            if (!nextTag() || !readValue(&(*value)[key], depth + 1)) return false;
        }
        return false;
    }

    bool readArray(Json::Value* value, int depth) {
        *value = Json::Value(Json::arrayValue);
        if (closed) return true;
        while (nextTag()) {
            if (tag == "/array") return true;
            // Added as null first and then filled in place.
            if (!readValue(&value->append(Json::Value()), depth + 1)) return false;
        }
        return false;
    }

    const std::string& text;
    size_t at = 0;
    std::string tag, content;
    bool closed = false; // the tag stands for itself: <true/>
};

} // namespace

Json::Value PropertyList::parse(const std::string& xml, bool* valid) {
    Json::Value value;
    const bool whole = Reader(xml).read(&value);
    if (valid) *valid = whole;
    // Drops a half-read value. Null can also be a valid result, so only `valid` tells the two
    // apart.
    return whole ? value : Json::Value();
}

Json::Value PropertyList::readFile(const std::string& name) {
    std::string xml;
    if (!FileUtils::getInstance()->readFile(name, &xml)) return {};
    bool valid = false;
    Json::Value value = parse(xml, &valid);
    if (!valid) log("%s: damaged property list", name.c_str());
    return value;
}

} // namespace engine
