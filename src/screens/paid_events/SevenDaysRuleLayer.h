#pragma once

#include "ui/kit/Kit.h"

// The rules of the older seven days, as a picture. A tap beside it closes it.
class SevenDaysRuleLayer : public YxLayer {
public:
    static SevenDaysRuleLayer* create() { return createRef<SevenDaysRuleLayer>(); }
    const char* className() const override { return "SevenDaysRuleLayer"; }

    bool init() override {
        if (!YxLayer::init()) return false;
        addChild(LayerColor::create({0, 0, 0, 155}));
        Sprite* bg = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
        addCentred(bg, uiPicture("img_ui/sevenday/text_2.png"));
        closeOnTapOutside(this, bg);
        return true;
    }
};
