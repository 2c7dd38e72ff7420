#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "ui/kit/DropDown.h"

class ActivityPvpTableView;
class StageMap;

// The event war against the teams of other players: its stages, ten to a page, of which one is the next. The list
// of event wars opens it, anew after each battle.
class ActivityPvpWarLayer : public YxLayer {
public:
    static ActivityPvpWarLayer* create(const EventWarRecord& event) { return createRef<ActivityPvpWarLayer>(event); }
    const char* className() const override { return "ActivityPvpWarLayer"; }
    using YxLayer::init;
    bool init(const EventWarRecord& event);

    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchEnded(Touch* touch, Event*) override;

private:
    void initData();
    void initBaseShow();
    void addPageList(Sprite* background);
    void showPage(int page);
    void setListShown(bool shown);
    void tapStage(int warId);
    static void explain();

    int curPage = 0;
    bool closesList = false; // the touch began beside the open list
    EventWarRecord warData;
    std::vector<std::vector<int>> pageWars;
    std::vector<std::string> pageNames;
    Label* title = nullptr;
    StageMap* map = nullptr;
    DropDownToggle toggle;
    Node* listPanel = nullptr;
};
