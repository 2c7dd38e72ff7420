// Attack and effect ranges: sets of cells around a cell of the battle map.
#pragma once

#include "data/TableArray.h"

// One range. A count below 0 names a shape that the battle rules work out
// themselves; -1 among the attack ranges is the whole map.
struct RangeData {
    std::vector<int> points; // x and y of each offset in turn
    int count = 0;           // of offsets
    std::string cname;
};

struct RangeTables {
    static constexpr int kRanges = 100;

    TableArray<RangeData> m_aAtkRange{kRanges}; // where a general strikes, sees or aims
    TableArray<RangeData> m_aMpRange{kRanges};  // what a skill covers around its aim

    void getDicMpSe();
    void getDicAtkSe();
    // Read one range from the JSON text in its cell.
    void getAtkSe(const char* json, int slot);
    void getMpSe(const char* json, int slot);

    // Both tables behind one number: effect ranges follow the attack ranges.
    const RangeData& getRange(int entry) const {
        return entry < kRanges ? m_aAtkRange[entry] : m_aMpRange[entry - kRanges];
    }
    // Whether (x, y) lies in the attack range laid around (x0, y0).
    bool canRangeEffect(int range, int x0, int y0, int x, int y) const;
};
