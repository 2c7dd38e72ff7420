#pragma once

#include "battle/flow/BattleControler.h"
#include "core/EventDelegate.h"
#include "core/Screen.h"

class ActionGainSprite;
class BarrageLayer;
class BattlefieldInfoLayer;
class BattleRepelTool;
class BattleSuccessOrDefeatLayer;
class ChoiceBoxLayer;
class LabelSprite;
class LandInfoSprite;
class MapPainter;
class onLineShowClass;
class TalkLayer;

// The screen on which every battle is fought. It ticks the controller, paints the map with its
// ranges and units, turns taps into the controller's commands, and owns the panels above the
// map. Whoever starts a battle appends one to the kernel; the controller removes it at the end.
class BattleScreen : public Screen, public EventDelegate {
public:
    using CellSet = std::map<int, std::set<int>>; // x to its ys

    static constexpr int kWatchingRoom = 2; // as roomType

    BattleScreen();
    ~BattleScreen() override;
    // The one on the kernel's stack, or null.
    static BattleScreen* current();

    void onAppend() override;
    void onRemove() override;
    int handleTimer() override;
    void onPaint(DBufferGraphics* g) override;
    void onMessage(Message* message) override;
    // Whether something is being shown for which the controller has to wait.
    bool isPaused() const;
    // Whether the controller is in a state in which cells are picked and the map can be dragged.
    bool hasCursor() const;
    // What the player loses by leaving the game now, in words; null for nothing.
    const char* lossByLeaving() const;

    // --- for the controller and the scripts -------------------------------
    void initControl(); // when the battle is entered; from then on the map is shown
    void InitFullScreenPoint();
    static void resetWindow(); // the map is no longer shown
    void updateNotice(std::string text);
    // Plays the gain or the loss of a state over the general; the battle waits for it.
    void addArmBuff(HistoryActor* general, int buffId, bool scroll);
    // The cells from one corner to the other blink for a second; the battle waits for it.
    void highlight(int x0, int y0, int x1, int y1);
    void SetHighLightArea(); // the one that the game state keeps
    void updateWeather();
    float updateWeatherScale(float scale) { return scale; }
    void PainBustsetbuttonvisible(int) { bustButtonFlag = !bustButtonFlag; }
    void setPlayback(bool on) { playback = on; }
    // HUD and comment bar together: 1 the battle's view, 2 a general's.
    void setBattleShow(int mode);
    void hidePanels(); // both, while an action plays
    // After a move, or one taken back: what the own side has from its neighbours and its ground.
    static void refreshOwnSide();

    // --- dialogs ----------------------------------------------------------
    using EventDelegate::childCallBack;
    using EventDelegate::updateRTDate;
    void nextRound();                         // asks whether to end the turn
    void RunFunction(int confirmed) override; // its answer
    void updateRTDate(int kind) override;     // 1 retreat, 2 the box has closed
    void ChildCloseLayer(int) override { openLayer = nullptr; }
    // The tutorial presses the skill button.
    void childCallBack(Json::Value message) override;
    void ExitBattleFunc();

    // --- the clock of a cross-server war ----------------------------------
    void startTime();
    void endTime();
    void UpdateCurTime(float seconds);

    // --- taps (BattleScreenInput.cpp) -------------------------------------
    int pointerPressed(int x, int y) override;
    int pointerDragged(int x, int y) override;
    int pointerPressDragged(int x, int y) override;
    int pointerReleased(int x, int y) override;
    int pointerClicked(int x, int y) override;
    int RpointerPressed(int x, int y) override; // cancels
    // The controller's own tap, which passes while the player's are refused.
    int autopointClicked(int x, int y);

    // --- a battle in a room (BattleScreenOnline.cpp) ----------------------
    void LoadOnlineStartData(Json::Value start);
    void setReconnectData(int seconds, std::string code);
    // A message of the room.
    void onHttpReqSucceed(int code, Json::Value message) override;
    void loadPvpOnlineData(Json::Value message);
    void analysisBattleData(Json::Value message);
    void BattleClickAnalysis(Json::Value message);
    void pvpOnlineNextStep();
    void setPvpOnlineShowElem(bool);
    void onlinePvpPlayVideoEnd();
    void UpdateOnlineTime(float);
    void setCannotClick() { clickBlock = 1; }
    // Whether it is the player who leads the present turn.
    bool leadsTurn() const { return mayAct && roomType != kWatchingRoom; }
    // Whether he may order that general about, in a room or outside.
    bool mayOrder(const HistoryActor& general) const;

    BattleControler controler;
    std::unique_ptr<BattleRepelTool> repelTool; // plays recorded battles; never null
    bool playback = false;                      // a record drives the battle
    int winFlag = 1;                            // a script clears it to lose
    std::map<int, std::string> winTexts;        // by line, from 0
    std::map<int, std::string> loseTexts;
    std::vector<DPoint> fullScreenPoints;        // every cell, x outside
    std::set<int> enemyHeroIds;                  // of those who began the battle as enemies
    Weak<BattleSuccessOrDefeatLayer> settlement; // once it is decided

    DPoint cursor;
    HistoryActor* cellActor = nullptr; // who stands there, or who is highlighted
    DRect highlightRect;               // in pixels of the map
    int highlightCounter = -1;         // 0 starts it, -1 off
    CellSet flashCells;
    int flashTimer = -1; // 0 starts it, -1 off
    CellSet markCells;
    int markFlag = -1; // 0 hides them

    // The nodes stay valid as long as the screen; all but the first are children of the first.
    Layer* mapLayer = nullptr;
    BattlefieldInfoLayer* infoLayer = nullptr;
    BarrageLayer* barrageLayer = nullptr;
    ActionGainSprite* gainSprite = nullptr;
    LandInfoSprite* landInfo = nullptr;
    LabelSprite* tipBox = nullptr;
    TalkLayer* talkLayer = nullptr;
    onLineShowClass* clockNode = nullptr;

    // The battle waits while one of these is set.
    Layer* openLayer = nullptr;
    ChoiceBoxLayer* choiceBox = nullptr;
    Node* buffAnimation = nullptr;

    // Of a battle in a room.
    int roomType = 0;
    std::string firstSideCode, secondSideCode, actingCode;
    bool mayAct = true;
    int onlineSeconds = 0; // left of the turn; in a cross-server war, since the start
    int clickBlock = 0;    // taps are refused while this or the next is not 0
    int onlineAutoResult = 0;
    CellSet onlineMoveRegion;
    CellSet onlineAttackRegion; // as offsets from the current general

private:
    class Tap;

    enum { kFirstSide, kSecondSide };
    using SideNodes = std::array<Node*, 2>;

    void buildPanels();
    void choosePlayback();
    void buildOnlineNodes();
    void showActingSide(const SideNodes& nodes);
    void setActingCode(std::string code);
    void startTurnClock();
    void showTurnSeconds();
    void closePicker();
    void showClick(const Json::Value& click);
    void cancelInState();
    void cancelTargetChoice();
    void leaveWayChoice(HistoryActor* nextCurrent);
    void leaveDispatch();
    void dropChoices();
    bool isBlocked() const { return clickBlock != 0 || onlineAutoResult != 0; }
    void advanceBlinking();
    void refreshLandInfo();

    void askBeforeClosing(EventCustom* closing);

    std::unique_ptr<MapPainter> painter;
    RefPtr<Node> heldMapLayer; // also when somebody closes all layers
    RefPtr<Node> eventLayer;
    RefPtr<CustomListener> closingListener;
    Armature* weather = nullptr;
    Label* elapsedLabel = nullptr;
    SideNodes sideBanners{};
    SideNodes turnPictures{};
    std::deque<Json::Value> waitingMessages; // of the room, while earlier steps are played
    DPoint pressPoint;
    Weak<Layer> turnQuestion; // of nextRound, until it is answered; it lies over all screens
    bool landInfoPending = false;
    bool landInfoAllowed = true;
    bool bustButtonFlag = false;
    bool heldToCancel = false; // the finger that is down
    bool ownTap = false;       // within autopointClicked
};
