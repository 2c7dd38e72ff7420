#pragma once

#include "core/YxLayer.h"
#include "ui/guide/GuideRect.h"

class PictureButton;

// The older tutorial: it darkens the screen but for one place, at which a hand points, and
// lets only touches there through. The game state calls for the next step while its guide
// is active. There is one, above every screen, until the guide ends; the next one begins
// anew.
class GuideLayer : public YxLayer {
public:
    // Made when there is none, on the running scene.
    static GuideLayer* getInstance();
    GuideLayer() = default;
    const char* className() const override { return "GuideLayer"; }
    bool init() override;

    // Shows the next step.
    void updateGuide();
    // All dark between two steps.
    void waitNextGuide();
    void skipNextGuide(float);

    // Hears of the next slide or tap: childCallBack() with "type" "screenSlide" and
    // "offsetX", or "type" "guide".
    void setDelegate(EventDelegate* listener);
    void setGuideIndx(int group);
    void setIsMainPage();
    // Starts the tutorial's battle.
    void dispatchFunction();

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    using Steps = std::vector<GuideRect>;

    void initControl();
    void initClickArea();
    void addHand();
    void addSkipItem();
    void cutOut(const Rect& area);
    void showPicture(const GuideRect& step);
    void hidePicture();
    void slideHand();
    bool isBattleBusy() const;
    const GuideRect* lastStep() const; // the one shown last
    bool hasNextStep() const { return stepIndex < static_cast<int>(steps.size()); }
    bool passStep(bool inside);
    void passToNext();
    void tellEndOfSlide();
    void endGuide();

    static inline Weak<GuideLayer> m_pInstance;

    Sprite* handSprite = nullptr;
    Sprite* stencilSprite = nullptr;
    ClippingNode* clipNode = nullptr;
    Sprite* pictureSprite = nullptr;
    Rect curRect;
    Steps steps; // of the current group
    std::map<int, Steps> guideTable;
    int stepIndex = 0; // of the next step
    int touchType = 0; // of the step shown last
    bool pictureShown = false;
    bool touchEnabled = true; // false while the overlay waits
    bool stepTouched = false; // the present touch answers a step that follows it to its end
    bool mainPageMode = false;
    Weak<EventDelegate> delegate;
    float slideOffset = 0;
    PictureButton* skipItem = nullptr;
};
