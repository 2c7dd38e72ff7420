// Calling up a general of legend. The five who call him stay with the player.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr int kHighestLevel = 100;

// One above the mean of their levels; 0 when the player lacks one of them.
int levelOfMerged(const Json::Value& player, const Json::Value& heroIds) {
    int sum = 0;
    for (const Json::Value& heroId : heroIds) {
        const Json::Value* general = findGeneral(player, heroId.asInt());
        if (!general) return 0;
        sum += jsonInt(*general, "lv");
    }
    // The division drops the fraction: levels 40, 40, 40, 41 and 43 sum to 204, so the mean counts
    // as 40 and the result is 41. Five at level 100 stay at 100.
    return heroIds.empty() ? 0 : std::min(sum / static_cast<int>(heroIds.size()) + 1, kHighestLevel);
}

const ServesFunction merge("heroMerge", [](ServerCall& call) {
    const int heroId = std::atoi(jsonText(call.fields, "heroID").c_str());
    const Json::Value& recipe = serverRow("dic_wjhc", "heroid", heroId);
    const Json::Value heroIds = parseJson("[" + jsonText(recipe, "target_hero") + "]");
    // The list sent has to match the recipe's in order as well as content, since JSON arrays
    // compare element by element.
    if (recipe.isNull() || parseJson(jsonText(call.fields, "heroObj")) != heroIds)
        return call.refuse("无法合成此武将。");
    if (findGeneral(call.player, heroId)) return call.refuse("已拥有此武将。");
    const int level = levelOfMerged(call.player, heroIds);
    if (level == 0) return call.refuse("所需武将尚未集齐。");

    Cost cost;
    // Both slots add up when they name the same goods; a slot with no amount is skipped.
    for (const std::string n : {"1", "2"})
        if (const int amount = jsonInt(recipe, ("target_item_count_" + n).c_str()); amount > 0)
            cost[jsonInt(recipe, ("target_item_id_" + n).c_str())] += amount;
    Json::Value paid, result;
    if (!pay(call, cost, paid)) return Json::Value();
    for (const auto& [goodsId, amount] : cost) {
        Json::Value& left = result["goods"].append(Json::Value());
        left["goodID"] = goodsId;
        left["count"] = countOf(call.player, goodsId);
    }

    addGeneral(call.player, heroId, level);
    Json::Value* general = findGeneral(call.player, heroId);
    if (!general) return call.refuse("无法合成此武将。");
    promoteToHisLevel(*general);
    // The append copies the general, so CE goes into the answer alone and not into the player's
    // record. The promotion has to come first, or the copy would miss it.
    result["hero"].append(*general)["CE"] = combatPower(*general);
    return result;
});

} // namespace
