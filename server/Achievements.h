#pragma once

// A player's progress stands in his record as "achievement": for each type its count "num"
// and "Receive", the id of the last step that he has claimed.

// The types that the server counts by itself; the others are feats that a battle reports.
enum AchievementType {
    kStagesWon = 1,
    kLordLevelReached = 14,
    kGeneralsOwned,
    kStrongestTreasure,
    kArenaWins,
    kDaysPlayed,
    kVipLevelReached = 21,
};

int achievementProgress(const Json::Value& player, int type);
void countAchievement(Json::Value& player, int type, int count);
bool isBattleFeat(int type);
// What a battle's report tells, type to count.
void countFeats(Json::Value& player, const Json::Value& feats);
// Brings up to date what can be read off the record. Done before any handler sees it, so that a
// treasure has counted before it can be used up.
void noteGrowth(Json::Value& player, long now);
