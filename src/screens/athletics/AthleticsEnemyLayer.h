#pragma once

#include "core/YxLayer.h"

// An opponent whom the athletics arena offers, before he is challenged: who he is, and those
// of his line-ups that his rank lets others see. A tap beside it closes it.
class AthleticsEnemyLayer : public YxLayer {
public:
    // As the arena's reply lists him under "enemy".
    static AthleticsEnemyLayer* create(const Json::Value& opponent) { return createRef<AthleticsEnemyLayer>(opponent); }
    const char* className() const override { return "AthleticsEnemyLayer"; }
    using YxLayer::init;
    virtual bool init(const Json::Value& opponent);

private:
    void addFacts(Node* panel, const Json::Value& opponent);
    void addLineups(Node* panel, const Json::Value& opponent);
};
