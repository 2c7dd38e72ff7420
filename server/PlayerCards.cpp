// The profile cards: what others see of a player, his avatar, and the five generals that he shows.
#include "model/JsonFields.h"
#include "server/AccountFunctions.h"
#include "server/Belongings.h"
#include "server/Growth.h"
#include "server/Guilds.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kSlots = 5;

// The generals that he shows, with what they wear.
void showGenerals(const Json::Value& player, Json::Value& card) {
    card["heroes"] = card["goods"] = Json::arrayValue;
    for (const auto& [slot, heroId] : jsonIds(jsonMember(player, "fiveHeroes"))) {
        const Json::Value* general = findGeneral(player, heroId);
        if (!general) continue;
        card["heroes"].append(*general)["outfits"] = outfitsOf(player, heroId);
        for (const Json::Value& item : player["goods"])
            if (jsonInt(item, "heroID") == heroId) card["goods"].append(item);
    }
    tellPower(card);
}

const ServesAccountFunction getPlayerFaceInfo("getPlayerFaceInfo", [](AccountCall& call) {
    const std::string server = jsonText(call.fields, "serverID");
    World world = call.worldOf(server);
    const Json::Value* found = world.findByNickname(jsonText(call.fields, "nickname"));
    if (!found) return call.refuse("查无此玩家。");
    const Json::Value& player = *found;
    Json::Value card;
    for (const char* shown : {"IDCard", "nickname", "postInfo", "interiorArr"}) card[shown] = player[shown];
    card["lv"] = jsonInt(player, "LV");
    card["areaname"] = jsonText(serverRow("server_area", "id", std::atoi(server.c_str())), "name");
    card["vip"] = std::to_string(vipLevel(player));
    card["ce"] = totalPower(player);
    const Json::Value& guild = guildOf(world, player);
    card["unionName"] = jsonText(guild, "name");
    card["badge"] = jsonInt(guild, "badge");
    showGenerals(player, card);
    return card;
});

// A general shows in one slot at a time.
const ServesFunction changeFiveHero("changeFiveHero", [](ServerCall& call) {
    const int slot = jsonInt(call.fields, "pos", -1), heroId = jsonInt(call.fields, "heroID");
    if (slot < 0 || slot >= kSlots || !findGeneral(call.player, heroId)) return call.refuse("该武将不存在。");
    std::map<int, int> shown = jsonIds(jsonMember(call.player, "fiveHeroes"));
    for (auto& [place, general] : shown)
        if (general == heroId) general = 0;
    shown[slot] = heroId;
    Json::Value generals(Json::arrayValue);
    for (int place = 0; place < kSlots; ++place) generals.append(shown[place]);
    call.player["fiveHeroes"] = generals;
    Json::Value result;
    result["fiveHeroes"] = generals;
    return result;
});

bool ownsFace(const Json::Value& player, int faceId) {
    for (const Json::Value& face : serverTable("dic_face")) {
        const int heroId = jsonInt(face, "hero");
        if (jsonInt(serverRow("dic_hero", "hid", heroId), "face_id") == faceId && findGeneral(player, heroId))
            return true;
    }
    return false;
}

// Having had its item is enough.
bool ownsFrame(const Json::Value& player, int frameId) {
    const int goodsId = jsonInt(serverRow("dic_facebg", "facebg", frameId), "itid", -1);
    return goodsId == 0 || jsonMember(player, "specialGoods").isMember(std::to_string(goodsId));
}

Json::Value wear(const ServerCall& call, const char* part) {
    call.player["IDCard"][part] = jsonInt(call.fields, part);
    Json::Value result;
    result["IDCard"] = call.player["IDCard"];
    return result;
}

const ServesFunction updateFaceID("updateFaceID", [](ServerCall& call) {
    return ownsFace(call.player, jsonInt(call.fields, "faceID")) ? wear(call, "faceID")
                                                                 : call.refuse("尚未拥有此武将。");
});

const ServesFunction updateFaceBG("updateFaceBG", [](ServerCall& call) {
    return ownsFrame(call.player, jsonInt(call.fields, "faceBG")) ? wear(call, "faceBG")
                                                                  : call.refuse("尚未拥有此相框。");
});

} // namespace
