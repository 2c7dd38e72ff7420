#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/Chapters.h"
#include "ui/kit/FigureFile.h"

class WarSelectMap;

// The campaign: one chapter at a time as a map, in the normal or the hard mode, with its star
// boxes and its garrison. A tap on a stage opens the stage's dialog, from which the player goes
// on to choose his team or to sweep. The city opens it, and so does the end of a campaign battle.
// Its sections from the chapters on have a source file each, named after them.
class WarSelectLayer : public YxLayer {
public:
    // At the chapter of that stage; with kNoWarId, of the next one to play.
    static WarSelectLayer* create(int warId) { return createRef<WarSelectLayer>(warId); }
    const char* className() const override { return "WarSelectLayer"; }
    ~WarSelectLayer() override;

    using YxLayer::init;
    bool init(int warId);
    void onEnter() override;

    // The stage dialog's button.
    void childCallBack(Json::Value report, Node* dialog) override;
    // The answer to whether one stage shall be swept: 1 for yes.
    void updateRTDate(int answer) override;
    // The screen asks to sweep these stages, and is closed by the reply.
    void updateRTDate(std::vector<int>* warIds, Node* screen) override;
    // Draws the chapter's map anew.
    void RunFunction(int) override;

    CurrentTab getMode() const { return mode; }
    int getChapterIndex() const { return chapterIndex; }

private:
    // The drop-down list of one mode.
    struct ChapterList {
        ListView* view = nullptr;
        std::map<int, Widget*> cells; // by position
    };
    struct StarBox {
        Widget* closed = nullptr;
        Node* opened = nullptr;
        Node* redPoint = nullptr;
    };
    static constexpr int kStarBoxes = 3;

    void observe();
    void findNodes();
    void loadControl();
    void onEvent();

    // --- chapters -----------------------------------------------------------
    int shownMapId() const { return chapters.chaptersOf(mode)[chapterIndex]; }
    int lastChapterIndex() const { return static_cast<int>(chapters.chaptersOf(mode).size()) - 1; }
    int nextWarOf(CurrentTab tab) const { return tab == kHardTab ? nextHardWar : nextNormalWar; }
    void getRunningWar(int warId);
    void switchToChaptersWithTab(int index, CurrentTab tab);
    void switchToMode(CurrentTab tab);
    void switchToNormal() { switchToMode(kNormalTab); }
    void switchToDiff() { switchToMode(kHardTab); }
    void switchToLeft() { switchToChaptersWithTab(chapterIndex - 1, mode); }
    void switchToRight() { switchToChaptersWithTab(chapterIndex + 1, mode); }
    void showChapterName();
    void showMode();
    void refreshBtn();
    void reloadMap(int mapId);

    void initMapChoose();
    void initMapList();
    void fillMapList(CurrentTab tab, const Widget* cellTemplate);
    void switchMapListVisible();
    void openMapList();
    void closeMapList();
    void showMapLists(bool open);
    void mapChoose(int index);
    void refreshMapList();

    // --- stages -------------------------------------------------------------
    void selectWar(Ref* map);
    void selectEventWar(Ref* map);

    // --- star boxes and awards ------------------------------------------------
    void initStarBoxes();
    void initRewardBoxButton();
    void reloadGetItems();
    void previewStarBox(int box);
    void getItemViewTouch();
    void SendGetItemsNetRequest(int mapId, int star); // opens a star box
    void redPointShow();

    // --- sweeps -------------------------------------------------------------
    void clickSweepBack();
    void SendNetRequest(int warId);                     // sweeps one stage
    void SendSweepNetRequest(std::vector<int>* warIds); // sweeps these, a battle each
    void closeSweepScreen();
    void SendSweepDataRequest(); // what sweeps while the player is away

    // --- the garrison ---------------------------------------------------------
    void loadStation();
    void refreshStationList();
    void showStationChooseLayer();

    const FigureFile redPoints{"icon_red"};
    const Chapters chapters = Chapters::ofTables();
    CurrentTab mode = kNormalTab;
    int chapterIndex = 0;
    int nextNormalWar = kNoWarId;
    int nextHardWar = kNoWarId;

    Node* bg = nullptr;
    Node* mapHost = nullptr;
    WarSelectMap* chapterMap = nullptr;
    Button* normalButton = nullptr;
    Button* hardButton = nullptr;
    Button* leftButton = nullptr;
    Button* rightButton = nullptr;
    Button* chapterButton = nullptr;
    std::array<ChapterList, 2> chapterLists; // by mode

    ImageView* rewardBoxButton = nullptr;
    Node* starPanel = nullptr;
    std::array<StarBox, kStarBoxes> starBoxes;
    int boxStars = 0; // of the box that was tapped last

    int sweepWarId = 0;
    Weak<Node> sweepDialog; // stays open while its sweep waits for the player's word
    Weak<Node> sweepScreen;

    Text* coinGainText = nullptr;
    Node* stationSlot = nullptr;
    ListView* stationList = nullptr;
    Widget* slotTemplate = nullptr;
    std::vector<Widget*> stationSlots;
    bool stationsUnlocked = false;
};
