#pragma once

#include <map>

#include <json/json.h>

// So many of some goods.
struct ItemDataCount {
    void loadJson(const Json::Value& record);

    int goodID = 0;
    int count = 0;
};

// By their place in the array.
std::map<int, ItemDataCount> loadItemCounts(const Json::Value& array);
