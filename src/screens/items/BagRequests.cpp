/*
 * Sends both kinds of exchange through one function, with an Exchange naming the server's function
 * and the reply's fields. When the reply comes, the count left of the spent goods is stored first,
 * then the rewards are shown, and then the caller's `done` runs, so a list rebuilt there sees the
 * new count.
 */
#include "screens/items/BagRequests.h"

#include "model/IdLists.h"
#include "model/JsonFields.h"
#include "ui/kit/Prompts.h"

namespace {

// The reply names what was spent, and how many of it are left.
struct Exchange {
    const char* function;
    const char* tag;
    const char* spentId;
    const char* countLeft;
};
constexpr Exchange kChest{"selectGoods", "SELECTGOODS", "goodID", "count"};
constexpr Exchange kFragments{"jewelleryComposed", "JEWELLERYCOMPOSED", "needGoodID", "needGoodCount"};

void request(const Exchange& exchange, const NetForm& form, Ref* screen, std::function<void()> done) {
    // Captured by value, since the reply arrives after request has returned.
    const auto book = [exchange, done = std::move(done)](const Json::Value& result) {
        // Both fields must be whole numbers; otherwise a default id or count would be written over
        // a real one.
        if (jsonMember(result, exchange.spentId).isInt() && jsonMember(result, exchange.countLeft).isInt())
            history->consumableCounts[jsonInt(result, exchange.spentId)] = jsonCount(result, exchange.countLeft);
        showRewards(result);
        done();
    };
    ITools::getInstance()->call(exchange.function, form, screen, book, {.tag = exchange.tag});
}

} // namespace

void requestChestContents(Ref* screen, int chestId, const std::map<int, int>& choices, std::function<void()> done) {
    request(kChest, NetForm::ofPlayer().add("goodID", chestId).add("arr", getGoodIdList(choices), kRawJson), screen,
            std::move(done));
}

void requestFragmentProduct(Ref* screen, int productId, int count, std::function<void()> done) {
    request(kFragments, NetForm::ofPlayer().add("goodID", productId).add("count", count), screen, std::move(done));
}
