#pragma once

#include "ui/kit/Buttons.h"

class HistoryGoods;

// What a kind of treasure is made of: the first three of its base attributes, and its first
// two effects, each of which tells about itself on a tap. How far the owned one has grown
// does not show.
class GoodsInfoCard : public Node {
public:
    static GoodsInfoCard* create() { return createRef<GoodsInfoCard>(); }
    bool init() override;

    // Null hides the card.
    void updateGoodInfo(const HistoryGoods* treasure);

private:
    struct AttributeRow {
        Sprite* icon = nullptr;
        Label* value = nullptr;
    };
    struct EffectRow {
        PictureButton* frame = nullptr;
        Sprite* icon = nullptr;
        Label* name = nullptr;
        int effectId = 0;
    };

    void addAttributeRow(int row);
    void addEffectRow(int row);
    void showAttributes(const GoodsItem& design);
    void showEffects(std::map<int, int> effectIds);

    std::array<AttributeRow, 3> attributes;
    std::array<EffectRow, 2> effects;
};
