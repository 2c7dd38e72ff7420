#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

// Announces that a treasure is enchanted, and goes by itself.
class EnchantAnimature : public YxLayer {
public:
    static EnchantAnimature* create() { return createRef<EnchantAnimature>(); }
    const char* className() const override { return "EnchantAnimature"; }
    bool init() override;

private:
    const FigureFile figureFile{"fumowancheng"};
};
