// Blending of pixel words.
#pragma once

// Each colour is (below x (255 - alpha)) / 255 + (above x alpha) / 255, every quotient cut
// to a whole number; the result is opaque. Two colours are worked out in one word.
inline uint32_t blendedPixel(uint32_t below, uint32_t above) {
    constexpr uint32_t kPair = 0x00ff00ff;
    const uint32_t alpha = above >> 24;
    const auto share = [](uint32_t pair, uint32_t part) {
        pair *= part;
        return ((pair + 0x00010001 + ((pair >> 8) & kPair)) >> 8) & kPair;
    };
    const uint32_t redBlue = share(below & kPair, 255 - alpha) + share(above & kPair, alpha);
    const uint32_t green = share(below >> 8 & 0xff, 255 - alpha) + share(above >> 8 & 0xff, alpha);
    return 0xff000000 | redBlue | green << 8;
}

// The same for any alpha.
inline void blendPixel(uint32_t& below, uint32_t above) {
    const uint32_t alpha = above >> 24;
    if (alpha == 255)
        below = above;
    else if (alpha)
        below = blendedPixel(below, above);
}

// The same for four in a row at once: a battle's ranges tint half of the screen in every frame.
inline void blendFourPixels(uint32_t* below, const uint32_t* above) {
    using Words = uint32_t __attribute__((vector_size(16)));
    using Halves = uint16_t __attribute__((vector_size(16)));
    Words under, over;
    std::memcpy(&under, below, sizeof under);
    std::memcpy(&over, above, sizeof over);
    const Words alpha = over >> 24;
    const auto part = (Halves)(alpha | alpha << 16), rest = part ^ 255;
    const auto share = [](Halves colours, Halves by) { return (colours * by + 1 + (colours * by >> 8)) >> 8; };
    const Halves redBlue = share((Halves)under & 255, rest) + share((Halves)over & 255, part);
    const Halves green = share((Halves)under >> 8, rest) + share((Halves)over >> 8, part);
    // Where alpha is 0 the shares give back what lies below, with its own alpha.
    const Words blended = (Words)(redBlue | green << 8) | ((Words)(alpha != 0) & 0xff000000);
    std::memcpy(below, &blended, sizeof blended);
}
