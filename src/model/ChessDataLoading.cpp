// The order in which the tables are loaded; the last steps fill the models.
#include "data/ChessData.h"

#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "data/ModConst.h"
#include "model/GuideDataModel.h"
#include "model/History.h"
#include "model/TargetSystemModel.h"
#include "model/YellowSkyDataModel.h"

// Runs the whole load in a fixed order: cached paths, function constants and texts first, then the
// mod's constants, the tables, and the game state last. The result is 1 in any case, so it tells
// the caller nothing about whether a table could be read.
int ChessData::ChessInitData() {
    reloadData();
    modConst->loadConfig();
    ParseData();
    // Comes after ParseData(), so the loaders of the tables have run by the time the game state is
    // set up.
    history->loadInitialData();
    initIOSBuyItems();
    return 1;
}

void ChessData::reloadData() {
    // FileUtils remembers where it found a file, and a path resolved earlier would still lead to
    // the old copy. So this has to stand before anything here that reads a file.
    FileUtils::getInstance()->purgeCachedEntries(); // the update may have brought new files
    // The constants are built anew rather than updated. The pointer is cleared in between so that
    // it does not lead to the deleted object, and an address of the old one that was kept
    // elsewhere is invalid from here on.
    delete funConst;
    funConst = nullptr;
    FunctionConst::initInstance();
    LL("", true);
}

// Calls the loaders one after another and checks no result. A loader that uses another's table has
// to stand after it, so a new one belongs below the tables that it reads and above the models at
// the end.
void ChessData::ParseData() {
    getDailyMainDatas();
    getOpenLevelList();
    getdicseid();
    getItemType();
    getSpiritWill();
    getDicHeroPk();
    getSjShopDatas();
    getTips();
    getDicHero();
    getDicJob();
    getActorViewId();
    getDicItem();
    getDicSkill();
    getUpGiftData();
    getDicMpSe();
    getDicAtkSe();
    getDicKillTxt();
    getDicJobItem();
    getDicLands();
    getDicJobTerrain();
    getDicJobWalk();
    getDicJobpk();
    getDicTurn();
    // Runs after the loaders of skills, lands and terrain above; moved further up, it would run
    // before those tables are loaded.
    initSkillLandInfo();
    getNetWuJinWar();
    getDicEuqUpStarDatas();
    getNetWuJin();
    getNetMapName();
    getNetMapWar();
    getNetWarCondition();
    getNetHeroName();
    getNetHeroNameForbid();
    getNetHeroSkill();
    getNetHeroGrown();
    getMapWeather();
    getNetStory();
    getNetStoryWar();
    getNetBuff();
    getNetErrorMSG();
    getWeatherSkillData();
    getNetPowerGrown();
    getNetGeneralExp();
    getActorOpenSeid();
    getNetHeroEvolution();
    getNetHeroGradeup();
    getNetRecruit();
    getNetEquipUpSealConsume();
    getNetGeneralCompose();
    getRankExpData();
    getNetInteriorSeid();
    getNetTreasureCompose();
    getVipData();
    getNetAchievement();
    getActivityData();
    getNetPedigree();
    getVxPAYData();
    getThousandMilesWalk();
    getNetGuildExp();
    getNetGuildMission();
    getNetPvpFormationData();
    getNetPvpShopData();
    getNetGuogongShop();
    getNetFormationLvUp();
    getNetPvpRewardData();
    getNetPvpLadderReward();
    getNetQianliBoss();
    getNetStrengthen();
    loadPressTime();
    loadVipPressTime();
    getExtraWarData();
    getNetZhuangPan();
    getNetJtfbReward();
    getDicShiZhuang();
    getNetCityBattle();
    getNetRefining();
    getNetPostLv();
    getNetPostConsume();
    getNetPostActors();
    getDicExpedition();
    getFuncState();
    getSevenDaysActivityData();
    getSevenDaysActivityData_old();
    getDefensiveMapData();
    getDefensiveWarData();
    getGauntWarData();
    getEnchantListData();
    getFashionSeidData();
    getGloryRewardData();
    getGloryPvpRankReward();
    getGloryShopData();
    getJewelLimitData();
    getFunctionIsOpen();
    getDrawingData();
    getNetBossWar();
    getNetBossWarRankData();
    getScoreActivityData();
    getTrainingData();
    getTrainingLevelData();
    getShopListData();
    getAdjutantDate();
    getAdjutantSeidDate();
    getAdjutantOpenData();
    getCanUseItem();
    getWorldPvpShopData();
    getDicPermissionDate();
    getActPvpWarData();
    getActPvpRankData();
    getDispatchlList();
    loadTreasureMenu();
    loadStrengthenMenu();
    getTreasureLevelUp();
    getStarData();
    getTreasureCanLevel();
    getTreasureComposeCost();
    getWarGetItemData();
    getNoviceSevenDayMainData();
    getNoviceSevenDayData();
    getArtifactProtectMenu();
    getArtifactProtectData();
    getMainPageBtnData();
    getJewelryData();
    getJewelryProtectData();
    getDailyAnswerQuestionData();
    getFlipCardData();
    getCoinTicketData();
    getGoodsSelectData();
    getDefenceTabData();
    getStarSearchTabData();
    getRomanceTabData();
    getBreakTabData();
    getArmsChallengeTabData();
    // The models are singletons outside this class, fetched here so that they load their own data.
    // They come after the last of this class's own loaders, so a model that looks into those
    // tables does not do so too early.
    GuideDataModel::getInstance()->getGuidePieceData();
    TargetSystemModel::getInstance()->loadLocalData();
    YellowSkyDataModel::getInstance()->loadLocalData();
}

void initIOSBuyItems() {}
