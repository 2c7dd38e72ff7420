#pragma once

#include "model/NewPlayerPopGiftData.h"

// One of the two packs for new players: what it holds, until when, and for how much. It opens by itself over
// the city, and from a button there until it is bought.
class NewPlayerPopGiftLayer : public YxLayer {
public:
    // type: ActivityType::newPlayerWarGift or ActivityType::newPlayerLoginGift. Null while nothing of that type is
    // offered.
    static NewPlayerPopGiftLayer* create(int type) { return createRef<NewPlayerPopGiftLayer>(type); }
    ~NewPlayerPopGiftLayer() override;
    const char* className() const override { return "NewPlayerPopGiftLayer"; }
    using YxLayer::init;
    bool init(int type);
    void onEnter() override;
    void RunFunction(int payOutcome) override;

private:
    void loadDataToShow();
    void onClickBuyBtn();

    // As it was at first: a later login or battle replaces the model's.
    std::string key;
    std::map<int, ItemDataCount> goods;
    int64_t endTime = 0;
};
