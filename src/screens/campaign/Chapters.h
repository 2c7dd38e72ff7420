#pragma once

// The campaign's two modes.
enum CurrentTab { kNormalTab = 0, kHardTab = 1 };

inline constexpr int kNoWarId = -1;

// The maps of the campaign by mode and position. A side map has no page of its own: its
// stages stand on the chapter of the same position.
struct Chapters {
    struct Place {
        CurrentTab mode = kNormalTab;
        int index = 0;
    };

    static Chapters ofTables();

    const IntMap& chaptersOf(CurrentTab mode) const { return mode == kHardTab ? hardChapters : normalChapters; }
    const IntMap& sideMapsOf(CurrentTab mode) const { return mode == kHardTab ? hardSideMaps : normalSideMaps; }
    std::optional<Place> placeOf(int warId) const;

    // The first open stage without a star, else the first open side stage that was never
    // cleared, else kNoWarId.
    int nextWar(CurrentTab mode) const;
    // The stages as they open one another, chapter after chapter, the hard ones last. Those
    // that the last stage of no chapter depends on are left out.
    std::vector<int> campaignOrder() const;

    // Position, the chapter's number less 1, to map id.
    IntMap normalChapters;
    IntMap hardChapters;
    IntMap normalSideMaps;
    IntMap hardSideMaps;
    // By the chapter's number: its map with the lowest id.
    RecordMap<NetMapName> chapterRecords;
};
