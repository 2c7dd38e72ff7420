#pragma once

#include "core/YxLayer.h"

// What each division of the arena or of the glorious war asks for and pays.
class PvpRankInfoLayer : public YxLayer {
public:
    // kind: 0 the arena, 1 the glorious war.
    static PvpRankInfoLayer* create(int score, int kind) { return createRef<PvpRankInfoLayer>(score, kind); }
    const char* className() const override { return "PvpRankInfoLayer"; }
    using YxLayer::init;
    bool init(int score, int kind);
};
