#pragma once

#include "screens/treasure_strengthening/TreasurePickRules.h"
#include "ui/kit/ListLayer.h"

class TabBar;

// The dialog in which the player picks treasures for the workshop, a tab for each star. A tap
// opens the item's dialog, whose button picks it. Confirming tells the opener and closes:
//     drawings, a composing's main treasure, strengthening    updateRTDate(group, picks)
//     a composing's materials                                 updateRTDate(picks)
//     all others                                              updateRTDate(group to picks)
// For a composing's materials the opener's GetElem(kMainTreasure) names the main treasure.
class TreasureSelectGoodsTableView : public ListLayer {
public:
    static constexpr int kMainTreasure = 0;

    // goodsId: the ticket; in the old strengthening the only goods that fits, or 0.
    static TreasureSelectGoodsTableView* create(TreasureGroups groups, EventDelegate* delegate, int functionId,
                                                int group, int pickLimit, TreasurePicks picked, int goodsId);
    // For a slot of a drawing: its code, and the indexes that others use. For one of power
    // making: its number, and the item types that others use.
    static TreasureSelectGoodsTableView* create(TreasureGroups groups, EventDelegate* delegate, int functionId,
                                                int group, TreasurePicks picked, std::map<int, int> used, int slot);
    // With picks in several groups.
    static TreasureSelectGoodsTableView* create(TreasureGroups groups, EventDelegate* delegate, int functionId,
                                                int pickLimit, TreasurePickGroups picked);
    const char* className() const override { return "TreasureSelectGoodsTableView"; }

    struct Opening {
        TreasureGroups groups;
        EventDelegate* delegate;
        TreasurePickRules rules;
        int pickLimit;
        TreasurePickGroups picks;
        bool alwaysNeedsPick = false;
    };
    using ListLayer::init;
    bool init(Opening opening);

    // The item's dialog answers here.
    void RunFunction(int answer) override;

    // Of the group that is shown; null beyond its end.
    const TreasureTransformData* getElemDataByIndex(int position) const;
    bool getChildIsSelect(int position) const;
    const TreasurePickRules& getRules() const { return rules; }

private:
    int itemCount() const override { return static_cast<int>(candidates.size()); }
    ListCell* makeCell() override;
    void itemTapped(int position) override;

    void initElemShow();
    void addTabs(Node* frame);
    int groupToOpen();
    void updataGoodsList(int group);
    const TreasurePicks& shownPicks() const;
    bool makeRoomForPick();
    void unpick(int index);
    void clickConfirmMenu();

    TreasureGroups groups;
    Weak<EventDelegate> delegate;
    TreasurePickRules rules;
    int pickLimit = 1;
    bool refuseEmpty = false;
    TreasurePickGroups picks; // no group is empty
    int curGroup = 0;
    std::vector<int> candidates; // indexes in the group that is shown
    int tappedPosition = kNoItem;
    Sprite* emptyHint = nullptr;
};
