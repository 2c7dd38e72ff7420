#pragma once

class DString;

// One argument of a text pattern: a whole number, a real number or a text.
// A text is only referred to, so an argument lives no longer than the call.
class TextArg {
public:
    enum class Kind { Integer, Real, Text };

    template <class T>
    requires std::is_integral_v<T> TextArg(T value)
        : kind(Kind::Integer), integer(static_cast<int64_t>(value)), bits(bitsOf(value)),
          isUnsigned(std::is_unsigned_v<T>) {}
    template <class T>
    requires std::is_enum_v<T> TextArg(T value) : TextArg(static_cast<std::underlying_type_t<T>>(value)) {}
    TextArg(double value) : kind(Kind::Real), real(value) {}
    TextArg(const char* value) : kind(Kind::Text), text(value ? value : "") {}
    TextArg(std::string_view value) : kind(Kind::Text), text(value) {}
    TextArg(const std::string& value) : kind(Kind::Text), text(value) {}
    TextArg(const DString& value);

    Kind kind;
    int64_t integer = 0;
    uint64_t bits = 0; // the value as an unsigned number of its own size
    bool isUnsigned = false;
    double real = 0;
    std::string_view text;

private:
    template <class T>
    static uint64_t bitsOf(T value) {
        if constexpr (std::is_same_v<T, bool>)
            return value;
        else
            return static_cast<std::make_unsigned_t<T>>(value);
    }
};

// Fmt for arguments in an array. used: how many of them the pattern took.
std::string formatText(std::string_view pattern, const TextArg* args, size_t count, size_t* used = nullptr);

// Fills in a pattern with printf's placeholders (%d, %02d, %.2f, %s, %1$s, %%).
// Every pattern that comes from a dictionary, a table or the server goes through
// here: patches replace those, so the placeholders are checked against the
// arguments, and a pattern that does not fit is returned as it stands.
// Arguments that the pattern does not ask for are left out.
template <class... Args>
std::string Fmt(std::string_view pattern, const Args&... args) {
    const std::array<TextArg, sizeof...(Args)> list{TextArg(args)...};
    return formatText(pattern, list.data(), list.size());
}

// The first bytes of a text, at most limit, without half a character at the end.
std::string cutText(std::string text, size_t limit);
