#include "server/FightRecords.h"

#include <zlib.h>

#include "core/JsonText.h"
#include "engine/Encoding.h"
#include "model/JsonFields.h"
#include "server/SamplePlayers.h"
#include "server/World.h"

namespace {

Json::Value pack(const Json::Value& record) {
    const std::string text = jsonToText(record);
    uLongf size = compressBound(text.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    packed.resize(size);
    Json::Value kept;
    kept["size"] = static_cast<Json::UInt64>(text.size());
    kept["packed"] = engine::base64Encode(packed);
    return kept;
}

Json::Value unpack(const Json::Value& kept) {
    const std::string packed = engine::base64Decode(jsonText(kept, "packed"));
    std::string text(jsonLong(kept, "size"), '\0');
    uLongf size = text.size();
    const int result = uncompress(reinterpret_cast<Bytef*>(text.data()), &size,
                                  reinterpret_cast<const Bytef*>(packed.data()), packed.size());
    return result == Z_OK ? parseJson(text) : Json::Value();
}

std::string recordOf(const FightList& list) { return "fights_" + list.kind + "_" + list.owner; }

const Json::Value& fightsOf(World& world, const FightList& list) {
    return jsonMember(world.readShared(recordOf(list)), "fights");
}

// A replay ends with the panel of victory or defeat: whoever was attacked has won when the attacker has lost.
Json::Value seenBy(const std::string& owner, Json::Value record) {
    if (record.isMember("status") && jsonText(jsonMember(record, "stepF"), "code") == owner)
        record["status"] = -jsonInt(record, "status");
    return record;
}

} // namespace

std::string keepFight(World& world, const std::vector<FightList>& lists, Json::Value shown,
                      const std::vector<Json::Value>& rounds, long now) {
    Json::Value& last = world.shared("fights")["last"];
    last = last.asInt() + 1;
    shown["id"] = std::to_string(last.asInt());
    shown["time"] = static_cast<Json::Int64>(now);

    Json::Value fight;
    fight["shown"] = shown;
    fight["rounds"] = Json::arrayValue;
    for (const Json::Value& round : rounds) fight["rounds"].append(pack(round));
    for (const FightList& list : lists) {
        if (isRival(list.owner)) continue;
        Json::Value& fights = world.shared(recordOf(list))["fights"];
        fights.append(fight);
        while (fights.size() > FightList::kMost) fights.removeIndex(0, nullptr);
    }
    return jsonText(shown, "id");
}

std::vector<Json::Value> newestFights(World& world, const FightList& list) {
    std::vector<Json::Value> newest;
    for (const Json::Value& fight : fightsOf(world, list)) newest.push_back(fight["shown"]);
    std::ranges::reverse(newest);
    return newest;
}

Json::Value replayOf(World& world, const FightList& list, const std::string& id, int round) {
    for (const Json::Value& fight : fightsOf(world, list))
        if (jsonText(fight["shown"], "id") == id && round >= 1 && round <= static_cast<int>(fight["rounds"].size()))
            return seenBy(list.owner, unpack(fight["rounds"][round - 1]));
    return {};
}
