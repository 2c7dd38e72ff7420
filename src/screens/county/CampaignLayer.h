#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/StageSlot.h"
#include "screens/county/CountyMaps.h"

class GoodsElemSprite;
class PictureButton;
class SpecialEventLayer;
class TabBar;

// The county map: stages on a picture of the land, and beside it the one that is selected,
// to be fought or swept. Tabs lead to the cities, the side stages and the special events.
class CampaignLayer : public YxLayer {
public:
    enum Tab { kCityTab, kSideTab, kSpecialTab };

    // Below 1: where the player's progress stands.
    static CampaignLayer* create(int warId) { return createRef<CampaignLayer>(warId); }
    const char* className() const override { return "CampaignLayer"; }

    using YxLayer::init;
    bool init(int warId);
    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;

    void clickCallBack(Tab tab);
    // The CountyView that was chosen among the special events.
    void RunFunction(int view) override;
    // The sweep prompt's answer.
    using YxLayer::updateRTDate;
    // The answer of the sweep's confirmation.
    void updateRTDate(int confirmed) override;
    // Starts the current war.
    void ChildCloseLayer(int) override;

    // -1 on a map without stages.
    int getSelectedWarId() const;

private:
    // The picture of a map and its slots. All views but the cities' share one.
    struct Board {
        Sprite* picture = nullptr;
        Node* node = nullptr;
        std::vector<StageSlot> slots;
    };

    // --- the map ----------------------------------------------------------
    void initBaseControl();
    void addTabs();
    void initWarMapShow();
    void initBoard(Board& board);
    void initCurMapShow();
    void initSpecialLayer();
    Board& shownBoard() { return curView == kCityView ? cities : items; }
    const StageSlot* selectedSlot() const;
    void updateBattleMap(CountyView view, int mapId, int warId, bool fromPaging);
    void showStages(const std::vector<const NetWarInfo*>& stages);
    int indexToSelect(int stageCount, int warId, bool fromPaging);
    void ClickMapWar(int index);
    void clickPagingBack(int step);
    void clickCloseBack();

    // --- the selected stage -----------------------------------------------
    void initWarInfoShow();
    void addHeadline();
    void addConditions();
    void addBattleButtons();
    void addGoodsShowElem();
    void updateWarInfo(int warId);
    void updateButtons(const StageSlot& slot);
    void updateGoodsShowElem(const NetWarInfo& war);
    void tapReward(const Touch* touch);

    // --- fighting and sweeping --------------------------------------------
    void updateSweepBattleData();
    void clickBattleBack();
    void clickSweepBack(bool wholeMap);

    CountyMaps maps{ITools::getInstance()->getWeekNum()};
    int entryWarId = -1;
    CountyView curView = kCityView;
    std::map<CountyView, int> viewMapIds;
    std::map<CountyView, int> selectedIndex;
    std::vector<int> sweepWarIds;
    bool batchSweep = false; // what the open prompt is about

    Sprite* bgSprite = nullptr;
    TabBar* tabs = nullptr;
    Node* mapArea = nullptr;
    Sprite* mapFrame = nullptr;
    Board cities, items;
    Sprite* stateName = nullptr;
    PictureButton *pagingLeftMI = nullptr, *pagingRightMI = nullptr, *sweepMI = nullptr;
    SpecialEventLayer* specialLayer = nullptr;

    Sprite* rightBg = nullptr;
    Label *warName = nullptr, *enemyLv = nullptr, *warInfo = nullptr, *rank = nullptr;
    Sprite *starBg = nullptr, *sdinfoBg = nullptr, *weekInfoSp = nullptr;
    PictureButton *crusadeMI = nullptr, *dispatchMI = nullptr, *menuItem = nullptr;
    ScrollView* scrollView = nullptr;
    std::vector<GoodsElemSprite*> rewardIcons;
    std::map<int, HistoryGoods> rewardGoods; // by place: the icons point at them
};
