#pragma once

#include "screens/main_page/OperateManualData.h"
#include "ui/kit/ListLayer.h"

class OperateGetGoodTableView;
class OperateManualTableView;

// The task guide: its entries at the left, and at the right the tasks of the selected one
// or the ways to obtain goods.
class OperateManualLayer : public ListLayer {
public:
    // result: of "getModelTaskData". type: the entry to open at; the first when there is none such.
    static OperateManualLayer* create(Json::Value result, int type) {
        return createRef<OperateManualLayer>(result, type);
    }
    const char* className() const override { return "OperateManualLayer"; }

    using ListLayer::init;
    bool init(const Json::Value& result, int type);

    void setClickElemByIndex(int position) { select(position); }
    // Null beyond the list.
    const OperateManualTypeData* getIdByidx(int position) const;

    using ListLayer::updateShow;
    // The task's reward is claimed.
    void updateShow(int taskId) override { SendNetRequest(taskId); }
    // A link was followed. The guide stays for a moment, until the other screen is there.
    void RemoveAllParentLayer() override;

private:
    int itemCount() const override { return static_cast<int>(typeDatas.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    void initElemData(const Json::Value& result);
    void initShowElem();
    void SendNetRequest(int taskId);
    void onRewardClaimed(const Json::Value& result, int position);

    std::vector<OperateManualTypeData> typeDatas; // never grows once the panes point into it
    OperateGetGoodTableView* waysPane = nullptr;
    OperateManualTableView* taskPane = nullptr;
};
