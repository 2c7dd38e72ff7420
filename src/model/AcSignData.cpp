#include "model/AcSignData.h"

#include "model/JsonFields.h"

void AcSignData::loadJson(const Json::Value& data) {
    signNum = jsonInt(data, "signNum", signNum);
    if (const Json::Value& received = jsonMember(data, "loginAwardReceive"); received.isArray()) {
        receivedDays.clear();
        for (const auto& [day, _] : jsonIdSet(received)) receivedDays.insert(day);
    }
    if (const Json::Value& rewards = jsonMember(data, "Reward"); rewards.isObject()) {
        dayRewards.clear();
        for (const std::string& day : rewards.getMemberNames())
            for (const Json::Value& goods : jsonMember(rewards[day], "goods"))
                dayRewards[std::atoi(day.c_str())][jsonInt(goods, "goodID")] = jsonCount(goods, "count");
    }
    if (!jsonMember(data, "content").isNull()) content = jsonText(data, "content");
}
