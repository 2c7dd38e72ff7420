#pragma once

#include <span>

class DBufferGraphics;
class VxImage;

// A picture that a script puts on one cell of the battle map. For movement the cell then
// counts as its terrain. The game state owns them until the battle ends.
class MapElem {
public:
    enum Kind { kMarker = 1, kBarrier, kCityGate };

    // A marker: flames.
    MapElem(int x, int y);
    // A barrier. `ok` becomes 0 when it has no first picture; then it is not to be used.
    MapElem(int x, int y, int type, int terrainKind, int extra, int& ok);
    // A city gate, whose picture covers the cells beside it too.
    MapElem(int x, int y, int gateNumber, int terrainKind);
    ~MapElem();

    void paint(DBufferGraphics* g);
    // The name is without its ending; null when there is no such picture.
    static VxImage* getGateImage(const char* name);

    int x;
    int y;
    unsigned int type = 0;
    unsigned int terrainKind = 26;
    int gateNumber = 0;
    unsigned int extra = 0; // shifts a barrier's picture number
    Kind kind = kMarker;

private:
    void loadMarks(std::span<const int> numbers);

    size_t frameCounter = 0;
    std::vector<std::unique_ptr<VxImage>> pictures; // shown in turn; one that is missing is null
};
