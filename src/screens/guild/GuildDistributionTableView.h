#pragma once

#include "ui/kit/ListLayer.h"

// A member's share of goods: what he has had already, and how much he may have at all.
class DistributionData {
public:
    const std::string& getNickName() const { return nickName; }
    void setNickName(std::string value) { nickName = std::move(value); }
    unsigned getMin() const { return min; }
    void setMin(unsigned value) { min = value; }
    unsigned getMax() const { return max; }
    void setMax(unsigned value) { max = value; }

private:
    std::string nickName;
    unsigned min = 0, max = 0;
};

// Shares goods of the guild's storehouse out among its members: a row for each with a slider, all of
// them evenly by a button. A quota comes on top of what a member has had. The storehouse sends the
// result, and closes this view once it has been granted.
class GuildDistributionTableView : public ListLayer {
public:
    // total: what the storehouse holds. result: of "allocateView".
    static GuildDistributionTableView* create(int goodsId, unsigned total, const Json::Value& result,
                                              EventDelegate* delegate) {
        return createRef<GuildDistributionTableView>(goodsId, total, result, delegate);
    }
    const char* className() const override { return "GuildDistributionTableView"; }
    using ListLayer::init;
    bool init(int goods, unsigned amount, const Json::Value& result, EventDelegate* storehouse);

    const DistributionData& getElemDataByIndex(int row) const { return rows.at(row); }
    int getQuotaByName(const std::string& nickname) const;
    // As near to it as the rest of the stock allows; answers what the member gets now.
    int setQuotaByName(const std::string& nickname, int64_t wanted);
    int getGoodsId() const { return goodsId; }
    unsigned getGoodsTotalNum() const { return total; }
    unsigned getStockNum() const { return total - allocated; }

    void SetPopLayerElement(Sprite* background) override;
    void RunFunction(int what) override;

private:
    enum Operation { kEvenly = 1, kAllocate };
    void loadJsonData(const Json::Value& result);
    void initShowElem();
    void addGoods(Sprite* frame);
    void clickDistributionMenu(Operation wanted);
    void shareEvenly();
    void reportQuotas();
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    int goodsId = 0;
    unsigned total = 0;
    unsigned allocated = 0; // the sum of the quotas
    Operation operation = kEvenly;
    std::vector<DistributionData> rows;
    std::map<std::string, int> quotas; // by nickname
    Weak<EventDelegate> delegate;
};
