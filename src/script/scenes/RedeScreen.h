#pragma once

#include "core/EventDelegate.h"
#include "core/Screen.h"
#include "script/ScriptHandler.h"
#include "script/scenes/RedeLayer.h"
#include "script/scenes/StoryFigures.h"

class ChoiceBoxLayer;
class MenuBarLayer;
class RedeMenuLayer;

// The story before a battle. It runs the story file of the current war, paints the background
// with the generals, walks them, and at the end gives way to the battle screen.
class RedeScreen : public Screen, public EventDelegate {
public:
    enum State {
        kRunning,
        kWalking, // only move commands run
        kMenuOpening,
        kMenu, // the scene runs again whenever the player taps a general
        kChartShown,
        kFaceAppearing,
        kFaceMoving,
        kFaceLeaving,
        kTelling, // the script waits for tellFrames or a tap
        kStartingBattle,
    };

    RedeScreen();
    // The one on the kernel's stack, or null.
    static RedeScreen* current();

    void onRemove() override;
    int handleTimer() override;
    void onPaint(DBufferGraphics* g) override;
    void onMessage(Message* message) override;
    void setLayerVisible(bool visible) override { storyLayer->setVisible(visible); }
    void ChildCloseLayer(int) override { dialogueLayer = nullptr; }

    int pointerPressed(int x, int y) override;
    int pointerDragged(int x, int y) override;
    int RpointerPressed(int x, int y) override;
    int pointerClicked(int x, int y) override;

    // --- for the commands -------------------------------------------------
    void setMenuVisible(bool visible);
    bool GetMenuVisible() const;
    void SetScreenName(std::string name);
    void openDialogue(const std::string& script);
    // After every change of the generals that are shown.
    void InitActorQueue();
    // The faces and the narrator's lines go.
    void leaveChart();
    void gameEnding() {}

    ScriptHandler handler;
    int storyState = kRunning;
    int tellFrames = 0;
    std::vector<HistoryActor*> walkers;
    HistoryActor* clickedActor = nullptr;
    int storyShakeOffset = 0;
    int chapterNumber = 0;
    std::optional<std::string> chapterText; // the banner is shown while there is one
    std::vector<std::string> tellLines;

    const RefPtr<RedeLayer> storyLayer;
    RedeMenuLayer* menuLayer = nullptr; // both are its children
    MenuBarLayer* menuBar = nullptr;
    // The script waits while one of these is set.
    Layer* dialogueLayer = nullptr;
    ChoiceBoxLayer* choiceBox = nullptr;

private:
    // What a story borrows of a general, and the battle must find as it was.
    using Stance = std::tuple<unsigned short, unsigned short, short, signed char, short, short, short, int>;

    void runScript();
    void runMenu();
    void releaseClickedActor();
    void handleActorMove();
    void paintBackground(DBufferGraphics* g) const;
    void paintNormal(DBufferGraphics* g);
    HistoryActor* generalAt(int x, int y) const;
    void keepStances();
    void restoreStances() const;

    bool menuFlag = false;
    int menuOpeningFrames = 0;
    bool awaitsTap = false;   // in the menu, on a general
    bool pointerDown = false; // a long press
    HistoryActor* pointedActor = nullptr;
    short savedFacing = 0; // of the clicked general
    std::vector<HistoryActor*> actorQueue;
    std::map<int, Stance> stances; // by actor id
    StoryFigures figures;
    std::unique_ptr<VxImage> markImage;
    RefPtr<Sprite> titleSprite;
    Label* titleLabel = nullptr;
};
