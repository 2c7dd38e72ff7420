/*
 * Fills printf-like patterns from typed arguments without handing the pattern itself to printf.
 * PatternReader splits it into plain text and placeholders; fill checks each placeholder against
 * the kind of its argument and prints it with a small format built here. A '%' that begins no
 * placeholder stays as text, but one placeholder that can't be filled makes formatText return the
 * whole pattern unchanged.
 */
#include "core/Fmt.h"

#include "core/DString.h"

namespace {

// "%[position$][flags][width][.precision][length]conversion"
struct Placeholder {
    int position = 0; // counted from 1; 0: the next argument
    std::string flags;
    int width = 0;
    // -1 when none is given; printf also takes a negative precision as absent.
    int precision = -1;
    char conversion = '\0';
};

constexpr const char* kIntegers = "diuxXoc";
constexpr const char* kReals = "fFeEgGaA";
// Known to printf, but nothing that a text may ask for.
constexpr const char* kRefused = "npmCS*";

// strchr finds the closing NUL of the list too, so '\0' is ruled out first.
bool isOneOf(char c, const char* list) { return c != '\0' && std::strchr(list, c); }

bool isConversion(char c) {
    return c == 's' || c == '%' || isOneOf(c, kIntegers) || isOneOf(c, kReals) || isOneOf(c, kRefused);
}

// Wider fields than this are no layout but a damaged text.
constexpr int kMaxWidth = 255;

class PatternReader {
public:
    // Only a view is kept, so the pattern must outlive the reader.
    explicit PatternReader(std::string_view pattern) : rest(pattern) {}

    // The text up to the next '%', which is consumed.
    std::string_view plain() {
        const size_t end = std::min(rest.find('%'), rest.size());
        const std::string_view result = rest.substr(0, end);
        atPercent = end < rest.size();
        rest.remove_prefix(end + (atPercent ? 1 : 0));
        return result;
    }

    // What follows a '%'. Consumes nothing when that is no placeholder at all, as in
    // "5%HP".
    std::optional<Placeholder> placeholder() {
        const std::string_view start = rest;
        Placeholder result;
        // Digits are a position only if '$' follows. In "%05d" number() takes 05, finds no '$' and
        // the reader goes back, so that 0 is read as a flag and 5 as the width.
        result.position = number();
        if (result.position <= 0 || !take('$')) {
            result.position = 0;
            rest = start;
        }
        while (!rest.empty() && isOneOf(rest[0], "-+ #0")) result.flags += next();
        result.width = std::max(number(), 0);
        // A dot without digits means precision 0, as in printf.
        if (take('.')) result.precision = std::max(number(), 0);
        while (!rest.empty() && isOneOf(rest[0], "hlLqjzt")) next();
        if (!rest.empty() && isConversion(rest[0])) {
            result.conversion = next();
            return result;
        }
        rest = start;
        return std::nullopt;
    }

    bool atPercent = false;

private:
    char next() {
        const char result = rest[0];
        rest.remove_prefix(1);
        return result;
    }

    bool take(char wanted) {
        if (rest.empty() || rest[0] != wanted) return false;
        next();
        return true;
    }

    // Gives -1 when there is no digit, which keeps absence apart from 0. The value stops at 256,
    // one above kMaxWidth: fill still sees that a width is too large, and a long row of digits
    // can't overflow.
    int number() {
        int result = -1;
        while (!rest.empty() && std::isdigit(static_cast<unsigned char>(rest[0])))
            result = std::min(std::max(result, 0) * 10 + (next() - '0'), kMaxWidth + 1);
        return result;
    }

    std::string_view rest;
};

template <class T>
std::string print(const Placeholder& place, const char* length, T value) {
    // Width and precision are passed as arguments for "*.*". The length letters of the pattern
    // were skipped, and the one that fits the C++ type is put in: flag "0" with 'd' gives
    // "%0*.*lld" for an integer.
    const std::string pattern = "%" + place.flags + "*.*" + length + place.conversion;
    // The first call only measures; the second writes, with its NUL landing on the string's own
    // terminator.
    const int size = std::snprintf(nullptr, 0, pattern.c_str(), place.width, place.precision, value);
    std::string result(std::max(size, 0), '\0');
    std::snprintf(result.data(), result.size() + 1, pattern.c_str(), place.width, place.precision, value);
    return result;
}

std::string printInteger(Placeholder place, const TextArg& arg) {
    if (place.conversion == 'c') return std::string(1, static_cast<char>(arg.integer));
    const bool isSigned = isOneOf(place.conversion, "di");
    if (isSigned && !arg.isUnsigned) return print(place, "ll", static_cast<long long>(arg.integer));
    // With 'd', an unsigned value above the signed maximum would print as negative.
    if (isSigned) place.conversion = 'u';
    return print(place, "ll", static_cast<unsigned long long>(arg.bits));
}

std::string printText(const Placeholder& place, const TextArg& arg) {
    if (place.width == 0 && place.precision < 0) return std::string(arg.text);
    // The temporary string lives until print has returned, so its pointer stays valid.
    return print(place, "", std::string(arg.text).c_str());
}

// Nothing when the argument is of another kind than the placeholder asks for.
std::optional<std::string> fill(const Placeholder& place, const TextArg& arg) {
    if (place.width > kMaxWidth || place.precision > kMaxWidth) return std::nullopt;
    if (isOneOf(place.conversion, kIntegers)) {
        if (arg.kind != TextArg::Kind::Integer) return std::nullopt;
        return printInteger(place, arg);
    }
    if (isOneOf(place.conversion, kReals)) {
        if (arg.kind != TextArg::Kind::Real) return std::nullopt;
        return print(place, "", arg.real);
    }
    // The refused conversions end here as well, whatever their argument.
    if (place.conversion != 's' || arg.kind != TextArg::Kind::Text) return std::nullopt;
    return printText(place, arg);
}

} // namespace

TextArg::TextArg(const DString& value) : kind(Kind::Text), text(value.getChar()) {}

std::string formatText(std::string_view pattern, const TextArg* args, size_t count, size_t* used) {
    std::string result;
    size_t ownCount = 0;
    // Counts in the caller's variable if there is one, which then tells how many arguments were
    // taken in turn.
    size_t& nextArg = used ? *used : ownCount;
    nextArg = 0;
    PatternReader reader(pattern);
    while (true) {
        result += reader.plain();
        if (!reader.atPercent) return result;
        const std::optional<Placeholder> place = reader.placeholder();
        // Covers "%%" and a lone '%': in "5%HP" nothing after the sign is consumed, and "HP" comes
        // with the next plain part.
        if (!place || place->conversion == '%') {
            result += '%';
            continue;
        }
        // A numbered placeholder doesn't move nextArg: "%2$s %s" takes the second argument, then
        // the first.
        const size_t index = place->position ? place->position - 1 : nextArg++;
        const std::optional<std::string> filled = index < count ? fill(*place, args[index]) : std::nullopt;
        if (!filled) return std::string(pattern);
        result += *filled;
    }
}

// Bytes of the form 10xxxxxx continue a UTF-8 character, so the cut moves back to where that
// character starts. With limit 2046 and a three-byte character at 2045, the text ends at 2045
// bytes, without half a character.
std::string cutText(std::string text, size_t limit) {
    if (text.size() <= limit) return text;
    while (limit > 0 && (text[limit] & 0xC0) == 0x80) --limit;
    text.resize(limit);
    return text;
}
