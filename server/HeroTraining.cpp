// The month event's training: some of the player's generals are offered, others in each round, and the one whom he
// chooses learns twice as much from his victories.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"

namespace {

constexpr size_t kOffered = 6;

// Who has been offered stays; a lord with few generals gets more as they join him.
const Json::Value& offerOf(ServerCall& call) {
    constexpr long kStride = 7, kCircle = 31; // shuffles the generals anew in each round
    const long round = monthRound(call.now).number;
    std::vector<int> heroIds;
    for (const Json::Value& general : jsonMember(call.player, "heroes")) heroIds.push_back(jsonInt(general, "heroID"));
    std::ranges::sort(heroIds, {}, [&](int heroId) { return std::pair((heroId + round) * kStride % kCircle, heroId); });
    Json::Value& offer = monthProgress(call, AC_ACTOR_TRAINING)["offered"];
    for (const int heroId : heroIds)
        if (offer.size() < kOffered && std::ranges::find(offer, Json::Value(heroId)) == offer.end())
            offer.append(heroId);
    return offer;
}

const ServesMonthActivity training(AC_ACTOR_TRAINING, [](ServerCall& call) {
    constexpr int kMillis = 1000;
    Json::Value told;
    told["heros"] = offerOf(call);
    told["selected"] = jsonInt(monthProgress(call, AC_ACTOR_TRAINING), "selected");
    told["timeZone"] = Json::Int64(monthDaysOf(AC_ACTOR_TRAINING, call.now).end * kMillis);
    return told;
});

const ServesFunction choose("changeSelectedHero", [](ServerCall& call) {
    const std::string reason = whyMonthActivityIsClosed(call, AC_ACTOR_TRAINING);
    if (!reason.empty()) return call.refuse(reason);
    const int heroId = jsonInt(call.fields, "id");
    const Json::Value& offer = offerOf(call);
    if (std::ranges::find(offer, Json::Value(heroId)) == offer.end()) return call.refuse("此武将不在历练之列。");
    monthProgress(call, AC_ACTOR_TRAINING)["selected"] = heroId;
    Json::Value result;
    result["selected"] = heroId;
    return result;
});

} // namespace

bool isInTraining(const ServerCall& call, int heroId) {
    return whyMonthActivityIsClosed(call, AC_ACTOR_TRAINING).empty() &&
           jsonInt(readMonthProgress(call, AC_ACTOR_TRAINING), "selected") == heroId;
}
