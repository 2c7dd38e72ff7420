#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

// The panel of a ranking by what the players have spent of a currency, with the rewards of the
// ranks. They can be taken in the two days after its end.
class OperateConsumptionRankingLayer : public ListLayer, public HubPanel {
public:
    struct Player {
        int rank = 0;
        std::string name, guild;
        int spent = 0;
    };

    OperateConsumptionRankingLayer() : ListLayer(false) {}
    const char* className() const override { return "OperateConsumptionRankingLayer"; }
    using ListLayer::init;
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int, const Json::Value&) override { updateReceiveState(); }

    // --- for its rows -------------------------------------------------------
    const Player& getRankPlayerByIdx(int index) const { return rankPlayers.at(index); }
    int getOwnRank() const { return ownRank; }
    // What that rank gets; empty when nothing.
    std::vector<ActiveGoods> getGoodsList(int rank) const;

private:
    int itemCount() const override { return static_cast<int>(rankPlayers.size()); }
    ListCell* makeCell() override;

    void addPodium();
    void addRanking();
    void addFoot(Node* frame);
    void readRanking(const Json::Value& result);
    void showPodium();
    void showClosed();
    void updateReceiveState();

    const ActiveElemData* entry = nullptr; // the hub's
    std::vector<Player> rankPlayers;       // from the first rank on
    int ownRank = 0;                       // 0: not in the list

    Label* titleText = nullptr;
    Label* endTimeLab = nullptr;
    struct Place {
        Label *name = nullptr, *guild = nullptr;
    };
    std::map<int, Place> podium; // by rank
    Label* amountTitle = nullptr;
    Label* rankLab = nullptr;
    Label* spendNumLab = nullptr;
    PictureButton* claimButton = nullptr;
    Sprite* receivedMark = nullptr;
    Label* claimHint = nullptr;
};
