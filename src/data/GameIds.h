// The numbers by which tables, scripts and the server name things. They are plain ints
// wherever they are kept, since they come from files and replies.
#pragma once

// HistoryActor::camp. Generals that a screen only displays have one of their own.
enum { kOwnCamp, kFriendCamp, kEnemyCamp, kDisplayCamp = 5 };

enum { kFacingUp, kFacingRight, kFacingDown, kFacingLeft };

// Abilities. Training and growth raise the first five.
enum { kPower, kIntelligence, kDefence, kExplosion, kFortune, kMoveAbility, kHpAbility, kMpAbility };
inline constexpr int kFiveAbilities = 5;

// Abilities as effect parameters name them.
enum {
    kPowerCode = 951,
    kIntelligenceCode,
    kDefenceCode,
    kExplosionCode,
    kFortuneCode,
    kMoveCode,
    kHpCode,
    kMpCode,
    kAllFiveCode = 999,
};

// What HistoryActor::getTotalAbility answers.
enum { kTotalHp = 1, kTotalMp, kTotalMove };

// OccupationType::job_type.
enum { kMeleeJobs = 921, kRangedJobs, kCasterJobs, kOtherJobs };

// SkillAttr::seid, the kind of a skill.
enum {
    kSkillNeedsHp = 24,
    kSkillPlacesGeneral = 42,
    kSkillRemembersCaster = 118,
    kSkillOnceOnly = 124,
    kSkillSummonsMachine = 126,
};

// History::battleType.
enum {
    kNoBattle = 0,
    kCampaignBattle = 1,
    kStoryHallBattle = 4,
    kTutorialBattle = 5,
    kJourneyBattle = 6,
    kArenaBattle = 7,
    kGuildBossBattle = 8,
    kTrialBattle = 9,
    kAthleticsReplay = 10,
    kCityWarReplay = 11,
    kTowerBattle = 12,
    kDefensiveBattle = 13,
    kGloriousBattle = 14,
    kBossBattle = 15,
    kRoomBattle = 16,
    kEventBattle = 17, // fought with lent items
    kCrossServerBattle = 18,
    kTrialTowerBattle = 19,
    kBoxBattle = 20,
    kEventPvpBattle = 21,
    kRankBattle = 22,
    kArmsChallengeBattle = 23,
    kFirstChapterBattle = 24,
    kLastChapterBattle = 26,
};

// History::activeScreenId.
enum { kNoScene = -1, kStoryScene = 2, kBattleScene = 3, kResultScene = 4, kOnlineScene = 10 };

// Goods ids that stand for a number of the account: who gains them gains no item.
enum {
    kGold = 5001,
    kSilver = 5002,
    kJadeSeal = 5003,
    kVipExp = 5004,
    kLordExp = 5005,
    kGuildCoin = 5008,
    kArenaCoin = 5010,
    kCountryCoin = 5087,
    kGlory = 5205,
};

// For PlayEffect.
enum {
    kClickSound = 0,
    kCancelSound = 1,
    kCloseSound = 137,
    kBackSound = 138,
    kChangeSound = 139,
    kBoxSound = 142,
    kRewardSound = 146,
};
