#pragma once

#include "screens/treasure_strengthening/TreasurePickRules.h"

class GoodsElemSprite;

// A material in a list of the workshop, around its origin: the icon, and the marks that
// say whether it is picked, worn or barred. It takes no touch.
class TreasureEntryIcon : public Node {
public:
    bool init() override;

    void show(const TreasureTransformData& entry, PickBar bar, bool selected);
    void setSelect(bool on) { selectSp->setVisible(on); }

private:
    Sprite* addMark(const std::string& name);

    GoodsElemSprite* icon = nullptr;
    Sprite* equipmentSp = nullptr;
    Sprite* canNotReset = nullptr;
    Sprite* canNotDecom = nullptr;
    Sprite* canNotChoice = nullptr;
    Sprite* selectSp = nullptr;
};
