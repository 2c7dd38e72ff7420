#pragma once

#include "data/MakingRules.h"
#include "screens/treasure_making/MakingPane.h"

class SeidElemSprite;

// Fuses five artifacts of different types into one of nine stars. For each of its first
// three places the player picks one of the enchantments that the five have there.
class PowerMakePane : public MakingPane {
public:
    static PowerMakePane* create(WorkshopPage* page) { return createRef<PowerMakePane>(page, kPowerMakeFunction); }
    const char* className() const override { return "PowerMakePane"; }

    // What the materials offer: column to position to effect.
    std::map<int, std::map<int, int>> offeredSeids() const;

private:
    void initElemShow() override;
    void refreshShow() override;
    void startAnew() override;
    void touchTreasureBoxCallBack(TreasureBoxSprite* slot) override;
    // Each pick names its slot.
    void takeGroups(const TreasurePickGroups& picked) override;
    // The enchantments: column to effect, for the columns that have changed.
    void takeAdditions(const std::map<int, int>& seids) override;
    void askToMake() override;
    void SendNetRequest() override;

    void addColumn(int column);
    void tapPanel(const Touch* touch);
    void openSeidChooser(int column);
    void dropSeidsNotOffered();
    bool isComplete() const { return std::ssize(chosen) == kPowerMaterials; }
    std::vector<std::string> listedIds() const { return pickedIds(star, chosenIndexes(star)); }

    struct Column {
        Label* name;
        SeidElemSprite* icon;
    };
    std::vector<Column> columns;
    Sprite* powerTouchArea = nullptr;
    std::map<int, int> powerSeidMap; // column to effect
    bool powerSeidChosen = false;
};
