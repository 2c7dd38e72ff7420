#pragma once

#include "core/YxLayer.h"

// One fight of the athletics arena, the player's side at the left: who fought in each of the
// three rounds, who fell, and what it did to his rank. Each round can be seen again.
class AthleticsBattleLayer : public YxLayer {
public:
    static AthleticsBattleLayer* create(const Json::Value& fight) { return createRef<AthleticsBattleLayer>(fight); }
    const char* className() const override { return "AthleticsBattleLayer"; }
    using YxLayer::init;
    virtual bool init(const Json::Value& fight);

private:
    void addPlayer(Node* header, const Json::Value& side, bool isWinner, float x, const Color3B& nameColor);
    void addRound(Node* frame, int round, const Json::Value& own, const Json::Value& other);
    // Answers whether there was anybody.
    bool addTeam(Node* row, const Json::Value& side, int round, float x);
    void addRank(Node* frame, int formerRank, int change, bool hasLost);

    std::string fightId;
};
