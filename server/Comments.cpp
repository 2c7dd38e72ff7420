/*
 * Keeps the short comments that players leave on the rounds of a war and hands them out.
 * setBarrage checks a comment and appends it to a shared record for that war, an object with one
 * array per round. commentsOfWar joins these to the fixed comments of the rivals, which are never
 * stored.
 */
#include "server/Comments.h"

#include "server/Belongings.h"
#include "server/Roles.h"
#include "server/ServerFunctions.h"
#include "server/Wars.h"
#include "server/World.h"

namespace {

// A Chinese character takes three bytes in UTF-8, so 66 of them fit.
constexpr size_t kLongestText = 200; // bytes
constexpr int kLastRound = 99;
constexpr Json::ArrayIndex kKeptOfRound = 20;

// By colour, from 1.
constexpr int kVipNeeded[] = {0, 5, 6, 7, 8, 9, 11};

// What rivals have left on every stage.
constexpr struct {
    int round;
    const char* nickname;
    int vip, color;
    const char* text;
} kFirstComments[] = {
    {1, "常山小卒", 0, 1, "先占树林，别急着冲。"},
    {1, "卧龙书童", 6, 3, "弓兵放在后排，让步兵顶住。"},
    {2, "江东游侠", 2, 1, "残血的先撤，村庄可以回血。"},
    {3, "西凉铁骑", 9, 6, "集中兵力，一个一个打。"},
};

Json::Value comment(const std::string& nickname, int vip, int color, const std::string& text) {
    Json::Value record;
    record["nickname"] = nickname;
    record["vipLv"] = vip;
    record["color"] = color;
    record["str"] = text;
    return record;
}

std::string recordOf(int warId) { return "comments_" + std::to_string(warId); }

const ServesFunction setBarrage("setBarrage", [](ServerCall& call) {
    const std::string text = jsonText(call.fields, "string");
    const int warId = jsonInt(call.fields, "warID"), round = jsonInt(call.fields, "round");
    const int color = jsonInt(call.fields, "color"), vip = vipLevel(call.player);
    if (text.empty() || text.size() > kLongestText) return call.refuse("弹幕的长度不对。");
    if (hasForbiddenWord(text) || !isOneLine(text)) return call.refuse("弹幕中有不当的词语。");
    // Both numbers become names in the store, so these bounds also limit its size: 100 rounds with
    // 20 comments each for a war.
    if (!War::find(warId) || round < 0 || round > kLastRound) return call.refuse("没有这场战斗。");
    // The range is checked first because the colour serves as an index: colour 3 reads entry 2 and
    // needs level 6.
    if (color < 1 || color > std::ssize(kVipNeeded) || vip < kVipNeeded[color - 1])
        return call.refuse("还不能使用这种颜色。");

    Json::Value& ofRound = call.world.shared(recordOf(warId))[std::to_string(round)];
    ofRound.append(comment(jsonText(call.player, "nickname"), vip, color, text));
    // One comment is added per call, so taking out one is enough to return to the limit.
    if (Json::Value oldest; ofRound.size() > kKeptOfRound) ofRound.removeIndex(0, &oldest);
    return Json::Value(Json::objectValue);
});

} // namespace

Json::Value commentsOfWar(World& world, int warId) {
    Json::Value rounds(Json::objectValue);
    // Rivals come first in their rounds and don't count towards the limit, so round 1 can hold 22
    // comments.
    for (const auto& first : kFirstComments)
        rounds[std::to_string(first.round)].append(comment(first.nickname, first.vip, first.color, first.text));
    const Json::Value& written = world.readShared(recordOf(warId));
    for (const std::string& round : written.getMemberNames())
        for (const Json::Value& record : written[round]) rounds[round].append(record);
    return rounds;
}
