// What the game shows while its first screens are not built.
#pragma once

#include "core/EventDelegate.h"
#include "core/Screen.h"
#include "core/VxImage.h"

// A battlefield to try the painted full screens on: drag the map, tap a unit and then a
// cell to send it there, hold a finger down to ask it a question.
class FieldScreen : public Screen, public EventDelegate {
public:
    FieldScreen();

    void onPaint(DBufferGraphics* g) override;
    int handleTimer() override;
    int pointerPressed(int x, int y) override;
    int pointerPressDragged(int x, int y) override;
    int RpointerPressed(int x, int y) override;
    int pointerClicked(int x, int y) override;
    void onMessage(Message* message) override;
    // The question was answered with yes.
    void callBackConfirm() override;

private:
    struct Unit {
        VxImage* sheet;
        int x, y;       // pixels of the map
        DPoint goal;    // likewise
        int facing = 2; // 0 up, then clockwise
    };
    VxImage* load(const char* name);
    void addUnits();
    void addButton(const char* picture, int x, int y, int id);
    void march(Unit& unit) const;
    void paintUnit(DBufferGraphics* g, const Unit& unit) const;
    Unit* unitAt(int mapX, int mapY);
    void ask();

    std::vector<std::unique_ptr<VxImage>> pictures;
    VxImage* map;
    VxImage* reach;
    VxImage* cursor;
    std::vector<Unit> units;
    Unit* chosen = nullptr;
    int scrollX = 0, scrollY = 0;
    DPoint lastDrag;
    int cheering = 0; // frames left
};
