// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Who has hurt a boss most.
class BossBattleRankLayer : public PlaceholderPanel {
public:
    static BossBattleRankLayer* create(const Json::Value& /*result*/, int /*warId*/, bool /*isSingleWar*/) {
        return createRef<BossBattleRankLayer>();
    }
    const char* className() const override { return "BossBattleRankLayer"; }
};
