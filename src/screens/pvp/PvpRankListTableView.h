#pragma once

#include "ui/kit/ListLayer.h"

// A ranked player, or what a range of places is paid.
struct PvpRankListData {
    std::string nickName;
    int score = 0, winNum = 0, defeatNum = 0;
    std::string ladderRank; // the places, as the table words them
    GroupMap rankReward;
};

// The rows of a ranking: the players, whom it asks the server for, or the rewards.
class PvpRankListTableView : public ListLayer {
public:
    enum Tab { kRanking, kRewards };

    // The delegate hears the server's answer.
    static PvpRankListTableView* create(EventDelegate* delegate, int kind) {
        return createRef<PvpRankListTableView>(delegate, kind);
    }
    PvpRankListTableView() : ListLayer(false) {}
    const char* className() const override { return "PvpRankListTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* opener, int kind);

    void updateTbvShow(int tab);
    const PvpRankListData* getElemByIndex(int index) const;
    bool showsRewards() const { return shownTab == kRewards; }

private:
    int itemCount() const override { return static_cast<int>(rows[shownTab].size()); }
    ListCell* makeCell() override;

    void sendNetRequest(int kind);
    void loadPvpRandData(const Json::Value& list);
    void loadPvpRewardData(int kind);

    Weak<EventDelegate> delegate;
    std::vector<PvpRankListData> rows[2]; // by tab
    int shownTab = kRanking;
};
