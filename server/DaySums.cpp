#include "server/DaySums.h"

#include "data/Bounds.h"
#include "model/JsonFields.h"

namespace {

constexpr long kDaysKept = 62;

} // namespace

void addToDay(Json::Value& sums, long day, int amount) {
    const std::string key = std::to_string(day);
    sums[key] = boundedCount(jsonInt(sums, key.c_str()) + boundedCount(amount));
    for (const std::string& known : sums.getMemberNames())
        if (std::atol(known.c_str()) <= day - kDaysKept) sums.removeMember(known);
}

int sumOfDays(const Json::Value& sums, long firstDay, long lastDay) {
    int sum = 0;
    for (long day = firstDay; day <= lastDay; ++day)
        sum = boundedCount(sum + jsonInt(sums, std::to_string(day).c_str()));
    return sum;
}
