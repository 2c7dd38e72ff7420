// The guild hall and the list of guilds: founding one, applying, and what the leader sets.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/Roles.h"

namespace {

constexpr size_t kShortestName = 3, kLongestName = 22, kLongestNotice = 150; // bytes
constexpr int kHighestLevel = 99;
constexpr size_t kBatch = 5; // guilds that the list shows at once
constexpr Json::ArrayIndex kMostApplications = 50;
constexpr const char* kLackingGold = "元宝不足。";
constexpr const char* kFull = "该军团人数已满。";
constexpr const char* kGone = "此军团不存在，或已解散。";

enum ConditionPart { kLowestLevel = 0, kJoinMode = 2 };

int conditionOf(const Json::Value& guild, ConditionPart part) { return jsonIds(jsonMember(guild, "condition"))[part]; }

bool isFull(const Json::Value& guild) {
    return static_cast<int>(jsonMember(guild, "members").size()) >= memberCap(guild);
}

// --- what the client reads --------------------------------------------------------

Json::Value describe(const Json::Value& guild) {
    Json::Value told;
    for (const char* member : {"name", "badge", "code", "notice", "lv", "exp", "condition", "conditionNotice"})
        told[member] = guild[member];
    told["memberNum"] = static_cast<int>(guild["members"].size());
    return told;
}

Json::Value listed(World& world, const Json::Value& guild) {
    Json::Value told = describe(guild);
    told["masterName"] = "";
    for (const std::string& code : guild["members"].getMemberNames())
        if (positionIn(guild, code) == kGuildLeader)
            if (const Json::Value* leader = world.findPlayer(code)) told["masterName"] = (*leader)["nickname"];
    return told;
}

// Those that he can join come first, and of these the highest.
std::vector<const Json::Value*> guildsFor(ServerCall& call) {
    std::vector<const Json::Value*> guilds = allGuilds(call.world);
    const int level = jsonInt(call.player, "LV");
    std::ranges::sort(guilds, {}, [level](const Json::Value* guild) {
        const bool isOpen = conditionOf(*guild, kJoinMode) != kJoinsNobody &&
                            conditionOf(*guild, kLowestLevel) <= level && !isFull(*guild);
        return std::tuple(!isOpen, -jsonInt(*guild, "lv"), jsonText(*guild, "code"));
    });
    return guilds;
}

// From 0. Past the last it is the first again.
Json::Value batchOfGuilds(ServerCall& call, size_t batch, Json::Value& result) {
    const std::vector<const Json::Value*> guilds = guildsFor(call);
    const size_t batches = std::max<size_t>((guilds.size() + kBatch - 1) / kBatch, 1);
    result["pageCount"] = static_cast<int>(batches) - 1;
    Json::Value list(Json::arrayValue);
    for (size_t place = (batch < batches ? batch : 0) * kBatch; place < guilds.size() && list.size() < kBatch; ++place)
        list.append(listed(call.world, *guilds[place]));
    return list;
}

const ServesFunction getMyGuildInfo("getMyGuildInfo", [](ServerCall& call) {
    hearFromGuilds(call);
    if (hasGuild(call.world, call.player) && !readOwnGuild(call)) return Json::Value();
    return guildInfo(call);
});

// The client counts its pages from 0, having had the first batch when the list opened.
const ServesFunction getGuilds("getGuilds", [](ServerCall& call) {
    const std::string page =
        call.fields["page"].isConvertibleTo(Json::stringValue) ? call.fields["page"].asString() : "";
    Json::Value result;
    result["guilds"] =
        batchOfGuilds(call, static_cast<size_t>(std::clamp(std::atoi(page.c_str()), 0, 9999)) + 1, result);
    return result;
});

const ServesFunction searchGuild("searchGuild", [](ServerCall& call) {
    std::string code = jsonText(call.fields, "code");
    for (char& digit : code) digit = static_cast<char>(std::tolower(static_cast<unsigned char>(digit)));
    const Json::Value* guild = findGuild(call.world, code);
    if (!guild) return call.refuse(kGone);
    Json::Value result;
    result["guild"] = listed(call.world, *guild);
    return result;
});

// --- founding and applying ----------------------------------------------------------

const ServesFunction createGuild("createGuild", [](ServerCall& call) {
    const std::string name = jsonText(call.fields, "name");
    const int badge = jsonInt(call.fields, "badge");
    if (hasGuild(call.world, call.player)) return call.refuse("您已加入军团。");
    if (badge < 1 || badge > kGuildBadges) return call.refuse("没有此徽章。");
    if (!isProperName(name, kShortestName, kLongestName)) return call.refuse("军团名称不合规范。");
    for (const Json::Value* other : allGuilds(call.world))
        if (jsonText(*other, "name") == name) return call.refuse("此军团名称已被使用。");
    if (!takeGoods(call.player, {{kGold, kGuildPrice}})) return call.refuse(kLackingGold);
    foundGuild(call.world, call.player, name, badge);
    return guildInfo(call);
});

Json::Value answerStatus(int status) {
    Json::Value result;
    result["status"] = status;
    return result;
}

bool hasApplied(const Json::Value& guild, const std::string& playerCode) {
    return std::ranges::any_of(jsonMember(guild, "applies"),
                               [&](const Json::Value& apply) { return jsonText(apply, "playerID") == playerCode; });
}

const ServesFunction applyJoinGuild("applyJoinGuild", [](ServerCall& call) {
    enum { kWaits = 0, kJoined = 1 };
    const Json::Value* wanted = findGuild(call.world, jsonText(call.fields, "code"));
    if (!wanted) return call.refuse(kGone);
    if (hasGuild(call.world, call.player)) return call.refuse("您已加入军团。");
    if (conditionOf(*wanted, kJoinMode) == kJoinsNobody) return call.refuse("该军团暂不招收成员。");
    if (conditionOf(*wanted, kLowestLevel) > jsonInt(call.player, "LV"))
        return call.refuse("您的等级未达到该军团的要求。");
    if (isFull(*wanted)) return call.refuse(kFull);
    Json::Value& guild = changeGuild(call.world, *wanted);
    if (conditionOf(guild, kJoinMode) == kJoinsFreely) {
        joinGuild(call.world, guild, call.player);
        Json::Value result = guildInfo(call);
        result["status"] = kJoined;
        return result;
    }
    const std::string code = jsonText(call.player, "code");
    if (hasApplied(guild, code)) return answerStatus(kWaits);
    if (guild["applies"].size() >= kMostApplications) return call.refuse("该军团的申请过多，请稍后再试。");
    applyForGuild(guild, code, call.now);
    return answerStatus(kWaits);
});

const ServesFunction getMyApplyList("getMyApplyList", [](ServerCall& call) {
    Json::Value result;
    result["applies"] = Json::arrayValue;
    for (const Json::Value* guild : allGuilds(call.world))
        if (hasApplied(*guild, jsonText(call.player, "code"))) result["applies"].append((*guild)["code"]);
    return result;
});

// --- what the leader sets -------------------------------------------------------------

const ServesFunction changeBadge("changeBadge", [](ServerCall& call) {
    const int badge = jsonInt(call.fields, "badge");
    Json::Value* guild = ownGuild(call, kGuildLeader);
    if (!guild) return Json::Value();
    if (badge < 1 || badge > kGuildBadges) return call.refuse("没有此徽章。");
    if (badge != jsonInt(*guild, "badge") && !takeGoods(call.player, {{kGold, kGuildBadgePrice}}))
        return call.refuse(kLackingGold);
    (*guild)["badge"] = badge;
    return guildInfo(call);
});

bool mayStandInHall(const std::string& notice) { return notice.size() <= kLongestNotice && !hasForbiddenWord(notice); }

const ServesFunction changeNotice("changeNotice", [](ServerCall& call) {
    const std::string notice = jsonText(call.fields, "notice");
    Json::Value* guild = ownGuild(call, kGuildLeader);
    if (!guild) return Json::Value();
    if (!mayStandInHall(notice)) return call.refuse("公告不合规范。");
    (*guild)["notice"] = notice;
    return guildInfo(call);
});

const ServesFunction changeCondition("changeCondition", [](ServerCall& call) {
    const int mode = jsonInt(call.fields, "type", -1), level = jsonInt(call.fields, "min", -1);
    const std::string notice = jsonText(call.fields, "notice");
    Json::Value* guild = ownGuild(call, kGuildLeader);
    if (!guild) return Json::Value();
    if (mode < kJoinsFreely || mode > kJoinsNobody || level < 0 || level > kHighestLevel || !mayStandInHall(notice))
        return call.refuse("加入条件不合规范。");
    (*guild)["condition"][kLowestLevel] = level;
    (*guild)["condition"][kJoinMode] = mode;
    (*guild)["conditionNotice"] = notice;
    return guildInfo(call);
});

const ServesFunction dissolve("dissolveGuild", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildLeader);
    if (!guild) return Json::Value();
    const std::string own = jsonText(call.player, "code"), name = jsonText(*guild, "name");
    for (const std::string& code : (*guild)["members"].getMemberNames())
        if (Json::Value* member = code == own ? nullptr : call.world.changePlayer(code))
            sendMail(*member, {"军团解散", "团长已解散军团“" + name + "”。"}, call.now);
    dissolveGuild(call.world, *guild);
    return Json::Value(Json::objectValue);
});

} // namespace

Json::Value guildInfo(ServerCall& call) {
    const Json::Value& guild = guildOf(call.world, call.player);
    Json::Value result;
    result["hasGuild"] = !guild.empty();
    result["gold"] = countOf(call.player, kGold);
    result["guildCoin"] = countOf(call.player, kGuildCoin);
    if (guild.empty()) {
        result["guilds"] = batchOfGuilds(call, 0, result);
        return result;
    }
    result["guild"] = describe(guild);
    result["position"] = positionIn(guild, jsonText(call.player, "code"));
    result["members"] = listMembers(call.world, guild);
    result["guildVit"] = jsonInt(guild, "guildVit");
    return result;
}
