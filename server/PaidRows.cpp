// The activities whose rows are sold for money: each row "name"s its product in vxpay.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Products.h"

namespace {

// "obj": how often each row was bought.
void tellPurchases(ServerCall& call, const Activity& activity, Json::Value& result) {
    // The purchases are counted under the activity's id, the same number that the product below
    // gives as its round. Should the two differ, the client would see counts that the limit
    // doesn't follow.
    for (const ActivityRow& row : rowsOf(activity))
        result["obj"][std::to_string(row.id)] = timesSold(call.player, jsonText(row.design, "name"), activity.id);
}

const ServesActivity offers(ActivityType::paidRows, {.state = tellPurchases});
const ServesActivity timedGifts(ActivityType::timedGift, {.state = tellPurchases});

// An end of 0 means that the activity has none. Otherwise the end itself is already too late.
bool isSold(const ServerCall& call, const Activity& activity) {
    return activity.round.end == 0 || call.now < activity.round.end;
}

// The first running activity with a row of that name decides on the limit, the goods and the
// refusal. A "time" that is missing or 0 still allows one purchase.
const SellsProducts rows([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    for (const Activity& activity : runningActivities(call))
        for (const ActivityRow& row : rowsOf(activity))
            if (jsonText(row.design, "name") == id)
                return Product{.refusal = isSold(call, activity) ? "" : "活动已经结束。",
                               .limit = std::max(jsonInt(row.design, "time"), 1),
                               .round = activity.id,
                               .goods = goodsOfText(jsonText(row.design, "goods"))};
    return std::nullopt;
});

} // namespace
