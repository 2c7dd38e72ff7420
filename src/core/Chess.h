#pragma once

#include "core/DThreadRun.h"
#include "core/Screen.h"
#include "core/StatConfig.h"

// The kernel: the stack of painted full screens with the frame buffer that they paint
// into. All of the stack is painted, lowest first; touches and ticks go to the current
// screen alone. The first use makes it, and with it the data store, the game state and
// the architecture.
class Chess {
public:
    static Chess* getInstance();
    Chess(const Chess&) = delete;
    Chess& operator=(const Chess&) = delete;

    // Opens the first screen of the game, unless a full screen is there already.
    void didFinishLaunching();
    void ExitGame();

    // --- the stack --------------------------------------------------------
    void appendScreen(Screen* screen);
    // The lowest screen of the same id leaves the stack at once and is deleted at the
    // next tick, so that a screen may remove itself at any time. Else than with
    // makeTopCurrent nobody is current afterwards, if it was.
    void removeScreen(Screen* screen, int makeTopCurrent);
    void removeAllScreen();
    // All but the current one and those of that id.
    void removeAllScreen(int keepId);
    // The lowest of that id, or null.
    Screen* getScreenByID(SCREEN_ID id) const;
    Screen* getCurrentScreen() const { return currentScreen; }

    // --- from the main layer, once a frame --------------------------------
    void OnTimer();
    void OnPaint();

    // --- touches in design units from the top left, keys, messages --------
    void OnPointerPressed(int x, int y);
    // The touch left its place, so that its end is no click.
    void OnPointerPressDragged(int x, int y);
    void OnPointerReleased(int x, int y);
    // A release that is no click.
    void OnPointerCancelled(int x, int y);
    void OnPointerDragged(int x, int y);
    // Long presses.
    void OnRPointerPressed(int x, int y);
    void OnRPointerReleased(int x, int y);
    void OnKeyDown(int key);
    void OnKeyUp(int key);
    // Deletes the message.
    void OnMsg(Message* message);
    // To the current screen first, then down the stack until one takes it.
    void OnResponse(ScreenResponse* response);

    // A text block that is kept here until the next one; ChessFree frees it.
    void SetTalkBuf(char* block);
    void ClearTalkBuf() { SetTalkBuf(nullptr); }

    StatConfig* getStatConfig() const { return statConfig; }
    DThreadRun* getThreadRun() { return &threadRun; }
    DBufferGraphics* getGraphics() const { return graphics; }

    int longPressed = 0;
    int pointerDown = 0;
    int dragged = 0;
    // What the player chose in a script's boxes, the last one on top: from 1.
    std::vector<int> choiceStack;
    int askAnswer = 0; // 1: the last question of a script was answered with yes
    char* talkBuffer = nullptr;
    DBufferGraphics* graphics = nullptr; // set at launch

private:
    Chess() = default;
    void Init();

    RefPtr<StatConfig> statConfig;
    DList<Screen> activeScreens{false};
    DList<Screen> removedScreens{true};
    Screen* currentScreen = nullptr;
    DThreadRun threadRun;
};
