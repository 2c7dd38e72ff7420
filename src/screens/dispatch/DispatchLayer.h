#pragma once

#include "core/YxLayer.h"

class ActGoodsTableView;
class DispatcTaskTableView;
class DispatchConditionTableView;
class DispatchTableView;
class PictureButton;

// The tasks on which generals are sent away: a list at the left, the selected task at the right. The
// city's button asks for the tasks, and their reply opens it.
class DispatchLayer : public YxLayer {
public:
    static DispatchLayer* create(Json::Value result) { return createRef<DispatchLayer>(result); }
    const char* className() const override { return "DispatchLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

    // Shows the task at that place of the list.
    void updateShow(int indexId) override;
    // The task's time has run out.
    void updateShow(int indexId, int) override;
    // An empty place was tapped: opens the choice of generals.
    void callBackListClick(int) override;
    // The choice of generals has sent them.
    void updateRTDate(std::map<int, int> heroes) override;
    using YxLayer::updateRTDate;

private:
    void initShowElem();
    void addFrame();
    void addButtons();
    void updateBtn();
    void payOverdue(const Json::Value& result);
    void letServerChoose();
    void collect();
    void showChangedTasks();

    Sprite* bgSprite = nullptr;
    int selectedIndexId = 0;
    DispatcTaskTableView* taskTable = nullptr;
    DispatchConditionTableView* conditionTable = nullptr;
    ActGoodsTableView* rewardTable = nullptr;
    DispatchTableView* heroSlotTable = nullptr;
    PictureButton *oneKeyButton = nullptr, *collectButton = nullptr;
};
