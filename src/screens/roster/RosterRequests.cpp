/*
 * Turns a chosen request into a call to the server and leads the answer to its handler. The public
 * send() picks a builder, which gathers the team, the formation, the opponent in target and the
 * war from the history into a form. The private send() makes the call, sorts out battle comments
 * and then runs the handler. The caller must therefore have filled target, and the history's war
 * and battle type, for the modes that read them. A failed call skips the handler and informs the
 * opener instead.
 */
#include "screens/roster/RosterRequests.h"

#include "data/GameIds.h"
#include "model/LimitedLoopDataModel.h"
#include "model/Loans.h"
#include "model/ServerRecords.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/BattleOpening.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/RosterTeam.h"

namespace {

// The server numbers the payments the other way round than the requests.
constexpr int kPaidInSilver = 1, kPaidInGold = 2;

// For a battle, or a place in one, that the server has yet to name.
NetForm freshBattleForm() {
    // This changes the history as soon as the form is made, so a request that then fails does not
    // bring the previous id back.
    history->setCurWarStringId("");
    return NetForm::ofPlayer();
}

} // namespace

// Every call to the server from this class ends up here, so what is common to all replies and
// failures belongs in these two lambdas.
void RosterRequests::send(const char* function, const char* tag, const NetForm& form, Reply reply) {
    const auto hear = [this, reply = std::move(reply)](const Json::Value& result) {
        // Held until the handler has returned. The roster owns this object, so releasing it
        // halfway through would also destroy the members that the handler is still using.
        const RefPtr<Node> alive(&roster); // most replies close it
        // Of the replies that begin a battle; the guild bosses' second one has none.
        if (!jsonMember(result, "id").isNull() || !jsonMember(result, "barrage").isNull()) {
            // The old comments go first. A reply with an id but no "barrage" thus still clears
            // those of the previous battle.
            forgetBattleComments();
            takeBattleComments(jsonMember(result, "barrage"));
        }
        reply(result);
    };
    const auto fail = [this] {
        // Called through a copy, so the function stays intact even if the opener replaces or
        // clears roster.onRefused during the call.
        if (const auto tellOpener = roster.onRefused) tellOpener();
        // The city war's overlay cannot end without a result. It closes the roster too.
        if (overlay.get())
            Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("CityBattleResultLayer_removeLayer");
    };
    ITools::getInstance()->call(function, form, &roster, hear, {.tag = tag, .onFailure = fail});
}

void RosterRequests::send(const char* function, const char* tag, const NetForm& form,
                          void (RosterRequests::*reply)(const Json::Value&)) {
    // The lambda converts to Reply but not to a member pointer, so this reaches the other overload
    // and does not call itself.
    send(function, tag, form, [this, reply](const Json::Value& result) { (this->*reply)(result); });
}

// Simple forms are built in place, the others in a method of their own. There is no default case,
// so a value outside the enum sends nothing.
void RosterRequests::send(RosterRequest request) {
    const Ids team = roster.getActorList();
    switch (request) {
    case kAsksNothing: return;
    case kStartWarRequest: return sendWarStart();
    case kRecruitForGoldRequest: return sendRecruit(kPaidInGold);
    case kRecruitForSilverRequest: return sendRecruit(kPaidInSilver);
    case kSaveArenaRequest: return sendLineUp("arenaSaveFormation", "Save_FormationData");
    case kSaveGloriousRequest: return sendLineUp("gloriousSaveFormation", "GloriousSaveFormation_Request");
    case kSaveCrossServerRequest: return sendLineUp("highSaveFormation", "HighSaveFormation_Request");
    // The formation page handles this one itself; no form is built here.
    case kRaiseFormationRequest: return roster.getFormationPage()->raise();
    case kStartArenaRequest: return sendChallenge("arenaVerificationWar", "GetBattleData_Request");
    case kStartGloriousRequest: return sendChallenge("gloriousEnterWar", "GloriousBattleData_request");
    case kStartCrossServerRequest: return sendChallenge("highEnterWar", "HighBattleData_request");
    case kAttackCityRequest: return sendCityAttack();
    case kStartTowerRequest: return sendTowerStart();
    case kSaveShowcaseRequest: return sendShowcase();
    // Besides being a request of its own, this is the second step of a guild boss battle, sent by
    // onWarStarted().
    case kGuildBossRequest:
        return send("getGuildBossInfo", "getGuildBossInfo", NetForm::ofPlayer(), &RosterRequests::onGuildBossKnown);
    case kSaveCityTeamRequest:
        return send("addPlayerCityNoun", "Request_addPlayerCityNoun",
                    freshBattleForm()
                        .add("heroArr", teamArray(team), kRawJson)
                        .add("formationId", roster.getFormationPage()->getFormation())
                        .add("pos", target.place),
                    &RosterRequests::onCityTeamSaved);
    // The map is numbered from 0 in the history and from 1 in the request, so guardMapId 0 is sent
    // as 1. onDefenceStarted() files its values under the number from 0.
    case kStartDefenceRequest:
        return send("enterGuardWar", "Request_DefensiveBattle",
                    freshBattleForm()
                        .add("id", history->guardMapId + 1)
                        .add("warID", history->curWarId)
                        .add("heros", positionObject(team), kRawJson),
                    &RosterRequests::onDefenceStarted);
    // Sends the heroes for whom the lent generals stand. Generals without an original drop out, so
    // the array can be shorter than the team.
    case kStartTrialTowerRequest:
        return send(
            "enteryGauntletWars", "Request_GauntletHeroBattle",
            NetForm::ofPlayer().add("warID", history->curWarId).add("heroes", teamArray(originalsOf(team)), kRawJson),
            &RosterRequests::onTrialTowerStarted);
    // The form names only the war. The team is not sent; it comes into play when the reply
    // dispatches it.
    case kStartChapterBossRequest:
        return send("playerBossWarVerification", "Request_playerBossWarVerification",
                    NetForm::ofPlayer().add("warID", history->curWarId), &RosterRequests::onChapterBossStarted);
    }
}

void RosterRequests::sendWarStart() {
    const Ids team = roster.getActorList();
    const char* function = "VerificationWar";
    NetForm form = freshBattleForm();
    // The mode is tested before the battle type, so an event roster sends its team and gear
    // whatever the type is.
    if (roster.getMode() == kEventBattleRoster) {
        form.add("warID", history->curWarId).add("heroes", teamArray(originalsOf(team)), kRawJson);
        // Gets the lent team and not its originals: wornGoodsObject() needs the lent ids to find
        // the gear, and looks up the originals itself.
        form.add("goods", wornGoodsObject(team), kRawJson | kBodyOnly);
    } else if (history->battleType == kBoxBattle || history->battleType == kEventPvpBattle) {
        // These two battle types have functions of their own and send the activity and the war,
        // but no team.
        function = history->battleType == kBoxBattle ? "activityVerificationWar" : "breakVerificationWar";
        form.add("aid", LimitedLoopDataModel::getInstance()->getAcId()).add("warID", history->curWarId);
    } else {
        form.add("warID", history->curWarId).add("heroes", teamArray(team), kRawJson);
        // An activity id of 0 or less means that the war belongs to no activity, and the field is
        // left out.
        if (history->getActivityWarId() > 0) form.add("aid", history->getActivityWarId(), kBodyOnly);
    }
    send(function, "Dispatch_Request", form, &RosterRequests::onWarStarted);
}

void RosterRequests::sendRecruit(int payment) {
    // The hero's id is captured when the request goes out. Reading the focus in the reply could
    // credit another general if the player has moved on meanwhile.
    send("recruit", "Recruit_Request", NetForm::ofPlayer().add("type", payment).add("heroID", roster.getCurActorId()),
         [this, heroId = roster.getCurActorId()](const Json::Value& result) { onRecruited(heroId, result); });
}

void RosterRequests::sendLineUp(const char* function, const char* tag) {
    send(function, tag,
         NetForm::ofPlayer()
             .add("type", roster.getFormationPage()->getFormation())
             .add("posObj", positionObject(roster.getActorList()), kRawJson),
         &RosterRequests::onLineUpSaved);
}

void RosterRequests::sendChallenge(const char* function, const char* tag) {
    NetForm form = NetForm::ofPlayer().add("id", target.id);
    // One of the two fields tells the server which opponent is meant: the nickname across servers,
    // the step elsewhere. onChallengeStarted() makes the same distinction when it stores the
    // index.
    if (roster.rules().isCrossServer())
        form.add("nickname", target.name);
    else
        form.add("step", target.step);
    form.add("fightHeroes", positionObject(roster.getActorList()), kRawJson)
        .add("fightUseType", roster.getFormationPage()->getFormation());
    send(function, tag, form, &RosterRequests::onChallengeStarted);
}

void RosterRequests::sendCityAttack() {
    // If the call fails, the private send() also ends the overlay that waits for this result.
    send("startCityWar", "START_CITY_WAR",
         freshBattleForm()
             .add("cityID", target.cityId)
             .add("strongpoint", target.place)
             .add("heroArr", teamArray(roster.getActorList()), kRawJson)
             .add("fightFormation", roster.getFormationPage()->getFormation())
             .add("name", target.name),
         &RosterRequests::onCityAttacked);
}

void RosterRequests::sendTowerStart() {
    const Ids team = roster.getActorList();
    // Formations count from 1 and this map from 0, so formation 3 is kept under 2. The whole map
    // is replaced before the call, so a refusal does not restore the earlier team.
    history->towerTeamMap = {{roster.getFormationPage()->getFormation() - 1, team}};
    send("nounBattleEnter", "Request_BattleTower",
         freshBattleForm()
             .add("id", target.id)
             .add("warID", history->curWarId)
             .add("heros", positionObject(team), kRawJson)
             .add("formationId", roster.getFormationPage()->getFormation()),
         &RosterRequests::onTowerStarted);
}

void RosterRequests::sendShowcase() {
    send("changeFiveHero", "Request_TeamListSaveData",
         NetForm::ofPlayer().add("pos", target.place).add("heroID", roster.getCurActorId()),
         [this, heroId = roster.getCurActorId()](const Json::Value& result) { onShowcaseSaved(heroId, result); });
}

void RosterRequests::sendCard(int slot, int card) {
    const int heroId = roster.getCurActorId();
    // The form carries the server's id, but the lambda keeps the roster's id, because
    // onCardChosen() needs that one to find the general and converts it again for the cards.
    send("addGauntletHeroSeid", "Request_addGauntletHeroSeid",
         NetForm::ofPlayer().add("pos", slot).add("seid", card).add("heroID", serverHeroId(heroId)),
         [this, heroId](const Json::Value& result) { onCardChosen(heroId, result); });
}
