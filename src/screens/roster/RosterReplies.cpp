// What the roster makes of the server's answers. For most of them, this is where the battle begins.
#include "screens/roster/RosterRequests.h"

#include "battle/flow/WarStart.h"
#include "model/CityHoldings.h"
#include "model/Loans.h"
#include "model/ServerRecords.h"
#include "screens/city_war/CityBattleResultLayer.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/BattleOpening.h"
#include "screens/roster/RosterTeam.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kJourneyWar = 6;
constexpr int kRecruitLevel = 3;
constexpr int kAllThreeGearSlots = 7;
constexpr int kCityTaken = 1;

// A member that is present but null counts as missing, whereas a zero counts as given. So a
// balance of 0 in a reply is taken over, and only an absent or null one is skipped.
bool has(const Json::Value& result, const char* member) { return !jsonMember(result, member).isNull(); }

// A balance that the reply does not name stays as it is.
void takeBalances(const Json::Value& result) {
    if (has(result, "silver")) history->setMoney(jsonCount(result, "silver"));
    if (has(result, "gold")) history->setGold(jsonCount(result, "gold"));
    if (has(result, "jadeSeal")) history->setJadeSeal(jsonCount(result, "jadeSeal"));
}

} // namespace

// --- battles --------------------------------------------------------------

void RosterRequests::dispatchFunction() {
    // Both calls take the roster's own team. The handlers that pass an empty team to
    // history->dispatchFunction() themselves go round this method, so they leave the last team
    // unwritten.
    if (roster.rules().has(kKeepsTeam)) writeLastTeam(roster.getActorList());
    history->dispatchFunction(roster.getActorList());
}

// Prepares what the kind of battle needs and ends in dispatchFunction(). If takeBattleId() fails,
// nothing is changed here and no battle is dispatched.
void RosterRequests::onWarStarted(const Json::Value& result) {
    if (!takeBattleId(result)) return;
    const Json::Value& journey = jsonMember(result, "expendition");
    const NetWarInfo* war = currentWar();
    // The journey's map is replaced only when the current war is of that type and the reply
    // carries an object. Otherwise the map in the history stays as it is.
    if (war && war->battleType == kJourneyWar && journey.isObject()) history->setQianLiMap(journey);

    const int battle = history->battleType;
    // This battle needs a second answer first. Returning here leaves the dispatch to
    // onGuildBossKnown(); going on would dispatch once now and again when that answer comes.
    if (battle == kGuildBossBattle) return send(kGuildBossRequest);
    if (battle == kBoxBattle && result.isMember("box")) dealRewardBoxes(result["box"]);
    if (battle == kEventPvpBattle || battle == kRankBattle) {
        // Set before the next line, which builds the data of both sides from it. The enemy's team
        // must already be in the history, since this reply is not asked for it.
        history->pvpOwnTeam = bothLineUps(roster.getActorList(), {});
        vxData->initPvpActorDicData(bothLineUps(history->pvpOwnTeam, history->pvpEnemyTeam));
    }
    dispatchFunction();
}

void RosterRequests::onGuildBossKnown(const Json::Value& result) {
    takeGuildBosses(result);
    dispatchFunction();
}

// The battle is built from the line-ups in the reply, "fighterF" and "stepF", and not from the
// roster's team. That is why the dispatch at the end gets an empty team.
void RosterRequests::onChallengeStarted(const Json::Value& result) {
    if (!takeBattleId(result)) return;
    history->netBattleData = result;
    // Added to the stored copy after the assignment, which would otherwise overwrite it. A
    // cross-server challenge names its opponent by nickname instead of by step, so it gets no
    // index.
    if (!roster.rules().isCrossServer()) history->netBattleData["enemyIndex"] = target.step;
    const auto lineUp = [&result](const char* side) { return jsonIds(jsonMember(jsonMember(result, side), "pos")); };
    vxData->initPvpActorDicData(bothLineUps(lineUp("fighterF"), lineUp("stepF")));
    history->dispatchFunction({});
}

void RosterRequests::onTowerStarted(const Json::Value& result) {
    if (!takeBattleId(result)) return;
    // The present id is handed in as the fallback, so a reply without "warID" leaves it unchanged.
    history->towerWarId = jsonInt(result, "warID", history->towerWarId);
    history->carriedHeroHp = jsonIds(jsonMember(result, "heroHpArr"));
    history->carriedHeroMp = jsonIds(jsonMember(result, "heroMpArr"));
    history->netBattleData = result;
    vxData->initPvpActorDicData(
        bothLineUps(listedHeroes(result["fighterHeroArr"]), listedHeroes(result["defHeroArr"])));
    history->dispatchFunction({});
}

// Unlike most of the battle replies, this one goes on without calling takeBattleId(). Each
// assignment replaces the whole map by a single entry under the current guardMapId, so values of
// other maps are dropped.
void RosterRequests::onDefenceStarted(const Json::Value& result) {
    history->guardHeroHp = {{history->guardMapId, jsonIds(jsonMember(result, "heroHpArr"))}};
    history->guardHeroMp = {{history->guardMapId, jsonIds(jsonMember(result, "heroMpArr"))}};
    dispatchFunction();
}

// The fighters on both sides come from the reply, but the dispatch still takes the roster's team,
// so a mode with kKeepsTeam also saves it.
void RosterRequests::onTrialTowerStarted(const Json::Value& result) {
    if (!takeBattleId(result)) return;
    history->netBattleData = result;
    vxData->initPvpActorDicData(
        bothLineUps(listedHeroes(result["fighterHeroArr"]), listedHeroes(result["defenderHeroArr"])));
    dispatchFunction();
}

void RosterRequests::onChapterBossStarted(const Json::Value& result) {
    if (takeBattleId(result)) dispatchFunction();
}

// --- the city war ---------------------------------------------------------

void RosterRequests::onCityAttacked(const Json::Value& result) {
    const int status = jsonInt(result, "status");
    history->fightTime = jsonInt(result, "fightTime", history->fightTime);
    // Only a status of 1 stations the team and books the holdings. With another status the overlay
    // still plays the result and the roster still closes.
    if (status == kCityTaken) {
        stationTeam(roster.getActorList());
        bookCityHoldings(result, roster.getOpener());
    }
    // The overlay is held weakly, so it may be gone by the time the reply comes; the result is
    // then booked without being played.
    if (Node* waiting = overlay.get()) static_cast<CityBattleResultLayer*>(waiting)->playResult(status);
    roster.removeFromParent();
}

void RosterRequests::onCityTeamSaved(const Json::Value& result) {
    // With the city's layer open the opener only refreshes itself; otherwise it is given the reply
    // to work with. The roster closes in both cases, even without an opener.
    if (EventDelegate* opener = roster.getOpener()) {
        if (ChessApplication::getInstance()->getFounctionLayerByName("CityInfoLayer"))
            opener->updateParentShow();
        else
            opener->childCallBack(result);
    }
    roster.removeFromParent();
}

// --- what leaves the roster open ------------------------------------------

void RosterRequests::onRecruited(int heroId, const Json::Value& result) {
    takeBalances(result);
    ActorJoinOwnDate record;
    record.setActorId(heroId);
    record.setLv(kRecruitLevel);
    if (has(result, "CE")) {
        record.setHeroCE(jsonCount(result, "CE"));
        // Adds to what the map holds for this hero instead of replacing it. A hero without an
        // entry starts from 0, so a first value of 500 gives 500.
        history->heroCEMap[heroId] += record.heroCE;
    }
    history->NewActorJoinOwn(&record, true, -1, nullptr, true);
    // Looked up only after the record has joined the history, because before that the player does
    // not have this general yet.
    if (HistoryActor* general = rosterGeneral(heroId)) general->SetDefaultGood(kAllThreeGearSlots, false);
    openScreen(ActorRecruitOrJobUpLayer::create(heroId));
    roster.getTable()->recruitActor(heroId);
    hasRecruited = true;
}

void RosterRequests::onLineUpSaved(const Json::Value& result) {
    roster.m_bHasDefence = true;
    toast(LL("baocunwanbi"), News::good);
    if (roster.onLineUpSaved) roster.onLineUpSaved(result);
    EventDelegate* opener = roster.getFormationOpener();
    // The saved flag, the toast and the callback apply to every line-up. Only the opener of a
    // cross-server formation is told the team as well.
    if (!opener || !roster.rules().isCrossServer()) return;
    Json::Value news;
    news["type"] = "saveFormation";
    // The place becomes the array index, so a gap in the places is left as a null element. With an
    // empty team "hero" is not created.
    for (const auto& [index, heroId] : roster.getActorList()) news["hero"][index] = heroId;
    opener->childCallBack(news);
}

void RosterRequests::onShowcaseSaved(int heroId, const Json::Value& result) {
    const Json::Value& heroes = jsonMember(result, "fiveHeroes");
    // Without the array nothing is changed and no success is shown.
    if (!heroes.isArray()) return;
    PlayerInfo* player = history->playerInfo;
    player->fiveHeroesMap = jsonIds(heroes);
    player->fiveHeroesSet.clear();
    Ids filled;
    for (const auto& [slot, shown] : player->fiveHeroesMap) {
        // The map keeps the empty slots, while the set and the list for the opener leave them out.
        // Of the heroes 12, 0, 7 both get only 12 and 7, and 7 keeps its own slot instead of
        // moving up.
        if (shown <= 0) continue;
        player->fiveHeroesSet[shown] = 1;
        filled[slot] = shown;
    }
    if (EventDelegate* opener = roster.getOpener()) opener->connectingCallBack(filled);
    roster.getTable()->recruitActor(heroId);
    toast(LL("baocunwanbi"), News::good);
}

void RosterRequests::onCardChosen(int heroId, const Json::Value& result) {
    // A reply without the pool leaves the known one in place; one with it replaces the pool
    // completely.
    if (const Json::Value& pool = jsonMember(result, "poolSeids"); pool.isArray()) {
        history->poolSeidMap.clear();
        for (const auto& [index, card] : jsonIds(pool))
            if (card > 0 && vxData->m_mSeid[card]) history->poolSeidMap[index + 1] = card;
    }
    // The reply files the cards under the server's id for the hero, the same conversion that
    // sendCard() used for the request. The general itself is found by the roster's id.
    const int holder = serverHeroId(heroId);
    const Json::Value& cards = jsonMember(jsonMember(result, "heroSeids"), std::to_string(holder).c_str());
    if (HistoryActor* general = rosterGeneral(heroId); general && cards.isObject()) {
        // The general and the history get the same cards, and both are set before the effects are
        // updated.
        history->heroSeidMap[holder] = general->towerSeids = jsonIds(cards);
        general->UpdataGoodEffect(1);
    }
    if (EventDelegate* opener = roster.getOpener()) opener->updateParentShow();
    roster.updateRightShow();
}
