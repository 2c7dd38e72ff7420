// The numbers by which tables, scripts and the server name things. They are plain ints
// wherever they are kept, since they come from files and replies.
#pragma once

// HistoryActor::camp. Generals that a screen only displays have one of their own.
inline constexpr int kOwnCamp = 0;
inline constexpr int kFriendCamp = 1;
inline constexpr int kEnemyCamp = 2;
inline constexpr int kDisplayCamp = 5;

inline constexpr int kFacingUp = 0;
inline constexpr int kFacingRight = 1;
inline constexpr int kFacingDown = 2;
inline constexpr int kFacingLeft = 3;

// What a cell of a battle map is, as the table of letters in tools/README.md has it.
namespace Terrain {
enum {
    plain,
    grass,
    woods,
    wasteland,
    hills,
    rocks,
    cliff,
    snow,
    bridge,
    shallows,
    swamp,
    deepPool,
    stream,
    river,
    fence,
    wall,
    street,
    gate,
    city,
    pass,
    abatis,
    village,
    camp,
    house,
    storehouse,
    well,
    fire,
    ship,
    altar,
    cave,
};
}

// Abilities. Training and growth raise the first five.
inline constexpr int kPower = 0;
inline constexpr int kIntelligence = 1;
inline constexpr int kDefence = 2;
inline constexpr int kExplosion = 3;
inline constexpr int kFortune = 4;
inline constexpr int kMoveAbility = 5;
inline constexpr int kHpAbility = 6;
inline constexpr int kMpAbility = 7;
inline constexpr int kFiveAbilities = 5;

// Abilities as effect parameters name them.
inline constexpr int kPowerCode = 951;
inline constexpr int kIntelligenceCode = 952;
inline constexpr int kDefenceCode = 953;
inline constexpr int kExplosionCode = 954;
inline constexpr int kFortuneCode = 955;
inline constexpr int kMoveCode = 956;
inline constexpr int kHpCode = 957;
inline constexpr int kMpCode = 958;
inline constexpr int kAllFiveCode = 999;

// What HistoryActor::getTotalAbility answers.
inline constexpr int kTotalHp = 1;
inline constexpr int kTotalMp = 2;
inline constexpr int kTotalMove = 3;

// OccupationType::job_type.
inline constexpr int kMeleeJobs = 921;
inline constexpr int kRangedJobs = 922;
inline constexpr int kCasterJobs = 923;
inline constexpr int kOtherJobs = 924;

// SkillAttr::seid, the kind of a skill.
inline constexpr int kSkillDrainsMp = 3;
inline constexpr int kSkillNeedsHp = 24;
inline constexpr int kSkillPlacesGeneral = 42;
inline constexpr int kSkillHeals = 60;
inline constexpr int kSkillRemembersCaster = 118;
inline constexpr int kSkillOnceOnly = 124;
inline constexpr int kSkillSummonsMachine = 126;
inline constexpr int kSkillDulls = 306; // meets only a part of the target's intelligence

// History::battleType.
inline constexpr int kNoBattle = 0;
inline constexpr int kCampaignBattle = 1;
inline constexpr int kStoryHallBattle = 4;
inline constexpr int kTutorialBattle = 5;
inline constexpr int kJourneyBattle = 6;
inline constexpr int kArenaBattle = 7;
inline constexpr int kGuildBossBattle = 8;
inline constexpr int kTrialBattle = 9;
inline constexpr int kAthleticsReplay = 10;
inline constexpr int kCityWarReplay = 11;
inline constexpr int kTowerBattle = 12;
inline constexpr int kDefensiveBattle = 13;
inline constexpr int kGloriousBattle = 14;
inline constexpr int kBossBattle = 15;
inline constexpr int kRoomBattle = 16;
inline constexpr int kEventBattle = 17; // fought with lent items
inline constexpr int kCrossServerBattle = 18;
inline constexpr int kTrialTowerBattle = 19;
inline constexpr int kBoxBattle = 20;
inline constexpr int kEventPvpBattle = 21;
inline constexpr int kRankBattle = 22;
inline constexpr int kArmsChallengeBattle = 23;
inline constexpr int kFirstChapterBattle = 24;
inline constexpr int kLastChapterBattle = 26;

// History::activeScreenId.
inline constexpr int kNoScene = -1;
inline constexpr int kStoryScene = 2;
inline constexpr int kBattleScene = 3;
inline constexpr int kResultScene = 4;
inline constexpr int kOnlineScene = 10;

// What opens from the city: the buttons' tags, "id" of dic_openlevel.json, "type" of
// net_MainPageBtn.json. GameMainPageMenu.cpp opens them.
namespace CityFunction {
enum {
    // buildings
    dailyWars = 0,
    storehouse = 1, // its place on the map is empty, as are those of the houses and the gate
    wars = 2,
    journey = 3,
    houses = 4,
    arena = 5,
    guild = 6,
    cityWar = 7,
    gate = 8,
    starTrial = 9,
    // the row below
    workshop = 10,
    generals = 11,
    interior = 12,
    achievements = 13,
    books = 14,
    backpack = 15,
    rankings = 16,
    posts = 17,
    training = 18,
    // the others
    welfare = 20,
    mall = 21,
    dayShop = 22,
    activities = 23,
    vipShop = 24,
    crystalHunt = 25,
    crossServerWar = 26,
    sevenDays = 27,
    points = 28,
    firstGifts = 29,
    levelGifts = 30,
    trialTower = 31,
    eventWars = 32,
    dispatch = 33,
    popGift = 34,
    pedigree = 35,
    unparalleledShop = 36,
    armsChallenge = 37,
    monthEvent = 38,
    newPlayerWarGift = 39,
    newPlayerLoginGift = 40,
    luckyTurntable = 41,
    targets = 42,
    chapterEvent = 43,
    firstTopUp = 44,
};
}

// What links open, by LayerManager::createLayer. Numbers of their own.
namespace LinkedLayer {
enum {
    wars = 1,      // as 2
    dailyWars = 3, // as 4 to 7
    arena = 8,
    journey = 9,
    starTrial = 10,
    cityWar = 11,
    peakShop = 12,
    dayShop = 13,
    cityShop = 14,
    guildShop = 15,
    ascending = 16, // the pages of a general's details
    trainingBooks = 17,
    effects = 18,
    jewels = 19,
    workshop = 20, // to 25, its functions
    mall = 26,     // to 30, its tabs
    achievements = 31,
    guild = 32,
    targets = 34,
    chapterEvent = 35,
};
}

// Goods ids that stand for a number of the account: who gains them gains no item.
inline constexpr int kSweepTicket = 4016;
inline constexpr int kGold = 5001;
inline constexpr int kSilver = 5002;
inline constexpr int kJadeSeal = 5003;
inline constexpr int kVipExp = 5004;
inline constexpr int kLordExp = 5005;
inline constexpr int kGuildCoin = 5008;
inline constexpr int kGuildExperience = 5009; // the guild's own: nobody owns it
inline constexpr int kArenaCoin = 5010;
inline constexpr int kCountryCoin = 5087;
inline constexpr int kGlory = 5205;

// For PlayEffect.
inline constexpr int kClickSound = 0;
inline constexpr int kCancelSound = 1;
inline constexpr int kCloseSound = 137;
inline constexpr int kBackSound = 138;
inline constexpr int kChangeSound = 139;
inline constexpr int kBoxSound = 142;
inline constexpr int kRewardSound = 146;
