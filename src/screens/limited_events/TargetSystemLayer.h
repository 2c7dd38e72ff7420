#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

class TargetSystemModel;

// The growth targets: the main quest, and for the selected branch line its quest and the
// screens that help with it. The reply that tells the player's state opens it.
class TargetSystemLayer : public YxLayer {
public:
    static TargetSystemLayer* create() { return createRef<TargetSystemLayer>(); }
    const char* className() const override { return "TargetSystemLayer"; }
    TargetSystemLayer();
    ~TargetSystemLayer() override;

    bool init() override;
    void onEnter() override;
    void onCallUpdateShow(Ref*) { loadDataToShow(); }
    void onClickBranch(int id);

private:
    // A quest's reward, and the button that claims it or leads to the quest.
    struct QuestNodes {
        ListView* awards = nullptr;
        ImageView* button = nullptr;
        Text* buttonText = nullptr;
    };

    void initElemData();
    bool initElemShow();
    bool initMain();
    bool initBranches();
    void loadDataToShow();
    void updateMainShow();
    void updateBranchShow();
    void updateBranchQuestShow();
    void updateGrowingRoadShow();
    void addBranchTab(int id, const std::string& title);
    void showQuest(const QuestNodes& nodes, const IntMap& reward, bool canReceive, const char* goToKey) const;
    void onClickMainGoTo();
    void onClickBranchGoTo();
    void goTo(int feature, bool closes);

    const FigureFile redPoints{"icon_red"};
    TargetSystemModel* model;
    QuestNodes mainQuest, branchQuest;
    Text *questContentText = nullptr, *completeText = nullptr;
    Node *questAwardImg = nullptr, *mainRedPointArm = nullptr;
    Node *branchNode = nullptr, *branchQuestImg = nullptr, *completeBranchImg = nullptr;
    Text *questTargetContentText = nullptr, *questGuideContentText = nullptr;
    ListView *branchList = nullptr, *roadList = nullptr;
    Widget *branchTagCell = nullptr, *tagLineImg = nullptr, *roadCell = nullptr;
    Widget *branchLeftArrowImg = nullptr, *branchRightArrowImg = nullptr;
    std::map<int, Widget*> branchTabs; // by branch
};
