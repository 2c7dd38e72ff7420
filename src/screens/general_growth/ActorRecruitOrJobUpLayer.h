#pragma once

#include "core/YxLayer.h"

class HistoryActor;

// The card that greets a general who has joined, or who has risen into a new job. It reads
// him from the game state, so the opener books the reply first. A tap anywhere closes it.
class ActorRecruitOrJobUpLayer : public YxLayer {
public:
    static ActorRecruitOrJobUpLayer* create(int heroId) { return createRef<ActorRecruitOrJobUpLayer>(heroId); }
    // The flags say whether his attack area and his move points have grown.
    static ActorRecruitOrJobUpLayer* create(int heroId, bool rangeUp, bool moveUp) {
        return createRef<ActorRecruitOrJobUpLayer>(heroId, rangeUp, moveUp);
    }
    const char* className() const override { return "ActorRecruitOrJobUpLayer"; }
    using YxLayer::init;
    bool init(int heroId);
    bool init(int heroId, bool rangeUp, bool moveUp);

    void onEnter() override;
    void onTouchEnded(Touch*, Event*) override { removeFromParent(); }

private:
    // Answers the general; null, with a card that stays empty, when the game has none of that id.
    HistoryActor* addCard(int heroId, const char* title);
    void addEffects(int heroId);
    void addJob(int jobId, float x, const Color3B& color);
    void addJobs(int jobId);
    // The gains stand one below the other in the order in which they are added.
    Label* addGain(const char* key, bool highlighted);
    void addRaisedLimit(const char* key, int before, int after);

    Sprite* panel = nullptr;
    int gains = 0;
};
