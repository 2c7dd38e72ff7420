#pragma once

// A general's five base abilities, with his training books, and his personality.
class GeneralAbilitySprite : public Sprite {
public:
    static GeneralAbilitySprite* create(int generalId, bool withTitle) {
        return createRef<GeneralAbilitySprite>(generalId, withTitle);
    }
    using Sprite::init;
    bool init(int generalId, bool withTitle);

    void updateShow(int generalId);

private:
    std::vector<Label*> values; // by ability, then the personality
};
