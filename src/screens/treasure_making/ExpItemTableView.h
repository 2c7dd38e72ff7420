#pragma once

#include "model/HistoryGoods.h"
#include "model/TreasureExp.h"
#include "screens/items/TreasureTransformData.h"
#include "ui/kit/ListLayer.h"

class ExpItemTableView;
class HoldPressEnableGoodsElemSprite;

// The grid, its number picker and the level-up pane talk by these notifications.
inline constexpr const char* kTreasureTappedNotice = "TREASURE_LEVELUP_CAN_CHOOSE_EVENT";        // an ExpItemElem
inline constexpr const char* kExpItemTappedNotice = "TREASURE_LEVELUP_EXPITEM_CAN_CHOOSE_EVENT"; // an ExpItemElem
inline constexpr const char* kFeedToggledNotice = "TREASURE_LEVELUP_EVENT";                      // an ExpItemElem
inline constexpr const char* kFeedCountedNotice = "TREASURE_LEVELUP_NUM_EVENT";                  // a NumSelectLayer
inline constexpr const char* kFeedChangedNotice = "TREASURE_GETEXP_REFRESH_EVENT";
inline constexpr const char* kFeedClearedNotice = "TREASURE_CLEAR_EXPITEM_EVENT";

// One material of the grid. A tap asks the pane for it; a long press tells about it.
class ExpItemElem : public ListCell, public EventDelegate {
public:
    using ListCell::init;
    bool init(ExpItemTableView* owner);
    void show(int index) override;

    int getChosenCount() const;
    int getOwnedCount() const;
    bool isChosen() const { return selectMark->isVisible(); }
    void setChosen(bool chosen) { selectMark->setVisible(chosen); }
    // The player gives up a strengthened treasure.
    void callBackConfirm() override { switchSelect(); }

private:
    void clickEvent();
    void switchSelect();

    ExpItemTableView* ownerTable = nullptr;
    HoldPressEnableGoodsElemSprite* icon = nullptr;
    Sprite* selectMark = nullptr;
    Sprite* lockMark = nullptr;
    Label* countLabel = nullptr;
    HistoryGoods shown; // the icon points here, since the treasure may be used up before it is redrawn
};

// What can be fed to a treasure, four to a row, and how many of each the player has chosen.
class ExpItemTableView : public ListLayer {
public:
    static ExpItemTableView* create() { return createRef<ExpItemTableView>(); }
    const char* className() const override { return "ExpItemTableView"; }
    ExpItemTableView();
    ~ExpItemTableView() override;
    bool init() override;

    // The experience items come first. Nothing is chosen afterwards.
    void setMaterials(const TreasureList& expItems, const TreasureList& treasures);
    const TreasureList& getMaterials() const { return materials; }
    bool isExpItem(int index) const { return index < expItemCount; }

    // The treasure that is being levelled; empty for none.
    void setTarget(const std::string& netId) { targetId = netId; }
    const std::string& getTarget() const { return targetId; }

    // By index, without those of which none is chosen.
    const std::map<int, int>& getChosenCounts() const { return chosenCountMap; }
    int chosenCount(int index) const { return chosenCountMap.contains(index) ? chosenCountMap.at(index) : 0; }
    int chosenTreasureCount() const;
    // Redraws nothing.
    void setChosenCount(int index, int count);

private:
    int itemCount() const override { return static_cast<int>(materials.size()); }
    ListCell* makeCell() override { return createRef<ExpItemElem>(this); }
    void resetTable();
    void selectNumEvent(Ref* picker);
    void selectEvent(Ref* element);

    TreasureList materials;
    int expItemCount = 0;
    std::map<int, int> chosenCountMap;
    std::string targetId;
};

// Where the treasure stands among the levels of its stars.
TreasureExp treasureExpOf(const HistoryGoods& treasure);
