#pragma once

// A tab at the upper left with the stage's name and the round. After a while it slides out until
// only the round's figures show; a touch brings it back. No screen opens it.
class SceneTitleLayer : public YxLayer {
public:
    static SceneTitleLayer* create() { return createRef<SceneTitleLayer>(); }
    const char* className() const override { return "SceneTitleLayer"; }
    bool init() override;

    void UpdateRound();
    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    void slideAfter(float seconds);
    void updateTitleX(float);

    Label* countLabel = nullptr;
    Sprite* titleBox = nullptr;
    bool touchReady = true; // it is not sliding
    bool fullyShown = true;
    int slideCount = 0;
    float slideStep = 0;
};
