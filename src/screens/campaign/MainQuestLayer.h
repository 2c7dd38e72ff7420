#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/StageMapFrame.h"
#include "screens/campaign/StageSlot.h"

using MainQuestShowElem = StageSlot;

// The main quest, a chapter at a time on one map: its stages as cities along a line, those
// of its elite map as items.
class MainQuestLayer : public YxLayer {
public:
    // Opens on that stage's chapter; below 0, where the player has come to.
    static MainQuestLayer* create(int entryWarId) { return createRef<MainQuestLayer>(entryWarId); }
    ~MainQuestLayer() override;
    const char* className() const override { return "MainQuestLayer"; }
    using YxLayer::init;
    bool init(int warId);
    void onEnter() override;
    void onExit() override;

    // Opens the current war's story or battle.
    void ChildCloseLayer(int) override;
    // From the idle sweep screen: progress has changed.
    void RunFunction(int view) override;
    // The answer of the sweep's confirmation.
    void updateRTDate(int confirmed) override;
    // The screen asks to sweep these stages.
    void updateRTDate(std::vector<int>* stages, Node* sender) override;
    // From the stage's dialog.
    void childCallBack(Json::Value report, Node* sender) override;

private:
    // Also the types of their maps.
    enum View { kNormal = 1, kElite = 2 };

    void initMapData();
    void initBaseControl();
    void initWarMapShow();
    void initCurMapShow();
    std::optional<int> chapterOf(View view, int warId) const;
    void openWhereProgressStands();

    void updateBattleMap(int focusWarId, bool fromPaging);
    void showStages(View view, const IntMap& stages);
    void restoreSelection(View view, int focusWarId, bool fromPaging);
    void updateSweepBattleData();
    int selectedWarId();

    void tapped(const Touch* touch);
    void ClickMapWar(View view, int index);
    void clickPagingBack(int step);
    void clickSweepBack();
    void SendNetRequest();
    void SendSweepNetRequest(const std::vector<int>& stages);
    void showSwept();

    std::vector<std::map<View, int>> chapterMapIds;
    int curChapter = 0;
    View curView = kNormal;
    std::map<View, int> selectedIndex;
    std::map<View, Node*> viewNodes;
    std::map<View, std::vector<MainQuestShowElem>> viewElems;
    int entryWarId = -1;
    int weekDay = 1;
    std::vector<int> sweepWarIds;
    bool batchSweep = false;
    Weak<Node> pendingDialog; // stays while its sweep is being confirmed
    Weak<Node> sweepScreen;

    StageMapFrame mapFrame;
    Sprite* line = nullptr;
    Node* sweepButton = nullptr;
};
