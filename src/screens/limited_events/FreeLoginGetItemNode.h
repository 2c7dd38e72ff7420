#pragma once

#include "core/YxLayer.h"

// The month event's sign-in: a row for each day's reward.
class FreeLoginGetItemNode : public YxLayer {
public:
    static FreeLoginGetItemNode* create() { return createRef<FreeLoginGetItemNode>(); }
    const char* className() const override { return "FreeLoginGetItemNode"; }
    bool init() override;
    void onEnter() override;

    void reloadList();
    void sendReq(int day);

private:
    bool initElemShow();
    void addDay(int day, const std::map<int, int>& rewards);
    void onHttpRequestCompleted(const Json::Value& result);

    Node* bg = nullptr;
    Text *timeText = nullptr, *infoText = nullptr;
    ListView* dayList = nullptr;
    Widget *dayModel = nullptr, *itemModel = nullptr;
};
