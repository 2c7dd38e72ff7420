#pragma once

#include "core/YxLayer.h"

struct ThousandActorElem;

// One enemy of a journey's stage with his effects. A tap beside the panel closes it.
class ThousandHeroInfoLayer : public YxLayer {
public:
    static ThousandHeroInfoLayer* create(const ThousandActorElem& hero) {
        return createRef<ThousandHeroInfoLayer>(hero);
    }
    const char* className() const override { return "ThousandHeroInfoLayer"; }

    using YxLayer::init;
    bool init(const ThousandActorElem& hero);
};
