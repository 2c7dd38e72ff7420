#pragma once

#include "core/YxLayer.h"

class GoodsStrip;
class PictureButton;
struct VipData;

// The lord's VIP levels: how much he still needs for the next one, and a page for each with
// its privileges, its free reward and its gift for gold. He turns the pages by dragging or by
// the arrows. The player card, the mall and the status bar open it.
class VipLayer : public YxLayer {
public:
    static VipLayer* create() { return createRef<VipLayer>(); }
    const char* className() const override { return "VipLayer"; }

    bool init() override;
    void onEnter() override;
    void onExit() override;
    using YxLayer::updateMoneyShow;
    using YxLayer::updateRTDate;
    void updateMoneyShow(std::string key) override;
    // A level's reward has been claimed.
    void updateRTDate(int type, int id) override;
    // A gift has been bought.
    void childCallBack(Json::Value result) override;

private:
    enum RewardState { kLocked, kClaimable, kClaimed };

    // --- building -----------------------------------------------------------
    void initControl();
    void addUpperBar();
    void addPages();
    void addPage(int page);
    void addPanel();
    void addArrows();
    void initLayerTouch();

    // --- pages --------------------------------------------------------------
    Vec2 offsetOf(int page) const;
    void drag(float distance);
    void drop();
    void callBackMenuUpDown(int step);
    void moveToPage(int page);
    void finishMove();

    // --- what they show -------------------------------------------------------
    void initRewardData();
    void updateUpShow();
    void updateShow();
    void showReward();
    void showGift(const VipData& level);

    void claimReward();
    void askToBuy();

    int curPage = 0; // shows the level above its number
    float pageWidth = 0;
    float dragX = 0;
    bool isPaging = false;           // until the page has come to rest
    std::map<int, int> rewardStates; // by page

    Sprite *bg = nullptr, *upperBar = nullptr;
    Node *vipLvNode = nullptr, *panel = nullptr;
    Sprite* expBarSp = nullptr;
    Label *needLab = nullptr, *rankExpLab = nullptr, *buyLab = nullptr;
    ScrollView* scrollView = nullptr;
    PictureButton *menuUp = nullptr, *menuDown = nullptr, *getRewardMenu = nullptr, *buyMenu = nullptr;
    Sprite *getReward = nullptr, *getBuy = nullptr;
    GoodsStrip *rewardGoods = nullptr, *giftGoods = nullptr;
};
