#pragma once

#include "core/YxLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/kit/FigureFile.h"

// The hammer blows after a drawing has been forged. It takes every touch, and at its end
// gives way to the pop-up of what was made.
class DrawingAnimature : public YxLayer {
public:
    static DrawingAnimature* create(WorkshopGains made, int functionId) {
        return createRef<DrawingAnimature>(std::move(made), functionId);
    }
    const char* className() const override { return "DrawingAnimature"; }
    using YxLayer::init;
    bool init(WorkshopGains made, int functionId);

private:
    void finish();

    const FigureFile forging{"ani_dazaochenggong"};
    WorkshopGains gains;
    int function = 0;
};
