// What it costs to raise generals and their gear. The server works out the same prices.
#pragma once

class HistoryActor;
class HistoryGoods;

// The levels that a general can buy at once: what is left of his present block of twenty.
// A slider's position stands for the level at that place of the block.
struct LevelOffer {
    explicit LevelOffer(const HistoryActor& general);

    int levelsAt(int position) const { return capped ? 0 : position - minPosition + 1; }
    int targetAt(int position) const { return level + levelsAt(position); }
    // In jade seals, for all the levels up to there.
    int costAt(int position) const;

    int heroId = 0;
    int level = 0;
    int exp = 0;
    int minPosition = 0;
    int maxPosition = 0;
    bool capped = false; // by his quality, or at the highest level
    float progress = 0;  // towards the next level, 0 to 1
};

// Jade seals for what the item lacks of its next level; 0 at its highest.
int itemLevelPrice(const HistoryGoods& item);
// The same for a general's plain gear, whose first levels cost a special general more.
int gearLevelPrice(int heroId, const HistoryGoods& item);
// The materials and the silver, by goods id, that turn the gear into its next stage. Empty
// where the tables have none.
std::map<int, int> gearAdvancePrice(int heroId, const HistoryGoods& item);
// The goods id that it becomes then; 0 at its last stage.
int advancedGear(int heroId, const HistoryGoods& item);
