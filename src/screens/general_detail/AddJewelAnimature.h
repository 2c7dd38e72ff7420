#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

// Announces what a kept jewel gives, and goes by itself.
class AddJewelAnimature : public YxLayer {
public:
    // One gain is entry 1, two are the entries 0 and 1. In each, 0 is the attribute and 1 the amount.
    using Changes = std::map<int, std::map<int, int>>;

    static AddJewelAnimature* create(Changes changes) { return createRef<AddJewelAnimature>(std::move(changes)); }
    const char* className() const override { return "AddJewelAnimature"; }
    bool init(Changes changes);

private:
    void play(int gains);
    void leaveSoon(const std::string& key);

    const FigureFile figureFile{"ani_xiangqianchenggong"};
};
