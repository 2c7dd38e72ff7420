// Who belongs to a guild: applications and their answers, positions, expulsions, and the seeded
// players who apply, and who answer where one of them leads.
#include "model/JsonFields.h"
#include "server/Deeds.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"

namespace {

constexpr const char* kNoMember = "该玩家已不在军团中。";

Json::Value ok() {
    Json::Value result;
    result["ok"] = true;
    return result;
}

// --- members ------------------------------------------------------------------------

const ServesFunction getGuildMemberVitalityNum("getGuildMemberVitalityNum", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    result["members"] = listMembers(call.world, *guild);
    result["playerOps"] = Json::objectValue;
    for (const Json::Value& member : result["members"]) {
        const std::string code = jsonText(member, "playerID");
        result["playerOps"][code] = guildDeedsOf(*call.world.findPlayer(code), call.now);
    }
    return result;
});

// Who makes another the leader is his deputy from then on.
const ServesFunction changeGuildPosition("changeGuildPosition", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildLeader);
    if (!guild) return Json::Value();
    const std::string own = jsonText(call.player, "code"), code = jsonText(call.fields, "playerID");
    const int position = jsonInt(call.fields, "position");
    if (positionIn(*guild, code) == 0) return call.refuse(kNoMember);
    if (position < kGuildLeader || position > kGuildMember) return call.refuse("没有此职位。");
    if (code == own) return call.refuse("团长须先将职位交给他人。");
    (*guild)["members"][code]["position"] = position;
    if (position == kGuildLeader) (*guild)["members"][own]["position"] = kGuildDeputy;
    return ok();
});

const ServesFunction kickMember("kickMember", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    const std::string code = jsonText(call.fields, "playerID");
    if (positionIn(*guild, code) == 0) return call.refuse(kNoMember);
    if (positionIn(*guild, code) <= positionIn(*guild, jsonText(call.player, "code")))
        return call.refuse("只能踢出职位比您低的成员。");
    Json::Value* member = call.world.changePlayer(code);
    if (!member) return call.refuse(kNoMember);
    leaveGuild(*guild, *member, call.now);
    turnAway(*guild, code, call.now);
    sendMail(*member, {"离开军团", "您已被请出军团“" + jsonText(*guild, "name") + "”。"}, call.now);
    return ok();
});

// Alone, the leader takes his guild with him.
const ServesFunction quitGuild("quitGuild", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call);
    if (!guild) return Json::Value();
    if (positionIn(*guild, jsonText(call.player, "code")) != kGuildLeader)
        leaveGuild(*guild, call.player, call.now);
    else if ((*guild)["members"].size() == 1)
        dissolveGuild(call.world, *guild);
    else
        return call.refuse("请先将团长之位交给他人。");
    return Json::Value(Json::objectValue);
});

// --- applications ---------------------------------------------------------------------

const ServesFunction getGuildApplyList("getGuildApplyList", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    result["applies"] = Json::arrayValue;
    for (const Json::Value& apply : jsonMember(*guild, "applies"))
        if (const Json::Value* player = call.world.findPlayer(jsonText(apply, "playerID"))) {
            Json::Value& listed = result["applies"].append(apply);
            listed["nickname"] = (*player)["nickname"];
            listed["lv"] = jsonInt(*player, "LV");
            listed["applyAt"] = Json::Int64(inChina(jsonLong(apply, "applyAt")));
        }
    return result;
});

// False, and nothing changed, when there is no room for him.
bool answer(World& world, Json::Value& guild, Json::Value& player, bool isAccepted, long now) {
    const std::string name = jsonText(guild, "name");
    if (!isAccepted) {
        withdrawApplication(guild, jsonText(player, "code"));
        sendMail(player, {"军团回信", "军团“" + name + "”婉拒了您的申请。"}, now);
        return true;
    }
    if (!joinGuild(world, guild, player)) return false;
    sendMail(player, {"军团回信", "军团“" + name + "”通过了您的申请，快去军团大厅看看吧。"}, now);
    return true;
}

const ServesFunction agreeApplyOP("agreeApplyOP", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    const std::string code = jsonText(call.fields, "playerID");
    const bool isAccepted = jsonInt(call.fields, "agree") == 1;
    const bool isWaiting = std::ranges::any_of(
        jsonMember(*guild, "applies"), [&](const Json::Value& apply) { return jsonText(apply, "playerID") == code; });
    Json::Value* player = isWaiting ? call.world.changePlayer(code) : nullptr;
    if (!player) return call.refuse("该申请已撤回。");
    if (!answer(call.world, *guild, *player, isAccepted, call.now)) return call.refuse("军团人数已满。");
    if (!isAccepted) turnAway(*guild, code, call.now);
    return ok();
});

// --- the seeded players ------------------------------------------------------------------

constexpr long kThinksFor = 3 * 60, kFirstApplicantAfter = 2 * 60, kNextApplicantAfter = 20 * 60;
constexpr int kMostRivalsWaiting = 5;

// Where one of them leads, whoever fulfils the conditions is welcome.
const LivesInGuilds answersApplications([](World& world, Json::Value& guild, const Round& part) {
    if (!isRival(leaderOf(guild))) return;
    const Json::Value waiting = jsonMember(guild, "applies");
    for (const Json::Value& apply : waiting) {
        const long waited = part.end - jsonLong(apply, "applyAt"); // below zero where the clock was ahead
        if (waited >= 0 && waited < kThinksFor) continue;
        Json::Value* player = world.changePlayer(jsonText(apply, "playerID"));
        if (player && !answer(world, guild, *player, true, part.end)) answer(world, guild, *player, false, part.end);
    }
});

bool wantsToJoin(World& world, const Json::Value& guild, const std::string& rival, long now) {
    const Json::Value* player = world.findPlayer(rival);
    return player && !player->isMember("guild") && !isTurnedAway(guild, rival, now) &&
           jsonInt(*player, "LV") >= jsonIds(jsonMember(guild, "condition"))[0] &&
           std::ranges::none_of(jsonMember(guild, "applies"),
                                [&](const Json::Value& apply) { return jsonText(apply, "playerID") == rival; });
}

// Those without a guild try their luck where a person leads, one after the other, and no more than it has room for.
const LivesInGuilds applies([](World& world, Json::Value& guild, const Round& part) {
    const int mode = jsonIds(jsonMember(guild, "condition"))[2];
    const int room = memberCap(guild) - static_cast<int>(guild["members"].size());
    const int waiting = static_cast<int>(guild["applies"].size());
    if (isRival(leaderOf(guild)) || mode == kJoinsNobody || waiting >= std::min(room, kMostRivalsWaiting)) return;
    if (!guild.isMember("nextApplicant")) guild["nextApplicant"] = Json::Int64(part.start + kFirstApplicantAfter);
    if (endOfWait(guild, "nextApplicant", kNextApplicantAfter, part.end) > part.end) return;
    guild["nextApplicant"] = Json::Int64(part.end + kNextApplicantAfter);
    for (int i = 0; i < kRivals; ++i) {
        const std::string rival = rivalCode(static_cast<int>((part.number + i) % kRivals));
        if (!wantsToJoin(world, guild, rival, part.end)) continue;
        if (mode == kJoinsFreely)
            joinGuild(world, guild, *world.changePlayer(rival));
        else
            applyForGuild(guild, rival, part.end);
        return;
    }
});

// Whoever waits for an answer hears of it in whatever he does next.
const FollowsDeeds waits([](ServerCall& call) { hearFromGuilds(call); });

} // namespace
