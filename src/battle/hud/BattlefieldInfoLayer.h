#pragma once

#include "core/YxLayer.h"

class ActionGain;
class BattleControler;
class BattleMiniMap;
class PictureButton;
class SmallFaceSprite;

// The head-up display of a battle. The battle screen makes it and keeps it to the end;
// screen, controller and scripts tell it what to show. It has two phases: the overview
// with round, conditions and commands, and the card of one general with his actions.
// Only its buttons take touches.
class BattlefieldInfoLayer : public YxLayer {
public:
    enum Phase { kOverview = 1, kUnitFocus = 2 };
    enum MiniMapMode { kToggleMiniMap = 0, kShowMiniMap = 1, kHideMiniMap = 2 };
    // The tags of its buttons.
    enum Command {
        kSettings = 1,
        kEndRound,
        kIntelligence,
        kRetreat,
        kPincerAttack,
        kAttack,
        kStrategy,
        kItems,
        kStandBy,
        kAttributesTab,
        kCountsTab,
        kStatesTab,
    };

    static BattlefieldInfoLayer* create(BattleControler* controler);
    const char* className() const override { return "BattlefieldInfoLayer"; }
    bool init(BattleControler* owner);

    // Outside the own turn neither phase shows.
    void setBattleShow(int phase);

    // --- the overview -----------------------------------------------------
    void updataRoundShow();
    void updataWeatherIcon();
    // A condition that is decided keeps its colour.
    void updataWinCon(bool atEnd);
    void hurtBossHp(int hp);
    void setSettingIsVisible();
    void setAutoMenuState(bool on); // and the game state's switch
    void setAutoMenuEnable(bool enabled);
    void updateAutoMenuState(); // in a room, where the switch is in the battle's data
    void setReplayMenuState();  // for the rest of the battle
    void updateMiniMapVisible(int mode);
    void miniMapInit();

    // --- the card (BattlefieldInfoLayerCard.cpp) --------------------------
    void updataActorShow(HistoryActor* general);
    void updateLandInfo();

    // --- actions and taps (BattlefieldInfoLayerActions.cpp) ---------------
    void updateActionMenu();
    void updateActionInfo(); // the hint of what the player is choosing
    void setActionMenuFalse();
    void guideClickSkill();
    void clickMenuBack(int command);
    void clickAutoMenuBack();
    void clickMenuExit();
    // A unit panel has closed, and at which touch.
    void RunFunction(int panel) override;
    void childTouchPenetration(Touch* touch, int panel) override;

private:
    static constexpr int kConditionRows = 3;
    static constexpr int kBossSlots = 3;
    static constexpr int kTabs = 3;
    static constexpr int kStateCells = 9; // of each kind

    struct ConditionRow {
        Sprite* ground = nullptr;
        Label* text = nullptr;
        int decided = 0; // 1 reached, -1 failed
    };
    struct Gauge {
        Sprite* bar = nullptr;
        Label* number = nullptr;
    };

    void initNomalShow();
    void addInfoBar();
    void addCommands();
    void addAutoToggle();
    void addConditionRows();
    void addWarEffect();
    void addBossBar();
    void addBossSlot(int slot);
    void addBossHp();
    PictureButton* addCommand(Node* parent, const std::string& name, const std::string& picture, int command);
    void showCommands();
    void showAutoOn(bool on);
    bool permitAuto();

    void initBattleShow();
    void addHint();
    float addPortrait();
    float addGauges(float left);
    Gauge addGauge(const std::string& name, const char* icon, const char* filling, const Vec2& place);
    float addStateCells(float left);
    void addTab(int index, float left);
    void addActions();
    void showIdentity();
    void showGauges();
    void showStates();

    void offerActions();
    const ActionGain* plannedAction() const;
    void showHint(bool on);
    void chooseAction(int command);
    void openUnitPanel(int panel);

    BattleControler* controler = nullptr;
    HistoryActor* shownGeneral = nullptr;
    bool replaying = false;

    Sprite* infoBar = nullptr;
    Sprite* weatherIcon = nullptr;
    int shownWeather = 0;
    Sprite* roundBar = nullptr;
    Label* roundLabel = nullptr;
    Node* mapGroup = nullptr;
    BattleMiniMap* miniMap = nullptr;
    PictureButton* autoToggle = nullptr;
    Node* commandGroup = nullptr;
    Node* commandMenu = nullptr;
    Node* replayMenu = nullptr;
    ConditionRow conditionRows[kConditionRows];
    bool conditionsNamed = false;
    Sprite* bossBar = nullptr;
    Sprite* bossBarFill = nullptr;
    Sprite* bossMasks[kBossSlots] = {};
    Sprite* bossHpFrame = nullptr;
    Label* bossHpLabel = nullptr;

    Node* unitCard = nullptr;
    Sprite* hintBar = nullptr;
    Label* hintTitle = nullptr;
    Label* hintText = nullptr;
    SmallFaceSprite* face = nullptr;
    Label* nameLabel = nullptr;
    Label* strengthLabel = nullptr;
    Label* jobKindLabel = nullptr;
    Label* levelLabel = nullptr;
    Label* jobLabel = nullptr;
    Sprite* expBar = nullptr;
    Gauge hpGauge, mpGauge;
    Sprite* stateIcons[2][kStateCells] = {}; // by kind
    Label* landName = nullptr;
    Label* landNum = nullptr;
    MenuItem* tabs[kTabs] = {};
    Node* actionMenu = nullptr; // its buttons are tagged with their commands
};
