// Reading a floor of the trial tower: the cards, the enemies, and whom the player may field.
#include "screens/challenges/GameBattleTrailTowerLayer.h"

#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/Loans.h"
#include "model/ServerRecords.h"
#include "screens/challenges/TowerParts.h"
#include "screens/roster/BattleOpening.h"

namespace {

using Ids = std::map<int, int>;

// Drops ids that the card table does not know and keeps the keys of the rest. With firstKey 1, the
// keys 0, 1, 2 become 1, 2, 3; an unknown card at key 1 leaves a gap at 2.
Ids knownCards(const Json::Value& cards, int firstKey = 0) {
    Ids known;
    for (const auto& [key, card] : jsonIds(cards))
        if (vxData->m_mSeid[card]) known[key + firstKey] = card;
    return known;
}

void dressAs(HistoryActor& copy, const HistoryActor& original) {
    copy.outfitItems = original.outfitItems;
    if (copy.outfitItems.empty()) return;
    copy.equipSlots.at(HistoryActor::kOutfitSlot)->setGoods(original.equipSlots.at(HistoryActor::kOutfitSlot));
}

void takeLineUp(const Json::Value& records, const Json::Value& goods) {
    for (const auto& [place, copy] : lendGenerals(records)) {
        const int heroId = copy->sourceHeroId;
        const Json::Value& own = jsonMember(records[place], "own");
        // Only an explicit false marks a general as not the player's own; a missing value counts
        // as own.
        copy->ownFlag = !own.isBool() || own.asBool();
        if (history->heroSeidMap.count(heroId)) copy->towerSeids = history->heroSeidMap[heroId];
        if (history->isOwnActor(heroId)) dressAs(*copy, *actorOfHero(heroId));
        for (const Json::Value& item : goods) {
            GoodsElem record;
            record.loadJson(item);
            if (record.heroID == heroId) dress(*copy, HistoryGoods(&record));
        }
        // The effects are reckoned once cards, outfit and equipment are all on the copy; an
        // earlier call would miss what is put on afterwards.
        copy->UpdataGoodEffect(1);
        if (copy->equipSlots.at(HistoryActor::kOutfitSlot)->isGoods())
            history->LoadBattleActorImage(static_cast<short>(copy->actorId));
    }
    if (goods.isArray()) AthleticsDataManager::getInstance()->loadNetActorEquipArrey(goods);
}

} // namespace

void GameBattleTrailTowerLayer::initData() {
    if (jsonMember(mInfo, "layer").isInt()) history->towerFloor = iLayer = jsonInt(mInfo, "layer");
    iWarId = jsonInt(mInfo, "warID", iWarId);
    takeCards(mInfo);

    mEnemyHeroMap = listedHeroes(jsonMember(mInfo, "enemyHeroArr"));
    Ids enemies;
    // Turns the places into a map keyed by hero, so a hero who stands at two places is listed
    // once.
    for (const auto& [place, heroId] : mEnemyHeroMap) enemies[heroId] = 1;
    initFashionData(jsonMember(mInfo, "enemyGoodArr"), enemies);

    // heroSeidMap has to be filled before takeLineUp, which gives the copies their tower cards
    // from it.
    if (const Json::Value& given = jsonMember(mInfo, "heroSeid"); given.isObject())
        history->heroSeidMap = jsonIdGroups(given);
    if (const Json::Value& own = jsonMember(mInfo, "ownHeroArr"); own.isArray())
        takeLineUp(own, jsonMember(mInfo, "ownGoods"));
}

// Reads both the opening reply and the replies to card requests. A flag or card map changes only
// if its field has the expected type, but the offer is replaced each time, so a reply without one
// clears it.
void GameBattleTrailTowerLayer::takeCards(const Json::Value& result) {
    if (jsonMember(result, "resetPools").isBool()) bResetPools = jsonBool(result, "resetPools");
    if (jsonMember(result, "addPool").isBool()) bAddPool = jsonBool(result, "addPool");
    if (const Json::Value& pool = jsonMember(result, "poolSeids"); pool.isArray())
        history->poolSeidMap = knownCards(pool, 1);
    if (const Json::Value& cards = jsonMember(result, "warSeids"); cards.isObject())
        history->warSeidMap = knownCards(cards);
    const Json::Value& offered = jsonMember(result, "selectSeid");
    mSelectSeidMap = offered.isObject() ? knownCards(offered) : Ids();
}

void GameBattleTrailTowerLayer::initFashionData(const Json::Value& goods, const Ids& enemies) {
    mEnemyFashionMap = takeEnemyOutfits(goods, enemies);
}
