#pragma once

#include "screens/pvp/WorldPvpClock.h"
#include "screens/pvp/WorldPvpTableView.h"

// The cross-server war for who takes part in it: the round's ranking, the opponents, his own figures and
// the way to his line-up. He may set that until the fights begin, and challenge from then on.
class WorldPvpMainLayer : public YxLayer {
public:
    static constexpr const char* kName = "WorldPvpMainLayer"; // by which it is found among the open screens
    // season: the result of "highGetInfo".
    static WorldPvpMainLayer* create(Json::Value season) { return createRef<WorldPvpMainLayer>(season); }
    const char* className() const override { return "WorldPvpMainLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& season);
    void onEnter() override;

    // Opens the line-up over it, before the help that a first visit brings.
    void setGoFormation();

    void updateRTDate(int position) override;              // an opponent is challenged
    void updateRTDate(std::map<int, int> levels) override; // a formation has risen
    void childCallBack(Json::Value news) override;         // the roster has saved a line-up, or left without one

private:
    enum Request { kLineUp, kRecords };

    void initData();
    void initBaseShow();
    void addRanking(Node* backdrop);
    void addOpponents(Node* backdrop);
    void addOwnFigures(Node* frame);
    void addFunctionButtons(Node* frame);
    const WorldPvpData* ownEntry() const; // null while he is not in the list
    void openHelpOnce();

    void sendRequest(Request kind);
    void editLineUp(const Json::Value& result);
    void openRoster(int mode, const Json::Value& own, int opponent);

    Json::Value season;
    std::vector<WorldPvpData> players; // as the reply lists them
    WorldPvpTableView::Rows opponents;
    WorldPvpRankTableView::Rows ranking;
    WorldPvpClock clock;
    std::map<int, int> formationLevels; // those that rose while this is open
    bool hasLineUp = false;
    bool helpComesLater = false;
};
