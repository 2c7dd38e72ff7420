// How a player gets into the game: his role on a server, made once, and its whole record.
#include "server/Roles.h"

#include "data/GameIds.h"
#include "engine/Encoding.h"
#include "model/JsonFields.h"
#include "server/Accounts.h"
#include "server/Achievements.h"
#include "server/Activities.h"
#include "server/Arena.h"
#include "server/Belongings.h"
#include "server/City.h"
#include "server/CityWar.h"
#include "server/FormOrder.h"
#include "server/FormerGoods.h"
#include "server/Journey.h"
#include "server/LimitedLoop.h"
#include "server/Mail.h"
#include "server/Mall.h"
#include "server/Offers.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/SignIn.h"
#include "server/StrengthDay.h"
#include "server/Wars.h"

#include <span>

namespace {

constexpr size_t kShortestNickname = 2, kLongestNickname = 15; // bytes
constexpr size_t kCodeBytes = 4;
constexpr const char* kBusy = "服务器忙，请稍后再试。";
constexpr const char* kNotLoggedIn = "登录已过期，请重新登录。";

enum { kHasRole = 1, kHasNone = 2 };

using Characters = std::pair<char32_t, char32_t>; // the first and the last

// What shows nothing, breaks or turns the line, has no letter, or is a character's second form: with it one name looks
// like another, or like none.
constexpr Characters kUnseen[] = {
    {0x0000, 0x0020}, {0x007F, 0x00A0}, {0x00AD, 0x00AD}, {0x034F, 0x034F},   {0x061C, 0x061C},   {0x115F, 0x1160},
    {0x1680, 0x1680}, {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x2000, 0x200F},   {0x2028, 0x202F},   {0x205F, 0x206F},
    {0x2800, 0x2800}, {0x2E80, 0x2FDF}, {0x3000, 0x3000}, {0x3164, 0x3164},   {0xE000, 0xFAFF},   {0xFE00, 0xFE0F},
    {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFF}, {0x10000, 0x1FFFF}, {0xE0000, 0x10FFFF}};
constexpr Characters kBreaksLine[] = {{'\n', '\n'}, {'\r', '\r'}, {0x2028, 0x202E}, {0x2066, 0x2069}};

bool holdsAny(const std::string& text, std::span<const Characters> ranges) {
    const std::u32string characters = engine::decodeUtf8(text); // with a sign of its own for what is damaged
    return std::ranges::any_of(characters, [ranges](char32_t character) {
        return std::ranges::any_of(
            ranges, [=](const Characters& range) { return character >= range.first && character <= range.second; });
    });
}

// The login's mark goes along; the check value leaves it out.
const FormOrder infoForm("getPlayerInfo", "objID&deviceType&serverID");
const FormOrder initForm("playerInit", "objID&nickname&deviceType&serverID&channelType");

// What every record has, so that the client finds each member in its form. What no name tells:
//   LV, EXP              the lord's; a general's are in "heroes"
//   consumes, goods      items that are counted; treasures, each with a net id
//   specialGoods         balances without a member of their own, by goods id
//   signStatu, signNum   the daily sign-in, and on how many days
//   vip, vipGifts        the lord's rank by what he has paid, and the ranks whose gifts he has taken
//   luck, weekLottery…   of the wheel
//   dayGive              praises given today
//   record               how often he has bought each product
//   ykTime               when each card ends, in milliseconds
//   conditionalPackageList, activities, sure_activities, is_activities: offers and events
//   postEXP, postInfo, interiorArr: official posts, and what is researched
//   weekLimitGoodObj, highShopObj: what he has bought of goods that are limited
//   playOnlyObj, firstKillArr, warStar: stages fought, stages won, their stars
//   todayPlayNumObj, weekPlayNumObj, preWeekPlayArr: battles by stage, and last week's stages
//   heroEntryNumObj      the week's battles of each general
//   warWorldObj, warAwardObj: opened star boxes, taken first rewards
//   waitWarIDs           stages that sweep while he is away
//   expendition          the journey's bosses
//   cityT                seconds until the city war closes, 0 while it is closed
//   day                  that of his last login
Json::Value emptyRecord() {
    return parseJson(R"({
        "LV": 1, "EXP": 0, "silver": 0, "gold": 0, "jadeSeal": 0, "guildCoin": 0, "countryCoin": 0, "arenaCoin": 0,
        "gloriousCoin": 0, "vip": 0, "signStatu": 0, "signNum": 0, "uploadAuthority": 0, "rechargeSwitch": 1,
        "challengeCard": 0, "dayGive": 0, "luck": 0, "weekLotteryCount": 0, "weekLotteryChestArr": [],
        "IDCard": {"faceID": 1, "faceBG": 1}, "vipPrivilege": {"crusadeNum": 0},
        "heroes": [], "goods": [], "consumes": [], "specialGoods": {}, "fiveHeroes": [], "heroEntryNumObj": {},
        "postEXP": 0, "postInfo": {}, "interiorArr": [], "quickGoods": {}, "trainInfo": {}, "weekLimitGoodObj": {},
        "highShopObj": {}, "expendition": {}, "record": {}, "ykTime": {}, "vipGifts": [], "conditionalPackageList": {},
        "activities": {}, "activitySignObj": {}, "sure_activities": {}, "is_activities": {}, "achievement": {},
        "guide_complete": [], "warAwardObj": {"received": {}}, "warStar": {}, "playOnlyObj": [], "firstKillArr": [],
        "todayPlayNumObj": {}, "weekPlayNumObj": {}, "preWeekPlayArr": [], "warWorldObj": {}, "waitWarIDs": {"data": {}},
        "collection": {"mapGarrison": {}}, "gloriousIsOpen": false, "isHighOpen": false, "cityT": 0,
        "newPlayerWeekActivityVerb": {"statu": 1}
    })");
}

Json::Value newPlayer(const AccountCall& call, const std::string& nickname) {
    const Json::Value& start = serverRow("server_newPlayer", "id", 1);
    Json::Value player = emptyPlayer(nickname, randomHex(kCodeBytes), jsonInt(call.fields, "serverID"), call.now);
    std::istringstream generals(jsonText(start, "heroes"));
    for (std::string heroId; std::getline(generals, heroId, ',');)
        addGeneral(player, std::atoi(heroId.c_str()), jsonInt(start, "hero_level", 1));
    Json::Value unused;
    giveGoods(player, goodsOfText(jsonText(start, "goods")), unused);
    sendMail(
        player,
        {jsonText(start, "mail_title"), jsonText(start, "mail_content"), goodsOfText(jsonText(start, "mail_goods"))},
        call.now);
    if (call.options.skipsTutorial) finishTutorial(player);
    return player;
}

bool hasRole(const Account& account, const std::string& server) {
    return !jsonMember(jsonMember(account.record, "roles"), server.c_str()).isNull();
}

const ServesAccountFunction getPlayerInfo("getPlayerInfo", [](AccountCall& call) {
    Account* account = call.accounts.findByMark(jsonText(call.fields, "objID"), jsonText(call.fields, "markCode"));
    if (!account) return call.refuseLogin(kNotLoggedIn);
    const std::string server = std::to_string(jsonInt(call.fields, "serverID"));
    if (hasRole(*account, server)) return enterRole(call, *account, server);
    Json::Value result;
    result["t"] = kHasNone;
    return result;
});

const ServesAccountFunction playerInit("playerInit", [](AccountCall& call) {
    Account* account = call.accounts.findByMark(jsonText(call.fields, "objID"), jsonText(call.fields, "markCode"));
    if (!account) return call.refuseLogin(kNotLoggedIn);
    const std::string nickname = jsonText(call.fields, "nickname");
    const std::string server = std::to_string(jsonInt(call.fields, "serverID"));
    const bool isKnown = hasRole(*account, server); // and its first reply was lost
    if (!isKnown) {
        if (serverRow("server_area", "id", std::atoi(server.c_str())).isNull()) return call.refuse("没有此服务器。");
        if (!isProperName(nickname, kShortestNickname, kLongestNickname)) return call.refuse("昵称不合规范。");
        if (call.worldOf(server).findByNickname(nickname)) return call.refuse("昵称已被使用。");
        account->record["roles"][server]["player"] = newPlayer(call, nickname);
    }
    Json::Value record = enterRole(call, *account, server);
    if (call.refusalCode != 0) {
        if (!isKnown) account->record["roles"].removeMember(server);
        return record;
    }
    record["newPlayer"] = parseJson(
        R"({"status": 1, "jzTime": "", "newPlayerWeekActivityVerb": 0, "gloriousIsOpen": false, "isHighOpen": false})");
    return record;
});

// For whoever is there on that day: he logs in, or has stayed.
void beginDay(Json::Value& player, long now) {
    mailCardGold(player, now);
    forgetEndedRounds(player, now);
    noteStrengthDay(player, now);
}

// What the client reads of the day beside the player's own record.
void tellDay(Json::Value& player, Json::Value& record, long now) {
    record["serverTime"] = Json::Int64(now);
    tellEvents(player, record, now);
    joinLogin(player, record, now);
    record["expendition"] = journeyBosses(now);
}

} // namespace

Json::Value emptyPlayer(const std::string& nickname, const std::string& code, int serverId, long now) {
    Json::Value player = emptyRecord();
    player["nickname"] = nickname;
    player["code"] = player["uniqueCode"] = code;
    player["originServerID"] = serverId;
    player["createdAt"] = Json::Int64(now);
    applyResets(player, now);
    replaceFormerGoods(player);
    beginMonthRound(player, now);
    return player;
}

bool hasForbiddenWord(const std::string& text) {
    return std::ranges::any_of(serverTable("net_hero_name_forbid"), [&](const Json::Value& word) {
        return word.isString() && text.find(word.asString()) != std::string::npos;
    });
}

bool isProperName(const std::string& name, size_t shortest, size_t longest) {
    return name.size() >= shortest && name.size() <= longest && !hasForbiddenWord(name) && !holdsAny(name, kUnseen);
}

bool isOneLine(const std::string& text) { return !holdsAny(text, kBreaksLine); }

void finishTutorial(Json::Value& player) {
    for (const Json::Value& guide : serverTable("net_guide")) player["guide_complete"].append(guide["guide_id"]);
}

void tellNewDay(ServerCall& call, Json::Value& result) {
    const long day = dayOf(call.now);
    result["day"] = Json::Int64(day);
    if (jsonLong(call.player, "day") == day) return;
    beginDay(call.player, call.now);
    Json::Value& record = result["newDay"];
    tellCounts(call.player, record);
    for (const char* member : {"strengthDay", "activities", "activitySignObj"})
        record[member] = jsonMember(call.player, member);
    tellDay(call.player, record, call.now);
}

// The stored record with what only holds for this stay.
Json::Value enterRole(AccountCall& call, Account& account, const std::string& server) {
    settleRounds(call.records, call.options, server, call.now);
    Json::Value& player = Role{&account, server}.player();
    applyResets(player, call.now);
    replaceFormerGoods(player);
    noteGrowth(player, call.now);
    beginDay(player, call.now);
    player["day"] = Json::Int64(dayOf(call.now));
    World world = call.worldOf(server);
    beginCityIncome(player, world, call.now);
    player["isHighOpen"] = hasOpened(player, CityFunction::crossServerWar);
    player["gloriousIsOpen"] = hasGloriousWar(player);
    Json::Value record = player;
    for (const char* member : {"mails", "granted"}) record.removeMember(member);
    record["t"] = kHasRole;
    tellPower(record);
    tellDay(player, record, call.now);
    record["signStatu"] = hasSignedIn(player) ? 0 : 1; // 1 opens the welfare hub
    record["cityT"] = cityWarLeft(player, call.now);
    const Json::Value former = account.record;
    record["gametoken"] = call.accounts.renewToken(account, server);
    if (call.accounts.save(account)) return record;
    call.accounts.restore(account, former);
    return call.refuse(kBusy);
}

Json::Value areaList() {
    Json::Value areas(Json::arrayValue);
    for (const Json::Value& row : serverTable("server_area")) {
        Json::Value area;
        area["num"] = jsonInt(row, "id");
        area["areaName"] = jsonText(row, "name");
        area["status"] = jsonInt(row, "status");
        areas.append(area);
    }
    return areas;
}
