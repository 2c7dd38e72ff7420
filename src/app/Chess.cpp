#include "core/Chess.h"

#include "battle/flow/BattleControler.h"
#include "core/ChessApplication.h"
#include "core/ChessFile.h"
#include "core/ChessSound.h"
#include "core/DBufferGraphics.h"
#include "core/Message.h"
#include "core/ScreenResponse.h"
#include "core/VxGameArchitecture.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "data/ModConst.h"
#include "model/History.h"
#include "platform/AutoUpdateScene.h"
#include "platform/QdAVKit.h"
#include "screens/login/AntiAddictionLayer.h"

// Lives as long as the process. It stands before it is initialised, since what it brings
// up may ask for it.
Chess* Chess::getInstance() {
    static Chess* instance = nullptr;
    if (!instance) {
        instance = new Chess;
        instance->Init();
    }
    return instance;
}

void Chess::Init() {
    if (!vxData) vxData = new ChessData;
    if (!modConst) modConst = new ModConst;
    if (!history) history = new History;
    VxGameArchitecture::MakeSureArchitecture();
    std::fill(std::begin(history->settingFlags), std::end(history->settingFlags), 1);
    statConfig = new StatConfig;
    statConfig->release();
    choiceStack.reserve(10);
    qdavkit = QdAVKit::getInstance();
}

void Chess::didFinishLaunching() {
    if (currentScreen) return;
    Layer* first = funConst->GoogleChannel ? static_cast<Layer*>(AutoUpdateScene::create())
                                           : static_cast<Layer*>(AntiAddictionLayer::create());
    if (first) ChessApplication::getInstance()->AddFunctionLayer(first);
}

void Chess::ExitGame() { ChessStopMp3(); }

// --- the stack ----------------------------------------------------------------

void Chess::appendScreen(Screen* screen) {
    if (!screen) return;
    currentScreen = screen;
    activeScreens.addElement(screen);
    screen->onAppend();
}

void Chess::removeScreen(Screen* screen, int makeTopCurrent) {
    Screen* removed = screen ? getScreenByID(screen->screenId) : nullptr;
    if (!removed) return;
    const bool wasCurrent = !currentScreen || removed == currentScreen;
    activeScreens.removeElement(removed);
    removed->onRemove();
    removedScreens.addElement(removed);
    if (!wasCurrent) return;
    const int left = activeScreens.size();
    currentScreen = makeTopCurrent && left > 0 ? activeScreens.elementAt(left - 1) : nullptr;
}

void Chess::removeAllScreen() {
    while (activeScreens.size() > 0) removeScreen(activeScreens.elementAt(activeScreens.size() - 1), 0);
    currentScreen = nullptr;
}

void Chess::removeAllScreen(int keepId) {
    for (int i = activeScreens.size() - 1; i >= 0; --i) {
        Screen* screen = activeScreens.elementAt(i);
        if (screen->screenId != keepId && screen != currentScreen) removeScreen(screen, 0);
    }
}

Screen* Chess::getScreenByID(SCREEN_ID id) const {
    for (int i = 0; i < activeScreens.size(); ++i)
        if (activeScreens.elementAt(i)->screenId == id) return activeScreens.elementAt(i);
    return nullptr;
}

// --- frames -------------------------------------------------------------------

void Chess::OnTimer() {
    removedScreens.removeAllElements();
    if (currentScreen) currentScreen->onSysTimer();
}

void Chess::OnPaint() {
    const bool painted = !threadRun.isEmpty() || activeScreens.size() > 0;
    threadRun.runList();
    // A screen may remove itself while it paints: then the next one has its place.
    for (int i = 0; i < activeScreens.size();) {
        Screen* screen = activeScreens.elementAt(i);
        screen->onPaint(graphics);
        if (i < activeScreens.size() && activeScreens.elementAt(i) == screen) ++i;
    }
    if (!graphics) return;
    if (painted)
        graphics->postScreen();
    else
        graphics->showAgain();
}

// --- touches and keys ---------------------------------------------------------

void Chess::OnPointerPressed(int x, int y) {
    pointerDown = 1;
    dragged = 0;
    if (currentScreen) currentScreen->pointerPressed(x, y);
}

void Chess::OnPointerPressDragged(int x, int y) {
    dragged = 1;
    if (currentScreen) currentScreen->pointerPressDragged(x, y);
}

void Chess::OnPointerReleased(int x, int y) {
    pointerDown = 0;
    longPressed = 0;
    // The release may have closed the screen: the next one is not clicked.
    if (Screen* screen = currentScreen) {
        const int taken = screen->pointerReleased(x, y);
        if (!taken && !dragged && screen == currentScreen) screen->pointerClicked(x, y);
    }
    dragged = 0;
}

void Chess::OnPointerCancelled(int x, int y) {
    dragged = 1;
    OnPointerReleased(x, y);
}

void Chess::OnPointerDragged(int x, int y) {
    if (currentScreen) currentScreen->pointerDragged(x, y);
}

void Chess::OnRPointerPressed(int x, int y) {
    longPressed = 1;
    if (currentScreen) currentScreen->RpointerPressed(x, y);
}

void Chess::OnRPointerReleased(int x, int y) {
    longPressed = 0;
    if (currentScreen) currentScreen->RpointerReleased(x, y);
}

void Chess::OnKeyDown(int key) {
    if (currentScreen && BattleControler::auto_run == 0) currentScreen->onKeyPressed(key);
}

void Chess::OnKeyUp(int key) {
    if (currentScreen && BattleControler::auto_run == 0) currentScreen->onKeyReleased(key);
}

void Chess::OnMsg(Message* message) {
    if (currentScreen) currentScreen->onMessage(message);
    DelMessage(message);
}

void Chess::OnResponse(ScreenResponse* response) {
    Screen* const first = currentScreen;
    if (first && first->onResponse(response)) return;
    for (int i = activeScreens.size() - 1; i >= 0; --i) {
        // The stack may shrink under a screen that does not take it.
        Screen* screen = i < activeScreens.size() ? activeScreens.elementAt(i) : first;
        if (screen != first && screen->onResponse(response)) return;
    }
}

void Chess::SetTalkBuf(char* block) {
    ChessFree(talkBuffer);
    talkBuffer = block;
}
