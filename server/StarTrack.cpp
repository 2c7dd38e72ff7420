// The star-and-track event war: a few wars that are fought with lent generals and treasures. Their stars, and those
// bought, are experience on a track of rewards, whose second half is sold once a round.
// It is in no list of events: "getStarTrackWar" tells all that its screen shows.
#include "server/StarTrack.h"

#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/LineUps.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kWars = "dic_activity_war"; // those that lend generals
constexpr const char* kLevels = "server_trackLevels";
constexpr const char* kChests = "server_trackChests";
constexpr const char* kHighTrack = "star_track"; // its product
constexpr int kStarsOfWar = 3, kStarExperience = 100, kStarPrice = 50;
constexpr int kLentLead = 3; // above the war's level
enum Call { kBuyStars, kOpenChest };
enum Claim { kNormalTrack, kHighTrackOnly, kAllTracks };

bool isTrackWar(const War& war) { return war.row->isMember("lent"); }

std::vector<War> trackWars() {
    std::vector<War> wars;
    for (const Json::Value& row : serverTable(kWars))
        if (row.isMember("lent")) wars.push_back({jsonInt(row, "warid"), kWars, &row});
    return wars;
}

bool hasHighTrack(const ServerCall& call) {
    return timesSold(call.player, kHighTrack, eventRound(call.now).number) > 0;
}

int starsWon(const Json::Value& progress, const War& war) {
    return jsonInt(jsonMember(progress, "stars"), std::to_string(war.id).c_str());
}
int mostStars() { return kStarsOfWar * static_cast<int>(trackWars().size()); }
int starTotal(const Json::Value& progress) {
    int total = jsonInt(progress, "bought");
    for (const War& war : trackWars()) total += starsWon(progress, war);
    return std::min(total, mostStars());
}
int experienceOf(const Json::Value& progress) { return kStarExperience * starTotal(progress); }

// --- the loan ---------------------------------------------------------------------------

std::vector<int> lentTo(const War& war) { return CellText::getNumbers(jsonText(*war.row, "lent")); }

// The player's own treasures, posts and trainings help nobody here.
const ServesFunction lend("selectActivitiesWar", [](ServerCall& call) {
    const War war = War::find(jsonInt(call.fields, "warID"));
    if (!war || !isTrackWar(war)) return call.refuse("没有此关卡。");
    Json::Value lender = parseJson(R"({"heroes": [], "goods": [], "specialGoods": {}})");
    LineUp team{lentTo(war), 1};
    for (const int heroId : team.heroIds) {
        addGeneral(lender, heroId, jsonInt(*war.row, "levels") + kLentLead);
        promoteToHisLevel(*findGeneral(lender, heroId));
    }
    Json::Value result, treasures;
    result["heroes"] = describeSide(lender, team, "")["heroes"];
    giveGoods(lender, goodsOfText(jsonText(*war.row, "lentGoods")), treasures);
    result["goods"] = treasures["goods"];
    return result;
});

// --- the wars ---------------------------------------------------------------------------

std::map<int, std::pair<int, int>> chestsOf(const War& war) {
    std::map<int, std::pair<int, int>> chests;
    for (const auto& [_, chest] : CellText::getMapJsonData(jsonText(*war.row, "goodpos")))
        chests[chest[0]] = {chest[1], chest[2]};
    return chests;
}

std::string whyWarIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, CityFunction::eventWars)) return "君主等级不足。";
    const std::vector<int> lent = lentTo(war), team = heroIdsOf(jsonMember(call.fields, "heroes"));
    const auto isLent = [&lent](int heroId) { return std::ranges::count(lent, heroId) != 0; };
    return !team.empty() && std::ranges::all_of(team, isLent) ? "" : "只能派遣所借的武将出战。";
}

void endWar(ServerCall& call, const War& war, bool won, Json::Value& result) {
    if (!won) return;
    Json::Value& progress = eventProgress(call, kStarTrackEvent);
    bookStage(call, progress, war, jsonInt(call.fields, "star"), result);
    Json::Value& opened = progress["chests"][std::to_string(war.id)];
    const std::map<int, std::pair<int, int>> chests = chestsOf(war);
    for (const auto& [chest, _] : jsonIdSet(jsonMember(call.fields, "box"))) {
        if (!chests.count(chest) || jsonIdSet(opened).count(chest)) continue;
        giveGoods(call.player, {chests.at(chest)}, result);
        opened.append(chest);
    }
}

const ExtendsWars wars(kWars, {.holds = isTrackWar, .refusal = whyWarIsClosed, .onEnd = endWar, .paysItself = true});

// --- what the event's screen shows ------------------------------------------------------

void tellStars(const Json::Value& progress, Json::Value& told) {
    told["exp"] = experienceOf(progress);
    told["buyStar"] = jsonInt(progress, "bought");
    told["boxStar"] = progress.get("opened", Json::arrayValue);
}

void tellClaims(const Json::Value& progress, Json::Value& told) {
    for (const char* claims : {"normalStatu", "hightStatu"}) told[claims] = progress.get(claims, Json::arrayValue);
}

void tellWars(const Json::Value& progress, Json::Value& told) {
    for (const War& war : trackWars()) {
        const std::string name = std::to_string(war.id);
        told["warIDs"].append(war.id);
        told["curWarID"][name]["star"] = starsWon(progress, war);
        told["curWarID"][name]["box"] = jsonMember(jsonMember(progress, "chests"), name.c_str());
        for (const auto& [chest, goods] : chestsOf(war))
            told["box"][name][std::to_string(chest)]["goods"] = goodsRecords({goods});
    }
}

const ServesFunction describe("getStarTrackWar", [](ServerCall& call) {
    const Json::Value& progress = eventProgress(call, kStarTrackEvent);
    Json::Value result;
    result["orderStatu"] = hasHighTrack(call) ? 1 : 0;
    result["order"] = kHighTrack;
    result["time"] = Json::Int64(eventRound(call.now).end - call.now);
    result["star_gold"] = kStarPrice;
    result["lv"] = 0;
    tellStars(progress, result);
    tellClaims(progress, result);
    tellWars(progress, result);
    for (const Json::Value& row : serverTable(kLevels)) {
        const std::string level = std::to_string(jsonInt(row, "lv"));
        result["expLv"][level] = row["exp"];
        if (jsonInt(row, "exp") <= experienceOf(progress)) result["lv"] = row["lv"];
        for (const char* track : {"normal", "hight"}) {
            result[track][level]["exp"] = row["exp"];
            result[track][level]["goods"] = goodsRecords(goodsOfText(jsonText(row, track)));
        }
    }
    return result;
});

// --- stars, their chests and the track ----------------------------------------------------

Json::Value buyStars(ServerCall& call, Json::Value& progress, int stars) {
    const auto isWon = [&progress](const War& war) { return starsWon(progress, war) > 0; };
    if (!std::ranges::all_of(trackWars(), isWon)) return call.refuse("每场战斗都得到星后才能购买。");
    if (stars <= 0 || stars > mostStars() - starTotal(progress)) return call.refuse("购买的星数不对。");
    Json::Value result;
    if (!payGoods(call.player, {{kGold, stars * kStarPrice}}, result)) return call.refuse("元宝不足。");
    countUp(progress, "bought", stars);
    tellStars(progress, result);
    return result;
}

Json::Value openChest(ServerCall& call, Json::Value& progress, int stars) {
    const Json::Value& chest = serverRow(kChests, "star", stars);
    if (chest.isNull() || starTotal(progress) < stars) return call.refuse("星数不足。");
    if (jsonIdSet(progress["opened"]).count(stars)) return call.refuse("此宝箱已经领取。");
    progress["opened"].append(stars);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(chest, "goods")), result);
    tellStars(progress, result);
    return result;
}

const ServesFunction stars("buyOrRewardActivitiesWarStar", [](ServerCall& call) {
    Json::Value& progress = eventProgress(call, kStarTrackEvent);
    const int stars = jsonInt(call.fields, "star");
    return jsonInt(call.fields, "type") == kOpenChest ? openChest(call, progress, stars)
                                                      : buyStars(call, progress, stars);
});

// Gives what the level has on that track, unless it was had, or is not reached. False then.
bool claimLevel(ServerCall& call, Json::Value& progress, const Json::Value& row, Claim track, Json::Value& result) {
    Json::Value& claimed = progress[track == kNormalTrack ? "normalStatu" : "hightStatu"];
    const int level = jsonInt(row, "lv");
    if (row.isNull() || jsonInt(row, "exp") > experienceOf(progress) || jsonIdSet(claimed).count(level)) return false;
    if (track != kNormalTrack && !hasHighTrack(call)) return false;
    claimed.append(level);
    giveGoods(call.player, goodsOfText(jsonText(row, track == kNormalTrack ? "normal" : "hight")), result);
    return true;
}

const SellsProducts highTrack([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    if (id != kHighTrack) return std::nullopt;
    return Product{.limit = 1, .round = eventRound(call.now).number};
});

} // namespace

Json::Value claimTrackLevel(ServerCall& call) {
    Json::Value& progress = eventProgress(call, kStarTrackEvent);
    const int type = jsonInt(call.fields, "type"), level = jsonInt(call.fields, "id");
    Json::Value result;
    bool isGiven = false;
    for (const Json::Value& row : serverTable(kLevels))
        for (const Claim track : {kNormalTrack, kHighTrackOnly})
            if (type == kAllTracks || (type == track && level == jsonInt(row, "lv")))
                isGiven |= claimLevel(call, progress, row, track, result);
    if (!isGiven) return call.refuse("没有可领取的奖励。");
    tellClaims(progress, result);
    return result;
}
