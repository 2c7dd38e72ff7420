#pragma once

#include "model/AcStarData.h"
#include "screens/limited_events/EventScreen.h"
#include "ui/kit/FigureFile.h"

class ActivityLevelChildNode;

// The screen of the month event's five kinds of stages: the kind's tabs, the levels of one of them, and a panel for
// the selected level. The hub opens it, also after a battle of the kind.
class ActivityLevelMainLayer : public EventScreen {
public:
    static ActivityLevelMainLayer* create(LimitedLoopAcType kind) { return createRef<ActivityLevelMainLayer>(kind); }
    const char* className() const override { return "ActivityLevelMainLayer"; }
    ~ActivityLevelMainLayer() override;
    using YxLayer::init;
    bool init(LimitedLoopAcType kind);

    void onClickTab(int tab);
    void onClickLevel(int level);
    void onClickBox(int index);
    // The reset was confirmed.
    void callBackConfirm() override { sendResetRequest(); }
    void updateLevelShow();

private:
    struct StarBox {
        ImageView* image;
        Node* light;
        Text* stars;
    };

    AcLevelData& levels() const;
    AcStarData& starData() const { return static_cast<AcStarData&>(levels()); }

    bool initElemShow();
    void initButtons();
    void initStarBoxes();
    void loadTabShow();
    void updateTabShow();
    void showTab();
    void loadLevelListShow();
    void updateLevelListShow();
    void updateLevelCellShow(Widget* cell);
    void updateOtherShow();
    void updateStarBoxList();
    void askForGenerals();

    NetForm starBoxForm() const;
    void sendLookStarBoxRequest();
    void sendReceiveStarBoxRequest();
    void sendResetRequest();

    const FigureFile boxLights{"box_light"};
    LimitedLoopAcType acType = AC_NONE;
    ActivityLevelChildNode* childNode = nullptr;
    Node *rightNode = nullptr, *boxBg = nullptr;
    ListView *tabList = nullptr, *warSelectList = nullptr;
    Widget *tabCell = nullptr, *levelCell = nullptr; // templates
    Widget* resetButton = nullptr;
    std::vector<StarBox> starBoxes;
};
