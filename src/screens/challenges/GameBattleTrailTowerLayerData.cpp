// Reading a floor of the trial tower: the cards, the enemies, and the copies that the player fields.
#include "screens/challenges/GameBattleTrailTowerLayer.h"

#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "screens/challenges/TowerParts.h"

namespace {

using Ids = std::map<int, int>;

constexpr int kFirstCopy = 2801, kLastCopy = 2989; // hero ids

Ids knownCards(const Json::Value& cards, int firstKey = 0) {
    Ids known;
    for (const auto& [key, card] : jsonIds(cards))
        if (vxData->m_mSeid[card]) known[key + firstKey] = card;
    return known;
}

// Place to hero id; a record without one keeps its place empty.
Ids heroIdsOf(const Json::Value& records) {
    Ids heroIds;
    for (Json::ArrayIndex place = 0; records.isArray() && place < records.size(); ++place)
        if (const int heroId = jsonInt(records[place], "heroID")) heroIds[static_cast<int>(place)] = heroId;
    return heroIds;
}

void dressAs(HistoryActor& copy, const HistoryActor& original) {
    copy.outfitItems = original.outfitItems;
    if (copy.outfitItems.empty()) return;
    copy.equipSlots.at(HistoryActor::kOutfitSlot)->setGoods(original.equipSlots.at(HistoryActor::kOutfitSlot));
}

void fillCopy(HistoryActor& copy, int heroId, const Json::Value& record) {
    HeroElem elem;
    elem.loadJson(record);
    elem.setCopyId(heroId);
    elem.setHeroID(copy.actorId + 1);
    history->initNetHeroElem(&elem, false, 0, nullptr, true);
    const Json::Value& own = jsonMember(record, "own");
    copy.ownFlag = !own.isBool() || own.asBool();
    if (history->heroSeidMap.count(heroId)) copy.towerSeids = history->heroSeidMap[heroId];
    if (history->isOwnActor(heroId)) dressAs(copy, *actorOfHero(heroId));
}

void takeLineUp(const Json::Value& records, const Json::Value& goods) {
    Ids lineUp = heroIdsOf(records);
    lineUp.erase(lineUp.upper_bound(kLastCopy - kFirstCopy), lineUp.end());
    vxData->initActivityActorDicData(lineUp);
    for (const auto& [place, heroId] : lineUp) {
        const int copyId = kFirstCopy + place;
        if (!vxData->m_mDicHero[copyId - 1]) continue;
        HistoryActor* copy = actorOfHero(copyId);
        fillCopy(*copy, heroId, records[place]);
        for (const Json::Value& item : goods) {
            if (jsonInt(item, "heroID") != heroId) continue;
            GoodsElem record;
            record.loadJson(item);
            dress(*copy, HistoryGoods(&record));
        }
        copy->UpdataGoodEffect(1);
        if (copy->equipSlots.at(HistoryActor::kOutfitSlot)->isGoods())
            history->LoadBattleActorImage(static_cast<short>(copyId - 1));
    }
    if (goods.isArray()) AthleticsDataManager::getInstance()->loadNetActorEquipArrey(goods);
}

} // namespace

void GameBattleTrailTowerLayer::initData() {
    if (jsonMember(mInfo, "layer").isInt()) history->towerFloor = iLayer = jsonInt(mInfo, "layer");
    iWarId = jsonInt(mInfo, "warID", iWarId);
    takeCards(mInfo);

    mEnemyHeroMap = heroIdsOf(jsonMember(mInfo, "enemyHeroArr"));
    Ids enemies;
    for (const auto& [place, heroId] : mEnemyHeroMap) enemies[heroId] = 1;
    initFashionData(jsonMember(mInfo, "enemyGoodArr"), enemies);

    if (const Json::Value& given = jsonMember(mInfo, "heroSeid"); given.isObject())
        history->heroSeidMap = jsonIdGroups(given);
    if (const Json::Value& own = jsonMember(mInfo, "ownHeroArr"); own.isArray())
        takeLineUp(own, jsonMember(mInfo, "ownGoods"));
}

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
