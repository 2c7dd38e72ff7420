/*
 * Keeps each player's own offers in his record, under one member by name, as a start and an end.
 * Features begin an offer and ask about it here, and their hooks, registered before main runs, are
 * called at logins and payments.
 */
#include "server/Offers.h"

#include "model/JsonFields.h"

namespace {

constexpr const char* kMember = "offers";

// A static inside the function exists at its first use, so hooks of other files can register in
// whatever order the files initialise.
std::vector<JoinsLogins::Join>& joining() {
    static std::vector<JoinsLogins::Join> all;
    return all;
}

std::vector<TellsOffers::Tell>& telling() {
    static std::vector<TellsOffers::Tell> all;
    return all;
}

} // namespace

Json::Value& beginOffer(Json::Value& player, const std::string& name, long start, long span) {
    // The whole record is replaced, so extra members of the former offer vanish too.
    Json::Value& offer = player[kMember][name] = Json::objectValue;
    offer["start"] = Json::Int64(start);
    offer["end"] = Json::Int64(start + span);
    return offer;
}

const Json::Value& offerRecord(const Json::Value& player, const std::string& name) {
    return jsonMember(jsonMember(player, kMember), name.c_str());
}

Json::Value& presentOffer(Json::Value& player, const std::string& name) { return player[kMember][name]; }

Round offerRound(const Json::Value& player, const std::string& name) {
    const Json::Value& offer = offerRecord(player, name);
    const long start = jsonLong(offer, "start");
    return {start, start, static_cast<long>(jsonLong(offer, "end"))};
}

bool isOffered(const Json::Value& player, const std::string& name, long now) {
    return now < offerRound(player, name).end;
}

JoinsLogins::JoinsLogins(Join join) { joining().push_back(join); }

void joinLogin(Json::Value& player, Json::Value& record, long now) {
    // Joins go first, so that an offer begun by one is already told below.
    for (const JoinsLogins::Join join : joining()) join(player, record, now);
    tellOffers(player, record, now);
}

TellsOffers::TellsOffers(Tell tell) { telling().push_back(tell); }

void tellOffers(const Json::Value& player, Json::Value& told, long now) {
    for (const TellsOffers::Tell tell : telling()) tell(player, told, now);
}
