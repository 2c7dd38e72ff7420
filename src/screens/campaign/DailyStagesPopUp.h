#pragma once

#include "core/YxLayer.h"
#include "model/HistoryGoods.h"

// Today's tries of a map whose stages share them. Below zero when the allowance has shrunk.
int dailyTriesLeft(int mapId);

// Lists the stages of such a map. The layout's "bg" holds "ListView", "btn_close_0" and the
// row "cell", with "p_no" and, in "cell_bg", "tex_cell_name", "tex_lv", "p_items" and "btn_go".
class DailyStagesPopUp : public YxLayer {
public:
    void reloadList();
    virtual void reloadWarCnt() {}

    enum Request { kSweepRequest, kBuyRequest };
    void SendNetRequest(int warId, Request kind);
    // The answers of the sweep's confirmation, and of the purchase's.
    using YxLayer::updateRTDate;
    // The answer of the sweep's confirmation.
    void updateRTDate(int answer) override;
    // The price of more battles is agreed to.
    void callBackConfirm() override;

protected:
    // The notification is posted when the player closes it.
    bool build(int shownMapId, const char* layout, const char* closeNotice);
    // Adds what only this pop-up shows to a row's "cell_bg".
    virtual void finishRow(Node* ground, const NetWarInfo& war) = 0;
    // The stage is open, and there is a try left.
    virtual void chooseTeam(int warId) = 0;
    // Without tries the button is grey, and says so in place of `onTap`.
    void setUpRowButton(Widget* button, int warId, bool isLit, std::function<void()> onTap);

    int mapId = 0;
    int sweepWarId = 0;
    Node* bg = nullptr;

private:
    void showCounts();
    void fillRow(Widget* row, int index, const NetWarInfo& war);
    void addRewards(Node* panel, int index, const NetWarInfo& war);
    void clickGoodsMenu(Ref* icon);
    void takeBoughtTries(const Json::Value& result);

    std::map<int, std::map<int, HistoryGoods>> rewardGoods; // by war id and place; the icons point at them
};
