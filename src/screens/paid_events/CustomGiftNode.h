#pragma once

#include "core/YxNode.h"
#include "screens/activity_hub/HubPanel.h"

class Countdown;
class CustomGiftData;
struct CustomGiftItem;

// The activity hub's page of the gifts that the player puts together himself. He picks the goods of three slots,
// tells the server, and pays.
class CustomGiftNode : public YxNode, public HubPanel {
public:
    ~CustomGiftNode() override;
    const char* className() const override { return "CustomGiftNode"; }

    using YxNode::init;
    bool init() override;
    void refresh(ActiveElemData&, const HubState&) override;
    void RunFunction(int payOutcome) override;

private:
    void placeLayout(Node*) override {} // at the lower left corner

    // Null before the first reply; each one replaces it.
    static CustomGiftData* data();
    void generateGiftList();
    void initGiftCell(Widget* row, int gift);
    void updateGift(int gift);
    void onClickSelectGoods(int gift, int slot);
    void onClickBuy(int gift);
    void sendSelectDataNetRequest();

    Text* infoText = nullptr;
    Countdown* countdown = nullptr;
    ListView* giftList = nullptr;
    Widget* giftCell = nullptr;
    int paidGift = 0; // whose payment was started last
};
