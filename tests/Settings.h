#pragma once

#include <cstdlib>

// What the caller of the tests may set, such as VX_SEED and VX_ACTIONS for those that play at random.
inline int setting(const char* name, int usual) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}
