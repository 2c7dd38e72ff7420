// Placeholder
#pragma once

// The tip box of a battle.
class LabelSprite : public Sprite {
public:
    static LabelSprite* create() { return createRef<LabelSprite>(); }
    void updateSprite(std::string, int, float) {} // text, style, seconds until it hides
};
