#pragma once

#include "core/YxLayer.h"
#include "data/GameIds.h"
#include "data/InterfaceTables.h"

class PictureButton;
class HmMenu;

// The home city, where the player stands after logging in and after every battle, and
// from which nearly every feature opens: a wide map with buildings that scrolls sideways,
// buttons along its edges, the levy's stock and the status bar. What opens at which level
// goes by `CityFunction`.
class GameMainPage : public YxLayer {
public:
    static constexpr const char* kPageName = "Main_name";
    static constexpr int kBuildings = 9;                        // the first functions stand on the map
    static constexpr int kFirstButton = CityFunction::workshop; // of the row below, up to `training`

    // afterLogin: takes over the player's record, which the login has brought.
    static GameMainPage* create(bool afterLogin, bool playMusic) {
        return createRef<GameMainPage>(afterLogin, playMusic);
    }
    const char* className() const override { return "GameMainPage"; }

    GameMainPage();
    ~GameMainPage() override;
    using YxLayer::init;
    bool init(bool afterLogin, bool playMusic);
    void onEnter() override;
    void onExit() override;

    // The next page shows the middle of the city, not the place where the last one stood.
    static void setMapOffsetXNull() { myOffsetX = 0; }

    // These places of the map are empty. They still take touches, and open nothing.
    static constexpr bool isEmptyPlace(int building) {
        return building == CityFunction::storehouse || building == CityFunction::houses ||
               building == CityFunction::gate;
    }

    // --- the map ----------------------------------------------------------
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch*, Event*) override { letGo(); }

    // --- what opens when --------------------------------------------------
    // Opens a building's or a button's feature, or tells when it will open.
    void addFunctionLayer(int function);
    bool isLocked(int function) const;
    void addSysOpenTipDlg(int function);
    void updateFunMenuState();
    void onEvent(EventCustom* event);

    // --- the buttons at the sides -----------------------------------------
    void addBtnToPos(int function, MainPageBtnPos line);
    void showTopBtns(); // those that the player may see
    static bool isVipShopOpen();
    static bool hasFirstGift(); // of the first top-ups
    void setUpPopBtnShow();
    void openPopGift();

    // --- what opens by itself ---------------------------------------------
    // Nothing else takes the player's attention: no screen or dialog above, no call that he
    // waits for, no guide.
    bool isInFront() const;
    // Opens the next of all that waits for the player, the table of GameMainPageOffers.cpp.
    // Called all the time, so the one after it comes when this one has been closed.
    void openNewOffers();
    bool isCityWarNews(); // once a page

    // --- the levy and the timed gift --------------------------------------
    void SendNetRequest();
    void SendIsGiftRequest();

    // --- what the page is told --------------------------------------------
    void updateMoneyShow() override;                // another stock, and news of the poll
    void updateMoneyShow(std::string key) override; // by the name of what changed
    void setAchRemindVisible(bool visible) { achievementRedPoint->setVisible(visible); }
    void updateShow(int what) override;      // 0: a general has changed
    void RunFunction(int restored) override; // former purchases were settled

private:
    static constexpr int kNothing = -1;
    static constexpr int kGuidePanel = -50;
    static constexpr int kStarTrialTouched = -99;

    // --- building ---------------------------------------------------------
    void initShow();
    void addMap();
    void addStarTrial();
    void addBuilding(int index);
    void addTopArmature();
    void addGuidePanel();
    PictureButton* addFunctionButton(Node* parent, int function, const std::string& picture, const Vec2& place,
                                     const Vec2& anchor);
    void addBottomMenu();
    void addLevyPanel();
    void addSideLines();
    void addListedButtons(); // of the layout table, those that are offered by now
    void addWarButtons();
    void addPopGift(Menu* menu);
    void loadOpenLevels();

    // --- the start of play ------------------------------------------------
    void initHistory();
    void askForNews(bool afterLogin);
    void followDay();
    void PlayHomeBgMp3(float);

    // --- touches ----------------------------------------------------------
    bool press(Touch* touch);
    int letGo(); // of what was touched, which it tells
    void scroll(float distance);
    void openStarTrial(const Touch* touch);

    int openLevelOf(int function) const;
    void showStarTrial();
    std::string getByMenuTitle(int function, std::string& text) const;

    // Null when the page has none of that name.
    Node* named(const std::string& name) const;
    void showNamed(const std::string& name, bool visible);
    void showSeasonClock();
    void paddingHmMenu();

    // --- by the clock -----------------------------------------------------
    void upMyDate(float);
    void showGiftTime();
    void scheduleCityBattle(float seconds);
    void followCityBattle();

    void showStock();
    void addCollectionArmature();
    void updateCollection();
    void showRedPoints(bool all);
    void showAllRedPoints();
    void showTargetRedPoint();
    void followLevel();
    void followVip();
    void updateActors();

    static inline float myOffsetX = 0; // of the map's middle from the screen's; outlives the page

    int touchTarget = kNothing; // a building, or one of the constants above
    int stockNum = 0;
    bool playMusic = false;
    bool isFirstVisit = false; // of a new player, whom nothing interrupts
    bool cityBattlePromptShown = false;
    Label* stockLabel = nullptr;
    Label* produceLabel = nullptr;
    Label* popGiftTimeLabel = nullptr;
    Sprite* mapBg = nullptr;
    Size fullSize; // whole points
    Sprite* starTrialSprite = nullptr;
    Armature* achievementRedPoint = nullptr;
    Armature* levyRedPoint = nullptr;
    std::map<int, Sprite*> buildingLights; // also what can be touched
    std::map<int, int> funcOpenLevels;
    // Of a building its locked picture, locked title and title; of a gated button its picture.
    std::map<int, std::vector<Node*>> menuSprites;
    std::map<std::string, Node*> namedNodes;
    std::map<MainPageBtnPos, HmMenu*> sideMenus;
    MenuItem* popGiftBtn = nullptr;
    std::vector<RefPtr<CustomListener>> eventListeners;
};
