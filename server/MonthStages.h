// The levels of the month event's five kinds of stages. Tab tables name their wars, which lie in tables that other
// modes share. A level opens when the one before it has been won. The first victory of a round pays its
// "first_reward", in whatever mode the war was fought: start and report may name any "aid". The defence's stages start
// by "enterGuardWar", which knows the wounds.
#pragma once

#include "server/LimitedLoop.h"
#include "server/Wars.h"

constexpr const char* kMonthWars = "dic_activity_war"; // of the defence, the star search and the break
constexpr int kMostMonthTabs = 60;                     // "resetGuardWarId" names cities above that

struct MonthLevel {
    static MonthLevel of(int warId);
    explicit operator bool() const { return kind != AC_NONE; }

    LimitedLoopAcType kind = AC_NONE;
    int tab = 0;   // from 1
    int place = 0; // in the tab, from 0
};

std::vector<std::vector<int>> monthTabs(LimitedLoopAcType kind);
// Of a tab: how many levels are "won"; for the star search their "stars" and the boxes "claimed", for the defence
// the wounds.
Json::Value& monthTab(ServerCall& call, LimitedLoopAcType kind, int tab);
const Json::Value& readMonthTab(const ServerCall& call, LimitedLoopAcType kind, int tab);
// 0 when all are won.
int currentMonthWar(const ServerCall& call, LimitedLoopAcType kind, int tab);

// Empty when the war is a level that the player has reached.
std::string whyMonthLevelIsClosed(const ServerCall& call, const War& war);

// Its wounds heal, and it begins anew; what has been paid isn't paid again.
Json::Value resetMonthDefence(ServerCall& call, int tab);
