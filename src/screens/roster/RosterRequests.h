#pragma once

#include "screens/roster/RosterMode.h"

class ActorListLayer;
class NetForm;

// What the roster asks of the server, and what follows from the answers: for most modes the
// battle. The roster owns it, and names the opponent before it asks.
class RosterRequests {
public:
    using Ids = std::map<int, int>;

    explicit RosterRequests(ActorListLayer& roster) : roster(roster) {}

    void send(RosterRequest request);
    // A card of the trial tower's pool for the general in focus.
    void sendCard(int slot, int card);

    // Whom the team is to fight, or which place it is to take; each mode has its own of these.
    struct Target {
        std::string id, name;
        int step = 0;
        int cityId = 0;
        int place = 0; // a strongpoint, or a slot of the player's card
    } target;
    Weak<Node> overlay; // the CityBattleResultLayer that waits for the reply
    bool hasRecruited = false;

private:
    using Reply = std::function<void(const Json::Value& result)>;
    void send(const char* function, const char* tag, const NetForm& form, Reply reply);
    // Sends, and has the member hear the result.
    void send(const char* function, const char* tag, const NetForm& form,
              void (RosterRequests::*reply)(const Json::Value&));

    // --- RosterRequests.cpp -----------------------------------------------
    void sendWarStart();
    void sendRecruit(int payment);
    void sendLineUp(const char* function, const char* tag);
    void sendChallenge(const char* function, const char* tag);
    void sendCityAttack();
    void sendTowerStart();
    void sendShowcase();

    // --- RosterReplies.cpp ------------------------------------------------
    void dispatchFunction();
    void onWarStarted(const Json::Value& result);
    void onGuildBossKnown(const Json::Value& result);
    void onChallengeStarted(const Json::Value& result);
    void onTowerStarted(const Json::Value& result);
    void onDefenceStarted(const Json::Value& result);
    void onTrialTowerStarted(const Json::Value& result);
    void onChapterBossStarted(const Json::Value& result);
    void onCityAttacked(const Json::Value& result);
    void onCityTeamSaved(const Json::Value& result);
    void onLineUpSaved(const Json::Value& result);
    void onRecruited(int heroId, const Json::Value& result);
    void onShowcaseSaved(int heroId, const Json::Value& result);
    void onCardChosen(int heroId, const Json::Value& result);

    ActorListLayer& roster;
};
