#pragma once

#include "screens/achievements/AchievementLists.h"
#include "ui/kit/ListLayer.h"

class TabBar;

// The player's achievements by their tabs, a row for each, with the button that claims its
// reward. It shows the progress at the time of its opening.
class AchievementTableView : public ListLayer {
public:
    static AchievementTableView* create() { return createRef<AchievementTableView>(); }
    const char* className() const override { return "AchievementTableView"; }
    bool init() override;

    const AchievementElemData& getElemData(int row) const { return lists.rowOf(curList.at(row)); }
    void clickReceiveCallBack(int row);
    // Between all rows of a tab and its unfinished ones; no button of this layout does so.
    void clickSwitchMenu(MenuItem* sender);

    using ListLayer::updateRTDate;
    // That step is claimed.
    void updateRTDate(int type, int claimedId) override;

private:
    void initShowElem();
    void addTitle(Node* panel);
    void addTabs(Node* panel);
    void showProgress();
    void switchTbvShow(bool unfinished);
    int itemCount() const override { return static_cast<int>(curList.size()); }
    ListCell* makeCell() override;

    AchievementLists lists;
    std::vector<int> curList; // types
    TabBar* tabs = nullptr;
    int curTab = 0;
    bool hasChosenTab = false; // the player himself
    bool unfinishedOnly = false;
};
