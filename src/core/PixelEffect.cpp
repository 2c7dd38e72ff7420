#include "core/PixelEffect.h"

#include <bit>

#include "core/DBufferGraphics.h"

namespace {

// The place of the one bit that is set in a group of nine; -1 when none or several are.
int stepIn(int flags, int firstBit) {
    const unsigned group = static_cast<unsigned>(flags) / static_cast<unsigned>(firstBit) & 0x1ff;
    return std::has_single_bit(group) ? std::countr_zero(group) : -1;
}

} // namespace

PixelEffect::PixelEffect(int flags)
    : darken(flags & kDrawDarken), third(flags & kDrawThird), grey(flags & kDrawGrey), flat(flags & kDrawFlat),
      lighten(flags & kDrawLighten) {
    const int white = stepIn(flags, kDrawWhiten), below = stepIn(flags, kDrawMix);
    if (white >= 0) leftByWhite = 8 - white;
    if (below >= 0) leftByBelow = 9 - below;
    plain = !darken && !third && !grey && !flat && !lighten && white < 0 && below < 0;
}
