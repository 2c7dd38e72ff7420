// Enchanting takes two calls: the first is paid for and rolls an effect, the second attaches
// it. In between the roll waits in the player's "enchantRoll", and the client holds only a
// random token for it. So he can neither name another effect or place, nor use a roll twice.
// An empty place has the effect at once: there is nothing to choose, so a game that ends between
// the two calls must not cost him what he has paid for.
#include "data/EnchantRules.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Secrets.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr size_t kTokenBytes = 16;

struct Place {
    Json::Value* treasure;
    int slot;
};

// The slot that "id" and "pos" name. None when the call has been refused for it.
std::optional<Place> openPlace(ServerCall& call) {
    Json::Value* treasure = findTreasure(call.player, jsonText(call.fields, "id"));
    const int* level = std::find(enchantSlotLevels, std::end(enchantSlotLevels), jsonInt(call.fields, "pos"));
    if (!treasure)
        call.refuse(kNoSuchTreasure);
    else if (jsonInt(*treasure, "tatter"))
        call.refuse(kTreasureIsBroken);
    else if (level == std::end(enchantSlotLevels) || jsonInt(*treasure, "goodSTlv") < *level)
        call.refuse("强化等级不足，该位置尚未开启。");
    else
        return Place{treasure, static_cast<int>(level - enchantSlotLevels)};
    return std::nullopt;
}

const EnchantTicket* findTicket(int goodsId) {
    for (const EnchantTicket& ticket : kEnchantTickets)
        if (ticket.goodsId == goodsId) return &ticket;
    return nullptr;
}

std::vector<int> effectsOf(int slot) {
    std::vector<int> seids;
    for (const Json::Value& row : serverTable("net_fumo_show"))
        if (jsonInt(row, "lv") == slot + 1) seids.push_back(jsonInt(row, "seid"));
    return seids;
}

// First the grade, by the ticket's odds; then each of that grade is as likely.
int rollEffect(int slot, const EnchantTicket& ticket) {
    std::map<int, std::vector<int>> byRating;
    for (const int seid : effectsOf(slot))
        byRating[jsonInt(serverRow("dic_seid", "seid", seid), "ratg")].push_back(seid);
    if (byRating.empty()) return 0;
    const std::vector<int>& grade =
        rollBelow(100) < ticket.greaterPercent ? byRating.rbegin()->second : byRating.begin()->second;
    return grade[static_cast<size_t>(rollBelow(static_cast<int>(grade.size())))];
}

int effectIn(const Place& place) { return jsonIds(jsonMember(*place.treasure, "attach"))[place.slot]; }

void attach(const Place& place, int seid) {
    Json::Value& attached = (*place.treasure)["attach"];
    while (static_cast<int>(attached.size()) <= place.slot) attached.append(0);
    attached[place.slot] = seid;
}

const ServesFunction rollEnchantment("openGoodsAttachSeid", [](ServerCall& call) {
    const std::optional<Place> place = openPlace(call);
    if (!place) return Json::Value();
    const EnchantTicket* ticket = findTicket(jsonInt(call.fields, "goodID"));
    if (!ticket) return call.refuse("请选择附魔券。");
    if (!ticket->fits(place->slot)) return call.refuse("该附魔券不能用于这个位置。");
    const int seid = ticket->chooses() ? jsonInt(call.fields, "seid") : rollEffect(place->slot, *ticket);
    const std::vector<int> possible = effectsOf(place->slot);
    if (!std::count(possible.begin(), possible.end(), seid)) return call.refuse("该位置没有这种附魔效果。");

    const int silverTicket = jsonInt(call.fields, "ticketID");
    Cost cost{{ticket->goodsId, 1}, {kSilver, ticket->silver}};
    if (!applyTicket(cost, "dic_enchant_silverTicket", silverTicket)) return call.refuse("该抵用券不能用于附魔。");
    Json::Value result;
    // Of both tickets the client is told what is left.
    if (!pay(call, cost, result, {ticket->goodsId, silverTicket})) return Json::Value();
    result["specialGoods"]["goodID"] = ticket->goodsId;
    result["specialGoods"]["count"] = countOf(call.player, ticket->goodsId);
    if (silverTicket) result["curCount"][std::to_string(silverTicket)] = countOf(call.player, silverTicket);

    const std::string token = randomHex(kTokenBytes);
    Json::Value& roll = call.player["enchantRoll"];
    roll["id"] = call.fields["id"];
    roll["slot"] = place->slot;
    roll["token"] = sha256Hex(token);
    roll["seid"] = result["seid"] = seid;
    result["encrypted"] = token;
    if (effectIn(*place) == 0) attach(*place, seid);
    return result;
});

const ServesFunction attachEnchantment("addGoodsAttachSeid", [](ServerCall& call) {
    const std::optional<Place> place = openPlace(call);
    if (!place) return Json::Value();
    const Json::Value& roll = jsonMember(call.player, "enchantRoll");
    const int seid = jsonInt(call.fields, "seid");
    if (!isSameSecret(jsonText(roll, "token"), sha256Hex(jsonText(call.fields, "encrypted"))) ||
        jsonText(roll, "id") != jsonText(call.fields, "id") || jsonInt(roll, "slot") != place->slot ||
        jsonInt(roll, "seid") != seid)
        return call.refuse("附魔结果已失效，请重新附魔。");
    call.player.removeMember("enchantRoll");
    attach(*place, seid);
    Json::Value result;
    result["attach"] = (*place->treasure)["attach"];
    result["CE"] = itemPower(*place->treasure);
    return result;
});

} // namespace
