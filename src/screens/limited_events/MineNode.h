#pragma once

#include "screens/limited_events/EventScreen.h"

// The month event's mine: floors of covered cells, one of which hides the door to the next. Behind the last door
// stands the final reward.
class MineNode : public EventScreen {
public:
    static MineNode* create() { return createRef<MineNode>(); }
    const char* className() const override { return "MineNode"; }
    bool init() override;

    void setTime(const std::string& time);
    void reloadList();
    void setSelectFloor(int floor);
    void reloadFloor();
    // cell: from 1.
    void sendReq(int cell);

private:
    bool initElemShow();
    static void onClick(Widget* widget, std::function<void()> tapped);
    void addTabs();
    void addPrizes(const char* model, int floor);
    void selectTab(int floor);
    void addCell(int cell);
    void tapCell(int cell);
    void askToDig(int cell);
    void onHttpRequestCompleted(const Json::Value& result);

    Node *finalStage = nullptr, *grid = nullptr;
    ListView* prizeList = nullptr;
    Widget *cellModel = nullptr, *finalButton = nullptr;
    std::vector<Widget*> tabs;
    int selectedFloor = 0;
};
