// The jewels of the generals. Setting one has two steps: a roll spends the jewel and its
// price, and what was rolled waits in "rolledJewel" until it is kept or the next roll comes.
//
// A request with "pos" is about that one line of the socket, and takes only jewels of the
// socket's element; one without is about all its lines.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr int kSockets = 5, kLines = 3;
constexpr int kLevelsALine = 2; // so many levels of a jewel give as many lines
// A line's value for each level of its jewel, in hundredths for each level of the general.
constexpr int kLeastValue = 5, kMostValue = 10;

struct Ability {
    int seid;
    int code;    // as the roll of a single line names it
    int element; // whose jewels always have it first
    int weight;  // of the value
};
constexpr Ability kAbilities[] = {{3141, 951, 1, 1}, {3142, 952, 3, 1}, {3143, 953, 5, 1},
                                  {3144, 954, 4, 1}, {3145, 955, 0, 1}, {3146, 957, 2, 5}};

// What a request is about. Sockets and lines count from 1 there; line 0 is the whole socket.
struct Place {
    int heroId, socket, line;

    explicit Place(const Json::Value& fields)
        : heroId(jsonInt(fields, "hid")), socket(jsonInt(fields, "id")), line(jsonInt(fields, "pos")) {}
    bool operator==(const Place&) const = default;

    bool exists() const { return socket >= 1 && socket <= kSockets && line >= 0 && line <= kLines; }
    std::string socketKey() const { return std::to_string(socket - 1); }
    std::string lineKey() const { return std::to_string(line); }
};

std::vector<Ability> shuffledAbilities() {
    std::vector<Ability> abilities(std::begin(kAbilities), std::end(kAbilities));
    for (int left = std::ssize(abilities); left > 1; --left) std::swap(abilities[left - 1], abilities[rollBelow(left)]);
    return abilities;
}

Json::Value rollLine(const Ability& ability, int level) {
    const int scale = level * ability.weight;
    Json::Value line;
    line["seid"] = ability.seid;
    line["number"] = kLeastValue * scale + rollBelow((kMostValue - kLeastValue) * scale + 1);
    line["stone_lv"] = level;
    return line;
}

Json::Value rollSocket(int element, int level) {
    std::vector<Ability> abilities = shuffledAbilities();
    std::stable_partition(abilities.begin(), abilities.end(), [&](const auto& one) { return one.element == element; });
    Json::Value socket;
    for (int line = 0; line < std::min(1 + (level - 1) / kLevelsALine, kLines); ++line)
        socket[std::to_string(line + 1)] = rollLine(abilities[line], level);
    return socket;
}

// A socket holds an effect once, so it is none of those of the lines that stay.
Ability pickBeside(const Json::Value& staying) {
    std::vector<Ability> abilities = shuffledAbilities();
    for (const Json::Value& line : staying)
        std::erase_if(abilities, [&](const Ability& one) { return one.seid == jsonInt(line, "seid"); });
    return abilities.front();
}

const ServesFunction openHeroFiveElements("openHeroFiveElements", [](ServerCall& call) {
    const Place place(call.fields);
    const Json::Value* general = findGeneral(call.player, place.heroId);
    if (!general) return call.refuse("该武将不存在。");
    if (!place.exists()) return call.refuse("没有这个孔位。");
    const int goodsId = jsonInt(call.fields, "goodID");
    const Json::Value& jewel = serverRow("net_jewelry_item", "good_id", goodsId);
    const int element = jsonInt(serverRow("dic_item", "good_id", goodsId), "wuxing");
    if (jewel.isNull() || !takeGoods(call.player, {{goodsId, 1}})) return call.refuse("没有这种宝石。");
    if (place.line != 0 && element != place.socket) return call.refuse("宝石的五行与孔位不合。");
    if (!takeGoods(call.player, {{kSilver, jsonInt(jewel, "consume")}})) return call.refuse("银两不足。");

    const int level = jsonInt(jewel, "jewelry_lv");
    Json::Value result, socket;
    if (place.line == 0) {
        socket = rollSocket(element, level);
        socket["goodID"] = goodsId;
        result["seid"] = socket;
        result["consume"][0]["goodID"] = goodsId;
        result["consume"][0]["count"] = countOf(call.player, goodsId);
    } else {
        socket = jsonMember(jsonMember(*general, "jewelry"), place.socketKey().c_str());
        socket["goodID"] = goodsId;
        socket.removeMember(place.lineKey());
        const Ability ability = pickBeside(socket);
        socket[place.lineKey()] = rollLine(ability, level);
        result["seid"] = ability.code;
    }
    Json::Value& rolled = call.player["rolledJewel"];
    rolled["hid"] = place.heroId;
    rolled["id"] = place.socket;
    rolled["pos"] = place.line;
    rolled["socket"] = socket;
    result["silver"] = countOf(call.player, kSilver);
    return result;
});

// What is kept is what was rolled here, whatever the request says of it.
const ServesFunction addHeroFiveElements("addHeroFiveElements", [](ServerCall& call) {
    const Place place(call.fields);
    const Json::Value rolled = jsonMember(call.player, "rolledJewel");
    Json::Value* general = findGeneral(call.player, place.heroId);
    if (!general || Place(rolled) != place) return call.refuse("没有可以保留的新属性。");
    (*general)["jewelry"][place.socketKey()] = rolled["socket"];
    call.player.removeMember("rolledJewel");
    Json::Value result;
    result["CE"] = combatPower(*general);
    if (place.line != 0)
        result["heroFiveElements"][std::to_string(place.socket)][place.lineKey()] = rolled["socket"][place.lineKey()];
    return result;
});

} // namespace
