// What generals wear: their own equipment, that of the line-ups, and the plans of the
// quick equipment.
#include "server/Equipment.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "model/QuickPlans.h"
#include "server/Athletics.h"
#include "server/Belongings.h"
#include "server/Growth.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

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
    const Json::Value& usable = serverRow("dic_jobItem", "jobid", jsonInt(*general, "jobID"));
    if (jsonInt(usable, std::to_string(jsonInt(designOf(*item), "itid")).c_str()) == 0) return "该兵种无法使用此装备。";
    return jsonInt(designOf(*item), "fit_lv") > jsonInt(*general, "lv") ? "武将等级不足。" : nullptr;
}

// --- a general's own ------------------------------------------------------

// What he wore in its slot goes into the bag.
void wear(Json::Value& player, int heroId, Json::Value& item) {
    const int slot = slotOf(item);
    for (Json::Value& worn : player["goods"])
        if (jsonInt(worn, "heroID") == heroId && slotOf(worn) == slot) worn["heroID"] = 0;
    item["heroID"] = heroId;
}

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
    wear(call.player, heroId, *item);
    return done();
});

// --- a line-up's ----------------------------------------------------------
// Kept apart from what the generals wear elsewhere, as "lineUpGoods": by line-up and slot,
// which count from 1 here, item to general.

Json::Value& lineUp(Json::Value& player, const char* name) {
    Json::Value gear = lineUpGoods(player, name);
    return player["lineUpGoods"][name] = std::move(gear);
}

// Of the slot that the item belongs in.
Json::Value& wearersOf(Json::Value& slots, const Json::Value& item) { return slots[std::to_string(slotOf(item) + 1)]; }

void wearInLineUp(Json::Value& slots, int heroId, const Json::Value& item) {
    Json::Value& worn = wearersOf(slots, item);
    for (const std::string& other : worn.getMemberNames())
        if (worn[other] == heroId) worn.removeMember(other);
    worn[jsonText(item, "id")] = heroId;
}

// False, and nothing changed, when it was refused.
bool changeLineUp(ServerCall& call, const char* name, bool putsOn) {
    const int heroId = jsonInt(call.fields, "heroID");
    const std::string id = jsonText(call.fields, "id");
    const Json::Value* item = findItem(call.player, id);
    // Another general than its wearer may take it off, and need not be fit for it.
    const bool takesOff = !putsOn && item && slotOf(*item) != kNoSlot;
    if (const char* reason = takesOff ? nullptr : obstacle(call.player, heroId, item)) {
        call.refuse(reason);
        return false;
    }
    Json::Value& slots = lineUp(call.player, name);
    if (putsOn)
        wearInLineUp(slots, heroId, *item);
    else
        wearersOf(slots, *item)[id] = 0; // else he would wear it there as he does elsewhere
    return true;
}

Json::Value lineUpTold(Json::Value& player, const std::string& name) {
    Json::Value result = done();
    result["goodObj"] = lineUpGoods(player, name.c_str());
    if (name == "blood") result["CE"] = athleticsPower(player);
    return result;
}

ServerFunction deploys(const char* name) {
    return [name](ServerCall& call) {
        if (!changeLineUp(call, name, jsonInt(call.fields, "s") != TAKE_OFF)) return Json::Value();
        return lineUpTold(call.player, name);
    };
}

const ServesFunction deployArenaGoods("deployArenaGoods", deploys("arena"));
const ServesFunction deployBloodGoods("deployBloodGoods", deploys("blood"));
const ServesFunction deployGloriousGoods("deployGloriousGoods", deploys("glorious"));
const ServesFunction deployHighGoods("deployHighGoods", deploys("high"));

const ServesFunction equipGauntletGoods("equipGauntletGoods", [](ServerCall& call) {
    if (!changeLineUp(call, "gauntlet", jsonInt(call.fields, "type") == 0)) return Json::Value();
    const Json::Value slots = lineUpGoods(call.player, "gauntlet");
    Json::Value result = done();
    result["goods"] = Json::Value(Json::arrayValue);
    for (const std::string& slot : slots.getMemberNames())
        for (const std::string& id : slots[slot].getMemberNames()) {
            Json::Value worn;
            worn["id"] = id;
            worn["heroID"] = slots[slot][id];
            worn["type"] = std::atoi(slot.c_str());
            result["goods"].append(worn);
        }
    return result;
});

// --- the quick equipment --------------------------------------------------
// Its plans belong to a class of jobs. They are a list, so they open in their order.

constexpr int kWearPlan = 3; // beside PUT_ON and TAKE_OFF, which fill a plan
constexpr const char* kPlanClosed = "该方案尚未开启。";

Json::Value& plansOf(Json::Value& player, int jobClass) { return player["quickGoods"][std::to_string(jobClass)]; }

// The one that the request names; null when it is not open.
Json::Value* askedPlan(ServerCall& call, int jobClass) {
    Json::Value& plans = plansOf(call.player, jobClass);
    const int plan = jsonInt(call.fields, "pos", -1);
    return plan >= 0 && plan < static_cast<int>(plans.size()) ? &plans[plan] : nullptr;
}

const ServesFunction openHeroQuickGoodsPos("openHeroQuickGoodsPos", [](ServerCall& call) {
    const int jobClass = jsonInt(call.fields, "actorID");
    const int plan = jsonInt(call.fields, "pos", -1);
    if (serverRow("dic_job_class", "cid", jobClass).isNull() || plan < 0 || plan >= kQuickPlanCount)
        return call.refuse("没有这个方案。");
    if (askedPlan(call, jobClass)) return call.refuse("该方案已经开启。");
    Json::Value& plans = plansOf(call.player, jobClass);
    // Those before it that cost nothing open along with it.
    while (static_cast<int>(plans.size()) < plan && kQuickPlanPrices[plans.size()] == 0)
        plans.append(Json::Value(Json::objectValue));
    if (plan > static_cast<int>(plans.size())) return call.refuse("请先开启前面的方案。");
    if (!takeGoods(call.player, {{kGold, kQuickPlanPrices[plan]}})) return call.refuse("元宝不足。");
    plans.append(Json::Value(Json::objectValue));
    Json::Value result;
    result["quickGoods"] = plans;
    result["gold"] = countOf(call.player, kGold);
    return result;
});

// The request's "heroID" is the class here.
Json::Value fillPlan(ServerCall& call) {
    const int jobClass = jsonInt(call.fields, "heroID");
    const int slot = jsonInt(call.fields, "goodPos", -1);
    const int operation = jsonInt(call.fields, "s");
    Json::Value* plan = askedPlan(call, jobClass);
    if (!plan) return call.refuse(kPlanClosed);
    if (slot < 0 || slot >= kQuickPlanSlots || (operation != PUT_ON && operation != TAKE_OFF))
        return call.refuse(kNoItem);
    const std::string id = jsonText(call.fields, "id");
    const Json::Value* item = findItem(call.player, id);
    if (operation == PUT_ON && (!item || slotOf(*item) != slot)) return call.refuse(kNoItem);
    (*plan)[std::to_string(slot)]["id"] = operation == PUT_ON ? Json::Value(id) : Json::Value();
    Json::Value result = done();
    result["quickGoods"] = plansOf(call.player, jobClass);
    return result;
}

// What the player still has of the plan that the general is to wear. None when it was refused.
std::vector<Json::Value*> plannedItems(ServerCall& call) {
    const auto refuse = [&call](const char* reason) {
        call.refuse(reason);
        return std::vector<Json::Value*>();
    };
    const int heroId = jsonInt(call.fields, "heroID");
    const Json::Value* general = findGeneral(call.player, heroId);
    if (!general) return refuse(kNoGeneral);
    const Json::Value* plan = askedPlan(call, jsonInt(jobClassOf(*general), "cid"));
    if (!plan) return refuse(kPlanClosed);
    std::vector<Json::Value*> items;
    for (const Json::Value& slot : *plan) {
        Json::Value* item = findItem(call.player, jsonText(slot, "id"));
        if (!item) continue;
        if (const char* reason = obstacle(call.player, heroId, item)) return refuse(reason);
        items.push_back(item);
    }
    return items.empty() ? refuse("方案中的装备已不存在。") : items;
}

Json::Value wearPlan(ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID");
    Json::Value result = done();
    result["replaceGoods"] = Json::Value(Json::arrayValue);
    for (Json::Value* item : plannedItems(call)) {
        if (jsonInt(*item, "heroID") == heroId) continue;
        Json::Value moved;
        moved["id"] = (*item)["id"];
        moved["goodID"] = (*item)["goodID"];
        moved["heroID"] = jsonInt(*item, "heroID");
        result["replaceGoods"].append(moved);
        wear(call.player, heroId, *item);
    }
    return result;
}

const ServesFunction replaceHeroQuickGoods("replaceHeroQuickGoods", [](ServerCall& call) {
    return jsonInt(call.fields, "s") == kWearPlan ? wearPlan(call) : fillPlan(call);
});

// "s" is the mode of the roster that edits the line-up.
const ServesFunction replacePvpHeroQuickGoods("replacePvpHeroQuickGoods", [](ServerCall& call) {
    static const std::map<int, const char*> kLineUps = {{4, "arena"}, {6, "blood"}, {13, "glorious"}, {20, "high"}};
    const auto kind = kLineUps.find(jsonInt(call.fields, "s"));
    if (kind == kLineUps.end()) return call.refuse("没有这个阵容。");
    Json::Value& slots = lineUp(call.player, kind->second);
    for (const Json::Value* item : plannedItems(call)) wearInLineUp(slots, jsonInt(call.fields, "heroID"), *item);
    return lineUpTold(call.player, kind->second);
});

} // namespace

Json::Value lineUpGoods(const Json::Value& player, const char* kind) {
    const Json::Value& own = jsonMember(jsonMember(player, "lineUpGoods"), kind);
    if (isAnythingWorn(own)) return own;
    Json::Value slots;
    for (const char* slot : {"1", "2", "3"}) slots[slot] = Json::objectValue;
    for (const Json::Value& item : jsonMember(player, "goods"))
        if (jsonInt(item, "heroID") > 0 && slotOf(item) != kNoSlot)
            slots[std::to_string(slotOf(item) + 1)][jsonText(item, "id")] = item["heroID"];
    for (const std::string& slot : own.getMemberNames()) // what has only been taken off there
        for (const std::string& id : own[slot].getMemberNames()) slots[slot][id] = 0;
    return slots;
}

bool isAnythingWorn(const Json::Value& slots) {
    return std::ranges::any_of(slots, [](const Json::Value& slot) {
        return std::ranges::any_of(slot, [](const Json::Value& heroId) { return heroId != 0; });
    });
}
