#pragma once

// The tip box in the middle of the battle screen. The battle waits while it is visible.
class LabelSprite : public Sprite {
public:
    enum Style { kPlate, kRibbon, kPage, kStyles }; // a fixed line; a line of any length; wrapped lines

    static LabelSprite* create() { return createRef<LabelSprite>(); }
    bool init() override;

    // Hides after `delay` seconds. Without one it waits for a tap, unless the battle runs by itself.
    void updateSprite(std::string text, int style, float delay);
    void setClickHide(bool hides) { hideOnTap = hides; }
    bool isClickHide() const { return hideOnTap; }
    void hideSprite(float) { setVisible(false); }

private:
    Sprite* frames[kStyles] = {};
    Label* labels[kStyles] = {};
    Sprite* leftCap = nullptr;
    Sprite* rightCap = nullptr;
    bool hideOnTap = true;
};
