/*
 * Reads counted goods from JSON; a record without readable numbers keeps its place with zeros, so
 * that later places don't shift.
 */
#include "model/ItemDataCount.h"

#include "model/JsonFields.h"

void ItemDataCount::loadJson(const Json::Value& record) {
    goodID = jsonInt(record, "goodID");
    count = jsonInt(record, "count");
}

std::map<int, ItemDataCount> loadItemCounts(const Json::Value& array) {
    std::map<int, ItemDataCount> items;
    if (!array.isArray()) return items;
    for (const Json::Value& record : array) items[static_cast<int>(items.size())].loadJson(record);
    return items;
}
