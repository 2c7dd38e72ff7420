// The official posts. "postInfo" of a player's record has those that he has opened, each with the
// general who holds it.
#include "data/CellText.h"
#include "data/GameIds.h"
#include "data/PostRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr int kPostsFunction = 17;

int prestigeOf(const Json::Value& player) {
    std::map<int, int> steps;
    for (const Json::Value& row : serverTable("net_post_lv")) steps[jsonInt(row, "lv")] = jsonInt(row, "exp");
    return postLevelOf(steps, jsonInt(player, "postEXP"));
}

const ServesFunction openPost("openPost", [](ServerCall& call) {
    const int id = jsonInt(call.fields, "id");
    const Json::Value& cost =
        serverRow("net_post_consume", "postId", jsonInt(serverRow("net_post_actors", "id", id), "postId"));
    Json::Value& posts = call.player["postInfo"];
    if (cost.isNull()) return call.refuse("没有此官职。");
    if (posts.isMember(std::to_string(id))) return call.refuse("此官职已经开启。");
    if (!hasOpened(call.player, kPostsFunction)) return call.refuse("君主等级不足。");
    if (prestigeOf(call.player) < jsonInt(cost, "lv")) return call.refuse("威望等级不足。");
    Json::Value result;
    if (!payGoods(call.player, {{kSilver, jsonInt(cost, "gold")}, {kPostToken, jsonInt(cost, "sum")}}, result))
        return call.refuse("银两或官职令不足。");
    posts[std::to_string(id)] = 0;
    countUp(call.player, "postEXP", jsonInt(cost, "getExp"));
    result["postEXP"] = call.player["postEXP"];
    result["postInfo"] = posts;
    return result;
});

bool mayHold(const Json::Value& general, const Json::Value& post) {
    const int type = jsonInt(jobClassOf(general), "job_type");
    return std::ranges::count(CellText::getNumbers(jsonText(post, "jobType")), type) > 0;
}

// Without a general the post becomes vacant.
const ServesFunction setPostToHero("setPostToHero", [](ServerCall& call) {
    const int id = jsonInt(call.fields, "id"), heroId = jsonInt(call.fields, "heroID");
    const Json::Value& post = serverRow("net_post_actors", "id", id);
    Json::Value& posts = call.player["postInfo"];
    if (!posts.isMember(std::to_string(id))) return call.refuse("此官职尚未开启。");
    if (heroId != 0) {
        const Json::Value* general = findGeneral(call.player, heroId);
        if (!general || jsonInt(post, "base") < 1 || !mayHold(*general, post))
            return call.refuse("该武将不能担任此官职。");
    }
    for (Json::Value& holder : posts)
        if (holder.asInt() == heroId) holder = 0;
    posts[std::to_string(id)] = heroId;
    Json::Value result;
    result["isTrue"] = "ok";
    return result;
});

} // namespace
