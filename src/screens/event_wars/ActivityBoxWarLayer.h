#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"

class BoxContentLayer;
class ChestBar;
class PictureButton;

// The event war for stars: normal and elite stages, and the chests that the stars of each line open. The list of
// event wars opens it, also after a battle, and it stands where that battle was.
class ActivityBoxWarLayer : public YxLayer {
public:
    static ActivityBoxWarLayer* create(const EventWarRecord& event) { return createRef<ActivityBoxWarLayer>(event); }
    const char* className() const override { return "ActivityBoxWarLayer"; }
    using YxLayer::init;
    bool init(const EventWarRecord& event);

private:
    enum Line { kNormal = 1, kElite };

    void initShow();
    void addStarPanel();
    void addDetailPanel();
    void addSideButtons();
    void updateRTDate();
    void showStageRewards(int warId, bool isWon);
    void updateBoxShow();
    void clickChangeType(int line, int warId);
    void clickChangeMenu();
    void clickFightMenu();
    void clickBox(int place);
    void senderRequest(int star);
    void explain();

    bool isLineOpen(int line) const; // the elite stages follow the normal ones
    int chestTable() const;
    int selectedWarId() const;

    int warKind = kNormal;
    int stars = 0; // of that line
    EventWarRecord warData;
    std::map<int, std::map<int, int>> boxRewards; // stars to goods
    Sprite* background = nullptr;
    Sprite* warElemBg = nullptr;
    BoxContentLayer* stages = nullptr;
    ChestBar* chests = nullptr;
    PictureButton* changeItem = nullptr;
    Label* starNumlab = nullptr;
    Label* warTitle = nullptr;
    Sprite* miniMap = nullptr;
    Label* allowLv = nullptr;
    Label* scriptLab = nullptr;
    Label* infoLab = nullptr;
    Node* rewardNode = nullptr;
};
