#pragma once

#include "screens/treasure_making/EnchantingPane.h"

class SeidElemSprite;

// Enchants a treasure on the strengthen page, which offers its first three slots.
class EnchantPane : public EnchantingPane {
public:
    static EnchantPane* create(WorkshopPage* page) { return createRef<EnchantPane>(page, kEnchantFunction); }
    const char* className() const override { return "EnchantPane"; }

    // Chooses the slot, from 0; a negative one clears the choice.
    void updateEnchantStateShow(int slotIndex);

private:
    static constexpr int kShownSlots = 3;
    struct SlotRow {
        Sprite* frame = nullptr;
        CheckBox* box = nullptr;
        SeidElemSprite* icon = nullptr;
        Label* label = nullptr;
    };

    void initElemShow() override;
    void refreshShow() override;
    void addSlotRow(int index);
    void selectedEvent(int index, bool ticked);

    TreasureBoxSprite* useGood = nullptr;
    SlotRow rows[kShownSlots];
    PictureButton* enchantMenu = nullptr;
    int enchantSlot = 0; // from 1; 0 while none is chosen
};
