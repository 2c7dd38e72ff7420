/*
 * Turns the server's account of an event into the record that its screens share. loadData reads
 * the plain fields and the claimed thresholds, then the state of the battle, and last the wars,
 * which need the stars read before them. loadBattleState can run again on later replies;
 * prepareBattle then has to follow if the next battle is to start from the new state.
 */
#include "screens/event_wars/ActivitiesWarBaseData.h"

#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ServerTool.h"

namespace {

constexpr const char* kRankRewards = "1"; // its number among the wars

// Tells a missing or non-integer value from a real 0, which a plain default would hide.
std::optional<int> givenInt(const Json::Value& row, const char* name) {
    const Json::Value& value = jsonMember(row, name);
    return value.isInt() ? std::optional(value.asInt()) : std::nullopt;
}

// Table to its thresholds, each to 1.
std::map<int, std::map<int, int>> thresholdsOf(const Json::Value& tables) {
    std::map<int, std::map<int, int>> thresholds;
    if (tables.isObject())
        for (const std::string& table : tables.getMemberNames())
            if (tables[table].isArray()) thresholds[std::atoi(table.c_str())] = jsonIdSet(tables[table]);
    return thresholds;
}

// By their place from 0. The first war has none before it.
std::map<int, int> inOrder(const std::map<int, int>& chain) {
    // The chain leads from each war to the one after it: {0: 101, 101: 102, 102: 103} becomes {0:
    // 101, 1: 102, 2: 103}.
    std::map<int, int> order;
    auto next = chain.find(0);
    // The limit on the size ends a chain that runs in a circle; {0: 5, 5: 5} stops after two
    // entries.
    while (next != chain.end() && order.size() < chain.size()) {
        order.emplace(static_cast<int>(order.size()), next->second);
        next = chain.find(next->second);
    }
    return order;
}

} // namespace

void ActivityWarGoodsData::loadData(const Json::Value& entry) {
    type = jsonInt(entry, "war_type");
    conditionWar = jsonInt(entry, "pre_war");
    str = jsonText(entry, "str");
    // Cleared before the test below, so an entry without goods leaves no rows from an earlier
    // load.
    goodsRows.clear();
    const Json::Value& rows = jsonMember(entry, "goods");
    if (!rows.isArray()) return;
    // A row counts only with an integer goods id and count; its type and star may be missing and
    // then stay empty.
    for (const Json::Value& row : rows)
        if (givenInt(row, "goodID") && givenInt(row, "count"))
            goodsRows.push_back(
                {jsonInt(row, "goodID"), jsonCount(row, "count"), givenInt(row, "type"), givenInt(row, "star")});
}

void ActivitiesWarBaseData::loadData(const Json::Value& event) {
    aid = jsonInt(event, "aid");
    img = jsonInt(event, "contentIMG");
    titleImg = jsonInt(event, "titleIMG");
    specialType = jsonInt(event, "specialType");
    curWarid = jsonInt(event, "max_war");
    rank = jsonInt(event, "rank");
    msg = jsonText(event, "contentSTR");
    title = jsonText(event, "msg");
    endTime = jsonLong(event, "endTime");
    curTime = jsonLong(event, "curTime");
    loadRewardStar(jsonMember(event, "reward_star"));
    warBox = thresholdsOf(jsonMember(event, "war_box"));
    // Must stand before loadWars, which marks a war as won when it finds it here.
    warStar = jsonIds(jsonMember(event, "war_star"));
    loadBattleState(event);
    loadWars(jsonMember(event, "goods"));
}

void ActivitiesWarBaseData::loadRewardStar(const Json::Value& thresholds) { rewardStar = thresholdsOf(thresholds); }

void ActivitiesWarBaseData::loadBattleState(const Json::Value& news) {
    enemies.load(news);
    // A member that is missing or of the wrong kind leaves the old map as it is, while one that is
    // present replaces it whole. An empty list of the dead therefore clears them.
    if (const Json::Value& left = jsonMember(news, "hero_hp"); left.isObject()) heroHp = jsonIds(left);
    if (const Json::Value& left = jsonMember(news, "hero_mp"); left.isObject()) heroMp = jsonIds(left);
    if (const Json::Value& fallen = jsonMember(news, "hero_die"); fallen.isArray()) heroDie = jsonIdSet(fallen);
}

void ActivitiesWarBaseData::prepareBattle() const {
    // Whole maps are assigned here, not merged, so no hero of an event opened earlier remains
    // among them.
    enemies.prepareBattle();
    history->carriedHeroHp = heroHp;
    history->carriedHeroMp = heroMp;
    history->deadHeroes = heroDie;
}

// Falls below 0 once the event has ended.
int64_t ActivitiesWarBaseData::secondsLeft() const { return endTime - ServerTool::getInstance()->getServerTime(); }

void ActivitiesWarBaseData::loadWars(const Json::Value& goods) {
    if (!goods.isObject()) return;
    // Kept as raw JSON for the screen of the ranking's rewards, which reads its tiers itself.
    rankRewardJson = jsonMember(goods, kRankRewards);
    std::map<int, std::map<int, int>> chains; // line to each of its wars, by the war before it
    for (const std::string& name : goods.getMemberNames()) {
        const int warId = std::atoi(name.c_str());
        ActivityWarGoodsData& war = warGoods[warId];
        war.warId = warId;
        war.loadData(goods[name]);
        // Open means only that it has not been won; whether the war before it was won is not
        // looked at here.
        warState[war.type][warId] = warStar.count(warId) ? kWon : kOpen;
        // Entries without this member, such as mere tables of rewards, stay out of the order of
        // their line.
        if (givenInt(goods[name], "pre_war")) chains[war.type][war.conditionWar] = warId;
    }
    for (const auto& [line, chain] : chains) warOrder[line] = inOrder(chain);
}
