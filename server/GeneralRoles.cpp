// The tasks that make main and vice generals, and who serves whom.
#include "server/GeneralRoles.h"

#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Mail.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kNoGeneral = "该武将不存在。";
constexpr const char* kLinks = "servantObj";

// The client takes a task only from a reply that names a general, so "none" names the general 0.
Json::Value taskOf(const Json::Value& player) {
    Json::Value task;
    for (const char* member : {"heroID", "type", "percent"}) task[member] = jsonInt(player["heroTask"], member);
    return task;
}

// Null when he may take that role.
const char* whyUnfit(const Json::Value* general, int type) {
    if (!general) return kNoGeneral;
    const int heroId = jsonInt(*general, "heroID");
    if (type != kMainGeneral && type != kViceGeneral) return "没有此任务。";
    if (isSpecialGeneral(*general)) return "该武将无法担任主将或副将。";
    if (type == kViceGeneral && serverRow("dic_adjutant_open", "hid", heroId).isNull()) return "该武将无法担任副将。";
    return nullptr;
}

void tellRole(const Json::Value& general, Json::Value& result) {
    for (const char* member : {"ownSeid", kLinks, "servantSeid"}) result[member] = general[member];
}

int masterOf(const Json::Value& vice) { return jsonInt(vice[kLinks], "1"); }

const ServesFunction getHeroServantInfo("getHeroServantInfo", [](ServerCall& call) {
    Json::Value result = taskOf(call.player);
    result["open"] = true;
    return result;
});

// It takes the place of any other general's.
const ServesFunction selectHeroTask("selectHeroTask", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID"), type = jsonInt(call.fields, "type");
    const Json::Value* general = findGeneral(call.player, heroId);
    if (const char* reason = whyUnfit(general, type)) return call.refuse(reason);
    if (jsonInt(*general, "type") != kOrdinaryGeneral) return call.refuse("该武将已完成任务。");
    Json::Value& task = call.player["heroTask"] = Json::objectValue;
    task["heroID"] = heroId;
    task["type"] = type;
    return taskOf(call.player);
});

const ServesFunction resetHeroTask("resetHeroTask", [](ServerCall& call) {
    call.player.removeMember("heroTask");
    return taskOf(call.player);
});

const ServesFunction resetHeroModel("resetHeroModel", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID"), type = jsonInt(call.fields, "type");
    Json::Value* general = findGeneral(call.player, heroId);
    if (const char* reason = whyUnfit(general, type)) return call.refuse(reason);
    const int former = jsonInt(*general, "type");
    if (former == kOrdinaryGeneral || former == type) return call.refuse("该武将无需转换。");
    if (former == kViceGeneral && masterOf(*general) > 0) return call.refuse("请先将他从主将处卸下。");
    if (!takeGoods(call.player, {{kRoleToken, 1}})) return call.refuse("演武令不足。");

    Json::Value result;
    result["servantArr"] = Json::arrayValue;
    for (const auto& [slot, viceId] : jsonIds((*general)[kLinks]))
        if (Json::Value* vice = findGeneral(call.player, viceId)) {
            (*vice)[kLinks]["1"] = 0;
            result["servantArr"].append(viceId);
        }
    giveRole(*general, type);
    tellRole(*general, result);
    result["heroID"] = heroId;
    result["type"] = type;
    result["task"] = taskOf(call.player);
    result["count"] = countOf(call.player, kRoleToken);
    return result;
});

// Null when he may take that slot.
const char* whyNotServe(const Json::Value& main, const Json::Value& vice, const std::string& slot) {
    if (jsonInt(main[kLinks], slot.c_str()) > 0) return "该位置已有副将。";
    if (masterOf(vice) > 0) return "该副将已有主将。";
    return listsClassOf(jsonText(jobClassOf(main), "adjutant"), vice) ? nullptr : "该副将的兵种与主将不合。";
}

const ServesFunction selectHeroServant("selectHeroServant", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID"), viceId = jsonInt(call.fields, "servantID");
    const int position = jsonInt(call.fields, "pos");
    const std::string slot = std::to_string(position);
    const bool assigns = jsonInt(call.fields, "type") == 1;
    Json::Value* main = findGeneral(call.player, heroId);
    Json::Value* vice = findGeneral(call.player, viceId);
    if (!main || !vice) return call.refuse(kNoGeneral);
    if (jsonInt(*main, "type") != kMainGeneral || jsonInt(*vice, "type") != kViceGeneral)
        return call.refuse("只有主将才能配置副将。");
    if (position < 1 || position > kViceSlots) return call.refuse("没有此位置。");
    if (const char* reason = assigns ? whyNotServe(*main, *vice, slot) : nullptr) return call.refuse(reason);
    if (!assigns && jsonInt((*main)[kLinks], slot.c_str()) != viceId) return call.refuse("该副将不在此位置。");
    (*main)[kLinks][slot] = assigns ? viceId : 0;
    (*vice)[kLinks]["1"] = assigns ? heroId : 0;

    Json::Value result, toldBelow;
    renewMainGenerals(call.player, toldBelow);
    tellRole(*main, result);
    result["heroID"] = heroId;
    result["heroObj"] = (*main)[kLinks];
    result["CE"] = combatPower(*main);
    result["servantID"] = viceId;
    result[kLinks] = (*vice)[kLinks];
    return result;
});

} // namespace

void furtherGeneralTask(ServerCall& call, const std::vector<int>& team, int points, Json::Value& result) {
    const Json::Value task = taskOf(call.player);
    const int heroId = jsonInt(task, "heroID"), progress = jsonInt(task, "percent") + points;
    Json::Value* general = findGeneral(call.player, heroId);
    if (!general || std::ranges::count(team, heroId) == 0) return;
    if (progress < kTaskTarget) {
        call.player["heroTask"]["percent"] = progress;
    } else {
        call.player.removeMember("heroTask");
        giveRole(*general, jsonInt(task, "type"));
        tellRole(*general, result);
        result["ID"] = heroId;
        result["heroType"] = task["type"];
        const std::string name = jsonText(serverRow("dic_hero", "hid", heroId), "name");
        sendMail(call.player, {"历练完成", name + "已完成历练。日后若要改任，可凭此令转换。", {{kRoleToken, 1}}},
                 call.now);
    }
    const Json::Value left = taskOf(call.player);
    for (const std::string& member : left.getMemberNames()) result[member] = left[member];
}

void giveRole(Json::Value& general, int type) {
    general["type"] = type;
    general["ownSeid"] = general[kLinks] = Json::objectValue;
    general["servantSeid"] = Json::arrayValue;
    for (int slot = 1; slot <= (type == kMainGeneral ? kViceSlots : 1); ++slot)
        general[kLinks][std::to_string(slot)] = 0;
    if (type != kMainGeneral) return;
    std::map<int, int> worn = jsonIds(jsonMember(general, "equipPassive"));
    for (int slot = 1; slot <= std::ssize(kEffectSlotGrades); ++slot) {
        const Json::Value* opening = findOpening(general, worn[slot]);
        placeEffect(general, slot, opening ? jsonInt(*opening, "seid") : 0, jsonInt(general, "heroID"));
    }
}

bool servesAsVice(const Json::Value& general) {
    return jsonInt(general, "type") == kViceGeneral && masterOf(general) > 0;
}

bool servesUnder(const Json::Value& main, int heroId) {
    const std::map<int, int> vices = jsonIds(main[kLinks]);
    return heroId > 0 && std::ranges::any_of(vices, [heroId](const auto& slot) { return slot.second == heroId; });
}

bool listsClassOf(const std::string& classes, const Json::Value& general) {
    std::istringstream list(classes);
    for (std::string entry; std::getline(list, entry, ',');)
        if (std::atoi(entry.c_str()) == jsonInt(jobClassOf(general), "cid")) return true;
    return false;
}
