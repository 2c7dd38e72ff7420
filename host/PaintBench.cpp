// How fast full screens are painted.
#include "Bench.h"
#include "core/DBufferGraphics.h"
#include "core/VxImage.h"

namespace {

constexpr int kUnits = 50;
constexpr int kUnitSize = 80;

// A battle's frame: the map's part that shows, then units of two kinds, every other one
// looking to the right and every fifth marked as done.
const Bench repaint("repaint", "ms", [] {
    const std::unique_ptr<VxImage> map(CreateLocalImageFile("img/HM/1.jpg"));
    const std::unique_ptr<VxImage> sheets[] = {std::unique_ptr<VxImage>(CreateLocalImageFile("img/UnitS/1_1_mov.png")),
                                               std::unique_ptr<VxImage>(CreateLocalImageFile("img/UnitS/2_1_mov.png"))};
    DBufferGraphics g(960, 540);
    int frame = 0;
    return Bench::milliseconds(
        [&] {
            ++frame;
            g.drawRegion(map.get(), frame % 240, frame % 200, g.width, g.height, kDrawCopy, 0, 0);
            for (int i = 0; i < kUnits; ++i) {
                int flags = kDrawMasked;
                if (i % 2) flags |= kDrawMirror;
                if (i % 5 == 0) flags |= kDrawGrey;
                const int pose = (frame / 10 + i) % 10;
                g.drawRegion(sheets[i % 2].get(), 0, pose * kUnitSize, kUnitSize, kUnitSize, flags, i % 10 * 95,
                             i / 10 * 100);
            }
        },
        100);
});

} // namespace
