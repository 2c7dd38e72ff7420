#pragma once

#include "core/YxLayer.h"
#include "screens/city_war/DefendRankTableView.h"

// Who holds most in the city war: players on one tab, guilds on the other, and the player's own
// place below each list.
class DefendRankBgLayer : public YxLayer {
public:
    // result: that of "getCityRank".
    static DefendRankBgLayer* create(Json::Value result) { return createRef<DefendRankBgLayer>(result); }
    const char* className() const override { return "DefendRankBgLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

private:
    enum Tab { kPlayers = 1, kGuilds };

    void initDataElem(const Json::Value& result);
    void initElemShow();
    void addTabs(Node* side);
    void addTitles(Node* strip);
    void choose(int tab);

    int curTab = 0;
    std::map<int, DefendRankTableView::Rows> rows; // by tab
    std::vector<Label*> titles;
    DefendRankLine* ownLine = nullptr;
    DefendRankTableView* table = nullptr;
};
