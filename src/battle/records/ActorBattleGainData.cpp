/*
 * Collects what happened in a battle and gives it out as compact JSON text. Each hit is appended
 * at once to the members of a Hits list as a ready-made name and amount, so the getters only have
 * to put braces around them. The name packs the details of the hit with underscores and includes a
 * number from the list, which keeps equal hits apart. The HP and MP lists keep the lowest value
 * seen, and generateSeidString builds the line-up afresh from the armies at each call.
 */
#include "battle/records/ActorBattleGainData.h"

#include "core/JsonText.h"
#include "model/BattleField.h"
#include "model/HistoryActor.h"

namespace {

using Ids = ActorBattleGainData::Ids;

// Actor ids.
constexpr int kFirstReserved = 2799;
constexpr int kFirstTowerCopy = 2989;
constexpr int kLastTowerCopy = 2993;

// Kinds of HistoryActor::seidComeFrom.
constexpr int kInteriorSource = 109;
constexpr std::pair<int, const char*> kListedSources[] = {
    {100, "passive"}, {101, "passive"}, {102, "equip_list"}, {103, "equip_list"}, {104, "equip_list"}};
// 109 is not among them: generateSeidString writes that kind once for the whole line-up.
constexpr std::pair<int, const char*> kPlainSources[] = {{106, "skin"},     {107, "jewelry"}, {108, "title"},
                                                         {110, "touxiang"}, {111, "job"},     {112, "heroself"}};

std::string textOf(int number) { return std::to_string(number); }
const std::string& textOf(const std::string& text) { return text; }

template <class... Parts>
std::string nameOf(const Parts&... parts) {
    // Each part is followed by an underscore and the last one is cut off: 7, 3 and 12 give 7_3_12.
    std::string name = ((textOf(parts) + '_') + ...);
    name.pop_back();
    return name;
}

void appendMember(std::string& members, const std::string& name, const std::string& value) {
    // The value goes in as it is and nothing is escaped, so a name must hold no quotes and the
    // value must itself be valid JSON.
    members += (members.empty() ? "\"" : ",\"") + name + "\":" + value;
}

template <class Lists>
std::string hitsToText(const Lists& lists) {
    std::string members;
    for (const auto& [key, hits] : lists) appendMember(members, textOf(key), '{' + hits.members + '}');
    return '{' + members + '}';
}

std::string dotted(const ActorBattleGainData::Seids& seids) {
    std::string text;
    for (const auto& [_, seid] : seids) text += (text.empty() ? "" : ".") + textOf(seid);
    // An empty set becomes 0, so that the field is still there when the name is split at its
    // underscores; seids 3 and 7 give 3.7.
    return text.empty() ? "0" : text;
}

void keepLowest(Ids& list, int key, int value, int maximum) {
    // The maximum is applied first and 0 last, so the result is not negative even if the maximum
    // is. With a maximum of 100, 80 - 30 keeps 50, and a later 90 leaves it at 50.
    value = std::max(std::min(value, maximum), 0);
    int& kept = list.try_emplace(key, value).first->second;
    kept = std::min(kept, value);
}

bool isTowerCopy(int actorId) { return actorId >= kFirstTowerCopy && actorId <= kLastTowerCopy; }

// Each seid is followed by &, the last one too, as in 3&7&. A source the general does not have
// gives an empty text, by which the callers leave the entry out.
std::string seidsOf(const HistoryActor& general, int source) {
    std::string text;
    if (const auto seids = general.seidComeFrom.find(source); seids != general.seidComeFrom.end())
        for (const auto& [_, seid] : seids->second) text += textOf(seid) + '&';
    return text;
}

Json::Value sourcesOf(const HistoryActor& general) {
    // A general with a reserved id is recorded under the one he stands in for, whose id is held
    // one higher: actor 2805 with source 120 is written as 119. If the source is 2989 or above,
    // his own id is written.
    const bool standsIn = general.actorId >= kFirstReserved && general.sourceHeroId < kFirstTowerCopy;
    Json::Value record;
    record["actor_id"] = standsIn ? general.sourceHeroId - 1 : general.actorId;
    record["relation"] = static_cast<Json::UInt>(general.camp);
    for (const auto& [source, list] : kListedSources) {
        Json::Value entry;
        entry["type"] = source;
        entry["seid"] = seidsOf(general, source);
        if (entry["seid"] != "") record[list].append(entry);
    }
    for (const auto& [source, member] : kPlainSources)
        if (const std::string seids = seidsOf(general, source); !seids.empty()) record[member] = seids;
    return record;
}

} // namespace

std::string ActorBattleGainData::idsToText(const Ids& ids) {
    std::string members;
    for (const auto& [key, value] : ids) appendMember(members, textOf(key), textOf(value));
    return '{' + members + '}';
}

// --- counts -------------------------------------------------------------------

Ids ActorBattleGainData::expOf(std::initializer_list<int> kinds) const {
    Ids sums;
    for (const auto& [heroId, amounts] : actorExpData)
        for (const int kind : kinds)
            if (const auto amount = amounts.find(kind); amount != amounts.end()) sums[heroId] += amount->second;
    return sums;
}

std::map<int, int> ActorBattleGainData::getBattleFunData(int counter) const {
    const auto found = battleFunData.find(counter);
    return found == battleFunData.end() ? Ids() : found->second;
}

// --- hits -----------------------------------------------------------------------

void ActorBattleGainData::Hits::add(const std::string& name, int amount) {
    ++count;
    appendMember(members, name, textOf(amount));
}

void ActorBattleGainData::addHitOn(std::map<std::string, Hits>& lists, int attackerId, int targetId, int amount) {
    Hits& hits = lists["cur_" + textOf(attackerId + 1)];
    // Both ids are written one higher: attacker 4 hitting target 9 goes into the list cur_5 under
    // a name that starts with 10_.
    hits.add(nameOf(targetId + 1, hits.next()), amount);
}

ActorBattleGainData& ActorBattleGainData::setBossHurt(int amount) {
    bossHurt += amount;
    return *this;
}

void ActorBattleGainData::setBossHurtByActor(int attackerId, int targetId, int amount) {
    // Also adds to the total, so a hit reported here must not go to setBossHurt as well.
    setBossHurt(amount);
    addHitOn(bossHits, attackerId, targetId, amount);
}

void ActorBattleGainData::setPveKillByActor(int attackerId, int targetId, int amount) {
    addHitOn(pveKills, attackerId, targetId, amount);
}

void ActorBattleGainData::setGuildHurtByActor(int heroId, int hurt) {
    Hits& hits = guildHits[heroId];
    hits.add(textOf(hits.next()), hurt);
}

void ActorBattleGainData::setPvpHurtByActor(int attacker, int camp, int target, int round, int hpChange) {
    Hits& hits = pvpHits[nameOf(attacker, camp)];
    hits.add(nameOf(target, round, hits.next()), hpChange);
}

void ActorBattleGainData::setPvpHurtMoreInfoByActor(int attacker, int camp, const Seids& attackerSeids, int target,
                                                    int targetCamp, const Seids& targetSeids, int round, int blow,
                                                    int skillId, int skillValue, int hpChange) {
    // Two fields tell how the hit was dealt: the skill and its value, else 0 and blow, else -1 and
    // 0. A skill takes precedence over blow.
    const std::string means = skillId ? nameOf(skillId, skillValue) : blow ? nameOf(0, blow) : nameOf(-1, 0);
    // When someone hits himself, his seids are written once and the second field is 0.
    const std::string seids = nameOf(dotted(attackerSeids), dotted(attacker == target ? Seids() : targetSeids));
    Hits& hits = pvpHits[nameOf(attacker, camp)];
    hits.add(nameOf(target, targetCamp, round, hits.next(), means, seids), hpChange);
}

std::string ActorBattleGainData::getBossHurtByActor() const { return hitsToText(bossHits); }
std::string ActorBattleGainData::getPveKillByActor() const { return hitsToText(pveKills); }
std::string ActorBattleGainData::getGuildHurtList() const { return hitsToText(guildHits); }
std::string ActorBattleGainData::getPvpHurtList() const { return hitsToText(pvpHits); }

// --- the lowest HP and MP -----------------------------------------------------------

void ActorBattleGainData::setTowerHPByActor(int current, int actorId, int key, int change, int maximum) {
    if (isTowerCopy(actorId)) keepLowest(towerHpList, key, current + change, maximum);
}

void ActorBattleGainData::setTowerMPByActor(int current, int actorId, int key, int change, int maximum) {
    if (isTowerCopy(actorId)) keepLowest(towerMpList, key, current + change, maximum);
}

void ActorBattleGainData::setDefBattleHPByActor(int actorId, int current, int change, int maximum) {
    keepLowest(defBattleHpList, actorId + 1, current + change, maximum);
}

void ActorBattleGainData::setDefBattleMPByActor(int actorId, int current, int change, int maximum) {
    keepLowest(defBattleMpList, actorId + 1, current + change, maximum);
}

// --- the line-up -------------------------------------------------------------------

std::string ActorBattleGainData::generateSeidString() const {
    Json::Value lineUp;
    // The reference stays good while neizheng is added below, as jsoncpp keeps members in a
    // std::map.
    Json::Value& generals = lineUp["actor_info_list"];
    for (const int camp : {kFriendCamp, kOwnCamp})
        for (HistoryActor* general : armyOf(camp)) {
            if (!general) continue;
            // Has to run before sourcesOf and seidsOf, which only read seidComeFrom.
            general->generateSeidComeFrom();
            generals.append(sourcesOf(*general));
            // There is one such text for the whole line-up, so the last general who has any sets
            // it; the own camp comes second and overrides the friends.
            if (const std::string seids = seidsOf(*general, kInteriorSource); !seids.empty())
                lineUp["neizheng"] = seids;
        }
    return jsonToText(lineUp);
}
