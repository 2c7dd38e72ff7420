// Enemies who appear on cells drawn by lot.
#include "battle/rules/Figures.h"
#include "script/Forces.h"
#include "script/commands/ForceCommands.h"
#include "script/commands/Messages.h"

using namespace messages;

namespace {

enum { kAsRange = 1, kAsList = 2 }; // how cells and hero ids are given

// A line such as "1,…": a digit that says how the rest is meant.
struct FormAndList {
    // A line "1,3,4" gives form 1 and list "3,4". The cap at the line's length keeps substr from
    // throwing when there are fewer than two characters, and the list is then empty.
    explicit FormAndList(const std::string& line)
        : form(integer(line.substr(0, 1))), list(line.substr(std::min<size_t>(line.size(), 2))) {}

    int form;
    std::string list;
};

std::vector<Cell> cellsOffered(const FormAndList& area) {
    if (area.form == kAsRange) {
        const std::vector<Cell> cells = cellsOf(groups(area.list), true);
        // A range of fewer than two cells counts as none, and the message then ends without a
        // dispatch.
        return cells.size() > 1 ? cells : std::vector<Cell>();
    }
    std::vector<Cell> cells;
    for (const auto& [place, cell] : groups(area.list)) cells.emplace_back(cell[0], cell[1]);
    return cells;
}

// Nobody is picked twice, nor anybody who is in the enemy's list already.
std::vector<int> pickHeroIds(int count, int form, const IntMap& ids) {
    std::set<int> taken;
    for (const HistoryActor* enemy : armyOf(kEnemyCamp)) taken.insert(enemy->actorId + 1);
    const int lowest = std::min(ids[0], ids[1]), highest = std::max(ids[0], ids[1]);
    const int64_t range = static_cast<int64_t>(highest) - lowest + 1;

    std::vector<int> picks;
    for (int pick = 0; pick < count; ++pick) {
        int heroId = form == kAsList ? ids[pick] : 0;
        // Counts the taken ids within the bounds, since the draw below ends only if one is free.
        // With 10 to 12 offered and 10 and 12 taken, 2 is below 3 and 11 can come up; after that
        // heroId stays 0.
        const bool anyIsFree = std::distance(taken.lower_bound(lowest), taken.upper_bound(highest)) < range;
        if (form == kAsRange && ids.size() >= 2 && anyIsFree) {
            do heroId = static_cast<int>(lowest + rand() % range);
            while (taken.count(heroId));
        }
        // A taken id or a 0 is dropped and not replaced, so the result may be shorter than count.
        if (taken.insert(heroId).second && heroId > 0) picks.push_back(heroId);
    }
    return picks;
}

bool suits(const Cell& cell, const HistoryActor& general) {
    const auto [x, y] = cell;
    const int job = general.getJobId(), terrain = terrainAt(x, y);
    // Terrain is tested first because a negative value must not reach the table as an index.
    return terrain >= 0 && !history->FindActorPosition(x, y) && !history->HasElem(x, y, static_cast<short>(job)) &&
           vxData->m_ppJobWalk[job][terrain] != ChessData::kImpassable;
}

std::optional<Cell> drawCell(const std::vector<Cell>& cells, std::set<Cell>& used, const HistoryActor& general) {
    const auto isFree = [&](const Cell& cell) { return !used.count(cell) && suits(cell, general); };
    // Without this test the draw would never end when no cell is free.
    if (std::none_of(cells.begin(), cells.end(), isFree)) return {};
    for (;;) {
        const Cell& cell = cells[rand() % cells.size()];
        // Those already drawn stand on no cell until the dispatch runs, so used is what keeps two
        // of them off the same one.
        if (isFree(cell)) return *used.insert(cell).first;
    }
}

} // namespace

// Lines: how many; the cells; the hero ids; whether hidden; then perhaps a facing from 1, and extra levels.
void ScriptMsgTransmit::DispatchRandEnemy(const Lines& lines) {
    constexpr int kFacings = 4;
    const auto optional = [&lines](size_t line) { return line < lines.size() ? integer(lines[line]) : 0; };
    const FormAndList area(lines[1]), heroes(lines[2]);
    const IntMap ids = numbers(heroes.list);
    // A list of cells or a single hero id brings one enemy at most. The bound also keeps the
    // writes to entries within the array.
    const int most = area.form == kAsList || ids.size() == 1 ? 1 : ScriptDispatchEnemy::kEntries;
    // Settled once, so all enemies of one message face the same way; a facing of 1 to 4 becomes 0
    // to 3.
    const int facing = optional(4) >= 1 && optional(4) <= kFacings ? optional(4) - 1 : rand() % kFacings;
    const std::vector<Cell> cells = cellsOffered(area);
    if (cells.empty()) return;

    ScriptDispatchEnemy dispatch;
    std::set<Cell> used;
    for (const int heroId : pickHeroIds(std::min(integer(lines[0]), most), heroes.form, ids)) {
        const HistoryActor* const general = scriptGeneral(heroId - 1);
        const std::optional<Cell> cell = general ? drawCell(cells, used, *general) : std::nullopt;
        if (!cell) continue;
        dispatch.entries[dispatch.entryCount++] = {
            .actorId = heroId - 1,
            .hidden = std::max(integer(lines[3]), 0),
            .x = cell->first,
            .y = cell->second,
            .facing = facing,
            .aiType = 0,
            .extraLevel = optional(5),
        };
    }
    dispatch.HandleScript();
}
