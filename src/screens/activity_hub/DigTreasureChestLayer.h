#pragma once

#include "screens/activity_hub/DigTreasureData.h"
#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

// The panel of the treasure dig: at the left its floors with the goods that the player has
// chosen for them, at the right the board of covered cells, or the big box behind the last door.
class DigTreasureChestLayer : public ListLayer, public HubPanel {
public:
    DigTreasureChestLayer() : ListLayer(false) {}
    const char* className() const override { return "DigTreasureChestLayer"; }
    using ListLayer::init;
    bool init() override;

    void refresh(ActiveElemData& entry, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;

    // --- for its rows -------------------------------------------------------
    const DigTreasureData& getDatabyIndex(int floor) const { return floors.at(floor); }
    bool isChoiceOpen(int floor) const { return floors.isChoiceOpen(floor); }
    // Opens the choice of the floor's goods.
    void updateByIndex(int floor);

    // A floor that is entered for the first time asks for its goods at once.
    void goToFloor(int floor);

private:
    int itemCount() const override { return floors.digCount(); }
    ListCell* makeCell() override;
    void tellClaimable();

    // --- the right half -----------------------------------------------------
    struct Cell {
        Sprite* item = nullptr;
        Label* count = nullptr;
        Sprite* cover = nullptr;
    };
    void addBoard(const Vec2& place);
    void addBox(const Vec2& place);
    void addFloorTabs();
    void upDateBigShow();
    void upDateShow();
    void tapCell(int cell);
    void askToDig(int cell);

    DigFloors floors;
    int curFloor = 0;
    Label* endTimeLab = nullptr;
    Node* rightBg = nullptr;
    Node* floorTabs = nullptr;
    std::vector<Cell> cells;
    Node* rightLastBg = nullptr;
    PictureButton* rewardBox = nullptr;
    PictureButton* backMenu = nullptr;
};
