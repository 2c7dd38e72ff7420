#pragma once

#include "screens/roster/OpponentPanel.h"

class ActorListLayer;
class TabBar;

// The athletics arena's challenge: three line-ups of the player's against three of the
// opponent's, with a tab for each pair. The player's live in the AthleticsDataManager; the
// roster's team is the one whose tab is chosen.
class AttackPanel : public OpponentPanel {
public:
    // In the lower left corner of the roster's ground. info: of "getMyBloodInfo".
    static AttackPanel* addTo(Node* ground, ActorListLayer* roster, Json::Value info);
    using OpponentPanel::init;
    bool init(ActorListLayer* owner, Json::Value info);

    // Goes on to the next tab; from the last one on to the fight.
    void confirm();

private:
    void addTabs();
    void callbackClickDispatchFormation(int tab);
    void storeTab();
    void showOpponent();
    const Json::Value& opponent() const;
    void startFight();

    ActorListLayer* roster = nullptr;
    Json::Value record;
    TabBar* tabs = nullptr;
    int curTab = 0;                // from 1; none at first
    std::map<int, int> formations; // tab to formation
};
