/*
 * Turns the activity's JSON into numbered gifts and finds the goods behind the player's choices.
 * loadJson fills giftItems first and then matches the purchase counts to them by id. The choices
 * are held apart from the goods, so getItem asks getItemIndex for the option and looks that up in
 * the gift.
 */
#include "model/CustomGiftData.h"

#include "model/JsonFields.h"

namespace {

CustomGiftItem readGift(int index, const Json::Value& gift) {
    CustomGiftItem item;
    item.index = index;
    item.id = index + 1;
    item.text = jsonText(gift, "str");
    item.name = jsonText(gift, "name");
    item.price = jsonInt(gift, "price");
    item.times = jsonInt(gift, "times");
    // The [] works on the returned map, so a gift without fixed goods gets a default entry.
    item.fixedGoods = loadItemCounts(jsonMember(jsonMember(gift, "basic"), "1"))[0];
    for (const Json::Value& slot : jsonNumbered(jsonMember(gift, "goods")))
        item.options[static_cast<int>(item.options.size())] = loadItemCounts(slot);
    return item;
}

} // namespace

void CustomGiftData::loadJson(const Json::Value& activity) {
    for (const Json::Value& gift : jsonNumbered(jsonMember(activity, "goods"))) {
        const int index = static_cast<int>(giftItems.size());
        giftItems[index] = readGift(index, gift);
    }
    const Json::Value& bought = jsonMember(activity, "goodArr");
    if (bought.isObject()) {
        for (const std::string& id : bought.getMemberNames()) {
            // The purchases are keyed by id, one above the index: "3" belongs to giftItems[2]. An
            // id without a gift is passed over and not inserted.
            const auto gift = giftItems.find(std::atoi(id.c_str()) - 1);
            if (gift != giftItems.end()) gift->second.num = jsonInt(bought[id], "num");
        }
    }
    content = jsonText(activity, "content");
    // Told in milliseconds: 90500 becomes 90, the rest is cut off.
    endTime = jsonLong(activity, "endTime") / 1000;
}

int CustomGiftData::getItemIndex(int giftIndex, int slot) const {
    const auto gift = itemSelectList.find(giftIndex);
    if (gift == itemSelectList.end()) return -1;
    const auto choice = gift->second.find(slot);
    return choice == gift->second.end() ? -1 : choice->second;
}

ItemDataCount CustomGiftData::getItem(int giftIndex, int slot) const {
    const auto gift = giftItems.find(giftIndex);
    if (gift == giftItems.end()) return {};
    const auto options = gift->second.options.find(slot);
    if (options == gift->second.options.end()) return {};
    const auto option = options->second.find(getItemIndex(giftIndex, slot));
    return option == options->second.end() ? ItemDataCount() : option->second;
}

// Returns a copy, so edits to tempItemSelect leave the confirmed choices alone.
CustomGiftData::Choices CustomGiftData::getCurGiftItemList() const {
    const auto gift = itemSelectList.find(curGiftIndex);
    return gift == itemSelectList.end() ? Choices() : gift->second;
}
