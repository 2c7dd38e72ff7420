#pragma once

#include "core/YxLayer.h"
#include "ui/kit/Kit.h"

// The rules of the expedition's rounds or of the battle tower, as a picture. A tap beside it closes it.
class ExpeditionRuleLayer : public YxLayer {
public:
    enum Rules { kOfRounds = 1, kOfBattleTower = 2 };

    static ExpeditionRuleLayer* create(int index) { return createRef<ExpeditionRuleLayer>(index); }
    const char* className() const override { return "ExpeditionRuleLayer"; }

    using YxLayer::init;
    bool init(int index) {
        if (!YxLayer::init()) return false;
        addChild(LayerColor::create({0, 0, 0, 155}));
        Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
        addCentred(panel, uiPicture(Fmt("img_ui/qianlixing/zhumota/pic_3_%d.png", index)));
        closeOnTapOutside(this, panel);
        return true;
    }
};
