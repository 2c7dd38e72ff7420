// Every text that the player reads, by its key.
#pragma once

#include "core/Fmt.h"

// The text of a key; an empty one when no dictionary has it. Valid until the next
// reload, which reads the dictionaries again and returns null.
const char* LL(const char* key, bool reload = false, bool unused = false);

// The text of a key with its placeholders filled in.
template <class... Args>
std::string LF(const char* key, const Args&... args) {
    return Fmt(LL(key), args...);
}
