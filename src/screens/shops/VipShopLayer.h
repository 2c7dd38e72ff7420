#pragma once

#include "core/YxLayer.h"
#include "screens/shops/VipShopElemData.h"

class VipShopTableView;

// The shop whose packs and limits depend on the VIP level. It shows the player's own level's
// offers and, locked, those of the levels above. The reply to "getVipShop" opens it; all
// that it sells goes through the payment flow.
class VipShopLayer : public YxLayer {
public:
    static VipShopLayer* create(Json::Value result) { return createRef<VipShopLayer>(result); }
    const char* className() const override { return "VipShopLayer"; }
    using YxLayer::init;
    virtual bool init(Json::Value result);

    void onEnter() override;
    void onExit() override;
    using YxLayer::updateMoneyShow;
    using YxLayer::updateRTDate;
    // From an offer's pop-up.
    void updateRTDate(int index, int choice) override;
    // From the payment flow.
    void RunFunction(int outcome) override;
    // The player's level has changed.
    void updateMoneyShow(std::string key) override;

private:
    void initControl();
    void switchShow(int level);

    int showVipLevel = 0;
    std::map<int, VipGoods> vipGoodsMap; // by level
    VipGoods showGoodsMap;
    VipShopTableView* tableView = nullptr;
};
