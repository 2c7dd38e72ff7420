// Small pictures for tests of what is painted.
#pragma once

#include "core/VxImage.h"

// A word as pictures hold it.
constexpr uint32_t rgba(int red, int green, int blue, int alpha = 255) {
    return static_cast<uint32_t>(alpha) << 24 | static_cast<uint32_t>(blue << 16 | green << 8 | red);
}

enum class Alpha { NONE, BLENDED, KEYED };

// The pixels row by row.
inline std::unique_ptr<VxImage> pictureOf(int width, const std::vector<uint32_t>& pixels,
                                          Alpha alpha = Alpha::BLENDED) {
    auto image = std::make_unique<VxImage>(width, static_cast<int>(pixels.size()) / width);
    std::copy(pixels.begin(), pixels.end(), image->pixels.begin());
    image->hasTransparency = alpha != Alpha::NONE;
    image->hasAlpha = alpha == Alpha::BLENDED;
    return image;
}
