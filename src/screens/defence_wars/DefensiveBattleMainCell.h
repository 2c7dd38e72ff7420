#pragma once

#include "screens/defence_wars/DefensiveBattleMainLayer.h"

class PictureButton;

// The card of a city or of a boss. Only its picture can be tapped, and only while no lock lies on it.
class DefensiveBattleMainCell : public ListCell {
public:
    using ListCell::init;
    bool init(DefensiveBattleMainLayer* screen);
    void show(int index) override;
    bool takesTap(const Touch* touch) const override;

private:
    void addCityParts();
    void addBossParts();
    void addLock();
    void showCity(const DefensiveData& row);
    void showBoss(const DefensiveData& row);

    DefensiveBattleMainLayer* layer = nullptr;
    Sprite* card = nullptr;
    Label* nameLabel = nullptr;
    Sprite* lockSp = nullptr;
    Label* lockLabel = nullptr;
    // A city's.
    Sprite* txtSp = nullptr;
    Sprite* sweepSp = nullptr;
    PictureButton* sweepBtn = nullptr;
    PictureButton* boxBtn = nullptr;
    // A boss's.
    Label* txtLabel = nullptr;
    std::array<Label*, 2> greatHeroes{};
};
