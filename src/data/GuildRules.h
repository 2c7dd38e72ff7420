// What client and server both know of guilds.
#pragma once

inline constexpr int kGuildPrice = 3000, kGuildBadgePrice = 1000; // in gold
inline constexpr int kGuildBadges = 20;                           // they count from 1
inline constexpr int kMostGuildVitality = 4000;

enum GuildPosition { kGuildLeader = 1, kGuildDeputy = 2, kGuildElder = 3, kGuildMember = 4 };
enum GuildJoinMode { kJoinsFreely = 0, kJoinsByApproval = 1, kJoinsNobody = 2 };
// Of the storehouse's records.
enum GuildStoreRecord { kStoreGained = 2, kStoreHandedOut = 3 };

// The mission that asks the same of a guild of any size.
inline constexpr int kSharedGuildMission = 1;
