// The right half of the event-stage screen: the selected level, and the button that leads to its battle. Each kind
// of stages has a panel of its own. They show the model's selection, which only the screen changes.
#pragma once

#include "core/YxNode.h"
#include "model/AcLevelData.h"

class ActivityLevelChildNode : public YxNode {
public:
    bool init() override;

    virtual void updateShow();
    virtual void onClickBattle() = 0;

protected:
    ActivityLevelChildNode(LimitedLoopAcType kind, const char* layout) : kind(kind), layout(layout) {}

    // What the kind adds to the common nodes.
    virtual void initElemShow() {}
    AcLevelData& levels() const;
    const NetWarInfo* selectedWar() const;

    Node *bg = nullptr, *starList = nullptr;
    Widget* battleButton = nullptr;

private:
    const LimitedLoopAcType kind;
    const char* const layout;
    Text *titleText = nullptr, *levelText = nullptr, *describeText = nullptr;
    ListView* dropList = nullptr;
    Widget* dropCell = nullptr; // a template
    ClippingNode* mapWindow = nullptr;
    std::deque<HistoryGoods> shownGoods; // the icons point into it
};

class ActivityLevelStarNode : public ActivityLevelChildNode {
public:
    ActivityLevelStarNode() : ActivityLevelChildNode(AC_STAR, "ActivityLevelStarNode.csb") {}
    const char* className() const override { return "ActivityLevelStarNode"; }
    void updateShow() override;
    void onClickBattle() override;
};

class ActivityLevelDefenceNode : public ActivityLevelChildNode {
public:
    ActivityLevelDefenceNode() : ActivityLevelChildNode(AC_DEFENCE, "ActivityLevelDefenceNode.csb") {}
    const char* className() const override { return "ActivityLevelDefenceNode"; }
    void onClickBattle() override;
};

class ActivityLevelRomanceNode : public ActivityLevelChildNode {
public:
    ActivityLevelRomanceNode() : ActivityLevelChildNode(AC_ROMANCE, "ActivityLevelRomanceNode.csb") {}
    const char* className() const override { return "ActivityLevelRomanceNode"; }
    void updateShow() override;
    void onClickBattle() override;
};

class ActivityLevelArmsChallengeNode : public ActivityLevelChildNode {
public:
    ActivityLevelArmsChallengeNode()
        : ActivityLevelChildNode(AC_ARMS_CHALLENGE, "ActivityLevelArmsChallengeNode.csb") {}
    const char* className() const override { return "ActivityLevelArmsChallengeNode"; }
    void updateShow() override;
    void onClickBattle() override;

protected:
    void initElemShow() override { assignUINode(armsText, "text_arms"); }

private:
    Text* armsText = nullptr;
};
