#pragma once

#include "screens/general_detail/ActorEffectData.h"

// Who may be recruited is judged by his effects: a row of his own, and below it one of his
// job's. A tap reads an effect.
class EffectRows : public Node {
public:
    static EffectRows* create(float height) { return createRef<EffectRows>(height); }
    using Node::init;
    bool init(float height);

    void show(int heroId);

private:
    struct Slot {
        Sprite* frame = nullptr;
        Sprite* icon = nullptr;
        Sprite* mask = nullptr;
    };
    void read(int slot) const;

    int shownHero = 0;
    std::vector<ActorEffectData> rows; // none for a hero whom the game does not know
    std::array<Slot, 2 * ActorEffectData::kSlots> slots;
};
