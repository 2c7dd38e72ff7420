#pragma once

struct NetInteriorSeid;

// A line of the interior's research: its levels, and how many of them the player has.
class GameInteriorElemData {
public:
    // Every line of the table by its number, as far as the player has come in each.
    static std::map<int, GameInteriorElemData> linesOfPlayer();

    int getCurIndex() const { return curIndex; } // 0: none yet
    void setCurIndex(int index) { curIndex = index; }

    const NetInteriorSeid* firstLevel() const;
    // The highest that he has, or the first while he has none.
    const NetInteriorSeid* shownLevel() const;
    // Null when the line is complete.
    const NetInteriorSeid* nextLevel() const;

private:
    std::map<int, int> levels; // from 1, to research ids
    int curIndex = 0;
};

// What a level asks for beside its price.
bool hasLordLevelFor(const NetInteriorSeid& level);
bool hasResearchFor(const NetInteriorSeid& level);
