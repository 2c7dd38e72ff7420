/*
 * Declares the sign-in screen, where reloadList draws the days from the model and sendReq claims
 * one and leads to a redraw.
 */
#pragma once

#include "screens/limited_events/EventScreen.h"

// The month event's sign-in: a row for each day's reward.
class FreeLoginGetItemNode : public EventScreen {
public:
    static FreeLoginGetItemNode* create() { return createRef<FreeLoginGetItemNode>(); }
    const char* className() const override { return "FreeLoginGetItemNode"; }
    bool init() override;

    void reloadList();
    void sendReq(int day);

private:
    bool initElemShow();
    void addDay(int day, const std::map<int, int>& rewards);
    void onHttpRequestCompleted(const Json::Value& result);

    Text *timeText = nullptr, *infoText = nullptr;
    ListView* dayList = nullptr;
    // Hidden templates: one for a day's row, one for each of its goods.
    Widget *dayModel = nullptr, *itemModel = nullptr;
};
