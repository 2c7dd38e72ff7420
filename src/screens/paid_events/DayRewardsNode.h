#pragma once

#include "core/YxNode.h"
#include "model/ItemDataCount.h"
#include "screens/activity_hub/HubPanel.h"

// What the pages of the continuous top-up and of the funds share: tabs, and for the chosen one a row for each
// day, with its goods and a button that tells its state. The rows stand in the page's record, which each reply
// replaces.
class DayRewardsNode : public YxNode, public HubPanel {
public:
    // As the continuous top-up tells them; funds are never within reach.
    enum Status { kOutOfReach, kWithinReach, kClaimable, kClaimed };

    ~DayRewardsNode() override;
    using YxNode::init;
    void refresh(ActiveElemData&, const HubState&) override;

protected:
    // Null or empty where the record has none.
    struct Reward {
        std::string text;
        const std::map<int, ItemDataCount>* goods;
        int* status;
    };
    struct Names {
        const char *layout, *button, *caption; // the last two are a row's
        void (GetNetDateTool::*load)();        // the page's record
    };

    bool init(const Names& wanted);
    void placeLayout(Node*) override {} // at the lower left corner

    // A tab's titles and rows, and the number of the one that is shown.
    virtual std::vector<std::string> tabTitles() const = 0;
    virtual std::vector<Reward> rewardsOf(int tab) const = 0;
    virtual int* shownTab() const = 0; // null without a record
    // After the tab has changed, also when all is new.
    virtual void showTabInfo() {}
    virtual void topUp() {}
    virtual void claim(int row) = 0;
    void sendClaim(const char* function, const NetForm& form, int row);

    virtual void showRowText(Text* text, const std::string& content) const;

private:
    void loadTab(const std::vector<std::string>& titles);
    void switchTab(int tab);
    void updateTab();
    void updateGiftsList();
    void fillGoods(Node* cell, const std::map<int, ItemDataCount>& goods) const;
    void updateGift(int row);
    void onClickGiftBtn(int row);
    bool hasClaimable() const;

    Names names{};
    ListView *tabList = nullptr, *giftList = nullptr;
    Widget *giftCell = nullptr, *itemNode = nullptr, *tabButton = nullptr;
};
