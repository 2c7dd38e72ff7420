#pragma once

#include "core/YxLayer.h"

class Countdown;

// Generals and outfits at a discount, for gold or for money. The server has other offers for the player from
// time to time; an open shop asks for them by itself.
class UnparalleledShopLayer : public YxLayer {
public:
    // result: of "unparalleledGetShop".
    static UnparalleledShopLayer* create(Json::Value result) {
        return createRef<UnparalleledShopLayer>(std::move(result));
    }
    const char* className() const override { return "UnparalleledShopLayer"; }
    using YxLayer::init;
    virtual bool init(Json::Value result);

    void callBackConfirm() override; // to pay in gold
    void RunFunction(int payOutcome) override;

private:
    static constexpr int kFrames = 8, kFramesOfPage = 4;
    enum Type { kGeneral = 1, kOutfit };
    struct Offer {
        int id = 0;
        int goodID = 0;
        int originalGold = 0; // or yuan, where it has a product
        int gold = 0;
        int type = 0;
        std::string key; // of the product; empty for gold
        int statu = 0;
        int discount = 0;
    };

    void takeOffers(const Json::Value& result);
    void sendNetRefresh();
    void initElemShow();
    void refreshElemShow();
    void showOffer(Node* frame, const Offer& offer);
    void showGoods(Node* frame, const Offer& offer);
    void switchShow(bool flip);
    void buyCallback(int position);
    void showCallback(int position);
    void markBought(int id);
    static int generalOf(const Offer& offer);

    std::vector<Offer> offers;
    std::vector<Node*> frames;
    Countdown* countdown = nullptr;
    bool isSecondPage = false;
    Offer chosen;   // what he buys for gold now; the list may change meanwhile
    int paidId = 0; // a payment may take longer than his next choice
};
