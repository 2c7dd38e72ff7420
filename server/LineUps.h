#pragma once

#include "server/ServerFunctions.h"

// Teams that stand on a formation, for the battles between players. A player keeps a defence
// for each kind of them, named as in "lineUpGoods": "arena", "glorious", "high".

struct LineUp {
    static constexpr size_t kPlaces = 5;

    std::vector<int> heroIds; // by place
    int formation = 1;
};

// Reads an array of hero ids, or an object of them by place from 1.
std::vector<int> heroIdsOf(const Json::Value& team);
Json::Value teamArray(const std::vector<int>& heroIds);
// At least one of his generals and at most so many, each of them once.
bool isOwnTeam(const Json::Value& player, const std::vector<int>& team, size_t most);
// The same, and none of them serves as a vice general.
bool mayFight(const Json::Value& player, const std::vector<int>& team, size_t most);
// Of a team that was saved before some of them began to serve as vice generals.
void leaveOutVices(const Json::Value& player, std::vector<int>& team);
// Hero ids of those who may fight, the strongest first.
std::vector<int> strongestGenerals(const Json::Value& player, size_t most);
// The strongest in so many teams of like strength. None costs more than the roster lets him send.
std::vector<std::vector<int>> strongestTeams(const Json::Value& player, size_t count);

// In the glorious and the cross-server war a team's grades are limited, and not its cost: one for each of its
// places; the client's "heroLimit". A grade that is not named may not fight.
inline constexpr int kTeamGrades[] = {5, 5, 4, 4, 4};
// Those of them who fit into such a team, the first ones first.
std::vector<int> withinGrades(const std::vector<int>& heroIds);

// Reads the caller's team and its formation. Refuses the call, and
// answers nothing, when it is no such team.
std::optional<LineUp> readLineUp(ServerCall& call, const char* teamField, const char* formationField);

// The one that he saved, though its generals may have become too dear since; until then the strongest whom that
// kind of war admits together.
LineUp defenceOf(const Json::Value& player, const std::string& kind);
// Answers what the roster's request is told.
Json::Value saveDefence(Json::Value& player, const std::string& kind, const LineUp& lineUp);
int formationLevel(const Json::Value& player, int formation);
int powerOf(const Json::Value& player, const LineUp& lineUp);

// One side of a battle as the client builds it: "pos", "heroes", "goods", "type", "lv", who it is, and what
// else counts for its generals. The generals wear the gear of that kind of line-up, or without a kind their own.
Json::Value describeSide(const Json::Value& player, const LineUp& lineUp, const std::string& kind);
// The side's posts and trainings, where the client looks for them in the reply that begins a battle.
void tellDuties(const Json::Value& side, const std::string& prefix, Json::Value& result);
// Both sides in a reply, and all that counts for them.
void describeBattle(const Json::Value& attacker, const Json::Value& defender, Json::Value& result);

// Whom a player may challenge at the steps 1 to 3: the next stronger of the others, then the
// two below that one. Fewer when there are not so many.
std::vector<const Json::Value*> opponentsOf(const Json::Value& player, std::vector<const Json::Value*> others);
// The one whose lord is nearest to that level; null when there is nobody else.
const Json::Value* opponentOfLevel(const Json::Value& player, const std::vector<const Json::Value*>& others, int level);
