// What the roster asks of the server.
#include "screens/roster/ActorListLayer.h"

#include "data/GameIds.h"
#include "data/TowerCards.h"
#include "model/LimitedLoopDataModel.h"
#include "model/Loans.h"
#include "model/ServerRecords.h"
#include "screens/roster/BattleOpening.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/RosterTeam.h"

namespace {

// The server numbers the payments the other way round than the requests.
constexpr int kPaidInSilver = 1, kPaidInGold = 2;

// The keys under which connectingCallBack finds its answer: what was chosen, for which slot, and
// which card.
enum CardChoice { kChoiceKind, kChoiceSlot, kChoiceCard };

// For a battle, or a place in one, that the server has yet to name.
NetForm freshBattleForm() {
    // Making the form changes history, so make one only for a request that is about to go out.
    // Whoever needs the former id must copy it first, as addExpeditionDispatchData does into
    // target.id.
    history->setCurWarStringId("");
    return NetForm::ofPlayer();
}

} // namespace

// The requests sent from here all pass through this overload. A good result goes to hear, which
// settles the battle comments and then calls reply; a failure goes to fail, and reply is not
// called.
void ActorListLayer::send(const char* function, const char* tag, const NetForm& form, Reply reply) {
    const auto hear = [this, reply = std::move(reply)](const Json::Value& result) {
        // Closing the roster can drop the last reference to it while reply is still running. This
        // one holds the layer until hear has returned, so members can be used to the end.
        const RefPtr<Node> alive(this); // most replies close the roster
        // Of the replies that begin a battle; the guild bosses' second one has none.
        if (!jsonMember(result, "id").isNull() || !jsonMember(result, "barrage").isNull()) {
            // The old comments go first and the new ones come in before reply runs, so a battle
            // that reply opens finds its own. A result with an id but no barrage still clears
            // those of the battle before.
            forgetBattleComments();
            takeBattleComments(jsonMember(result, "barrage"));
        }
        reply(result);
    };
    // The city war's overlay cannot end without a result. It closes the roster too.
    const auto fail = [this] {
        // Without a child layer there is no overlay to end, and the failure passes without an
        // event.
        if (m_pChildLayer.get())
            Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("CityBattleResultLayer_removeLayer");
    };
    ITools::getInstance()->call(function, form, this, hear, {.tag = tag, .onFailure = fail});
}

// Lets a request name a method of the layer as its reply. It wraps the method in a lambda and
// hands it to the overload above, which does the rest.
void ActorListLayer::send(const char* function, const char* tag, const NetForm& form,
                          void (ActorListLayer::*reply)(const Json::Value&)) {
    send(function, tag, form, [this, reply](const Json::Value& result) { (this->*reply)(result); });
}

// Turns a request number into one call to the server. Short forms are built here and longer ones
// in the send methods below; a type without a case does nothing.
void ActorListLayer::onHttpRequest(int type) {
    // Read once for the cases that build their form here. The methods called from the other cases
    // read the team for themselves.
    const Ids team = getActorList();
    switch (type) {
    case kStartWarRequest: return sendWarStart();
    case kRecruitForGoldRequest: return sendRecruit(kPaidInGold);
    case kRecruitForSilverRequest: return sendRecruit(kPaidInSilver);
    case kSaveArenaRequest: return sendLineUp("arenaSaveFormation", "Save_FormationData");
    case kSaveGloriousRequest: return sendLineUp("gloriousSaveFormation", "GloriousSaveFormation_Request");
    case kSaveCrossServerRequest: return sendLineUp("highSaveFormation", "HighSaveFormation_Request");
    case kRaiseFormationRequest: return formationPage->raise();
    case kStartArenaRequest: return sendChallenge("arenaVerificationWar", "GetBattleData_Request");
    case kStartGloriousRequest: return sendChallenge("gloriousEnterWar", "GloriousBattleData_request");
    case kStartCrossServerRequest: return sendChallenge("highEnterWar", "HighBattleData_request");
    case kAttackCityRequest: return sendCityAttack();
    case kStartTowerRequest: return sendTowerStart();
    case kSaveShowcaseRequest: return sendShowcase();
    case kGuildBossRequest:
        return send("getGuildBossInfo", "getGuildBossInfo", NetForm::ofPlayer(), &ActorListLayer::onGuildBossKnown);
    case kSaveCityTeamRequest:
        return send("addPlayerCityNoun", "Request_addPlayerCityNoun",
                    freshBattleForm()
                        .add("heroArr", teamArray(team), kRawJson)
                        .add("formationId", formationPage->getFormation())
                        .add("pos", target.place),
                    &ActorListLayer::onCityTeamSaved);
    case kStartDefenceRequest:
        return send("enterGuardWar", "Request_DefensiveBattle",
                    freshBattleForm()
                        .add("id", history->guardMapId + 1)
                        .add("warID", history->curWarId)
                        .add("heros", positionObject(team), kRawJson),
                    &ActorListLayer::onDefenceStarted);
    case kStartTrialTowerRequest:
        return send(
            "enteryGauntletWars", "Request_GauntletHeroBattle",
            NetForm::ofPlayer().add("warID", history->curWarId).add("heroes", teamArray(originalsOf(team)), kRawJson),
            &ActorListLayer::onTrialTowerStarted);
    case kStartChapterBossRequest:
        return send("playerBossWarVerification", "Request_playerBossWarVerification",
                    NetForm::ofPlayer().add("warID", history->curWarId), &ActorListLayer::onChapterBossStarted);
    }
}

// The mode is tested before the battle type, so an event battle keeps its own form whatever
// battleType says. Box and event PvP battles change the function called and send no team, only aid
// and warID.
void ActorListLayer::sendWarStart() {
    const Ids team = getActorList();
    const char* function = "VerificationWar";
    NetForm form = freshBattleForm();
    if (m_iMode == kEventBattleRoster) {
        form.add("warID", history->curWarId).add("heroes", teamArray(originalsOf(team)), kRawJson);
        // The heroes above go through originalsOf, but the goods are gathered from the team as it
        // was picked.
        form.add("goods", wornGoodsObject(team), kRawJson | kBodyOnly);
    } else if (history->battleType == kBoxBattle || history->battleType == kEventPvpBattle) {
        function = history->battleType == kBoxBattle ? "activityVerificationWar" : "breakVerificationWar";
        form.add("aid", LimitedLoopDataModel::getInstance()->getAcId()).add("warID", history->curWarId);
    } else {
        form.add("warID", history->curWarId).add("heroes", teamArray(team), kRawJson);
        // An activity id of 0 or less means that no activity is named, and the field is left out
        // altogether.
        if (history->getActivityWarId() > 0) form.add("aid", history->getActivityWarId(), kBodyOnly);
    }
    send(function, "Dispatch_Request", form, &ActorListLayer::onWarStarted);
}

void ActorListLayer::sendRecruit(int payment) {
    // The general's id is copied into the reply, because the focus may have moved to another one
    // by the time the server answers.
    send("recruit", "Recruit_Request", NetForm::ofPlayer().add("type", payment).add("heroID", m_iCurActorId),
         [this, heroId = m_iCurActorId](const Json::Value& result) { onRecruited(heroId, result); });
}

// The three ladders differ in function and tag alone. A field added here is sent to all of them,
// and all their answers end in onLineUpSaved.
void ActorListLayer::sendLineUp(const char* function, const char* tag) {
    send(function, tag,
         NetForm::ofPlayer()
             .add("type", formationPage->getFormation())
             .add("posObj", positionObject(getActorList()), kRawJson),
         &ActorListLayer::onLineUpSaved);
}

// Needs the target that childCallBack or worldPvpCallBack has filled in. Across servers the
// opponent is told by his nickname, on the other ladders by his step.
void ActorListLayer::sendChallenge(const char* function, const char* tag) {
    NetForm form = NetForm::ofPlayer().add("id", target.id);
    if (rules().isCrossServer())
        form.add("nickname", target.name);
    else
        form.add("step", target.step);
    form.add("fightHeroes", positionObject(getActorList()), kRawJson)
        .add("fightUseType", formationPage->getFormation());
    send(function, tag, form, &ActorListLayer::onChallengeStarted);
}

// City, place and name come from addCityBattleDispatchData, which must have run before.
void ActorListLayer::sendCityAttack() {
    send("startCityWar", "START_CITY_WAR",
         freshBattleForm()
             .add("cityID", target.cityId)
             .add("strongpoint", target.place)
             .add("heroArr", teamArray(getActorList()), kRawJson)
             .add("fightFormation", formationPage->getFormation())
             .add("name", target.name),
         &ActorListLayer::onCityAttacked);
}

void ActorListLayer::sendTowerStart() {
    const Ids team = getActorList();
    // The map is keyed by the formation less one, and addExpeditionDispatchData adds the one back:
    // formation 3 is kept under 2 and chosen again as 3. The whole map is replaced before the
    // request goes out, so the team is remembered even if the request fails.
    history->towerTeamMap = {{formationPage->getFormation() - 1, team}};
    send("nounBattleEnter", "Request_BattleTower",
         freshBattleForm()
             .add("id", target.id)
             .add("warID", history->curWarId)
             .add("heros", positionObject(team), kRawJson)
             .add("formationId", formationPage->getFormation()),
         &ActorListLayer::onTowerStarted);
}

void ActorListLayer::sendShowcase() {
    send("changeFiveHero", "Request_TeamListSaveData",
         NetForm::ofPlayer().add("pos", m_iTeamListPos).add("heroID", m_iCurActorId),
         [this, heroId = m_iCurActorId](const Json::Value& result) { onShowcaseSaved(heroId, result); });
}

void ActorListLayer::connectingCallBack(Ids choice) {
    // Answers of another kind are none of this method's business and are dropped before anything
    // is sent.
    if (choice[kChoiceKind] != kGiveCardToSlot) return;
    // The server is given serverHeroId of the general, while the reply keeps the roster's own id,
    // fixed at the time of asking.
    send("addGauntletHeroSeid", "Request_addGauntletHeroSeid",
         NetForm::ofPlayer()
             .add("pos", choice[kChoiceSlot])
             .add("seid", choice[kChoiceCard])
             .add("heroID", serverHeroId(m_iCurActorId)),
         [this, heroId = m_iCurActorId](const Json::Value& result) { onCardChosen(heroId, result); });
}
