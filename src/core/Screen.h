#pragma once

#include "core/DList.h"
#include "core/VxControl.h"

class Chess;
class ScreenResponse;
struct Message;

// The kinds of full screens, by which the kernel finds them.
using SCREEN_ID = int;
inline constexpr SCREEN_ID kStoryScreen = 2;
inline constexpr SCREEN_ID kBattleScreen = 3;
inline constexpr SCREEN_ID kDuelScreen = 15;

// The base of the screens that are painted into the frame buffer: battle, story and
// duel. Whoever starts one appends it to the kernel; the kernel deletes it one frame
// after its removal. Its controls get its touches in their order, until one takes them.
class Screen {
public:
    explicit Screen(SCREEN_ID id);
    virtual ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    virtual void onAppend() {}
    virtual void onRemove() {}
    virtual void onPaint(DBufferGraphics* g);
    // Once a frame for the current screen.
    virtual void onSysTimer();
    // Key -1 ends the application.
    virtual int onKeyPressed(int key);
    virtual int onKeyReleased(int key);
    // Not 0: taken.
    virtual int pointerPressed(int x, int y);
    virtual int pointerReleased(int x, int y);
    virtual int pointerDragged(int x, int y);
    virtual int pointerPressDragged(int x, int y);
    virtual int RpointerPressed(int x, int y);
    virtual int RpointerReleased(int x, int y);
    virtual int pointerClicked(int x, int y);
    virtual void onMessage(Message*) {}
    virtual int onResponse(ScreenResponse*) { return 0; }
    virtual Chess* getChess() { return chess; }
    virtual void setLayerVisible(bool) {}
    // Returns the frames so far.
    virtual int handleTimer();

    void appendControl(VxControl* control);
    void appendActiveControl(VxControl* control);
    void setActiveControl(VxControl* control);
    VxControl* getActiveControl() const { return activeControl; }
    // The control is deleted in the next frame.
    void removeControl(VxControl* control);
    void removeAllControl();

    int frameCount = 0;
    VxControl* activeControl = nullptr; // gets the keys
    const SCREEN_ID screenId;
    DList<VxControl> controls{false};
    DList<VxControl> removedControls{true};
    Chess* const chess;

private:
    int offer(int (VxControl::*event)(int, int), int x, int y);
};
