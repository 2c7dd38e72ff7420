/*
 * Paints a scrolling map with units on it and turns taps into orders for them. Units and their
 * goals are kept in map pixels, while pointers and painting use screen pixels, so input adds the
 * scroll offset and painting subtracts it. One click chooses a unit, the next sets its goal, and
 * the timer moves it there step by step. A confirmed question starts a countdown that the timer
 * lowers and the painting reads to make the units flash.
 */
#include "FieldScreen.h"

#include "core/Button.h"
#include "core/ChessViewTool.h"
#include "core/DBufferGraphics.h"
#include "core/Message.h"
#include "net/ITools.h"
#include "ui/dialogs/ExitGameLayer.h"

namespace {

constexpr int kCell = 60;
constexpr int kStep = 3;
constexpr int kReach = 3; // cells around the chosen unit
constexpr int kCheer = 60;
constexpr int kButtonSize = 66;
// Each button also sends the next number.
constexpr int kAskButton = 10, kQuitButton = 20;

DSizeF screenSize() { return ChessViewTool::getInstance()->getScreenSize(); }
// Integer division drops the remainder, so pixel 130 gives 120, the edge of its cell.
int cellOf(int pixel) { return pixel / kCell * kCell; }

} // namespace

// The initialisers call load, which appends to pictures; this works because pictures is declared
// before the three pointers and so is constructed first.
FieldScreen::FieldScreen()
    : Screen(100), map(load("img/HM/1.jpg")), reach(load("new_ui/Range/box_bg2.png")),
      cursor(load("new_ui/Range/box_bg1.png")) {
    addUnits();
    const int right = static_cast<int>(screenSize().width) - kButtonSize - 16;
    const int bottom = static_cast<int>(screenSize().height) - kButtonSize - 16;
    addButton("img_ui/war_ui/icon2_tuichu.png", right, bottom, kQuitButton);
    addButton("img_ui/war_ui/icon2_intelligence.png", right - 80, bottom, kAskButton);
}

// The image belongs to pictures and stays in place when the vector grows, so the plain pointer
// holds as long as the screen does. A picture that fails to load becomes an image of one pixel,
// which spares callers a null check.
VxImage* FieldScreen::load(const char* name) {
    pictures.emplace_back(CreateLocalImageFile(name));
    if (!pictures.back()) pictures.back() = std::make_unique<VxImage>(1, 1);
    return pictures.back().get();
}

void FieldScreen::addUnits() {
    const struct {
        const char* sheet;
        int x, y;
    } army[] = {{"img/UnitS/1_1_mov.png", 4, 3},  {"img/UnitS/2_1_mov.png", 6, 4},  {"img/UnitS/3_1_mov.png", 5, 6},
                {"img/UnitS/1_3_mov.png", 10, 3}, {"img/UnitS/2_3_mov.png", 11, 5}, {"img/UnitS/4_3_mov.png", 9, 6}};
    for (const auto& soldier : army) {
        const DPoint place{soldier.x * kCell, soldier.y * kCell};
        // The goal starts as the unit's own place, so it stands still. Units are added during
        // construction alone: chosen points into this vector, and a later push_back could leave it
        // dangling.
        units.push_back({load(soldier.sheet), place.x, place.y, place});
    }
}

void FieldScreen::addButton(const char* picture, int x, int y, int id) {
    const DRect place{x, y, kButtonSize, kButtonSize};
    auto* button = new ::Button(&place, "", id, load(picture));
    button->setDrawButtonRect(false);
    appendControl(button);
}

// --- frames -------------------------------------------------------------------

int FieldScreen::handleTimer() {
    for (Unit& unit : units) march(unit);
    cheering = std::max(cheering - 1, 0);
    return Screen::handleTimer();
}

// Sideways first, then up or down.
void FieldScreen::march(Unit& unit) const {
    // The clamp also shortens the last step: 100 pixels to go give 3, while -2 gives -2, so a unit
    // stops exactly on its goal. A unit that has arrived keeps its facing.
    const int dx = std::clamp(unit.goal.x - unit.x, -kStep, kStep);
    const int dy = dx ? 0 : std::clamp(unit.goal.y - unit.y, -kStep, kStep);
    if (dx) unit.facing = dx > 0 ? 1 : 3;
    if (dy) unit.facing = dy > 0 ? 2 : 0;
    unit.x += dx;
    unit.y += dy;
}

void FieldScreen::onPaint(DBufferGraphics* g) {
    g->setColor_RGB(0);
    g->fillRect(0, 0, g->width, g->height);
    g->drawRegion(map, scrollX, scrollY, g->width, g->height, kDrawCopy, 0, 0);
    if (chosen) {
        const int left = cellOf(chosen->x) - scrollX, top = cellOf(chosen->y) - scrollY;
        // Three cells to every side of the unit's own: around is 180 and side 420, which is seven
        // cells.
        const int around = kReach * kCell, side = 2 * around + kCell;
        g->drawTileImage(reach, 0, 0, kCell, kCell, left - around, top - around, side, side);
        g->drawImage(cursor, left, top, kDrawTransparent);
    }
    for (const Unit& unit : units) paintUnit(g, unit);
    Screen::onPaint(g);
}

void FieldScreen::paintUnit(DBufferGraphics* g, const Unit& unit) const {
    // The first of two rows in the sheet, by facing. Left and right share row 4, and right is
    // mirrored. The row changes every 10 frames: facing 3 at frame 25 takes row 4, at frame 35 row
    // 5.
    constexpr int kPoses[] = {2, 4, 0, 4};
    const int size = unit.sheet->width;
    const int pose = kPoses[unit.facing] + frameCount / 10 % 2;
    int flags = kDrawMasked;
    if (unit.facing == 1) flags |= kDrawMirror;
    // White for six frames, then plain for six: a count of 59 to 54 gives 9, which is odd, and 53
    // to 48 gives 8. From 60 that makes five flashes.
    if (cheering / 6 % 2) flags |= 4 * kDrawWhiten;
    const int inset = (kCell - size) / 2;
    const int left = unit.x + inset - scrollX, top = unit.y + inset - 6 - scrollY;
    g->drawRegion(unit.sheet, 0, pose * size, size, size, flags, left, top);
}

// --- touches ------------------------------------------------------------------

int FieldScreen::pointerPressed(int x, int y) {
    // Without this a new drag would start from the last point of the one before, and the map would
    // jump.
    lastDrag = {x, y};
    return Screen::pointerPressed(x, y);
}

int FieldScreen::pointerPressDragged(int x, int y) {
    const DSizeF screen = screenSize();
    // Moving the finger from 300 to 280 raises scrollX by 20, so the map follows it. The inner max
    // keeps the upper limit from falling below 0 on a map smaller than the screen, which
    // std::clamp does not allow.
    scrollX = std::clamp(scrollX + lastDrag.x - x, 0, std::max(0, map->width - static_cast<int>(screen.width)));
    scrollY = std::clamp(scrollY + lastDrag.y - y, 0, std::max(0, map->height - static_cast<int>(screen.height)));
    lastDrag = {x, y};
    return Screen::pointerPressDragged(x, y);
}

int FieldScreen::RpointerPressed(int x, int y) {
    if (unitAt(x + scrollX, y + scrollY)) ask();
    return 1;
}

int FieldScreen::pointerClicked(int x, int y) {
    const int mapX = x + scrollX, mapY = y + scrollY;
    if (Unit* unit = unitAt(mapX, mapY)) {
        // A second click on the chosen unit drops the choice. Since units are looked for first, a
        // click on another unit chooses that one and does not send the first there.
        chosen = unit == chosen ? nullptr : unit;
    } else if (chosen) {
        chosen->goal = {cellOf(mapX), cellOf(mapY)};
        chosen = nullptr;
    }
    return 1;
}

FieldScreen::Unit* FieldScreen::unitAt(int mapX, int mapY) {
    for (Unit& unit : units)
        if (isPointerInBound(mapX, mapY, unit.x, unit.y, kCell, kCell)) return &unit;
    return nullptr;
}

void FieldScreen::onMessage(Message* message) {
    if (message->code == kAskButton + 1) ask();
    if (message->code != kQuitButton + 1) return;
    ExitGameLayer* question = ExitGameLayer::getInstance();
    // The dialog is a shared instance, and a node that already has a parent must not be added
    // again.
    if (!question->isRunning()) Director::getInstance()->getRunningScene()->addChild(question, 999);
}

void FieldScreen::ask() { ITools::getInstance()->createConfirmNode("全军听令，准备出征！", 22, this); }

void FieldScreen::callBackConfirm() { cheering = kCheer; }
