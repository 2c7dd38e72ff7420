/*
 * Reads the attack and effect ranges from JSON and tests whether a cell lies in an attack range.
 * Whole tables and single ranges both go through readRange(), which puts the offsets into points
 * and, for a lone offset with a known code, a negative count in place of 1. Each table has its own
 * codes: 805 gives -11 for attacks but -15 for effects.
 */
#include "data/RangeTables.h"

#include "data/TableLoader.h"

namespace {

// A range of a single offset may name a shape by its x.
using ShapeCodes = std::map<int, int>;
const ShapeCodes kAttackShapes = {{999, -1}, {995, -5}, {805, -11}, {806, -12}};
const ShapeCodes kEffectShapes = {{998, -2},  {997, -3},  {996, -4},  {993, -6},  {992, -8},  {800, -10}, {801, -11},
                                  {802, -12}, {803, -13}, {805, -15}, {806, -16}, {807, -17}, {809, -18}};
constexpr int kWholeMap = 999;

void readRange(RangeData& range, const char* json, const ShapeCodes& shapes) {
    const TableText offsets("of ranges", json);
    // Leaves before anything is changed, so a text that can't be read keeps the old range.
    if (!offsets.isRead()) return;
    range.count = offsets.size();
    range.points.clear();
    for (const TableRow& offset : offsets) {
        range.points.push_back(offset.number("x"));
        range.points.push_back(offset.number("y"));
    }
    if (range.count != 1) return;
    const auto shape = shapes.find(range.points[0]);
    if (shape != shapes.end()) range.count = shape->second;
}

void loadRanges(const char* file, TableArray<RangeData>& table, const ShapeCodes& shapes) {
    for (const TableRow& row : TableFile(file)) {
        if (row.position >= RangeTables::kRanges) {
            reportTable(file, "has more than " + std::to_string(RangeTables::kRanges) + " ranges");
            return;
        }
        RangeData& range = table.slot(row.position);
        readRange(range, row.text("json").c_str(), shapes);
        range.cname = row.text("cname");
    }
}

bool isRange(int slot) { return slot >= 0 && slot < RangeTables::kRanges; }

} // namespace

void RangeTables::getDicMpSe() { loadRanges("json/dic_mp_se.json", m_aMpRange, kEffectShapes); }

void RangeTables::getDicAtkSe() { loadRanges("json/dic_atk_se.json", m_aAtkRange, kAttackShapes); }

void RangeTables::getAtkSe(const char* json, int slot) {
    if (isRange(slot)) readRange(m_aAtkRange.slot(slot), json, kAttackShapes);
}

void RangeTables::getMpSe(const char* json, int slot) {
    if (isRange(slot)) readRange(m_aMpRange.slot(slot), json, kEffectShapes);
}

bool RangeTables::canRangeEffect(int range, int x0, int y0, int x, int y) const {
    const RangeData& cells = m_aAtkRange[range];
    // An empty list has no points[0], so it has to be turned away first.
    if (cells.count == 0) return false;
    // Tested before the loop, as a lone offset of this code has the count -1. The other shapes are
    // below 0 too, so the loop is skipped and they give false.
    if (cells.points[0] == kWholeMap) return true;
    for (int i = 0; i < cells.count; ++i)
        if (x0 + cells.points[2 * i] == x && y0 + cells.points[2 * i + 1] == y) return true;
    return false;
}
