#pragma once

#include "core/YxNode.h"

struct YellowSkyModuleData;

// The selected chapter: its modules, the wars of one of them, and the selected war with its
// rewards and the button that leads to the roster. In the boss chapter each module is one war.
// It is filled anew whenever it is shown.
class YellowSkyWarNode : public YxNode {
public:
    static YellowSkyWarNode* create() { return createRef<YellowSkyWarNode>(); }
    const char* className() const override { return "YellowSkyWarNode"; }
    bool init() override;
    void setVisible(bool visible) override;

    void loadDataToShow();
    void onClickModuleBtn(int moduleId);
    void onClickBattle();

private:
    bool bindNodes();
    void initElemShow();

    void generateModuleList();
    void addModule(const YellowSkyModuleData& shown);
    void updateModuleBtnStatus();
    void generateWarList();
    void updateWarListBtnStatus();
    void updateWarShow();

    ListView *moduleList = nullptr, *warSelectList = nullptr, *firstRewardList = nullptr, *rewardList = nullptr;
    Widget *moduleCell = nullptr, *lineImg = nullptr, *warCell = nullptr, *dropCell = nullptr; // templates
    Widget *moduleListArrowImg = nullptr, *battleBtn = nullptr;
    Node *warLayout = nullptr, *mapBgImg = nullptr, *rewardNode = nullptr;
    Text *warTitleText = nullptr, *enemyLevelNumText = nullptr, *warDescribeText = nullptr;
    Text *battleText = nullptr, *tipText = nullptr;
    ClippingNode* mapWindow = nullptr;
    std::deque<HistoryGoods> shownGoods; // the icons point into it
};
