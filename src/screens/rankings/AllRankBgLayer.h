#pragma once

#include "core/YxLayer.h"
#include "screens/rankings/RankBoard.h"
#include "screens/rankings/RankDataElem.h"

class AllRankMenuLayer;
class AllRankTableView;
class RankLine;
class WorldPvpRankLayer;

// The rankings: a menu at the left, and at the right the chosen list above the player's own
// line, or the page of the cross-server war's best. The reply to "getAllRankingList" opens
// it and brings all lists; the rounds of the cross-server war are fetched when first wanted.
class AllRankBgLayer : public YxLayer {
public:
    static AllRankBgLayer* create(Json::Value result) { return createRef<AllRankBgLayer>(result); }
    const char* className() const override { return "AllRankBgLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

    // Also for a kind that the menu does not offer.
    void showRanking(int kind);
    AllRankMenuLayer* getMenu() const { return menu; }

    // The menu has become so high; its upper rows stay where they are.
    void setContentOffset(int height, int delta);
    // The menu's choice: a group in "select", its entry in "index".
    void childCallBack(Json::Value message) override;
    // An arrow of the cross-server page.
    void updateShow(int direction) override;
    // Opens the card of the player with that nickname (0) and server (1).
    void updateRTDate(std::map<int, std::string> player) override;
    using YxLayer::childCallBack;
    using YxLayer::updateRTDate;
    using YxLayer::updateShow;

private:
    void initDataElem(const Json::Value& result);
    void initElemShow();
    void addMenu();
    void addTitlesAndOwnLine();
    void updateTitleShow(int kind);

    void requestRounds();
    void requestRound(int round);
    void takeRounds(const Json::Value& info);
    bool showKnownRound(bool praiseOpen);
    bool isLatestShown() const { return showRound == curRound - 1; }

    int curType = kSevenStarRanking;
    std::map<int, RankList> rankLists;                  // by kind
    std::map<int, std::vector<std::string>> titleTexts; // by kind, the columns'
    std::map<int, float> listOffsets;                   // by kind, where its list was left

    std::map<int, RankList> highRankRounds; // by round, as far as they were fetched
    int curRound = 0;                       // is being fought; those before it can be shown
    int showRound = 0;
    bool highRequested = false;

    RankBoard board{};
    ScrollView* scrollView = nullptr;
    AllRankMenuLayer* menu = nullptr;
    std::vector<Label*> titles;
    RankLine* ownLine = nullptr;
    AllRankTableView* rankTable = nullptr;
    WorldPvpRankLayer* highPage = nullptr; // null while the cross-server war is closed
};
