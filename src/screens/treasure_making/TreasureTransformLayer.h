#pragma once

#include "screens/treasure_making/ExclusionBar.h"
#include "screens/treasure_making/WorkshopPage.h"

// The page on which the workshop opens. It has the newer functions and all that make
// something, each a pane of its own, and begins with the level-up.
class TreasureTransformLayer : public WorkshopPage {
public:
    static TreasureTransformLayer* create() { return createRef<TreasureTransformLayer>(); }
    const char* className() const override { return "TreasureTransformLayer"; }
    TreasureTransformLayer() : WorkshopPage(kTransformPage) {}
    bool init() override;

    void setCurFunction(int menuIndex, int childIndex) override;
    // 1 to 6 are positions in the menu.
    void setStrengthMenuState(int state) override;

    ExclusionBar& getFilters() const { return *filters; }
    // The counted goods that the player has for making, fragments or the level-up.
    static TreasureList materialsOf(int function);
    // The lists of five to eight stars by strengthen level, type and goods id, highest first.
    void sortGoodList();

    // An element of a list of the function's materials was tapped; its tag is its index + 1.
    void elemCallBack(Ref* element) override;
    // The item's dialog that this opened answers here.
    void RunFunction(int answer) override;

private:
    WorkshopPane* makePane(int function) override;
    void showFrame(int function) override;
    void showRules() override;
    void initElemShow();

    Sprite* circleSp = nullptr;
    Sprite* arrowSp = nullptr;  // from both sides
    Sprite* arrow1Sp = nullptr; // from all around
    Label* infoLab = nullptr;
    ExclusionBar* filters = nullptr;
    std::string tappedId;
};
