#pragma once

#include "server/Clock.h"

// What is offered to one player alone for a while, from an occasion of his own on, mostly for money. Each
// has a name in his record, and runs by the server's clock:
//     beginOffer(call.player, "fund1", startOfDay(call.now), 7 * kDay);
//     … if (isOffered(call.player, "fund1", call.now)) …
// Offers that everybody shares follow from the clock alone (roundOf).

inline constexpr const char* kOfferIsOver = "活动已经结束。";

// In place of a former one of that name. The reference is for what else the feature keeps of it.
Json::Value& beginOffer(Json::Value& player, const std::string& name, long start, long span);
const Json::Value& offerRecord(const Json::Value& player, const std::string& name);
// The same, to be changed while it is offered.
Json::Value& presentOffer(Json::Value& player, const std::string& name);
// Its number is its start, so that each has its own count of purchases (Product::round). All 0 for
// what he was never offered.
Round offerRound(const Json::Value& player, const std::string& name);
bool isOffered(const Json::Value& player, const std::string& name, long now);

// What a login does for an offer, from the offer's own file, and a new day does for whoever stays in the game over
// midnight. It may begin the offer, mail what was due in one that has ended, and add to the record what the client
// reads there:
//     const JoinsLogins fund([](Json::Value& player, Json::Value& record, long now) { … });
struct JoinsLogins {
    using Join = void (*)(Json::Value& player, Json::Value& record, long now);
    JoinsLogins(Join join);
};
// What a purchase can end or open is told with each payment as well, in the same members:
//     const TellsOffers button([](const Json::Value& player, Json::Value& told, long now) { … });
struct TellsOffers {
    using Tell = void (*)(const Json::Value& player, Json::Value& told, long now);
    TellsOffers(Tell tell);
};
// For Roles.cpp and Payments.cpp: all of them.
void joinLogin(Json::Value& player, Json::Value& record, long now);
void tellOffers(const Json::Value& player, Json::Value& told, long now);
