#pragma once

#include "core/YxLayer.h"

// Asks whether a running training is to be finished at once, and names the price. The
// opener hears updateState() for a yes.
class TrainingTipsLayer : public YxLayer {
public:
    struct Minutes {
        int whole = 0, left = 0;
    };

    static TrainingTipsLayer* create(EventDelegate* opener) { return createRef<TrainingTipsLayer>(opener); }
    const char* className() const override { return "TrainingTipsLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    // Once, before it is shown. expLeft: what the ground still needs for its next level.
    void setRichText(const Minutes& minutes, int quickCount, int expLeft);

private:
    void addLine(const std::vector<std::string>& pieces, float width, float fromTop, float fontSize);

    Sprite* panel = nullptr;
};
