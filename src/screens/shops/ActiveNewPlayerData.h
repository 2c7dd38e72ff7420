#pragma once

// One of the packs that a new player may buy for money.
struct ActiveNewPlayerData {
    int remaining() const { return std::max(limitCount - buyCount, 0); }

    std::string title;
    std::string payKey;   // the product's name
    std::string valueKey; // its content's
    int price = 0;        // in hundredths of the money unit
    std::map<int, int> goods;
    int buyCount = 0;
    int limitCount = 0;
};

// The packs of the activities' "noviceGift", by position.
std::map<int, ActiveNewPlayerData> readNewPlayerPacks(const Json::Value& noviceGift);
