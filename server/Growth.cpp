// What a general gains beside levels and gear: training books, promotions and outfits.
#include "server/Growth.h"

#include "data/GameIds.h"
#include "data/GrowthRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kNoGeneral = "该武将不存在。";
constexpr int kFirstBookEffect = 8; // the use effects from here are the books of the five abilities

Json::Value* namedGeneral(ServerCall& call) { return findGeneral(call.player, jsonInt(call.fields, "heroID")); }

// The plainest one.
int bookOf(int ability) {
    std::set<int> books;
    for (const Json::Value& item : serverTable("dic_item"))
        if (jsonInt(item, "ueid") == kFirstBookEffect + ability) books.insert(jsonInt(item, "good_id"));
    return books.empty() ? 0 : *books.begin();
}

// Books that the player lacks are bought.
const ServesFunction textbook("textbook", [](ServerCall& call) {
    Json::Value* general = namedGeneral(call);
    if (!general) return call.refuse(kNoGeneral);
    const int cap = jsonInt(*general, "quality") * kBooksOfAQuality;
    bool hasChosen = false;
    for (const Json::Value& choice : jsonMember(call.fields, "arr")) {
        const int ability = jsonLevel(choice, "id") - 1, count = jsonInt(choice, "num");
        if (ability < 0 || ability >= kFiveAbilities || count < 0) return call.refuse("没有这种兵书。");
        if (count == 0) continue;
        Json::Value& fed = (*general)["trainBook"][std::to_string(ability)];
        if (count > cap - fed.asInt()) return call.refuse("已达到使用上限。");
        const int book = bookOf(ability), owned = std::min(count, countOf(call.player, book));
        if (!takeGoods(call.player, {{book, owned}, {kGold, (count - owned) * kBookPrice}}))
            return call.refuse("元宝不足。");
        fed = fed.asInt() + count;
        countDeed(call.player, "study", count);
        hasChosen = true;
    }
    if (!hasChosen) return call.refuse("请先选择兵书。");
    Json::Value result;
    result["CE"] = combatPower(*general);
    result["gold"] = countOf(call.player, kGold);
    return result;
});

const ServesFunction qualityUp("qualityUp", [](ServerCall& call) {
    Json::Value* general = namedGeneral(call);
    if (!general) return call.refuse(kNoGeneral);
    const int quality = jsonInt(*general, "quality") + 1;
    const int top = isSpecialGeneral(*general) ? kTopSpecialQuality : kTopQuality;
    const Json::Value& grade = serverRow("net_hero_gradeup", "grade", quality);
    if (grade.isNull() || quality > top) return call.refuse("武将已达最高阶。");
    if (jsonInt(*general, "lv") < jsonInt(grade, "lv")) return call.refuse("武将等级不足。");
    if (jsonInt(*general, "STlv") < jsonInt(grade, "stage")) return call.refuse("武将强化等级不足。");
    if (!takeGoods(call.player, {{kSilver, jsonInt(grade, "consume")}})) return call.refuse("银两不足。");

    const Json::Value& jobs = jobClassOf(*general);
    (*general)["quality"] = quality;
    (*general)["jobID"] = jsonInt(jobs, "jobid") + std::min(quality, jsonInt(jobs, "cval")) - 1;
    Json::Value result;
    result["CE"] = combatPower(*general);
    result["silver"] = countOf(call.player, kSilver);
    return result;
});

// "type" 1 hides the outfit that he wears, 0 shows it.
const ServesFunction changeFashionStatu("changeFashionStatu", [](ServerCall& call) {
    Json::Value* general = namedGeneral(call);
    if (!general) return call.refuse(kNoGeneral);
    (*general)["fashionState"] = jsonInt(call.fields, "type") != 0 ? 1 : 0;
    return Json::Value(Json::objectValue);
});

} // namespace

int outfitOwner(const Json::Value& item) {
    return jsonInt(serverRow("dic_item", "good_id", jsonInt(item, "goodID")), "shizhuang");
}

Json::Value outfitsOf(const Json::Value& player, int heroId) {
    Json::Value outfits(Json::objectValue);
    for (const Json::Value& item : player["goods"])
        if (outfitOwner(item) == heroId) outfits[std::to_string(jsonInt(item, "goodID"))] = itemPower(item);
    return outfits;
}

Json::Value wearOutfit(ServerCall& call, Json::Value& outfit) {
    Json::Value* general = namedGeneral(call);
    if (!general) return call.refuse(kNoGeneral);
    const int heroId = jsonInt(*general, "heroID");
    if (outfitOwner(outfit) != heroId) return call.refuse("这不是该武将的时装。");
    for (Json::Value& item : call.player["goods"])
        if (outfitOwner(item) == heroId) item["heroID"] = &item == &outfit ? heroId : 0;
    (*general)["fashionState"] = 0;
    Json::Value result;
    result["isTrue"] = "ok";
    result["CE"] = combatPower(*general);
    return result;
}
