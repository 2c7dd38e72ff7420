#pragma once

#include "ui/kit/ListLayer.h"

class HumbleGoodsSprite;

// What came into the guild's storehouse, or was handed out of it.
struct StorehouseRecord {
    std::string date;
    int type = 0; // a GuildStoreRecord
    int goodsId = 0;
    int count = 0;
    std::string nickname;
};

// The guild's storehouse: its records at the left, its stock at the right. An icon of the stock leads
// to who has received those goods and to their distribution; what these dialogs ask for is sent here.
class GuildMaterialTableView : public ListLayer {
public:
    static GuildMaterialTableView* create() { return createRef<GuildMaterialTableView>(); }
    const char* className() const override { return "GuildMaterialTableView"; }
    // Unseen until the server has answered.
    bool init() override;

    enum Request { kFirstLook = 1, kReceivers, kDistribution, kShareEvenly, kShare, kRefresh };
    void sendNetRequest(int kind, int goodsId, const Json::Value& data);
    void childCallBack(Json::Value report, Node* sender) override;

    // Of the chosen tab; null beyond its end.
    const StorehouseRecord* getDataByIndex(int row) const;
    const std::map<int, unsigned>& getStock() const { return stock; }

private:
    void initShowElem();
    void loadMaterialData(const Json::Value& result);
    void showTab(int tab);
    void updataGoodsShow();
    void clickGoodsCallBack(int goodsId);
    void closeDialog();
    int itemCount() const override { return static_cast<int>(shown.size()); }
    ListCell* makeCell() override;

    std::vector<StorehouseRecord> records;
    std::vector<int> shown;         // places in the records, of the chosen tab
    std::map<int, unsigned> stock;  // by goods id
    std::vector<int> goodsInPlaces; // as their icons stand
    int chosenTab = 1;
    Weak<Node> openDialog; // to be closed once the goods are shared out
    Node* goodsPanel = nullptr;
    Node* icons = nullptr;
};
