/*
 * Reads three reward tiers, named "1" to "3", from a game's configuration, each with its title and
 * its goods.
 */
#include "model/RewardTiers.h"

#include "data/CellText.h"
#include "model/JsonFields.h"

std::vector<RewardTier> readRewardTiers(const Json::Value& game, const char* unitKey) {
    std::vector<RewardTier> tiers;
    for (const char* number : {"1", "2", "3"}) {
        const Json::Value& record = jsonMember(jsonMember(game, "rewardGood"), number);
        TextMap range = CellText::getStringMap(jsonText(record, "count"), '&');
        RewardTier& tier = tiers.emplace_back();
        // A count of "8&10" becomes "8-10" and the unit; a count without '&' stands alone before
        // the unit.
        tier.title = (range.size() < 2 ? range[0] : range[0] + "-" + range[1]) + LL(unitKey);
        for (const Json::Value& goods : jsonMember(record, "goods"))
            tier.rewards[jsonInt(goods, "goodID")] = jsonCount(goods, "count");
    }
    return tiers;
}
