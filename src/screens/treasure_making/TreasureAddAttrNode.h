#pragma once

#include "data/EnchantRules.h"
#include "screens/treasure_making/EnchantingPane.h"

class SeidElemSprite;

// Enchants a treasure on the transform page: its five positions, and for the current one
// the effects that it can get.
class TreasureAddAttrNode : public EnchantingPane {
public:
    static TreasureAddAttrNode* create(WorkshopPage* page) {
        return createRef<TreasureAddAttrNode>(page, kEnchantFunction);
    }
    const char* className() const override { return "TreasureAddAttrNode"; }

    void resetShow() override;
    // Makes the position, from 0, the current one.
    void reloadList(int position);

private:
    struct Position {
        SeidElemSprite* icon = nullptr;
        Button* tab = nullptr;
    };

    void placeLayout(Node*) override {}
    void initElemShow() override;
    void refreshShow() override { reloadEquAttr(); }
    void addPosition(int index);
    void addEnchantButton();
    void addEffectRow(const EnchantListData& effect);
    void reloadEquAttr();

    TreasureBoxSprite* treasureBox = nullptr;
    Position positions[kEnchantSlots];
    SeidElemSprite* positionIcon = nullptr;
    Text* stateText = nullptr;
    Widget* enchantButton = nullptr;
    ListView* effectList = nullptr;
    Widget* rowModel = nullptr;
    int positionIndex = 0;
};
