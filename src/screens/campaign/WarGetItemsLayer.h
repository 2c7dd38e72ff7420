#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/StageAwards.h"
#include "ui/kit/FigureFile.h"

// The awards for the cleared chapters of one mode, a tab for each group of them. The player
// sees the groups up to the first that he has not finished. The stage selection opens it.
class WarGetItemsLayer : public YxLayer {
public:
    // Null for a mode without awards.
    static WarGetItemsLayer* create(int mode) { return createRef<WarGetItemsLayer>(mode); }
    const char* className() const override { return "WarGetItemsLayer"; }
    ~WarGetItemsLayer() override;

    using YxLayer::init;
    bool init(int mode);

private:
    enum class LayoutState { packNotBought, notCleared, claimable, claimed };
    struct Tab {
        const WarGetItemStageData* stage = nullptr;
        Button* button = nullptr;
        ListView* list = nullptr; // a row for each award, in their order
    };

    void initElemShow(int mode);
    void initPackArea();
    void initTabs(const WarGetItemAwardData& awards);
    Widget* makeRow(const Widget* rowTemplate, const WarGetItemStageData& stage, const StageAward& award);
    void fillCell(Node* cell, const StageAward& award, AwardKind kind);

    void switchTag(int index);
    void refreshList(const Tab& tab);
    void refreshPackArea();
    static void switchLayoutState(Node* cell, LayoutState state);

    const WarGetItemStageData& currentStage() const { return *tabs[currentTab].stage; }
    void SendNetRequest(int awardId, AwardKind goodType);

    const FigureFile claimLights{"strengthen_light"};
    const FigureFile boxLights{"box_light"};
    Node* bg = nullptr;
    std::vector<Tab> tabs;
    int currentTab = 0;
    Node* boxLight = nullptr;
    Widget* luxuryBox = nullptr;
    Widget* buyButton = nullptr;
};
