#pragma once

// A menu that lays its visible items out in a row. Hidden ones leave no gap.
class HmMenu : public Menu {
public:
    static HmMenu* create() { return createRef<HmMenu>(); }

    // From the menu's place to the left.
    void alignItemsHoriWithPaddingFromRight(float padding);
    void alignItemsHoriFromRight() { alignItemsHoriWithPaddingFromRight(kPadding); }
    // To the right; items are placed by their middles.
    void alignItemsHoriWithPaddingFromLeft(float padding);
    void alignItemsHoriFromLeft() { alignItemsHoriWithPaddingFromLeft(kPadding); }

private:
    static constexpr float kPadding = 5;
};
