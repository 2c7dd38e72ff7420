// Gifts that the player puts together himself: some goods are fixed, and of each list of "options" he chooses one.
// He says what he wants before he orders; the order keeps that, whatever he chooses later.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/FormOrder.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

// In the order in which the client numbers them, from 1 on.
std::vector<std::pair<int, int>> optionsOf(const Json::Value& slot) {
    // The map sorts by goods id, whatever the order of the text: of goods 301 and 205, choice 1 is
    // 205. Checking and handing out both number the goods through this method, so a stored choice
    // keeps its meaning as long as the slot does.
    const std::map<int, int> goods = goodsOfText(slot.asString());
    return {goods.begin(), goods.end()};
}

// Nothing is earned here, so each row yields 0. buyCustomizedGift stores a choice in the
// activity's progress under the product's name, and the sale below picks it up from there.
const ServesActivity gifts(ActivityType::customGift, {.earned = [](const ServerCall&, const ActivityRow&) { return 0; },
                                                      .hasOwnFunctions = true});

Json::Value describe(const ActivityRow& row) {
    const Json::Value& gift = row.design;
    Json::Value told;
    told["str"] = gift["str"];
    told["name"] = gift["product"];
    // The price comes from the table of charges, not from the gift's row.
    told["price"] = serverRowNamed("vxpay", "charge_id", jsonText(gift, "product"))["price"];
    told["times"] = gift["time"];
    told["basic"]["1"] = goodsRecords(goodsOfText(jsonText(gift, "basic")));
    // The size is read before the new member is added, so the slots get the keys "1", "2" and so
    // on.
    for (const Json::Value& slot : gift["options"])
        told["goods"][std::to_string(told["goods"].size() + 1)] = goodsRecords(goodsOfText(slot.asString()));
    return told;
}

const ServesFunction getCustomizedGift("getCustomizedGift", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::customGift);
    if (!activity || activity.id != jsonInt(call.fields, "aid")) return call.refuse(kOfferIsOver);
    Json::Value result;
    result["content"] = (*activity.design)["text"];
    // Multiplied by 1000 the time no longer fits 32 bits.
    result["endTime"] = Json::Int64(activity.round.end * 1000);
    for (const ActivityRow& row : rowsOf(activity)) {
        const std::string id = std::to_string(row.id);
        result["goods"][id] = describe(row);
        // Counted for this activity's id, the same that the sale sets as its round.
        result["goodArr"][id]["num"] = timesSold(call.player, jsonText(row.design, "product"), activity.id);
    }
    return result;
});

// One number for each slot, from 1 to the slot's count of goods. The sale relies on this: it
// subtracts 1 and indexes, so a 0 would wrap around and "at" would throw.
bool isWholeChoice(const Json::Value& gift, const Json::Value& choice) {
    if (!choice.isArray() || choice.size() != gift["options"].size()) return false;
    for (Json::ArrayIndex slot = 0; slot < choice.size(); ++slot) {
        const int options = static_cast<int>(optionsOf(gift["options"][slot]).size());
        if (!choice[slot].isInt() || choice[slot].asInt() < 1 || choice[slot].asInt() > options) return false;
    }
    return true;
}

const ServesFunction buyCustomizedGift("buyCustomizedGift", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::customGift);
    if (!activity || activity.id != jsonInt(call.fields, "aid")) return call.refuse(kOfferIsOver);
    const std::vector<ActivityRow> rows = rowsOf(activity);
    const auto row = std::ranges::find(rows, jsonInt(call.fields, "id"), &ActivityRow::id);
    if (row == rows.end()) return call.refuse("没有此商品。");
    const Json::Value& choice = jsonMember(call.fields, "goodArr");
    if (!isWholeChoice(row->design, choice)) return call.refuse("所选物品有误。");
    // Replaces an earlier choice. The key is the product and not the row's id, because the sale is
    // asked by product.
    progressOf(call, activity)[jsonText(row->design, "product")] = choice;
    Json::Value result;
    result["success"] = true;
    return result;
});

// Looks in the table and not in the running activity, so a gift is also found after its activity
// has ended. Gives null for a product that is no gift.
const Json::Value& giftNamed(const std::string& id) {
    for (const Json::Value& gift : serverRow("server_activities", "type", ActivityType::customGift)["rows"])
        if (jsonText(gift, "product") == id) return gift;
    return Json::Value::nullSingleton();
}

const SellsProducts sale(
    [](const ServerCall& call, const std::string& id) -> std::optional<Product> {
        const Json::Value& gift = giftNamed(id);
        // No value means that the product is not one of these gifts; a gift that can't be had now
        // comes back with a refusal instead.
        if (gift.isNull()) return std::nullopt;
        const Activity activity = runningOfType(call, ActivityType::customGift);
        if (!activity) return Product{.refusal = kOfferIsOver};
        const Json::Value& choice = jsonMember(progressOf(call, activity), id.c_str());
        return Product{.refusal = choice.isNull() ? "请先选择礼包中的物品。" : "",
                       .limit = jsonInt(gift, "time"),
                       .round = activity.id,
                       .goods = goodsOfText(jsonText(gift, "basic")),
                       .choice = choice};
    },
    [](ServerCall& call, const Purchase& purchase, Json::Value& result) {
        const Json::Value& gift = giftNamed(purchase.product);
        std::map<int, int> chosen;
        for (Json::ArrayIndex slot = 0; slot < purchase.choice.size(); ++slot) {
            // From the order's choice, not from the progress, which may have changed since. The
            // pair is copied, as the list it comes from is a temporary.
            const auto [goodsId, count] = optionsOf(gift["options"][slot]).at(purchase.choice[slot].asUInt() - 1);
            // Two slots may offer the same goods: 2 from one and 3 from the other make 5. The
            // fixed goods are not added, as the product already names them.
            chosen[goodsId] += count;
        }
        giveGoods(call.player, chosen, result);
    });

} // namespace
