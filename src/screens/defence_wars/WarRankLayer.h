#pragma once

#include "screens/rankings/RankBoard.h"
#include "ui/kit/ListLayer.h"

struct WarRankData {
    std::string name;
    std::string serverId;
    int rankId = 0;
    int level = 0;
    int num = 0; // stages won, or damage done
    int face = 1;
    int faceBg = 1;
};

// A ranking of the defence and boss wars: a tab for each city or boss at the left, the players' entries, and the
// player's own standing below them. A tab's list is asked for when it is first chosen. A tap on a face shows that
// player's card.
class WarRankLayer : public ListLayer {
public:
    // Null where there is none.
    const WarRankData* cellUpdateByIndex(int row) const;

    // What differs between the two.
    struct Look {
        RankColumns columns; // the fifth is the level
        const char *rankTitle, *numTitle;
        const char* tabPicture; // its chosen look has "_selected" in its name
        float tabSize, tabStep;
        bool hidesRankZero; // it stands for nobody, or for a player who is not ranked
        // The members of the reply.
        const char *entries, *ownNum, *num;
    };
    const Look& getLook() const { return look; }

protected:
    struct Tab {
        int id; // by which the server knows it
        std::string name;
    };

    explicit WarRankLayer(const Look& look) : look(look) {}
    // result: the reply about the chosen tab.
    bool init(const std::vector<Tab>& wanted, int chosen, const Json::Value& result);
    using ListLayer::init;
    void takeRanking(int tab, const Json::Value& result);
    void showTab(int tab);

    virtual void askFor(int tab, int id) = 0;
    // The list that it has is never shown again without asking.
    virtual bool isAlwaysAsked(int) const { return false; }

private:
    struct Ranking {
        std::vector<WarRankData> entries;
        int myRank = 0, myNum = 0;
    };

    int itemCount() const override { return static_cast<int>(ranking().entries.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;
    const Ranking& ranking() const { return rankings.at(shownTab); }

    void addTabs(Node* side);
    void addOwnRow(Node* strip);
    void choose(int tab);
    void showOwnRow();

    const Look look;
    std::vector<Tab> tabs;
    std::vector<Node*> chosenLooks; // by tab
    std::map<int, Ranking> rankings;
    int shownTab = 0;
    Label *myRankLabel = nullptr, *myNoRankLabel = nullptr, *myNumLabel = nullptr;
};
