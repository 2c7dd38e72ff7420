#pragma once

#include "ui/kit/ListLayer.h"

struct CrystalShopCellData {
    int id = 0;
    int goodID = 0;
    int price = 0; // crystals
    std::string strName;
};

// A pop-up that sells outfits, generals and other goods for crystals.
class CrystalShopLayer : public ListLayer {
public:
    // shop: a result of "getCrystalShop".
    static CrystalShopLayer* create(Json::Value shop) { return createRef<CrystalShopLayer>(shop); }
    const char* className() const override { return "CrystalShopLayer"; }

    using ListLayer::init;
    bool init(const Json::Value& shop);

    // Null outside the list.
    const CrystalShopCellData* getElemByIndex(int index) const;
    void askToBuy(int index);

    // The confirmation asks what to show, and tells that the player agrees.
    void SetPopLayerElement(Sprite* dialog) override;
    void popLayerCallBack(int, int) override { SendNetRequest(asked.id); }

private:
    void takeEntries(const Json::Value& shop);
    void addFrame();
    void showCrystals();
    void SendNetRequest(int id);

    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;

    std::vector<CrystalShopCellData> entries;
    CrystalShopCellData asked; // whose purchase is being confirmed
    Label* sjlNum = nullptr;
};
