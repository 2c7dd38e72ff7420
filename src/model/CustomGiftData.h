#pragma once

#include "model/PayAcSpecialData.h"

// A gift whose goods the player picks in part.
struct CustomGiftItem {
    int index = 0;
    int id = 0; // in requests
    std::string text;
    std::string name; // the product
    int price = 0;    // in hundredths
    int times = 0;    // copies that may be bought
    int num = 0;      // copies bought
    ItemDataCount fixedGoods;
    std::map<int, std::map<int, ItemDataCount>> options; // by slot
};

// The gifts of one's own choice, and what the player has chosen while they are open.
class CustomGiftData : public PayAcSpecialData {
public:
    using Choices = std::map<int, int>; // slot to option

    void loadJson(const Json::Value& activity) override;

    int getItemIndex(int giftIndex, int slot) const; // -1 while nothing is chosen
    ItemDataCount getItem(int giftIndex, int slot) const;
    Choices getCurGiftItemList() const;
    // The choices to be edited start from the confirmed ones.
    void generateTempItemSelect() { tempItemSelect = getCurGiftItemList(); }
    void clearItemSelectList() { itemSelectList.clear(); }

    std::string content;
    int64_t endTime = 0; // seconds
    std::map<int, CustomGiftItem> giftItems;
    int curGiftIndex = 0;
    int curSlot = 0;
    std::map<int, Choices> itemSelectList; // confirmed, by gift
    Choices tempItemSelect;
};
