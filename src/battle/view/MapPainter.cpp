/*
 * Draws a battle frame from back to front, reading the game state, the controller and the screen
 * anew on each call. paint first stores the graphics target, the current general and his cell,
 * which the helpers rely on, so they must not run before it. The controller's state picks the
 * ranges below the units and the area above them. Nearly all cell marks go through the cover
 * overloads, which turn map cells into screen corners.
 */
#include "battle/view/MapPainter.h"

#include "battle/ai/Aiming.h"
#include "battle/view/BattleActor.h"
#include "battle/view/MapElem.h"
#include "battle/view/MapView.h"
#include "core/DBufferGraphics.h"
#include "data/GameIds.h"

namespace {

using enum BattleControler::State;

constexpr int kFogPictures = 14;
constexpr int kBlinkPeriod = 20;
constexpr int kItemReach = 705;
constexpr int kSplashEffects[] = {1221, 208}; // a blow covers an effect range; the first goes before
// These negative counts name shapes, not numbers of listed cells.
enum AreaShape { kCoversEverything = -2, kCoversCharge = -13 };

std::unique_ptr<VxImage> rangePicture(int number) { return loadMapPicture(Fmt("new_ui/Range/box_bg%d.png", number)); }

// With a period of 20, counts 0 to 9 are lit, 10 to 19 dark, and 20 is lit again. A negative
// counter is dark, so it can serve as off.
bool isLit(int counter) { return counter >= 0 && counter % kBlinkPeriod < kBlinkPeriod / 2; }

// The first of his splashes whose count of cells passes the test, or null.
const RangeData* splashOf(HistoryActor& general, bool (*passes)(int count)) {
    for (const int effect : kSplashEffects) {
        if (!general.isHadSpecial(effect)) continue;
        // The special's value counts ranges from one: value 3 is row 2. It must therefore be at
        // least 1. If the first splash fails the test, the second still gets its chance.
        const RangeData& range = vxData->m_aMpRange[general.getSpecialInt(effect) - 1];
        if (passes(range.count)) return &range;
    }
    return nullptr;
}

} // namespace

// fog starts with one null entry, so that fog number 1 sits at index 1 and the grid's numbers need
// no shift.
MapPainter::MapPainter(BattleScreen& screen)
    : screen(screen), controler(screen.controler), cursor(rangePicture(1)), ownWay(rangePicture(2)),
      otherWay(rangePicture(4)), attack(rangePicture(3)), skillRange(rangePicture(7)), area(rangePicture(6)),
      target(rangePicture(5)), pincerTarget(rangePicture(11)), regionMark(rangePicture(20)),
      boss(loadMapPicture("new_ui/battle/war_boss.png")), fog(1) {
    for (int number = 1; number <= kFogPictures; ++number)
        fog.push_back(loadMapPicture(Fmt("new_ui/Range/fog_%d.png", number)));
}

// Stays in this file, where VxImage is a complete type for the unique_ptr members.
MapPainter::~MapPainter() = default;

void MapPainter::paint(DBufferGraphics* graphics) {
    g = graphics;
    general = history->curActor;
    // Without a current general the old cell remains, which is harmless as long as home is used
    // only after a test of general.
    if (general) home = {general->cellX, general->cellY};
    const int state = controler.state;

    // The order of these calls is the stacking order: ranges lie under the units, the boss icon
    // and the action's area over them, and the fog over everything.
    paintBG();
    paintMapElem();
    if (screen.markFlag) cover(regionMark, screen.markCells);
    if (general) paintRanges();
    if (screen.hasCursor()) cover(cursor, screen.cursor);
    if (state == kShowingTarget && controler.ai.mostGain) cover(attack, controler.ai.mostGain->hit);
    paintBlinking();
    paintActor();
    paintBossIcon();
    if (general && (state == kChoosingTarget || state == kShowingTarget)) paintActionGain();
    paintDenseFogRegion();
}

// --- cells ------------------------------------------------------------------------

void MapPainter::cover(const Picture& picture, DPoint cell) {
    const DPoint corner = cellCorner(cell.x, cell.y);
    g->drawImage(picture.get(), corner.x, corner.y, kDrawTransparent);
}

// Leaves out the first `skipped` cells: with 1, the first cell fails the test and the second
// passes it.
void MapPainter::cover(const Picture& picture, const RangeData& range, DPoint around, int skipped) {
    for (const DPoint cell : aiming::CellsAround(around, range))
        if (skipped-- <= 0) cover(picture, cell);
}

// The set maps each x to its column of y values. Without `around` the entries are map cells
// themselves; with his home cell they are offsets from it.
void MapPainter::cover(const Picture& picture, const BattleScreen::CellSet& offsets, DPoint around) {
    for (const auto& [x, column] : offsets)
        for (const int y : column) cover(picture, DPoint{around.x + x, around.y + y});
}

void MapPainter::coverAllButGeneral(const Picture& picture) {
    for (const DPoint& cell : screen.fullScreenPoints)
        if (cell.x != home.x || cell.y != home.y) cover(picture, cell);
}

// --- below the units --------------------------------------------------------------

void MapPainter::paintBG() {
    const VxImage* map = history->storyBackground;
    const DPoint corner = cellCorner(0, 0);
    const DRect view = viewRect();
    // Nothing clears the frame buffer, and a small map leaves some of it free.
    if (!map || corner.x > 0 || corner.y > 0 || corner.x + map->width < view.width ||
        corner.y + map->height < view.height) {
        g->setColor_RGB(0);
        g->fillRect(0, 0, view.width, view.height);
    }
    g->drawImage(map, corner.x, corner.y, kDrawCopy);
}

void MapPainter::paintMapElem() {
    for (int i = 0; i < history->mapElems.size(); ++i) history->mapElems.elementAt(i)->paint(g);
}

void MapPainter::paintRanges() {
    switch (controler.state) {
    case kShowingWay:
    case kChoosingWay: return paintMoveRegion(false);
    case kDispatching: return paintMoveRegion(true);
    case kChoosingTarget:
    case kMenuOnly: return paintAttackRegion();
    default: return;
    }
}

// The camp of the current general decides, so the same way list looks different for one's own side
// and for the others.
const MapPainter::Picture& MapPainter::wayPicture() const { return general->camp == kOwnCamp ? ownWay : otherWay; }

void MapPainter::paintMoveRegion(bool waysOnly) {
    // Room battles take their regions from the screen instead of the way list and the gain list.
    if (history->battleType == kRoomBattle) return paintOnlineMoveRegion();
    const DList<MovePath>* ways = BattleActor::moveList;
    for (int i = 0; ways && i < ways->size(); ++i) cover(wayPicture(), ways->elementAt(i)->cell());
    // While dispatching, the attack area is left out, but the generals in the gain list are still
    // marked.
    if (!waysOnly) paintAttackArea();
    paintAttackGainRegion();
}

void MapPainter::paintAttackRegion() {
    if (history->battleType == kRoomBattle) paintOnlineAttackRegion();
    if (controler.selectedGood) {
        // The special's value is the row itself here, without the minus one that splash ranges
        // need.
        const int range = general->isHadSpecial(kItemReach) ? general->getSpecialInt(kItemReach) : kItemRange;
        cover(attack, vxData->m_aAtkRange[range], home);
        cover(attack, home);
    } else if (controler.selectedSkill) {
        paintSkillRange(*controler.selectedSkill);
    } else {
        paintAttackArea();
        paintAttackGainRegion();
    }
}

// kAnywhere lights the field except his own cell, and any other negative count paints nothing.
// With a listed range, his own cell is added only when the skill's object is not zero.
void MapPainter::paintSkillRange(const SkillAttr& skill) {
    const RangeData& range = vxData->m_aAtkRange[offeredReach(skill, *general)];
    if (range.count == aiming::kAnywhere) coverAllButGeneral(skillRange);
    if (range.count < 0) return;
    cover(skillRange, range, home);
    if (skill.object) cover(skillRange, home);
}

void MapPainter::paintAttackArea() {
    for (const auto& [index, offset] : general->getAttackAreaPoint())
        cover(attack, DPoint{home.x + offset.first, home.y + offset.second});
}

void MapPainter::paintAttackGainRegion() {
    // A splash in a shape of the rules' own would mark generals whom he cannot aim at.
    const bool marksFirstOnly = splashOf(*general, [](int count) { return count < 0; });
    // Collected before anything is painted: each general is marked once, so a candidate without a
    // pincer that came first would otherwise fix the plain mark on him.
    std::set<int> pincered;
    for (const GainPtr& candidate : controler.ai.gainList)
        if (candidate->pincerMap) pincered.insert(candidate->pincerMap->target);

    std::set<const HistoryActor*> marked;
    for (const GainPtr& candidate : controler.ai.gainList) {
        for (const auto& entry : candidate->singleGains) {
            const HistoryActor* struck = entry->hitActor;
            // The pincer's target is an actor id plus one, so target 8 means actorId 7. The set's
            // insert fails for a general already marked by another candidate.
            if (struck && marked.insert(struck).second)
                cover(pincered.count(struck->actorId + 1) ? pincerTarget : target,
                      DPoint{struck->cellX, struck->cellY});
            if (marksFirstOnly) break;
        }
    }
}

void MapPainter::paintOnlineMoveRegion() {
    // The ways are map cells, whereas the attack region holds offsets from his cell.
    cover(wayPicture(), screen.onlineMoveRegion);
    cover(attack, screen.onlineAttackRegion, home);
}

void MapPainter::paintOnlineAttackRegion() {
    cover(controler.selectedSkill ? skillRange : attack, screen.onlineAttackRegion, home);
}

void MapPainter::paintBlinking() {
    const DRect& lit = screen.highlightRect;
    // The picture is tested here because its size is read. The rectangle is in map pixels, so the
    // scroll is taken off to reach the screen.
    if (attack && isLit(screen.highlightCounter))
        g->drawTileImage(attack.get(), 0, 0, attack->width, attack->height, lit.x - history->mapScrollX,
                         lit.y - history->mapScrollY, lit.width, lit.height);
    if (isLit(screen.flashTimer)) cover(attack, screen.flashCells);
}

// --- the units and above ----------------------------------------------------------

void MapPainter::paintActor() {
    // The map sorts by row, then by id, so a unit lower on the map is painted later and overlaps
    // the one above. The id also keeps units of the same row from replacing each other.
    std::map<std::pair<int, int>, BattleActor*> byRow;
    for (int i = 0; i < controler.units.size(); ++i) {
        BattleActor* unit = controler.units.elementAt(i);
        byRow[{unit->actor->cellY, unit->actor->actorId}] = unit;
    }
    for (const auto& [place, unit] : byRow) unit->paint(g, controler.state, controler.selectedSkill);
}

void MapPainter::paintBossIcon() {
    constexpr int kMiddle = 24;
    for (const auto& [heroId, number] : history->bossSet) {
        // Boss numbers are actor ids plus one: number 5 looks up actor 4. A general who is absent,
        // hidden or not among the enemy heroes gets no icon.
        const auto found = history->actorMap.find(heroId - 1);
        if (!boss || found == history->actorMap.end() || found->second->hidden || !screen.enemyHeroIds.count(heroId))
            continue;
        const DPoint corner = generalCorner(*found->second);
        // Centred 24 pixels from the general's left edge, with its bottom at his top: an icon 20
        // wide starts at 14.
        g->drawImage(boss.get(), corner.x + kMiddle - boss->width / 2, corner.y - boss->height, kDrawTransparent);
    }
}

// The first offset of an effect range is its middle, where the cursor is.
void MapPainter::paintActionGain() {
    if (controler.selectedSkill) return paintSkillArea(*controler.selectedSkill);
    if (controler.selectedGood) return;
    // Only a splash with listed cells is drawn here; those with a negative count are passed over.
    if (const RangeData* splash = splashOf(*general, [](int count) { return count > 0; }))
        cover(area, *splash, screen.cursor, 1);
}

void MapPainter::paintSkillArea(const SkillAttr& skill) {
    const RangeData& range = vxData->m_aMpRange[aiming::areaRowOf(skill, *general)];
    cover(area, range, screen.cursor, 1);
    if (range.count == kCoversEverything) coverAllButGeneral(area);
    if (range.count != kCoversCharge) return;
    // A charge has no fixed cells, so they come from the gain computed for the cursor's cell.
    // Without such a gain no charge is drawn.
    if (const ActionSingleGain* entry = controler.getSingleGain(screen.cursor.x, screen.cursor.y, 0))
        for (const auto& [index, cell] : entry->dashCells) cover(area, cell);
}

void MapPainter::paintDenseFogRegion() {
    const auto& grid = history->fogGrid;
    const DRect view = viewRect();
    // The last pixel is width - 1; using the width itself could take in a column beyond the view.
    const DPoint first = cellAt(0, 0), last = cellAt(view.width - 1, view.height - 1);
    // Clipping to both view and grid keeps the indices valid when the view reaches past the map.
    // Each row is checked by its own length.
    for (int y = std::max(first.y, 0); y <= last.y && y < std::ssize(grid); ++y)
        for (int x = std::max(first.x, 0); x <= last.x && x < std::ssize(grid[y]); ++x)
            if (grid[y][x] && grid[y][x] < fog.size()) cover(fog[grid[y][x]], DPoint{x, y});
}
