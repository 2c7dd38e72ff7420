/*
 * Converts between raw bytes and their base64, percent-encoded and UTF-8 forms, with functions
 * that share no state. Bad input never throws here: base64 decoding gives an empty string, percent
 * decoding keeps the odd characters, and UTF-8 decoding puts in a replacement character.
 */
#include "engine/Encoding.h"

namespace engine {

namespace {

const char kDigits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

int base64Value(char c) {
    if (c >= 'A' && c <= 'Z') return c - 'A';
    if (c >= 'a' && c <= 'z') return c - 'a' + 26;
    if (c >= '0' && c <= '9') return c - '0' + 52;
    return c == '+' ? 62 : c == '/' ? 63 : -1;
}

int hexValue(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    return c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
}

bool isSpace(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; }

} // namespace

std::string base64Encode(const std::string& bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        // Missing bytes count as zero, so the group always has 24 bits. A lone "M" (0x4D) gives
        // 0x4D0000, whose first two digits are T and Q; the other two places become padding:
        // "TQ==".
        for (size_t k = 0; k < 3; ++k)
            group = group << 8 | (i + k < bytes.size() ? static_cast<uint8_t>(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k) text += i + k > bytes.size() ? '=' : kDigits[group >> (18 - 6 * k) & 63];
    }
    return text;
}

std::string base64Decode(const std::string& text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    int digits = 0, padding = 0;
    for (const char c : text) {
        if (isSpace(c)) continue;
        if (c == '=') {
            ++padding;
            continue;
        }
        const int value = base64Value(c);
        // Once padding has begun, no further digit may follow.
        if (value < 0 || padding > 0) return "";
        group = group << 6 | static_cast<uint32_t>(value);
        if (++digits % 4 != 0) continue;
        for (const int shift : {16, 8, 0}) bytes += static_cast<char>(group >> shift);
        group = 0;
    }
    const int left = digits % 4;
    // One leftover digit holds only 6 bits, too few for a byte. Padding may be absent, but if
    // present it must complete the group of four.
    if (left == 1 || (padding > 0 && left + padding != 4)) return "";
    // Two digits carry 12 bits, of which the low 4 are filler; three carry 18, with 2 of filler.
    if (left >= 2) bytes += static_cast<char>(group >> (left == 2 ? 4 : 10));
    if (left == 3) bytes += static_cast<char>(group >> 2);
    return bytes;
}

std::string percentEncode(const std::string& text) {
    std::string encoded;
    for (const char c : text) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
                           c == '_' || c == '.' || c == '~';
        if (plain) {
            encoded += c;
            continue;
        }
        encoded += '%';
        encoded += "0123456789ABCDEF"[static_cast<uint8_t>(c) >> 4];
        encoded += "0123456789ABCDEF"[c & 15];
    }
    return encoded;
}

std::string percentDecode(const std::string& text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        // A percent sign without two hex digits after it is kept as it stands, so "50%" comes
        // through unchanged. A plus sign is not turned into a space.
        const bool mark =
            text[i] == '%' && i + 2 < text.size() && hexValue(text[i + 1]) >= 0 && hexValue(text[i + 2]) >= 0;
        if (!mark) {
            decoded += text[i];
            continue;
        }
        decoded += static_cast<char>(hexValue(text[i + 1]) << 4 | hexValue(text[i + 2]));
        i += 2;
    }
    return decoded;
}

std::u32string decodeUtf8(std::string_view text) {
    // Indexed by the number of continuation bytes: a smaller value was written in more bytes than
    // it needs and is refused.
    static const char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const auto head = static_cast<uint8_t>(text[i++]);
        if (head < 0x80) {
            characters += head;
            continue;
        }
        const size_t more = head >= 0xF0 ? 3 : head >= 0xE0 ? 2 : 1;
        char32_t value = head & (0x3F >> more);
        size_t read = 0;
        // Stops at the first byte that is no continuation, so a cut-off sequence doesn't swallow
        // the character after it.
        while (read < more && i < text.size() && (text[i] & 0xC0) == 0x80)
            value = value << 6 | (text[i++] & 0x3F), ++read;
        const bool valid = head >= 0xC2 && head < 0xF5 && read == more && value >= smallest[more] &&
                           value <= 0x10FFFF && (value < 0xD800 || value > 0xDFFF);
        characters += valid ? value : U'\xFFFD';
    }
    return characters;
}

std::string encodeUtf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters) {
        if (c < 0x80) {
            text += static_cast<char>(c);
            continue;
        }
        const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        // The shift yields the lead marks 0xC0, 0xE0 or 0xF0. U+20AC has more = 2 and becomes E2
        // 82 AC.
        text += static_cast<char>((0xF0 << (3 - more) & 0xFF) | c >> (6 * more));
        for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (c >> (6 * i) & 0x3F));
    }
    return text;
}

} // namespace engine
