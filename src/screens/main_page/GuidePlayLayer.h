#pragma once

#include "core/YxLayer.h"

class GuideStep;
class GuideTalkNode;

// The tutorial's overlay above all screens: a dark mask with a hole where the player is to tap,
// a hint picture, a general's lines. While a step is shown it decides which touches reach the
// screen below. There is one in the scene, hidden between the steps.
class GuidePlayLayer : public YxLayer {
public:
    // Null without a scene.
    static GuidePlayLayer* getInstance();
    static GuidePlayLayer* create() { return createRef<GuidePlayLayer>(); }
    const char* className() const override { return "GuidePlayLayer"; }
    bool init() override;

    // The model's current step. One that points at something out of sight waits a moment for
    // it, since the tap that brings it is still on its way, and is then passed over.
    void drawGuide();
    void endStep();

    bool isShowingStep() const { return active && isVisible(); }
    const Rect& getPassRect() const { return passRect; }

    void setVisible(bool visible) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    static Weak<GuidePlayLayer> m_instance;

    void awaitPlace(float delta);
    void showStep(GuideStep& step);
    void setStepData(GuideStep& step);
    void clearAll();
    void drawOptionalLayer(const GuideStep& step);
    void drawMandatoryLayer();
    void drawDialogueLayer(const GuideStep& step);
    void setGuideSwallow(bool on);
    void cutOffOutsideHole(const Touch* touch);

    Widget* skipButton = nullptr;
    Node* optionalLayer = nullptr;
    Node* mandatoryLayer = nullptr;
    Node* dialogueLayer = nullptr;
    GuideTalkNode* talk = nullptr;
    Rect passRect; // where a touch reaches the screen below
    Rect endRect;  // where a tap ends the step
    bool startedInEndRect = false;
    bool passingThrough = false;
    bool active = false;
    float awaited = 0; // seconds that the step's place has been out of sight
};
