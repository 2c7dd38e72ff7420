// The wars of every mode: a battle is announced, fought by the client, and reported once.
#pragma once

#include "server/ServerFunctions.h"

// A war of any of the war tables.
struct War {
    static War find(int warId);
    explicit operator bool() const { return row != nullptr; }
    // Its row of net_map_name; null for the wars of modes without such maps.
    const Json::Value& map() const;

    int id = 0;
    std::string table;
    const Json::Value* row = nullptr;
};

struct FoughtWar;

// What a mode adds to the plain rule for the wars of its table, from its own file:
//     const ExtendsWars trial("net_wujin_war", {.refusal = whyTrialIsClosed, .onEnd = climbFloor});
struct WarRules {
    bool (*holds)(const War&) = nullptr; // the mode's own wars, where several share the table
    std::function<std::string(ServerCall&, const War&)> refusal = nullptr; // empty: he may fight
    std::function<void(ServerCall&, const War&, Json::Value& result)> onStart = nullptr;
    std::function<void(ServerCall&, const War&, bool won, Json::Value& result)> onEnd = nullptr;
    // For a mode that is fought with the player's own generals; the plain checks of a team come first.
    std::function<std::string(const Json::Value& player, const War&, const std::vector<int>& team)> teamRefusal =
        nullptr;
    std::function<void(ServerCall&, const FoughtWar&)> onVictory = nullptr;
    bool paysLater = false;  // the mode hands out the table's "reward" itself
    bool paysItself = false; // and the gift of the first victory too
};
// As `teamRefusal`: only the plain checks.
std::string admitAnyTeam(const Json::Value& player, const War&, const std::vector<int>& team);
struct ExtendsWars {
    ExtendsWars(const char* table, WarRules rules);
};
std::vector<const WarRules*> rulesOf(const War& war);

// --- starting ---------------------------------------------------------------
// His lord's level reaches that of this row of dic_openlevel.
bool hasOpened(const Json::Value& player, int functionId);
// One of his generals has the level that the war asks for.
bool hasGeneralFor(const Json::Value& player, const War& war);
// The war that must be won before it; 0 for none.
int openerOf(const War& war);
// Why the player may not fight or sweep it now; empty when he may. A table's wars are closed until a
// mode brings rules for them.
std::string whyClosed(ServerCall& call, const War& war);
// Notes the battle as begun, in place of any other, and answers what every start reply
// holds: the battle's "id" and the comments. The team are hero ids.
Json::Value beginWar(ServerCall& call, const War& war, const std::vector<int>& team);

// --- ending -----------------------------------------------------------------
struct FoughtWar {
    War war;
    std::vector<int> team;
    bool won = false;
};
// The battle that the report names, by its "id" or else by its war. It is over then. Nothing,
// and the call is refused, when no such battle is open, or when it belongs to another ladder than this.
std::optional<FoughtWar> closeWar(ServerCall& call, const std::string& ladder = "");
// A duel of a ladder that the player has left without a report counts as lost. Each ladder's opening reply and the
// start of any battle see to it.
void loseLeftDuel(ServerCall& call);
// The plain rule: feats count; a victory also costs the items used, teaches the generals,
// is paid and booked. Then the mode's own rules. Answers the whole result.
Json::Value settleWar(ServerCall& call, const FoughtWar& fought);
// Of the war's enemies against this team, or against his best generals.
int enemyLevel(const Json::Value& player, const War& war, const std::vector<int>& team = {});
// The table's rewards, or a share of them, with those of the first victory while it is not booked. A third number of
// a reward is by how many percent it grows with each level of the enemies beyond their lowest; the panels show a "+".
void payWar(Json::Value& player, const War& war, int level, Json::Value& result, int percent = 100);
// Stars never fall; a sweep has none.
void bookVictory(Json::Value& player, const War& war, int stars);

// Levels him up as far as his grade allows; what is left over waits for the next grade.
void teachGeneral(Json::Value& general, int experience);
