#pragma once

#include "data/GuildRules.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"

// A guild is one shared record, which all its members read and change; a player's record only
// names its code, as "guild". What the record holds:
//   name, badge, code, notice, lv, exp, condition, conditionNotice   as the client reads them
//   members      by the player's code: his "position"
//   applies      who waits for an answer, the oldest first: "playerID", "applyAt"
//   dayLv        the level with which it began the day
//   guildVit     the stock of vitality that opens wars
//   storehouse   counts by goods id
//   record       what came into the storehouse and went out
// A feature adds one member of its own name, such as "wars", and keeps to it.

constexpr int kVitalityOfADeed = 10;

// --- reading ------------------------------------------------------------------

// Null when there is none, or its record can't be read now; brought up to date, as all that these functions give.
const Json::Value* findGuild(World& world, const std::string& code);
std::vector<const Json::Value*> allGuilds(World& world);
// A player's; an empty value when he has none, so that its members can be read anyway.
const Json::Value& guildOf(World& world, const Json::Value& player);
// Also when its record can't be read now: he stays in it, and may neither found nor join another one.
bool hasGuild(World& world, const Json::Value& player);
int positionIn(const Json::Value& guild, const std::string& playerCode); // 0: he is no member
std::string leaderOf(const Json::Value& guild);
// The same guild, to be changed; for the caller's own there is ownGuild.
Json::Value& changeGuild(World& world, const Json::Value& guild);
// How many members a guild of its level may have.
int memberCap(const Json::Value& guild);
int memberCap(int level);
// By which it asks for deeds until midnight: else a mission that is paid, or a tribute, could raise the guild and take
// away what its members have reached. Replies tell it as "dayLv".
int levelOfDay(const Json::Value& guild);
// As replies list them.
Json::Value listMembers(World& world, const Json::Value& guild);

// --- the caller's own guild -----------------------------------------------------

// To be changed. Null when the call has been refused: he has none, or stands below `lowest` in it.
// Requests that name a guild or a position are not believed.
Json::Value* ownGuild(ServerCall& call, int lowest = kGuildMember);
const Json::Value* readOwnGuild(ServerCall& call);

// --- the stock ------------------------------------------------------------------

void addGuildVitality(Json::Value& guild, int amount);
// False, and nothing taken, when there is less.
bool takeGuildVitality(Json::Value& guild, int amount);
// Raises its level too.
void addGuildExperience(Json::Value& guild, int amount);
// Guild coins and other goods into the storehouse, and kGuildExperience as experience; `from` is a member's
// nickname, or what else brought them.
void giveToGuild(Json::Value& guild, const std::map<int, int>& goods, const std::string& from, long now);
// False, and nothing taken, when it has fewer; `to` is a member's nickname.
bool takeFromStorehouse(Json::Value& guild, int goodsId, int count, const std::string& to, long now);
// As the guild's records tell it: month, day, hour and minute.
std::string guildRecordTime(long time);

// --- the members' deeds ---------------------------------------------------------

// Vitality is only the stock here. What the client and the saved record call the vitality of a day ("vitalityNum",
// "vitalityChests") is how many deeds all members have done that day: they open the day's chests.
//
// Each deed fills the stock once a day for each member, and counts towards those chests. The last two
// cost nothing and are noticed by themselves; the first two are told by their own functions, before
// these answer with the new stock.
enum GuildDeed { kTributeDeed, kBossDeed, kVictoryDeed, kDuelDeed, kGuildDeeds };
void countGuildDeed(Json::Value& guild, Json::Value& player, GuildDeed deed);
// 0 to 4, of today: the "playerOps" of the client.
int guildDeedsOf(const Json::Value& player, long now);

// --- time -------------------------------------------------------------------------

// What happens in a guild while nobody looks, above all what its seeded members do. `part` lies within
// one day, whose number it has, and follows on the part before; a new guild of the sample game has
// lived for two days.
//     const LivesInGuilds strikes([](World& world, Json::Value& guild, const Round& part) { … });
struct LivesInGuilds {
    explicit LivesInGuilds(void (*live)(World& world, Json::Value& guild, const Round& part));
};
// When a seeded player does his deed of that day; nothing when he leaves it out.
std::optional<long> timeOfGuildDeed(const std::string& rival, GuildDeed deed, long day);
// Whether he does it in that part of the day.
bool doesGuildDeed(const std::string& rival, GuildDeed deed, const Round& part);

// --- founding, joining, leaving -----------------------------------------------------

Json::Value& foundGuild(World& world, Json::Value& leader, const std::string& name, int badge);
// Takes back what he has applied for, here and elsewhere. False when he has a guild, or this one is full.
bool joinGuild(World& world, Json::Value& guild, Json::Value& player, int position = kGuildMember);
void leaveGuild(Json::Value& guild, Json::Value& player, long now);
void applyForGuild(Json::Value& guild, const std::string& playerCode, long now);
void withdrawApplication(Json::Value& guild, const std::string& playerCode);
// He was refused or expelled: a seeded player does not come back within a week.
void turnAway(Json::Value& guild, const std::string& playerCode, long now);
bool isTurnedAway(const Json::Value& guild, const std::string& playerCode, long now);
// Brings those guilds up to date for whose answer the caller waits.
void hearFromGuilds(ServerCall& call);
void dissolveGuild(World& world, Json::Value& guild);

// What "getMyGuildInfo" and all that change the guild's own facts answer; see GuildHall.cpp.
Json::Value guildInfo(ServerCall& call);
