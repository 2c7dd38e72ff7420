#pragma once

#include "core/Geometry.h"
#include "core/VxImage.h"

class DBufferGraphics;

// Paints the generals of a story. Who has sheets "img/UnitR/<number>_<kind>.png" is drawn from
// those, by the image number that a script gave him or else by his hero id; anybody else is
// his unit of the battle map, enlarged.
class StoryFigures {
public:
    // `clock` counts frames, `shift` moves him sideways.
    void paint(DBufferGraphics* g, const HistoryActor& general, int clock, int shift);
    // What a finger hits of him, in the frame buffer.
    static DRect bodyOf(const HistoryActor& general);

private:
    const VxImage* sheetOf(const HistoryActor& general, const char* kind);

    // By actor id, image number and kind; null for one that is missing.
    std::map<std::tuple<int, int, std::string>, std::unique_ptr<VxImage>> sheets;
};
