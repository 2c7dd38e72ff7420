/*
 * Turns Java's UTF-16 strings into UTF-8 and back by way of whole characters, so that those beyond
 * 0xFFFF survive the passage. Coming in, paired halves are joined before encoding; going out, such
 * characters are split into two halves again.
 */
#include "platform/jni/JniText.h"

namespace {

// Counted in UTF-16 units, so a character made of two halves counts twice.
constexpr jsize kLongestText = 1 << 20;
constexpr char32_t kFirstHalf = 0xD800, kSecondHalf = 0xDC00, kHalvesEnd = 0xE000, kBeyondHalves = 0x10000;
constexpr char32_t kReplacement = 0xFFFD;

bool isFirstHalf(char32_t unit) { return unit >= kFirstHalf && unit < kSecondHalf; }
bool isSecondHalf(char32_t unit) { return unit >= kSecondHalf && unit < kHalvesEnd; }

std::u32string joinHalves(const std::u16string& units) {
    std::u32string characters;
    characters.reserve(units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        const char32_t unit = units[i];
        if (isFirstHalf(unit) && i + 1 < units.size() && isSecondHalf(units[i + 1])) {
            // For example, 0xD83D and 0xDE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600. The
            // index moves on here as well, so that the second half is not read again as a lone
            // one.
            characters += kBeyondHalves + ((unit - kFirstHalf) << 10) + (units[++i] - kSecondHalf);
        } else {
            // A half without its partner is no character and has no valid UTF-8 form.
            characters += isFirstHalf(unit) || isSecondHalf(unit) ? kReplacement : unit;
        }
    }
    return characters;
}

std::u16string splitHalves(const std::u32string& characters) {
    std::u16string units;
    units.reserve(characters.size());
    for (const char32_t character : characters) {
        if (character < kBeyondHalves) {
            units += static_cast<char16_t>(character);
        } else {
            units += static_cast<char16_t>(kFirstHalf + ((character - kBeyondHalves) >> 10));
            units += static_cast<char16_t>(kSecondHalf + ((character - kBeyondHalves) & 0x3FF));
        }
    }
    return units;
}

} // namespace

std::string textFromJava(JNIEnv* env, jstring text) {
    if (!text) return "";
    const jsize length = env->GetStringLength(text);
    if (length > kLongestText) {
        log("a text of %d letters from Java was dropped", static_cast<int>(length));
        return "";
    }
    std::u16string units(static_cast<size_t>(length), u'\0');
    env->GetStringRegion(text, 0, length, reinterpret_cast<jchar*>(units.data()));
    return encodeUtf8(joinHalves(units));
}

jstring textToJava(JNIEnv* env, const std::string& text) {
    const std::u16string units = splitHalves(decodeUtf8(text));
    // The string is a local reference, freed with the caller's frame. When memory runs out it is
    // null and an exception is pending, which JniBridge::call checks before it invokes the method.
    return env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}
