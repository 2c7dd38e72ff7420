/*
 * Loads the pictures of something lying on a cell and paints them in turn, advancing by the number
 * of paints and not by time. The constructor chosen settles the kind and the pictures, while the
 * type or gate number later decides how far paint moves the picture from the cell.
 */
#include "battle/view/MapElem.h"

#include "battle/view/MapView.h"
#include "core/DBufferGraphics.h"

namespace {

enum BarrierType { kFire, kFlood, kPoisonCloud, kUnpainted };

// A repeated number keeps its picture for two turns, so flood and poison change half as often as
// fire.
constexpr std::array kFireMarks{23, 24, 25, 26}, kFloodMarks{27, 27, 28, 28}, kPoisonMarks{66, 66, 67, 67};
constexpr int kPaintsPerPicture = 10;

int gatePictureOf(int type, int extra) {
    if (type == 27 || type == 28) return 49;
    if (type == 37 || type == 38) return 67;
    // Type 5 with extra 1 gives picture 4.
    return extra + 2 * type - 7;
}

// Gates come in fours, one for each side on which the wall has its opening.
DPoint cityGateShift(int gateNumber) {
    constexpr DPoint kShifts[] = {{-2, -1}, {0, -1}, {-1, -2}, {-1, 0}};
    // Gate 6 has side 1, the same as gate 2. A negative remainder would lie outside the table,
    // hence the test below.
    const int side = (gateNumber - 1) % 4;
    return side < 0 ? DPoint{} : kShifts[side];
}

} // namespace

MapElem::MapElem(int x, int y) : x(x), y(y) { loadMarks(kFireMarks); }

MapElem::MapElem(int x, int y, int type, int terrainKind, int extra, int& ok)
    : x(x), y(y), type(type), terrainKind(terrainKind), extra(extra), kind(kBarrier) {
    if (type == kFire)
        loadMarks(kFireMarks);
    else if (type == kFlood)
        loadMarks(kFloodMarks);
    else if (type == kPoisonCloud)
        loadMarks(kPoisonMarks);
    else if (type != kUnpainted)
        pictures.emplace_back(getGateImage(Fmt("img/Gate/%d", gatePictureOf(type, extra)).c_str()));
    ok = !pictures.empty() && pictures.front();
}

MapElem::MapElem(int x, int y, int gateNumber, int terrainKind)
    : x(x), y(y), terrainKind(terrainKind), gateNumber(gateNumber), kind(kCityGate) {
    pictures.push_back(loadMapPicture(Fmt("gate/cm%d.png", gateNumber)));
}

// Defined here because the header only declares VxImage, and unique_ptr needs the full type to
// delete it.
MapElem::~MapElem() = default;

void MapElem::loadMarks(std::span<const int> numbers) {
    for (const int number : numbers) pictures.push_back(loadMapPicture(Fmt("Mark/%d.png", number)));
}

// Returns a raw pointer that the barrier constructor hands straight to a unique_ptr.
VxImage* MapElem::getGateImage(const char* name) { return VxImage::CreateByFileName(Fmt("%s.png", name).c_str(), 0); }

void MapElem::paint(DBufferGraphics* g) {
    if (pictures.empty()) return;
    const DPoint shift = gateNumber ? cityGateShift(gateNumber) : type > kUnpainted ? DPoint{-1, -1} : DPoint{};
    const DPoint corner = cellCorner(x + shift.x, y + shift.y);
    // With four pictures, paints 1 to 9 show the first, 10 to 19 the second, and paint 40 starts
    // over.
    const size_t picture = ++frameCounter / kPaintsPerPicture % pictures.size();
    g->drawImage(pictures[picture].get(), corner.x, corner.y, kDrawTransparent);
}
