/*
 * Keeps the controls of a full screen and passes paint, timer, touch and key events on to them.
 * Painting, timer and touches walk the list in order, while keys go to the one active control. A
 * removed control moves to a second list that is emptied at the start of the next onSysTimer, so a
 * control may remove itself while it is still handling an event.
 */
#include "core/Screen.h"

#include "core/Chess.h"
#include "core/Host.h"

Screen::Screen(SCREEN_ID id) : screenId(id), chess(Chess::getInstance()) {}

Screen::~Screen() { removeAllControl(); }

void Screen::onPaint(DBufferGraphics* g) {
    for (int i = 0; i < controls.size(); ++i) {
        VxControl* control = controls.elementAt(i);
        if (control && control->visible) control->onPaint(g);
    }
}

void Screen::onSysTimer() {
    // This comes before the timers run, so what they remove now stays alive until the next frame.
    removedControls.removeAllElements();
    handleTimer();
}

int Screen::onKeyPressed(int key) {
    if (key == -1) {
        ChessExit();
        return 1;
    }
    if (activeControl) activeControl->onPressed(key);
    return 0;
}

int Screen::onKeyReleased(int key) {
    if (activeControl) activeControl->onReleased(key);
    return 0;
}

// Controls may come and go while one of them handles the event.
int Screen::offer(int (VxControl::*event)(int, int), int x, int y) {
    // The size is read again on each turn because a handler may change the list. The call through
    // the member pointer is still virtual, so it reaches the override of the control's own class.
    for (int i = 0; i < controls.size(); ++i) {
        VxControl* control = controls.elementAt(i);
        if (control && control->visible && (control->*event)(x, y)) return 1;
    }
    return 0;
}

int Screen::pointerPressed(int x, int y) { return offer(&VxControl::pointerPressed, x, y); }
int Screen::pointerReleased(int x, int y) { return offer(&VxControl::pointerReleased, x, y); }
int Screen::pointerDragged(int x, int y) { return offer(&VxControl::pointerDragged, x, y); }
int Screen::pointerPressDragged(int x, int y) { return offer(&VxControl::pointerPressDragged, x, y); }
int Screen::RpointerPressed(int x, int y) { return offer(&VxControl::RpointerPressed, x, y); }
int Screen::RpointerReleased(int x, int y) { return offer(&VxControl::RpointerReleased, x, y); }
int Screen::pointerClicked(int x, int y) { return offer(&VxControl::pointerClicked, x, y); }

int Screen::handleTimer() {
    for (int i = 0; i < controls.size(); ++i)
        if (VxControl* control = controls.elementAt(i)) control->handleTimer();
    // Hidden controls have had their timer call too; only painting and touches look at visible.
    return ++frameCount;
}

void Screen::appendControl(VxControl* control) {
    control->setOwner(this);
    controls.addElement(control);
}

void Screen::appendActiveControl(VxControl* control) {
    appendControl(control);
    setActiveControl(control);
}

// A control may have been removed by what it told the screen: it is about to be deleted.
void Screen::setActiveControl(VxControl* control) {
    // Refusing leaves the present active control in place. Null is let through and leaves no
    // control with the keys.
    if (control && removedControls.indexOf(control) >= 0) return;
    if (activeControl) activeControl->active = false;
    activeControl = control;
    if (control) control->active = true;
}

void Screen::removeControl(VxControl* control) {
    const int index = controls.indexOf(control);
    if (index < 0) return;
    if (control == activeControl) activeControl = nullptr;
    controls.removeElementAt(index);
    removedControls.addElement(control);
}

// The controls are only moved here. When the destructor calls this, they go with removedControls,
// which is destroyed right after it.
void Screen::removeAllControl() {
    activeControl = nullptr;
    while (controls.size() > 0) removedControls.addElement(controls.removeElementAt(controls.size() - 1));
}
