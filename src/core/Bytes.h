// Little-endian values out of raw bytes, at any position.
#pragma once

#include <bit>

#include "core/DString.h"

static_assert(std::endian::native == std::endian::little);

template <class T>
T readBytes(const char* bytes, int position) {
    T result;
    // Copying works at unaligned positions, where reading through a cast pointer would be
    // undefined. The caller must make sure that enough bytes follow.
    std::memcpy(&result, bytes + position, sizeof result);
    return result;
}

inline int bytesToInt(const char* bytes, int position) { return readBytes<int32_t>(bytes, position); }
inline int bytesToShort(const char* bytes, int position) { return readBytes<int16_t>(bytes, position); }
// Reads up to a zero byte, which must be there.
inline DString bytesToString(const char* bytes, int position) { return DString(bytes + position); }
