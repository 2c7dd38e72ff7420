#pragma once

#include "core/YxLayer.h"
#include "screens/challenges/Journey.h"

class PictureButton;
class ThousandCityListTableView;

// The thousand-mile journey: the cities of one difficulty, and the chest in which the rewards
// of this week's victories wait. The first collection fixes the difficulty for the week.
// The reply router opens it, and so does the end of one of its battles.
class ThousandMilesWalkLayer : public YxLayer {
public:
    // hardMode: the difficulty, 0 to 3.
    static ThousandMilesWalkLayer* create(int hardMode) { return createRef<ThousandMilesWalkLayer>(hardMode); }
    const char* className() const override { return "ThousandMilesWalkLayer"; }
    ~ThousandMilesWalkLayer() override;

    using YxLayer::init;
    bool init(int hardMode);
    void onExit() override;
    void onTouchEnded(Touch*, Event*) override { showSelectHardNode(false); }
    // The player has agreed that collecting fixes the difficulty.
    void callBackConfirm() override { sendGetItemsRequest(shownMapId()); }

    // --- what no button of the screen offers ------------------------------
    void showSelectHardNode(bool show);
    // Asks whether to sweep what was won last week.
    void clickSweepMenu();
    void clickInfoMenu();
    void clickBattleMenu();
    // "第十二关"; from 100 on the number alone.
    static std::string getGKIndexName(int number);

private:
    void initElemData();
    void initElemShow();
    void addMapButtons(const Size& frameSize);
    void addFrameButtons(Node* frame);
    void buildSelectHardNode();
    int shownMapId() const;

    void showPlannedMap();
    void selectEvent();
    void reloadSelectHardBtn();
    void reloadGetItemsBtn();
    void reloadSdMenuStatus();

    void clickSwitchHardMenu();
    void helpBackCall();
    void clickBackMenu();

    // --- ThousandMilesWalkLayerRequests.cpp -------------------------------
    void clickGetItemsMenu();
    void clickGetItemsMenu2();
    void getItemViewTouch();
    void sendGetItemsRequest(int type);
    void sendRequest(int type);
    int sweepPrice();
    void SendSweepNetRequest();
    void bookSweep(int group, int price);

    int iHardMode = 0;
    JourneyStages mHardWarMap;
    std::map<int, std::set<int>> mSweepWarMap; // last week's victories by group
    std::vector<const NetMapName*> mMapNameMap;

    Sprite* frameBg = nullptr;
    ThousandCityListTableView* tableView = nullptr;
    PictureButton* getItemsBtn = nullptr;
    PictureButton* getItemsBtn2 = nullptr; // in its place while the chest is empty
    PictureButton* disMenuItem = nullptr;
    PictureButton* sweepMI = nullptr;
    Node* pSelectNode = nullptr;
    std::map<int, Node*> selectCellImgs; // the marks in it, by map id
};
