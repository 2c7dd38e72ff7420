// The controller's life, the start of a battle and the starts of its rounds.
#include "battle/flow/BattleControler.h"

#include "battle/flow/Armies.h"
#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattleTitleLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/SysBattleRoundStart.h"
#include "battle/records/BattleReplay.h"
#include "battle/records/WinConditionTool.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "core/ChessViewTool.h"
#include "core/NumberText.h"
#include "core/VxImage.h"
#include "data/GameIds.h"
#include "platform/ScreenSleep.h"

namespace {

constexpr int kBannerSize = 130;

// The battle tower fights its floors on the maps of other wars.
int currentMapNumber() {
    // Without a positive towerWarId a tower battle uses the map of its own war.
    const bool borrowsMap = history->battleType == kTowerBattle && history->towerWarId > 0;
    const NetWarInfo* war = vxData->m_mNetWarInfo[borrowsMap ? history->towerWarId : history->curWarId];
    return war ? war->map : 0;
}

void removeTitleBanner() {
    // The pointer is emptied before the banner goes, so abandon and EnterBattle can both call this
    // and the second call does nothing.
    if (Node* banner = std::exchange(history->battleTitleLayer, nullptr)) banner->removeFromParent();
}

// Generals without an entry in a map keep the value they have. A carried value is capped at the
// present maximum: 900 hp carried into a maximum of 800 gives 800.
void carryOver(const History::Ids& hp, const History::Ids& mp) {
    for (HistoryActor* general : armyOf(kOwnCamp)) {
        if (!isOnField(general)) continue;
        // A positive copy id serves as the key just as it stands, while an actor id first has to
        // become a hero id.
        const int heroId = general->getPvpCopyActorId() > 0 ? general->getPvpCopyActorId() : heroIdOf(general);
        if (hp.count(heroId)) general->SetCurHp(std::min(hp.at(heroId), general->getTotalAbility(kTotalHp)), 0);
        if (mp.count(heroId)) general->SetCurMp(std::min(mp.at(heroId), general->getTotalAbility(kTotalMp)), 0);
    }
}

// In some modes the generals enter as the mode's last fight left them.
void carryStrengthOver() {
    // A city without an entry yields an empty map, so carryOver then changes nothing.
    const auto ofCity = [](const History::IdGroups& cities) {
        const auto found = cities.find(history->guardMapId);
        return found == cities.end() ? History::Ids() : found->second;
    };
    if (history->battleType == kTowerBattle || history->battleType == kRankBattle)
        carryOver(history->carriedHeroHp, history->carriedHeroMp);
    if (history->battleType == kDefensiveBattle) carryOver(ofCity(history->guardHeroHp), ofCity(history->guardHeroMp));
}

// Only these three modes can let the enemy begin, and only when firstRandom is false; in every
// other mode the own side opens.
bool enemyOpens() {
    const int type = history->battleType;
    const bool drawsLots = type == kArenaBattle || type == kGloriousBattle || type == kCrossServerBattle;
    return drawsLots && !jsonBool(history->netBattleData, "firstRandom");
}

void showRoundBanner(BattleScreen* screen, int camp) {
    if (history->battleType == kRoomBattle) return;
    screen->openLayer = SysBattleRoundStart::create(screen, camp, kBannerSize);
    openScreen(screen->openLayer);
}

void resetRoundState(int camp) {
    for (HistoryActor* general : armyOf(camp)) {
        general->updateRoundState();
        // Starts the count of shown boss skills afresh for the general's next round.
        general->bossSkillsShown = 0;
    }
}

} // namespace

BattleControler::BattleControler() {
    Director::getInstance()->getTextureCache()->removeUnusedTextures();
    ITools::getInstance()->resetHmRand();
    history->highlightArea.flag = 0;
    history->fogOfWar = 0;
    loadWar();
}

BattleControler::~BattleControler() {
    // A newer controller may have become current by now, and its pointer must survive the end of
    // this one.
    if (currentControler == this) currentControler = nullptr;
}

void BattleControler::loadWar() {
    // Stands in for a war that is not in the table, so the code below needs no null checks. It is
    // static because the reference to it must outlast the lookup.
    static const NetWarInfo kNoWar;
    const NetWarInfo* found = vxData->m_mNetWarInfo[history->curWarId];
    const NetWarInfo& war = found ? *found : kNoWar;

    const std::string script = war.scenes.empty() ? std::string() : war.scenes.rbegin()->second;
    // The number is read from the second character on, past a one-letter prefix, and the old scene
    // number stays if the script does not load.
    if (!script.empty() && scripts.LoadSFileName(script.c_str())) history->sceneNumber = StringToInt(&script[1]);
    scripts.SetScriptList(ScriptHandler::kOpeningScene);

    history->storyMapId = currentMapNumber();
    // The map array is asked for with a number one lower than the image below: map 5 is array 4
    // but image 5.
    history->GenerateMapArray(history->storyMapId - 1);
    // The game state keeps the background beyond this controller, so the one left by an earlier
    // battle is freed here before the new one is stored.
    delete std::exchange(history->storyBackground, nullptr);
    history->storyBackground = CreateImage(("img/HM/" + std::to_string(history->storyMapId)).c_str(), 1);

    const bool namesPlace = history->battleType == kBossBattle || history->battleType == kLastChapterBattle;
    history->battleName = namesPlace ? war.name : war.war_name;
}

BattleControler* BattleControler::onInit() { return currentControler = this; }

void BattleControler::onDestroy() {
    // The move list is static and shared by all units, so a controller that is no longer current
    // must leave it alone. Letting the screen sleep again does not depend on that.
    if (currentControler == this) {
        currentControler = nullptr;
        BattleActor::clearMoveList();
    }
    keepScreenOn(false);
}

// Only tidies up and sets the state; leaving the screen is not done here, so callers should return
// afterwards instead of setting another state.
void BattleControler::abandon(const char* reason) {
    log("The battle of war %d is given up: %s", history->curWarId, reason);
    removeTitleBanner();
    history->setIsDailyAgain(0);
    history->setFailString(0);
    ChessStopMp3();
    state = kAbandoned;
}

// --- the current controller ----------------------------------------------------

BattleActor* BattleControler::getBattleActor(int actorId) {
    // The controller is tested in the loop condition, so without one the loop never starts and the
    // result is null, as it is for a general who has no unit.
    for (int i = 0; currentControler && i < currentControler->units.size(); ++i)
        if (BattleActor* unit = currentControler->units.elementAt(i); unit->actor->actorId == actorId) return unit;
    return nullptr;
}

void BattleControler::ClearGain() {
    for (int i = 0; currentControler && i < currentControler->units.size(); ++i)
        currentControler->units.elementAt(i)->clearPreview();
}

void BattleControler::ClearGain(std::map<int, int> heroIds) {
    // Only the keys matter. Hero 8 is looked up as actor 7, and heroes without a unit are passed
    // over.
    for (const auto& [heroId, value] : heroIds)
        if (BattleActor* unit = getBattleActor(heroId - 1)) unit->clearPreview();
}

bool BattleControler::joinsPincer(const HistoryActor* general) {
    // Two things can be missing, the controller and the map that its AI carries, hence the two
    // tests before the map is asked.
    const auto* pincer = currentControler ? &currentControler->ai.carriedAttackMap : nullptr;
    return pincer && *pincer && (*pincer)->isJoinedBy(general);
}

void BattleControler::Resetbust_style() {
    for (const auto& [actorId, general] : history->actorMap)
        if (general) general->actionPose = 0;
}

// --- the start -------------------------------------------------------------------

void BattleControler::GenerateActorList() {
    for (HistoryActor* general : allArmies()) history->FindNearestBlackPosInit(general, general->cellX, general->cellY);
    addMissingUnits();
}

// May be called again during a battle: generals who already have a unit are struck from the list
// first, so nobody gets a second one.
void BattleControler::addMissingUnits() {
    std::vector<HistoryActor*> missing = allArmies();
    for (int i = 0; i < units.size(); ++i) std::erase(missing, units.elementAt(i)->actor);
    for (HistoryActor* general : missing) {
        general->bossSkillsShown = 0;
        units.addElement(new BattleActor(general));
    }
}

void BattleControler::EnterBattle() {
    removeTitleBanner();
    history->storyMapId = currentMapNumber();
    history->battleEntered = 1;
    history->activeScreenId = kBattleScene;
    entered = true;
    ChessViewTool::getInstance()->setScreenFullSize();
    screen->initControl();
    state = kOpening;
    WinConditionTool::getInstance()->StartBattleSetCondition();
    showHud();
    screen->infoLayer->updataWinCon(false);
    screen->infoLayer->miniMapInit();
    keepScreenOn(true);
    for (HistoryActor* general : allArmies())
        if (isOnField(general)) general->addSeidXzdd();
    // carryOver caps at the maxima of this moment, so anything that changes a general's maximum at
    // the start has to come before this call.
    carryStrengthOver();
    calculateFogMap();
}

void BattleControler::battleInit(bool) {
    BattlefieldInfoLayer* hud = screen->infoLayer;
    hud->updataRoundShow();
    hud->setSettingIsVisible();
    hud->setAutoMenuEnable(true);
    hud->updateMiniMapVisible(history->settingFlags[kMiniMapSetting] ? BattlefieldInfoLayer::kShowMiniMap
                                                                     : BattlefieldInfoLayer::kHideMiniMap);
    screen->startTime();
    // This is the only place where the lots count; later rounds do not ask enemyOpens.
    openFirstRound(enemyOpens() ? kEnemyCamp : kOwnCamp);
}

// --- rounds ----------------------------------------------------------------------

void BattleControler::openFirstRound(int camp) {
    openRound(camp);
    const std::vector<HistoryActor*> army = armyOf(camp);
    // The army may begin with generals who are hidden or not placed, so the view goes to the first
    // one on the field, or stays where it is if there is none.
    const auto first = std::ranges::find_if(army, isOnField);
    if (first != army.end()) history->CenterActor(*first);
}

void BattleControler::openRound(int camp) {
    if (camp == kEnemyCamp)
        RoundStartEnemy();
    else
        RoundStartOwn();
    // With zero here countdownEnds is true at its first call, so the new state acts without a
    // pause.
    countdown = 0;
    state = camp == kEnemyCamp ? kEnemyRound : kOwnRound;
}

// A side is made ready for its next round when the other side's begins.
void BattleControler::RoundStartOwn() {
    showRoundBanner(screen, kOwnCamp);
    resetRoundState(kEnemyCamp);
    // Lets the end of the turn be offered once more in the round that begins.
    endTurnOffered = false;
}

void BattleControler::RoundStartEnemy() {
    showRoundBanner(screen, kEnemyCamp);
    // Own and allied generals are reset together, since both act before the enemy's next round.
    resetRoundState(kOwnCamp);
    resetRoundState(kFriendCamp);
}

// Every end of the own turn comes through here.
void BattleControler::RoundStartFriend() {
    history->turnSide = kFriendCamp;
    // No general may remain chosen when control goes back to the script, or later steps would
    // still act for him.
    history->curActor = nullptr;
    backToScript();
    WinConditionTool::getInstance()->BattleRoundEndSetCon();
    screen->infoLayer->updataWinCon(false);
}

void BattleControler::RoundStartFriendNew() {
    // The AI goes to the replay before RoundStartFriend drops the current general and returns to
    // the script.
    BattleReplay::getInstance()->saveOrDeleteAI(&ai);
    RoundStartFriend();
}

void BattleControler::startNextRound() {
    // Unlike openRound, which resets only the side that is not beginning, this readies all three
    // armies at once.
    for (const int camp : {kOwnCamp, kFriendCamp, kEnemyCamp}) resetRoundState(camp);
}
