/*
 * Holds an event's enemies from the news that name them until the battle, when prepareBattle
 * copies them into history.
 */
#include "model/EventEnemies.h"

#include "model/History.h"
#include "model/JsonFields.h"

void EventEnemies::load(const Json::Value& news) {
    if (const Json::Value& effects = jsonMember(news, "seid_war"); effects.isObject()) {
        // Cleared even when side or list turns out unusable, so old effects do not outlive a new
        // "seid_war" object.
        warSeids.clear();
        const Json::Value &side = jsonMember(effects, "camp"), &seids = jsonMember(effects, "seidArr");
        if (side.isInt() && seids.isArray()) warSeids[side.asInt()] = jsonIds(seids);
    }
    if (const Json::Value& team = jsonMember(news, "enemy_hero"); team.isArray()) {
        heroes = team;
        // Gear is read only along with a team; without a gear list the former one stays.
        if (const Json::Value& worn = jsonMember(news, "enemy_goods"); worn.isArray()) goods = worn;
    }
}

void EventEnemies::prepareBattle() const {
    history->warSeids = warSeids;
    history->defTeamJson["defHeroArr"] = heroes;
    history->defTeamJson["defGoodArr"] = goods;
    history->pvpEnemyTeam.clear();
    for (Json::ArrayIndex place = 0; place < heroes.size(); ++place)
        history->pvpEnemyTeam[static_cast<int>(place)] = jsonInt(heroes[place], "heroID");
}
