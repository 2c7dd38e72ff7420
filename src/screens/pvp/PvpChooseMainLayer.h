#pragma once

#include "core/YxLayer.h"

// Chooses between the arena and the glorious war, of which only the one of the current round is open. It
// stays below the screen that it opens.
class PvpChooseMainLayer : public YxLayer {
public:
    // Of the reply to "getFightCurRound".
    static PvpChooseMainLayer* create(Json::Value result) { return createRef<PvpChooseMainLayer>(std::move(result)); }
    const char* className() const override { return "PvpChooseMainLayer"; }
    using YxLayer::init;
    bool init(Json::Value result);

private:
    void addCard(Node* strip, int kind, const char* nameKey);
};

// The rules of both, as one picture. A tap beside it closes it.
class PvpChooseRuleLayer : public YxLayer {
public:
    static PvpChooseRuleLayer* create() { return createRef<PvpChooseRuleLayer>(); }
    const char* className() const override { return "PvpChooseRuleLayer"; }
    bool init() override;
};
