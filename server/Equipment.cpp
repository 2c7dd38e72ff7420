// What generals wear: their own equipment, that of the line-ups, and the plans of the
// quick equipment.
#include "server/Equipment.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Growth.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kJadeSeal = 5003;
constexpr int kNoSlot = -1;
constexpr const char* kNoGeneral = "该武将不存在。";
constexpr const char* kNoItem = "该装备不存在。";

enum Operation { PUT_ON = 1, TAKE_OFF = 2 };

Json::Value done() {
    Json::Value result;
    result["isTrue"] = "ok";
    return result;
}

Json::Value* findItem(Json::Value& player, const std::string& id) {
    for (Json::Value& item : player["goods"])
        if (!id.empty() && jsonText(item, "id") == id) return &item;
    return nullptr;
}

const Json::Value& designOf(const Json::Value& item) {
    return serverRow("dic_item", "good_id", jsonInt(item, "goodID"));
}

// Weapon 0, armour 1, accessory 2.
int slotOf(const Json::Value& item) {
    const Json::Value& type = serverRow("dic_itemType", "itid", jsonInt(designOf(item), "itid"));
    switch (jsonInt(type, "itpos", kNoSlot)) {
    case 0: return 2;
    case 1: return 0;
    case 2: return 1;
    default: return kNoSlot;
    }
}

// Why he cannot put it on; null when he can.
const char* obstacle(Json::Value& player, int heroId, const Json::Value* item) {
    const Json::Value* general = findGeneral(player, heroId);
    if (!general) return kNoGeneral;
    if (!item) return kNoItem;
    if (slotOf(*item) == kNoSlot) return "该物品无法装备。";
    return jsonInt(designOf(*item), "fit_lv") > jsonInt(*general, "lv") ? "武将等级不足。" : nullptr;
}

// --- a general's own ------------------------------------------------------

const ServesFunction equipment("equipment", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID");
    Json::Value* item = findItem(call.player, jsonText(call.fields, "id"));
    if (jsonInt(call.fields, "s") == TAKE_OFF) {
        if (!item || jsonInt(*item, "heroID") != heroId) return call.refuse(kNoItem);
        (*item)["heroID"] = 0;
        return done();
    }
    if (item && outfitOwner(*item) > 0) return wearOutfit(call, *item);
    if (const char* reason = obstacle(call.player, heroId, item)) return call.refuse(reason);
    const int slot = slotOf(*item);
    for (Json::Value& worn : call.player["goods"])
        if (jsonInt(worn, "heroID") == heroId && slotOf(worn) == slot) worn["heroID"] = 0;
    (*item)["heroID"] = heroId;
    return done();
});

// --- the plain gear that he always has -------------------------------------

constexpr struct {
    const char* name;
    const char* itemType; // of his class
    bool grows;           // with his level
} kGear[] = {{"one", "weapon_itid", true}, {"two", "armour_itid", true}, {"three", "assist_itid", false}};

// What his level gives him: the last plain item of the type, the more grown the longer he
// could wear it.
Json::Value gearOfLevel(const Json::Value& general, const char* itemType, bool grows) {
    const int type = jsonInt(jobClassOf(general), itemType, -1);
    const int level = jsonInt(general, "lv");
    const Json::Value* chosen = nullptr;
    for (const Json::Value& item : serverTable("dic_item")) {
        if (jsonInt(item, "itid") != type || jsonInt(item, "star") != 0 || jsonInt(item, "treasure") > 0) continue;
        if (jsonInt(item, "fit_lv") > level) continue;
        if (!chosen || jsonInt(item, "good_id") > jsonInt(*chosen, "good_id")) chosen = &item;
    }
    if (!chosen) return Json::Value();
    const int highest = jsonInt(*chosen, "max_lv");
    const int span = jsonInt(serverTable("const")[0], "GENERAL_EQUIPMENT_DEFAULT_LEVEL");
    const int grown = grows && span > 0 ? (level - jsonInt(*chosen, "fit_lv")) * highest / span + 1 : 1;
    Json::Value gear;
    gear["goodID"] = (*chosen)["good_id"];
    gear["lv"] = std::min(grown, highest);
    return gear;
}

std::pair<int, int> rankOf(const Json::Value& gear) { return {jsonInt(designOf(gear), "fit_lv"), jsonInt(gear, "lv")}; }

// It grows for jade seals, too.
const ServesFunction goodUp("goodUp", [](ServerCall& call) {
    Json::Value* general = findGeneral(call.player, jsonInt(call.fields, "heroID"));
    if (!general) return call.refuse(kNoGeneral);
    const std::string place = jsonText(call.fields, "type");
    const auto kind =
        std::find_if(std::begin(kGear), std::end(kGear), [&](const auto& one) { return place == one.name; });
    if (kind == std::end(kGear)) return call.refuse(kNoItem);
    Json::Value gear = gearOfLevel(*general, kind->itemType, kind->grows);
    const Json::Value& raised = jsonMember(jsonMember(*general, "gear"), place.c_str());
    if (!raised.isNull() && rankOf(raised) >= rankOf(gear)) gear = raised;
    if (gear.isNull()) return call.refuse(kNoItem);
    const int level = jsonInt(gear, "lv") + 1;
    const int price = jsonInt(serverRow("net_equipup", "lv", level), "consume");
    if (price <= 0 || level > jsonInt(designOf(gear), "max_lv")) return call.refuse("装备已达最高等级。");
    if (!takeGoods(call.player, {{kJadeSeal, price}})) return call.refuse("玉玺不足。");
    gear["lv"] = level;
    (*general)["gear"][place] = gear;
    Json::Value result;
    result["jadeSeal"] = countOf(call.player, kJadeSeal);
    return result;
});

// --- a line-up's ----------------------------------------------------------
// Kept apart from what the generals wear elsewhere, as "lineUpGoods": by line-up and slot,
// which count from 1 here, item to general.

Json::Value& lineUp(Json::Value& player, const char* name) {
    Json::Value& slots = player["lineUpGoods"][name];
    for (const char* slot : {"1", "2", "3"})
        if (!slots.isMember(slot)) slots[slot] = Json::Value(Json::objectValue);
    return slots;
}

// Null, and nothing changed, when it was refused.
const Json::Value* changeLineUp(ServerCall& call, const char* name, bool putsOn) {
    const int heroId = jsonInt(call.fields, "heroID");
    const std::string id = jsonText(call.fields, "id");
    const Json::Value* item = findItem(call.player, id);
    if (const char* reason = obstacle(call.player, heroId, item)) {
        call.refuse(reason);
        return nullptr;
    }
    Json::Value& slots = lineUp(call.player, name);
    Json::Value& worn = slots[std::to_string(slotOf(*item) + 1)];
    worn.removeMember(id);
    if (!putsOn) return &slots;
    for (const std::string& other : worn.getMemberNames())
        if (worn[other] == heroId) worn.removeMember(other);
    worn[id] = heroId;
    return &slots;
}

ServerFunction deploys(const char* name) {
    return [name](ServerCall& call) {
        lineUpGoods(call.player, name);
        const Json::Value* slots = changeLineUp(call, name, jsonInt(call.fields, "s") != TAKE_OFF);
        if (!slots) return Json::Value();
        Json::Value result = done();
        result["goodObj"] = *slots;
        return result;
    };
}

const ServesFunction deployArenaGoods("deployArenaGoods", deploys("arena"));
const ServesFunction deployBloodGoods("deployBloodGoods", deploys("blood"));
const ServesFunction deployGloriousGoods("deployGloriousGoods", deploys("glorious"));
const ServesFunction deployHighGoods("deployHighGoods", deploys("high"));

const ServesFunction equipGauntletGoods("equipGauntletGoods", [](ServerCall& call) {
    const Json::Value* slots = changeLineUp(call, "gauntlet", jsonInt(call.fields, "type") == 0);
    if (!slots) return Json::Value();
    Json::Value result = done();
    result["goods"] = Json::Value(Json::arrayValue);
    for (const std::string& slot : slots->getMemberNames())
        for (const std::string& id : (*slots)[slot].getMemberNames()) {
            Json::Value worn;
            worn["id"] = id;
            worn["heroID"] = (*slots)[slot][id];
            worn["type"] = std::atoi(slot.c_str());
            result["goods"].append(worn);
        }
    return result;
});

// --- the quick equipment --------------------------------------------------
// Its plans belong to a class of jobs, which the request names as "heroID".

const ServesFunction replaceHeroQuickGoods("replaceHeroQuickGoods", [](ServerCall& call) {
    const std::string jobClass = std::to_string(jsonInt(call.fields, "heroID"));
    const int plan = jsonInt(call.fields, "pos", -1);
    const int slot = jsonInt(call.fields, "goodPos", -1);
    const int operation = jsonInt(call.fields, "s");
    Json::Value& plans = call.player["quickGoods"][jobClass];
    if (plan < 0 || plan >= static_cast<int>(plans.size())) return call.refuse("该方案尚未开启。");
    if (slot < 0 || slot > 2 || (operation != PUT_ON && operation != TAKE_OFF)) return call.refuse(kNoItem);
    const std::string id = jsonText(call.fields, "id");
    const Json::Value* item = findItem(call.player, id);
    if (operation == PUT_ON && (!item || slotOf(*item) != slot)) return call.refuse(kNoItem);
    plans[plan][std::to_string(slot)]["id"] = operation == PUT_ON ? Json::Value(id) : Json::Value();
    Json::Value result = done();
    result["quickGoods"] = plans;
    return result;
});

} // namespace

const Json::Value& lineUpGoods(Json::Value& player, const char* kind) {
    const bool isNew = !player["lineUpGoods"].isMember(kind);
    Json::Value& slots = lineUp(player, kind);
    for (const Json::Value& item : player["goods"])
        if (isNew && jsonInt(item, "heroID") > 0 && slotOf(item) != kNoSlot)
            slots[std::to_string(slotOf(item) + 1)][jsonText(item, "id")] = item["heroID"];
    return slots;
}
