#pragma once

struct SevenDaysNetActivityData;

// One goal of the older seven days, or a day's pack.
struct OneKindData {
    enum Status { kUnfinished, kClaimable, kClaimed }; // a pack is bought when it is claimed

    std::string name; // of the tab; of a pack also the caption of its button
    std::string info;
    int id = 0;
    int img = 0;
    int dayType = 0; // its tab, from 1
    int maxNum = 0;
    int curNum = 0;
    int price = 0; // of a pack, in gold
    int status = kUnfinished;
    std::string payName; // the product, for a pack that is paid with money
    std::map<int, int> goods;
};

struct OneDayData {
    int imgId = 0;
    bool isOpen = false;
    std::map<int, std::vector<OneKindData>> typeKinds; // by tab, in the order of their ids

    std::string typeName(int tab) const;
    int redNum() const; // of goals that can be claimed
    int redNum(int tab) const;
};

// The older seven days, as a reply tells of them and the tables lay them out.
struct SevenDaysData {
    static constexpr int kPackTab = 4;

    explicit SevenDaysData(const Json::Value& reply);
    // Null where a day has none.
    OneKindData* packOf(int day);

    int signNum = 0;  // the day on which the player is
    int lastTime = 0; // seconds
    std::map<int, OneDayData> dayMap;
};

// What has to be reached for a goal; 0 for a pack.
int goalTarget(const SevenDaysNetActivityData& row);
