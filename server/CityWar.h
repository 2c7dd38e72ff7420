// The city war over time. Each city has strongpoints. Rivals stand in those that no player has taken, and
// yet in those that he leaves; a rival who has taken one leaves after a day. Once a day a stronger rival attacks one of
// each player's, also while he is away: what is due is fought when anybody next asks for something of the war, as at
// the time when it was due. A strongpoint pays by the full minute of the server's clock, at all hours. Its holder gets
// the money when he is told of it, since the client adds what has come in since the login to its balances
// (model/CityHoldings.h).
#pragma once

#include "server/LineUps.h"

constexpr int kStrongpoints = 10; // of a city
constexpr int kCityTeams = 5;     // that a player can send out

struct Strongpoint {
    int city = 0, place = 0; // from 1

    bool exists() const;
};

// Until an hour before midnight; 0 while the war is closed.
int cityWarLeft(long now);
// The same as the client is told it: the war is announced to nobody whose lord is too young for it.
int cityWarLeft(const Json::Value& player, long now);

// --- who stands there -----------------------------------------------------------

struct Garrison {
    const Json::Value* player = nullptr;
    LineUp lineUp;
};
const Json::Value* holderOf(World& world, const Strongpoint& strongpoint, long now);
Garrison garrisonOf(World& world, const Strongpoint& strongpoint, long now);
std::vector<Strongpoint> strongpointsOf(World& world, const Json::Value& player);
// The hero ids of all his garrisons.
std::vector<int> stationedHeroes(World& world, const Json::Value& player);
// Its former holder, if somebody played him, is paid and told.
void takeStrongpoint(ServerCall& call, const Strongpoint& strongpoint, const LineUp& lineUp);
void leaveStrongpoint(ServerCall& call, const Strongpoint& strongpoint);

// --- fights -----------------------------------------------------------------------

// Both sides find it in their records. Nothing when the referee fails; the call is refused then.
std::optional<bool> fightForStrongpoint(ServerCall& call, const Strongpoint& strongpoint, const Garrison& attacker,
                                        const Garrison& defender, long at);
// The rivals' attacks that are due, on everybody.
void letRivalsAttack(ServerCall& call);

// --- what they yield ----------------------------------------------------------------

// The client counts what he has got from the login on, and adds what is told beyond that: so he is paid when it
// is told. Pays all that is due, and begins to count anew.
void beginCityIncome(Json::Value& player, World& world, long now);
void tellCityIncome(ServerCall& call, Json::Value& result);
// For the map, which hears only of the coins.
void tellCityCoins(ServerCall& call, Json::Value& result);
void tellHeldCities(ServerCall& call, Json::Value& result);
