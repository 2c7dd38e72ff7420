// The life of the game state: made once, filled at login, cleared after battles.
#include "model/History.h"

#include "battle/records/ActorBattleGainData.h"
#include "battle/view/MapElem.h"
#include "core/VxImage.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/CombatPower.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "script/commands/ForceCommands.h"
#include "script/commands/TestCommands.h"

// Made during static initialisation, whose order across source files isn't fixed. The constructor
// therefore reads no tables; that waits for loadInitialData.
History* history = new History;

namespace {

// Deletes the images but leaves the entries with dead pointers, so it suits only maps that are
// about to go themselves.
template <class Images>
void deleteImages(const Images& images) {
    for (const auto& [_, image] : images) delete image;
}

} // namespace

// requiredGenerals and excludedGenerals have no initialisers; without this call their contents
// would be indeterminate.
History::History() { freeForce(); }

History::~History() {
    for (const auto& [id, general] : actorMap) delete general;
    for (const auto& [round, comments] : barrageMap)
        for (const BattleBarrageInfo* comment : comments) delete comment;
    clearSImage();
    for (const auto* images : {&markImages, &bloodShieldImages, &defShieldImages, &itemImages}) deleteImages(*images);
    delete storyBackground;
    delete battleStats;
    delete playerInfo;
    delete loginInfo;
}

void History::loadInitialData() {
    static constexpr int kWeathers[5][6] = {
        {0, 0, 1, 1, 3, 3}, {0, 0, 0, 0, 1, 3}, {0, 2, 2, 1, 1, 3}, {0, 3, 3, 2, 1, 1}, {4, 4, 2, 2, 4, 3},
    };
    // Stops the build if either table changes its size, since memcpy would then copy too much or
    // too little.
    static_assert(sizeof kWeathers == sizeof weatherTable);
    std::memcpy(weatherTable, kWeathers, sizeof kWeathers);
    // The new object is in place before the former one is deleted, so the member never points to a
    // dead one, and a repeated call leaks nothing.
    delete std::exchange(loginInfo, new LoginInfo);
    delete std::exchange(playerInfo, new PlayerInfo);
    delete std::exchange(battleStats, new ActorBattleGainData);
    initActorsByDictionaries();
}

void History::initActorsByDictionaries() {
    // The table is keyed by actor id while generalOf takes a hero id: entry 0 is hero 1.
    for (const auto& [id, row] : vxData->m_mDicHero) generalOf(id + 1);
}

// Resets scripts, scene and display state only; balances, generals and goods are left to the
// callers.
void History::InitNoHisData() {
    isRecord = true;
    battleRecordOn = 0;
    std::fill(std::begin(scriptFlags), std::end(scriptFlags), 0);
    std::fill(std::begin(scriptShorts), std::end(scriptShorts), 0);
    std::fill(std::begin(scriptInts), std::end(scriptInts), 0);
    scriptGauge = 0;
    roundBonus = 0;
    storySceneIndex = -1;
    activeScreenId = -1;
    curBarrageColor = 1;
    showBarrage = false;
    fogOfWar = 0;
    noShortcutWarId = -1;
    towerFloor = 1;
    guideActive = false;
    guideOnMainPage = false;
    battleName.clear();
}

// The player record was applied before this: what only single setters took from it
// (VIP sweeps, arena coin, glory, the journey, the first top-up) has to stay.
void History::loadUserData() {
    InitNoHisData();
    unreadEmailCount = 0;
    newFirstRechargePop = false;
    optionStates.clear();
    expeditionMap.erase(100);
    heroTaskMap.clear();
    forgetGenerals();
    bagGoods.removeAllElements();
    eventGoods.removeAllElements();
    consumableCounts.clear();
}

// The former player's generals become those of the design again, so that the next
// player finds them without foreign gear.
void History::forgetGenerals() {
    // Must run before the roster is cleared, as it names the generals to reset. They are reset in
    // place, so pointers to them stay valid. Each id in the roster must be in actorMap, because
    // operator[] would insert a null for a missing one.
    for (const auto& [position, actorId] : ownHeroIndexList) actorMap[actorId]->init(actorId);
    ownHeroIndexList.clear();
    qualityIndex.clear();
}

// Needs loadInitialData and a filled player record. Generals are taken over before goods, because
// initNetGoods dresses only those the player already owns.
void History::initNetDate() {
    const PlayerInfo::Holdings& holdings = playerInfo->holdings;
    setMasterLv(holdings.level);
    setMasterExp(holdings.exp);
    setMoney(holdings.silver);
    setGold(holdings.gold);
    setJadeSeal(holdings.jadeSeal);
    setGuildCoin(holdings.guildCoin);
    countryCoin = holdings.countryCoin;
    cityOutput.clear(); // what was collected counts from the login on
    quickEquipPlans = holdings.quickEquipPlans;
    trainings = holdings.trainings;
    weekLimitGoods = holdings.weekLimitGoods;
    highShopBought = holdings.highShopBought;
    postExp = holdings.postExp;
    postHeroMap = holdings.postHeroes;
    openPosts.clear();
    // A vacant post, with hero id 0, counts as open too.
    for (const auto& [post, heroId] : postHeroMap) openPosts[post] = 1;
    interiorData = holdings.interiors;

    qualityIndex.clear();
    // Must be empty before the generals arrive: initNetGoods adds gear power to whatever it holds,
    // so leftovers would be counted again.
    heroCEMap.clear();
    initNetHeroList();
    initNetGoods();
    for (const auto& [post, heroId] : postHeroMap)
        if (isOwnActor(heroId)) actorMap[heroId - 1]->postId = post;
    // Comes after gear and posts are assigned, so that one pass over the roster finds both in
    // place.
    updateGeneralEffects();
    activeScreenId = kStoryScene;
}

void History::updateGeneralEffects() {
    for (const auto& [position, actorId] : ownHeroIndexList) actorMap[actorId]->UpdataGoodEffect(1);
}

void History::initNetHeroList() {
    // The generals are appended with position -1, so a roster that was not emptied would list them
    // twice.
    ownHeroIndexList.clear();
    for (const auto& [heroId, elem] : playerInfo->heroes) initNetHeroElem(elem, true, -1, nullptr, false);
}

void History::initNetGoods() {
    for (GoodsElem* record : playerInfo->goods) {
        // A local object for the checks; only what goes into the bag is copied to the heap.
        HistoryGoods item(record);
        if (!item.isGoods()) {
            log("unknown goods %d left out", record->goodID);
            continue;
        }
        rememberOutfit(item);
        // An item stays out of the bag only if its hero is owned and has a slot for its kind.
        // Otherwise it falls through to the bag, and the wearer named by the record is removed.
        if (isOwnActor(record->heroID) && wear(actorMap[record->heroID - 1], *record)) continue;
        item.wearer = -1;
        bagGoods.addElement(new HistoryGoods(item));
    }
    // Balances are left out here, as initNetDate has already set them as totals.
    for (ConsumeElem* record : playerInfo->consumes) packGoodsAdd(record, false);
    // Waits until all gear is worn, then adds it once: 1000 with gear worth 250 becomes 1250.
    for (auto& [heroId, power] : heroCEMap) power += powerOfGear(*actorMap[heroId - 1]);
}

// Empties the friend and enemy lists without deleting anybody, since actorMap owns the generals.
// ownBattleActors and its count are not touched here.
void History::clearSceneData() {
    mapScrollX = mapScrollY = 0;
    std::fill(std::begin(friendBattleActors), std::end(friendBattleActors), nullptr);
    friendBattleCount = 0;
    std::fill(std::begin(enemyBattleActors), std::end(enemyBattleActors), nullptr);
    enemyBattleCount = 0;
    curActor = nullptr;
    highlightArea.flag = 0;
    keyOwnActor = keyEnemyActor = -1;
    airType = 0;
    reviveLevelBonus = 0;
    curAir = 1;
    storyMapId = -1;
    curRound = maxRound = 0;
    scriptText1.clear();
    scriptText2.clear();
    scriptText3.clear();
    freeForce();
    battleRecordOn = 0;
    // These two values are static members of script commands, not part of History, so they would
    // otherwise carry over into the next scene.
    ScriptConfigOwnForce::scene_flag = -1;
    ScriptExtendTest122::lastSeenStats.clear();
}

// Fills with -1 rather than 0, because 0 is a valid actor id.
void History::freeForce() {
    forceMaxCount = -1;
    std::fill(std::begin(requiredGenerals), std::end(requiredGenerals), -1);
    std::fill(std::begin(excludedGenerals), std::end(excludedGenerals), -1);
}
