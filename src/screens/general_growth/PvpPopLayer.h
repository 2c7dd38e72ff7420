#pragma once

#include "core/YxLayer.h"

// Asks whether a formation is to rise by one level, and shows the price. The opener, who has
// checked that it can be paid, hears RunFunction(1) for a yes.
class PvpPopLayer : public YxLayer {
public:
    static PvpPopLayer* create(int formationLevel, int formationId, EventDelegate* opener) {
        return createRef<PvpPopLayer>(formationLevel, formationId, opener);
    }
    const char* className() const override { return "PvpPopLayer"; }
    using YxLayer::init;
    bool init(int formationLevel, int formationId, EventDelegate* opener);

private:
    void addQuestion(const std::string& formationName, int nextLevel);
    void addMaterial(int goodsId, int amount);
    void addButtons(int silver, Weak<EventDelegate> opener);

    Sprite* panel = nullptr;
};
