// The types of special effects that more than their own rule asks for, in the order of their
// numbers. A type is not a row of the effect table, though most rows of the sample game have
// the number of their type. A general's states are kept by these types, too.
#pragma once

enum {
    kPoison = 1,
    kConfused = 4,
    kAsleep = 5,
    kDisarmed = 6,
    kStrongPoison = 12, // drives out the plain one
    kBleeding = 13,     // only deepens while it lasts
    kDeepening = 14,
    kChargeState = 16,
    kBurst = 20,
    kRipening = 27, // brings another state once it has enough stacks
    kRemembersCaster = 28,
    kAbilityStates = 31,
    kStateAura = 35,   // lays harmful states on opponents, takes them off its own side
    kHelpfulAura = 36, // gives its own side helpful states
    kCleanses = 115,
    kGainsByChance = 121,
    kOtherRange = 209,
    kLongerReach = 235,
    kCastsBack = 238,
    kAnyWeather = 421,
    kAnyTerrain = 422,
    kLeader = 423,
    kImitates = 425,
    kImmuneToSkills = 443,
    kAtHome = 507,
    kCheapSkills = 508,
    kAbilityWithItemType = 519,
    kGrowth = 522,
    kLessHealing = 555,
    kPursuitReach = 568,
    kImmovable = 612,
    kSharesStates = 615,
    kSuppression = 674,
    kUnseen = 701,
    kHiddenWhenWeak = 702,
    kMarksRound = 799,
    kAbilityWithLevel = 829,
    kShieldsBroken = 862, // mark: the next shield fails
    kFixedSkill = 863,
    kWeakensNearest = 864,
    kCharges = 877,
    kWiderAuras = 878,
    kCountedInAction = 912,
    kStrongerStates = 925,
    kLongestReach = 953,
    kLeaderInAnyWeather = 985,
    kStandsStill = 1080,
    kAtHomeByTerrain = 1091,
    kShieldOfMp = 1095,
    kGrowsByCleansing = 1096,
    kShieldsAround = 1098,
    kBossSkills = 1100,
    kBurning = 1204,
    kOrdersWithoutLeader = 1317,
    kBarsFirstStrike = 1367,
    kAtHomeWithSkillType = 2012, // its parameter names the skill type
    kWalksAgain = 2037,
    kHiddenByStacks = 2040,
    kResistedState = 2044,
};
