// Numbers and clock times as text, and back. Results without an owner stand in
// shared buffers that a later call overwrites; main thread only.
#pragma once

#include "core/Fmt.h"

const char* IntToString(int value);
const char* IntToString_Sign(int value); // always with a sign, "+0" too
// From 100,000 on in units of ten thousand: "12万".
const char* IntToStringEx(int value);
const char* UIntToStringEx(unsigned value);
// A Chinese numeral up to 99,999; null for a negative value.
const char* IntToCN(int value);
int StringToInt(const char* text);

// "月 日 时 分" as the dictionary words it, and the fourteen digits of a file stamp.
const char* getTimeString();
const char* GetNewTimeString();

// A copy of the text for ChessFree; null for null.
char* GetConstStr(const char* text);

const char* nextChessTempStr(const std::string& text);

// Formats as Fmt does, into one of three buffers in turn; cut after 199 bytes.
template <class... Args>
const char* ChessSprintf(const char* pattern, const Args&... args) {
    return nextChessTempStr(Fmt(pattern, args...));
}
