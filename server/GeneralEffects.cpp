// Buying effects and putting them into a general's three slots.
#include "data/GameIds.h"
#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/GeneralRoles.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kNoEffect = "没有此特效。";
constexpr const char* kNotReached = "武将的等级或品质不足。";
constexpr const char* kInUse = "该特效已在使用中。";

// By open id.
using Openings = std::map<int, const Json::Value*>;

void collect(const char* table, const char* ownerColumn, int owner, Openings& openings) {
    for (const Json::Value& row : serverTable(table))
        if (jsonInt(row, ownerColumn) == owner) openings[jsonInt(row, "open_id")] = &row;
}

// His own replace those of his class.
Openings openingsOf(const Json::Value& general) {
    Openings openings;
    collect("net_jobclass_seid", "cid", jsonInt(jobClassOf(general), "cid"), openings);
    collect("net_hero_seid", "hid", jsonInt(general, "heroID"), openings);
    return openings;
}

bool reaches(const Json::Value& general, const Json::Value& opening) {
    return jsonInt(general, "lv") >= jsonInt(opening, "open_lv") &&
           jsonInt(general, "quality") >= jsonInt(opening, "grade");
}

bool hasOpened(const Json::Value& general, const Json::Value& opening) {
    return jsonIdSet(general["openPassive"]).contains(jsonInt(opening, "open_id"));
}

// Null when he has that slot.
const char* whyNoSlot(const Json::Value* general, int slot) {
    if (!general) return "该武将不存在。";
    const bool isOpen = slot >= 1 && slot <= std::ssize(kEffectSlotGrades) &&
                        jsonInt(*general, "quality") >= kEffectSlotGrades[slot - 1];
    return isOpen ? nullptr : "该特效位尚未开启。";
}

// A ticket lowers a price in gold, and is kept otherwise. Null when it is paid.
const char* pay(Json::Value& player, const Json::Value& opening, int ticketId, Json::Value& result) {
    const int currency = jsonInt(opening, "currency") == kSilver ? kSilver : kGold;
    int price = jsonInt(opening, "consume");
    const int reduction = jsonInt(serverRow("dic_ActorEffect_GoldTicket", "good_id", ticketId), "reduce");
    if (currency == kGold && price > 0 && reduction > 0) {
        if (!takeGoods(player, {{ticketId, 1}})) return "抵扣券不足。";
        price = std::max(price - reduction, 0);
        Json::Value& spent = result["consume"].append(Json::objectValue);
        spent["goodID"] = ticketId;
        spent["count"] = 1;
    }
    if (takeGoods(player, {{currency, price}})) return nullptr;
    return currency == kGold ? "元宝不足。" : "银两不足。";
}

// An effect is paid for once. A main general only buys here: his slots are "ownSeid".
const ServesFunction equipStunt("equipStunt", [](ServerCall& call) {
    const int slot = jsonInt(call.fields, "pos"), openId = jsonInt(call.fields, "Spos");
    Json::Value* general = findGeneral(call.player, jsonInt(call.fields, "heroID"));
    if (const char* reason = whyNoSlot(general, slot)) return call.refuse(reason);
    const Json::Value* opening = findOpening(*general, openId);
    if (!opening) return call.refuse(kNoEffect);
    if (!reaches(*general, *opening)) return call.refuse(kNotReached);
    for (const auto& [position, worn] : jsonIds(jsonMember(*general, "equipPassive")))
        if (worn == openId) return call.refuse(kInUse);

    Json::Value result;
    if (!hasOpened(*general, *opening)) {
        if (const char* reason = pay(call.player, *opening, jsonInt(call.fields, "ticketID"), result))
            return call.refuse(reason);
        (*general)["openPassive"].append(openId);
    }
    (*general)["equipPassive"][std::to_string(slot)] = openId;
    result["CE"] = combatPower(*general);
    result["silver"] = countOf(call.player, kSilver);
    result["gold"] = countOf(call.player, kGold);
    return result;
});

// Null when the main general may use the effect, which is his own or that of a vice general.
const char* whyNotUsable(const Json::Value& player, const Json::Value& main, const Json::Value& owner, int effect) {
    const bool isLent = &owner != &main;
    const Json::Value* opening = nullptr;
    for (const auto& [openId, row] : openingsOf(owner))
        if (jsonInt(*row, "seid") == effect) opening = row;
    const int rank = rankOfOwnEffect(jsonInt(owner, "heroID"), effect);
    if (!opening || (isLent && rank == 0)) return kNoEffect;
    if (!reaches(main, *opening) || !reaches(owner, *opening)) return kNotReached;
    if (!hasOpened(owner, *opening) && (isLent || jsonInt(*opening, "consume") > 0)) return "该特效尚未开启。";
    return isLent && rank > assistStep(player, main) ? "副将的协助等级不足。" : nullptr;
}

// Null when it goes with what his other slots hold.
const char* whyClashes(const Json::Value& main, int slot, int effect, int ownerId) {
    const int rank = rankOfOwnEffect(ownerId, effect);
    for (const auto& [position, placed] : jsonIdGroups(main["ownSeid"]))
        for (const auto& [other, otherOwner] : placed) {
            if (other == effect) return kInUse;
            if (position == slot) continue;
            if (otherOwner == ownerId && servesUnder(main, ownerId)) return "每名副将只能提供一个特效。";
            if (rank > 0 && rank == rankOfOwnEffect(otherOwner, other)) return "同一位次的专属特效只能使用一个。";
        }
    return nullptr;
}

const ServesFunction selectHeroAddSeid("selectHeroAddSeid", [](ServerCall& call) {
    const int slot = jsonInt(call.fields, "pos"), effect = jsonInt(call.fields, "seid");
    Json::Value* main = findGeneral(call.player, jsonInt(call.fields, "heroID"));
    if (const char* reason = whyNoSlot(main, slot)) return call.refuse(reason);
    if (jsonInt(*main, "type") != kMainGeneral) return call.refuse("该武将不是主将。");
    // For his own effects a stand-in of his sends an id that only the client knows.
    const int lenderId = jsonInt(call.fields, "servantID");
    const Json::Value& owner = servesUnder(*main, lenderId) ? *findGeneral(call.player, lenderId) : *main;
    const int ownerId = jsonInt(owner, "heroID");
    if (const char* reason = whyNotUsable(call.player, *main, owner, effect)) return call.refuse(reason);
    if (const char* reason = whyClashes(*main, slot, effect, ownerId)) return call.refuse(reason);
    placeEffect(*main, slot, effect, ownerId);
    Json::Value result;
    result["ownSeid"] = (*main)["ownSeid"];
    return result;
});

} // namespace

const Json::Value* findOpening(const Json::Value& general, int openId) { return openingsOf(general)[openId]; }

int rankOfOwnEffect(int heroId, int effect) {
    Openings own;
    collect("net_hero_seid", "hid", heroId, own);
    int rank = 0;
    for (const auto& [openId, row] : own)
        if (++rank; jsonInt(*row, "seid") == effect) return rank;
    return 0;
}

void placeEffect(Json::Value& main, int slot, int effect, int ownerId) {
    Json::Value& placed = main["ownSeid"][std::to_string(slot)] = Json::objectValue;
    placed[std::to_string(effect)] = effect > 0 ? ownerId : 0;
}
