// The packs of server_packs, which are offered for a while on an occasion of the player's own: from his
// second day, after an early stage, after a lost battle, and at some of his levels.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

// Each row names the "offer" that it belongs to. A player's record has one place for each offer,
// so a new pack of an offer takes the place of the former.
constexpr const char* kTable = "server_packs";
constexpr const char *kLoginPack = "loginPack", *kWarPack = "warPack", *kTimedGift = "timedGift",
                     *kLevelPack = "levelPack";
constexpr int kFen = 100;

// Which pack it was, when several share an occasion.
const Json::Value& packOf(const Json::Value& player, const char* offer) {
    return serverRowNamed(kTable, "name", jsonText(offerRecord(player, offer), "pack"));
}

// In seconds: 1 hour and 30 minutes give 3600 + 1800 = 5400.
long spanOf(const Json::Value& pack) { return jsonInt(pack, "hours") * kHour + jsonInt(pack, "minutes") * 60; }

// The name is kept with the offer, so that packOf still finds this pack when the player's level
// has risen and packFor would choose another.
void offerPack(Json::Value& player, const Json::Value& pack, long now) {
    beginOffer(player, jsonText(pack, "offer"), now, spanOf(pack))["pack"] = pack["name"];
}

// For the player's level: the last that he has reached.
const Json::Value& packFor(const Json::Value& player, const char* offer) {
    // Null when no row of this offer suits the level. With rows for levels 10, 20 and 30, a player
    // of level 25 gets that of 20. Of two rows with the same level the earlier stays, as the
    // comparison is strict.
    const Json::Value* best = &Json::Value::nullSingleton();
    for (const Json::Value& pack : serverTable(kTable))
        if (jsonText(pack, "offer") == offer && jsonInt(pack, "level") <= jsonInt(player, "LV") &&
            (best->isNull() || jsonInt(pack, "level") > jsonInt(*best, "level")))
            best = &pack;
    return *best;
}

// Counts within this offer only: its start is the round, so the same pack offered again later can
// be bought again.
int timesSoldNow(const Json::Value& player, const char* offer) {
    return timesSold(player, jsonText(offerRecord(player, offer), "pack"), offerRound(player, offer).number);
}

bool isOnSale(const Json::Value& player, const char* offer, long now) {
    return isOffered(player, offer, now) && timesSoldNow(player, offer) == 0;
}

// Also true when the offer has ended or its pack was bought, since the record stays. That makes
// the login and war packs a matter of once for each player.
bool wasOffered(const Json::Value& player, const char* offer) { return !offerRecord(player, offer).isNull(); }

const SellsProducts packs([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    const Json::Value& pack = serverRowNamed(kTable, "name", id);
    if (pack.isNull()) return std::nullopt;
    const std::string offer = jsonText(pack, "offer");
    // The offer must be running with this very pack. When the level pack of 20 has replaced that
    // of 10, the one of 10 is over, though their offer is on.
    const bool isOn = isOffered(call.player, offer, call.now) && packOf(call.player, offer.c_str()) == pack;
    return Product{.refusal = isOn ? "" : kOfferIsOver,
                   .limit = 1,
                   .round = offerRound(call.player, offer).number,
                   .goods = goodsOfText(jsonText(pack, "goods"))};
});

// --- two for new players ----------------------------------------------------------

// "popupGift" names them by the types that the client gives them.
void tellPack(const Json::Value& player, const char* offer, Json::Value& told) {
    const Json::Value& pack = packOf(player, offer);
    told["key"] = pack["name"];
    told["goods"] = goodsRecords(goodsOfText(jsonText(pack, "goods")));
    // The client gets the end in milliseconds; the record has seconds.
    told["timeZone"] = Json::Int64(offerRound(player, offer).end * 1000);
}

// The login pack begins at the first login after the day of creation, however late that is, and is
// told in the same answer. The war pack is only told again here: offerWarPack begins it.
const JoinsLogins newPlayersPacks([](Json::Value& player, Json::Value& record, long now) {
    const bool isFirstDay = dayOf(now) == dayOf(jsonLong(player, "createdAt"));
    if (!isFirstDay && !wasOffered(player, kLoginPack)) offerPack(player, packFor(player, kLoginPack), now);
    if (isOnSale(player, kLoginPack, now)) tellPack(player, kLoginPack, record["popupGift"]["200"]);
    if (isOnSale(player, kWarPack, now)) tellPack(player, kWarPack, record["popupGift"]["201"]);
});

void offerWarPack(ServerCall& call, const War& war, Json::Value& result) {
    const Json::Value& pack = packFor(call.player, kWarPack);
    // The row is chosen by the player's level first, and then the war must be the one that it
    // names. Winning the same stage again later changes nothing, because the offer's record is
    // still there.
    if (war.id != jsonInt(pack, "warID") || wasOffered(call.player, kWarPack)) return;
    offerPack(call.player, pack, call.now);
    tellPack(call.player, kWarPack, result["popupGift"]["201"]);
}

// --- the timed gift -----------------------------------------------------------------

// As "isGift" says it.
constexpr int kOffered = 0;

// One a day.
void offerTimedGift(ServerCall& call, Json::Value& result) {
    // For a player who never had one the start is 0, whose day is long past, so the first lost
    // battle brings the gift. Buying it doesn't bring another on the same day.
    if (dayOf(offerRound(call.player, kTimedGift).start) == dayOf(call.now)) return;
    const Json::Value& pack = packFor(call.player, kTimedGift);
    offerPack(call.player, pack, call.now);
    result["isGift"] = kOffered;
    result["gifttype"] = pack["type"];
}

// The type is told even when the gift is over or bought; "isok" decides whether it counts.
const ServesFunction isPopupGift("isPopupGift", [](ServerCall& call) {
    Json::Value result;
    result["isok"] = isOnSale(call.player, kTimedGift, call.now);
    result["gifttype"] = jsonInt(packOf(call.player, kTimedGift), "type");
    return result;
});

// Nobody waits for it: once it is over, there is nothing to tell.
const ServesFunction getPopupGift("getPopupGift", [](ServerCall& call) {
    Json::Value result(Json::objectValue);
    if (!isOnSale(call.player, kTimedGift, call.now)) return result;
    const Json::Value& pack = packOf(call.player, kTimedGift);
    result["gift"]["giftName"] = pack["title"];
    result["gift"]["remark"] = pack["remark"];
    result["gift"]["giftGood"] = goodsRecords(goodsOfText(jsonText(pack, "goods")));
    result["code"] = pack["name"];
    // The price in vxpay is in hundredths and is shown in whole units: 600 becomes 6, and a
    // remainder would be dropped.
    result["price"] = jsonInt(serverRowNamed("vxpay", "charge_id", jsonText(pack, "name")), "price") / kFen;
    result["endtime"] = Json::Int64(offerRound(call.player, kTimedGift).end * 1000);
    return result;
});

// A won stage can open the war pack, and a lost one the timed gift. Only the wars of this table
// count.
const ExtendsWars stages("net_map_war", {.onEnd = [](ServerCall& call, const War& war, bool won, Json::Value& result) {
                             won ? offerWarPack(call, war, result) : offerTimedGift(call, result);
                         }});

// --- the level pack -------------------------------------------------------------------

// The city asks each time that it opens, so the pack begins soon after the level.
const ServesFunction getPlayerGift("getPlayerGift", [](ServerCall& call) {
    const Json::Value& next = packFor(call.player, kLevelPack);
    // Begins a pack only when a higher one has been reached, so one that has run out or was bought
    // doesn't start again. Whoever climbs past several levels between two visits gets the highest
    // alone. Without a former pack its level counts as 0.
    if (jsonInt(next, "level") > jsonInt(packOf(call.player, kLevelPack), "level"))
        offerPack(call.player, next, call.now);
    Json::Value result;
    result["isOk"] = isOnSale(call.player, kLevelPack, call.now);
    if (!result["isOk"].asBool()) return result;
    const Json::Value& pack = packOf(call.player, kLevelPack);
    // Here the client gets the seconds that are left, not a moment in milliseconds as for the
    // other packs.
    result["time"] = Json::Int64(offerRound(call.player, kLevelPack).end - call.now);
    result["img"] = pack["img"];
    result["goods"] = goodsRecords(goodsOfText(jsonText(pack, "goods")));
    result["key"] = pack["name"];
    return result;
});

} // namespace
