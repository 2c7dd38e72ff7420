// What the roster is opened for, and all that follows from it. These are no battle types.
#pragma once

#include "core/Lookup.h"

class NetWarInfo;

enum RosterMode {
    kStageRoster = 1,
    kRecruitRoster = 2,
    kGeneralsRoster = 3,
    kArenaDefenceRoster = 4,
    kArenaAttackRoster = 5,
    kAthleticsDefenceRoster = 6,
    kAthleticsAttackRoster = 7,
    kCityAttackRoster = 8,
    kBattleTowerRoster = 9,
    kCityTeamRoster = 10,
    kHangUpRoster = 11,
    kDefensiveWarRoster = 12,
    kGloriousDefenceRoster = 13,
    kGloriousAttackRoster = 14,
    kBossWarRoster = 15,
    kPostRoster = 16,
    kRoomRoster = 17,
    kEventBattleRoster = 19,
    kCrossServerDefenceRoster = 20,
    kCrossServerAttackRoster = 21,
    kShowcaseRoster = 22, // a slot of the player's card
    kTrialTowerRoster = 24,
    kSpareTeamRoster = 26, // nothing opens it
    kArmsChallengeRoster = 27,
    kChapterBossRoster = 28,
    kChapterLastBossRoster = 29,
};

enum RosterRequest {
    kAsksNothing = -1,
    kStartWarRequest = 0,
    kRecruitForGoldRequest = 1,
    kRecruitForSilverRequest = 2,
    kSaveArenaRequest = 3,
    kRaiseFormationRequest = 4,
    kGuildBossRequest = 5,
    kStartArenaRequest = 6,
    kAttackCityRequest = 7,
    kStartTowerRequest = 8,
    kSaveCityTeamRequest = 9,
    kStartDefenceRequest = 10,
    kSaveGloriousRequest = 11,
    kStartGloriousRequest = 12,
    kSaveCrossServerRequest = 13,
    kStartCrossServerRequest = 14,
    kSaveShowcaseRequest = 15,
    kStartTrialTowerRequest = 18,
    kStartChapterBossRequest = 19,
};

enum RosterTrait {
    kPicksTeam = 1 << 0,      // a tap adds to the team or takes out of it; else it moves the focus
    kOnFormation = 1 << 1,    // the team stands on the formation page, whose button confirms it
    kSavesLineUp = 1 << 2,    // that button saves the team, and starts no fight
    kFacesOpponent = 1 << 3,  // the opponent's panel lies under the table
    kLendsGear = 1 << 4,      // the generals wear the line-up's own gear while the roster is open
    kLimitsGrades = 1 << 5,   // the team is limited by its generals' grades, and not by their cost
    kHidesCost = 1 << 6,      // the team's cost is not shown
    kOffersRecruits = 1 << 7, // generals whom the war allows can be recruited on the spot
    kCountsEntries = 1 << 8,  // the panel knows how often a general may still fight
    kHidesSearch = 1 << 9,
    kKeepsTeam = 1 << 10,      // it opens with the team of the last such battle
    kOutsideBattles = 1 << 11, // no battle of this client follows: the generals are shown as they are in the city
};

// What the large button under the general does.
enum class RosterButton {
    dispatch,     // checks the team, then sends the mode's request, or hands the team over without one
    details,      // the team, if any, is confirmed on the formation page
    handOverTeam, // of any size
    handOverGeneral,
    showcase,
    enterAlone, // one general is team enough
};

struct RosterRules {
    static constexpr int kAsTheWarSays = -1;

    int teamSize = 0;
    RosterButton button = RosterButton::dispatch;
    RosterRequest request = kStartWarRequest; // that confirms the choice
    const char* title = nullptr;
    int traits = 0;

    bool has(RosterTrait trait) const { return (traits & trait) != 0; }
    // Asks the current war where that decides; 0 without one.
    int teamLimit() const;
    // The cross-server war has seasons in which the cost counts instead.
    bool limitsGradesNow() const;
    bool isCrossServer() const { return request == kSaveCrossServerRequest || request == kStartCrossServerRequest; }
};

// The war that the opener has named, or null.
const NetWarInfo* currentWar();
// A number that is no mode has the rules of an empty list.
const RosterRules& rosterRules(int mode);

inline constexpr int kOrdinaryPedigree = 10; // whom the recruit tab offers
