#pragma once

#include "screens/general_detail/DetailPage.h"

class ArmyCapabilitySprite;
class GeneralAbilitySprite;
class HpMpInfoSprite;
class PictureButton;

// A general's abilities, his troop's values and his ranges, and the ways to his strategies
// and his biography.
class InformationPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;

private:
    GeneralAbilitySprite* abilitySp = nullptr;
    ArmyCapabilitySprite* armyCapabilitySp = nullptr;
    HpMpInfoSprite* hpMpInfoSp = nullptr;
    PictureButton* strategicMenu = nullptr;
};
