/*
 * Turns numbers and the local time into text, and decimal text back into a number. The decimal
 * formatters all end in toIntString and share its one buffer, so a result must be used or copied
 * before the next of these calls. IntToCN and the two clock functions each keep a string of their
 * own, nextChessTempStr takes three slots in turn, and GetConstStr hands the caller a block to
 * free.
 */
#include "core/NumberText.h"

#include <ctime>

#include "core/ChessFile.h"
#include "core/Texts.h"

namespace {

char intString[32];

const char* toIntString(const std::string& text) {
    // The limit leaves room for the terminator, which the copy below takes along.
    const std::string fitting = cutText(text, sizeof intString - 1);
    std::memcpy(intString, fitting.c_str(), fitting.size() + 1);
    return intString;
}

tm localTime() {
    const time_t now = std::time(nullptr);
    tm result{};
    localtime_r(&now, &result);
    return result;
}

} // namespace

const char* IntToString(int value) { return toIntString(std::to_string(value)); }

const char* IntToString_Sign(int value) { return toIntString((value >= 0 ? "+" : "") + std::to_string(value)); }

const char* IntToStringEx(int value) {
    // A negative value must not reach the cast: -1 would turn into 4294967295.
    return value > 99999 ? UIntToStringEx(static_cast<unsigned>(value)) : IntToString(value);
}

const char* UIntToStringEx(unsigned value) {
    if (value <= 99999) return toIntString(std::to_string(value));
    // The division drops the rest, so 129999 still gives 12 and the unit.
    return toIntString(std::to_string(value / 10000) + LL("cnwan"));
}

const char* IntToCN(int value) {
    struct Place {
        int size;
        const char* key;
        const char* above; // without this place above it, a zero is said first
    };
    static constexpr Place kPlaces[] = {
        {10000, "cnwan", nullptr}, {1000, "cnqian", nullptr}, {100, "cnbai", "cnqian"},
        {10, "cnshi", "cnbai"},    {1, nullptr, "cnshi"},
    };
    static std::string result;

    const auto digit = [](int number) { return LL(("cn" + std::to_string(number)).c_str()); };
    if (value == 0) return digit(0);
    result.clear();
    for (const Place& place : kPlaces) {
        if (value < place.size) continue;
        // A zero is due when the place directly above was left out, but not before the first
        // digit: 105 has no tens, so a zero precedes the 5, and 1005 gets just one. In 100 the
        // remainder is 0, so the lower places are skipped and no zero trails.
        const bool gap = place.above && !result.empty() && result.find(LL(place.above)) == std::string::npos;
        if (gap) result += digit(0);
        result += digit(value / place.size);
        if (place.key) result += LL(place.key);
        value %= place.size;
    }
    return result.empty() ? nullptr : result.c_str();
}

int StringToInt(const char* text) { return static_cast<int>(std::strtoll(text, nullptr, 10)); }

const char* getTimeString() {
    static std::string result;
    const tm now = localTime();
    result = LF("xitongshijian", now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min);
    return result.c_str();
}

const char* GetNewTimeString() {
    static std::string result;
    const tm now = localTime();
    result = Fmt("%d%02d%02d%02d%02d%02d", now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min,
                 now.tm_sec);
    return result.c_str();
}

char* GetConstStr(const char* text) {
    if (!text) return nullptr;
    const size_t size = std::strlen(text) + 1;
    char* result = static_cast<char*>(ChessAlloc(static_cast<unsigned>(size)));
    std::memcpy(result, text, size);
    return result;
}

const char* nextChessTempStr(const std::string& text) {
    constexpr size_t kLimit = 199;
    static std::string slots[3];
    static int index = 0;
    // The index moves on before the write, so a result outlives two more calls and the third
    // overwrites it.
    index = (index + 1) % 3;
    slots[index] = cutText(text, kLimit);
    return slots[index].c_str();
}
