/*
 * Keeps the generals a story shows as an array of pointers with a count in the global history, and
 * answers questions about them. storyCast() wraps the filled part of that array; entering appends
 * to it and leaving closes the gap, so the order of entry is kept. ChiefCommander() measures each
 * general against the extent of the whole cast.
 */
#include "script/scenes/StoryCast.h"

#include "battle/view/MapView.h"
#include "core/ChessViewTool.h"

namespace {

using Coordinate = unsigned short HistoryActor::*;

// The cast must not be empty, as both results are dereferenced. The calls come from a loop over
// the cast, which guarantees at least one.
std::pair<int, int> extentOf(Coordinate axis) {
    const std::span<HistoryActor*> cast = storyCast();
    const auto [least, most] = std::minmax_element(
        cast.begin(), cast.end(), [axis](const HistoryActor* a, const HistoryActor* b) { return a->*axis < b->*axis; });
    return {(*least)->*axis, (*most)->*axis};
}

// He alone holds an outermost line of the formation, and not at a corner.
bool standsOut(const HistoryActor& general, Coordinate across, Coordinate along) {
    const std::span<HistoryActor*> cast = storyCast();
    const int line = general.*across;
    const auto [firstLine, lastLine] = extentOf(across);
    const auto [start, end] = extentOf(along);
    const auto isOnLine = [&](const HistoryActor* other) { return other->*across == line; };
    // The count includes himself, so 1 means that nobody shares his line. With cells (10,5),
    // (20,2) and (20,8) the first stands out across x: 10 is the least x and his alone, and 5 lies
    // between 2 and 8.
    return (line == firstLine || line == lastLine) && general.*along > start && general.*along < end &&
           std::count_if(cast.begin(), cast.end(), isOnLine) == 1;
}

} // namespace

DPoint stagePoint(int cellX, int cellY) {
    const DRect view = viewRect();
    // Half of what the view has beyond the design size comes first: with 40 pixels more in width,
    // cell 3 lies at 20 + 12 = 32.
    return {(view.width - SCREEN_SIZE_X) / 2 + cellX * kStoryCell,
            (view.height - SCREEN_SIZE_Y) / 2 + cellY * kStoryCell};
}

std::span<HistoryActor*> storyCast() {
    return {history->storyActors, static_cast<size_t>(std::max(history->storyActorCount, 0))};
}

void enterStory(HistoryActor& general, int cellX, int cellY) {
    // Clamped before the cast, since a negative number would wrap round to a large unsigned cell.
    // The cell is set even if the list turns out to be full.
    general.cellX = static_cast<unsigned short>(std::max(cellX, 0));
    general.cellY = static_cast<unsigned short>(std::max(cellY, 0));
    const size_t count = storyCast().size();
    if (count == std::size(history->storyActors)) return;
    history->storyActors[count] = &general;
    history->storyActorCount = static_cast<int>(count) + 1;
}

void leaveStory(const HistoryActor* general) {
    const std::span<HistoryActor*> cast = storyCast();
    const auto place = std::find(cast.begin(), cast.end(), general);
    if (place == cast.end()) return;
    // Moves the later ones up by one. The last slot keeps its old pointer, but the lowered count
    // leaves it outside the cast.
    std::copy(place + 1, cast.end(), place);
    --history->storyActorCount;
}

int Actor_zero_hide() {
    const std::span<HistoryActor*> cast = storyCast();
    return std::any_of(cast.begin(), cast.end(), [](const HistoryActor* general) { return general->actorId == 0; });
}

int ChiefCommander() {
    constexpr Coordinate kX = &HistoryActor::cellX, kY = &HistoryActor::cellY;
    // Stands for nobody yet; among several who stand out the lowest actor id wins.
    int chief = -1;
    for (const HistoryActor* general : storyCast())
        if ((standsOut(*general, kX, kY) || standsOut(*general, kY, kX)) && (chief < 0 || general->actorId < chief))
            chief = general->actorId;
    return chief;
}
