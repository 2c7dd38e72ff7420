#pragma once

#include "screens/general_detail/DetailPage.h"

class ActorDetailsInfoSprite;
class ArmyCapabilitySprite;
class GearSlotSprite;
class HpMpInfoSprite;
class PictureButton;

// The left side of the detail screen, beside every page: the general's card, under it
// either what he wears or his figures with the level-up button, and his grade.
class GeneralSidePanel : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;

    // Off: his figures, for the pages that raise them.
    void showEquipment(bool on);
    // Until the next refresh.
    void hideBall();

private:
    enum { kSlots = 6 };

    void addCard();
    void addEquipment();
    void addFigures();
    void addGradeStrip();
    void showSlot(int slot);
    void showCollected();

    ActorDetailsInfoSprite* actorInfo = nullptr;
    Sprite* heart = nullptr;
    Sprite* equipBgSp = nullptr;
    GearSlotSprite* slots[kSlots] = {};
    Sprite* infoBgSp = nullptr;
    HpMpInfoSprite* hpMpInfo = nullptr;
    ArmyCapabilitySprite* armyCapability = nullptr;
    PictureButton* levelUpButton = nullptr;
    Sprite* orderSp = nullptr;
    Sprite* attributeSp = nullptr;
};
