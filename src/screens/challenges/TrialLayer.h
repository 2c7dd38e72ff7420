#pragma once

#include "core/YxLayer.h"
#include "ui/kit/DropDown.h"
#include "ui/kit/FigureFile.h"

class PictureButton;
class TrialTableView;

// The trials as a strip of pages that the player drags, each with its three generals. Around
// the strip stand the current trial's floor and who passed it first. TrialData opens it.
class TrialLayer : public YxLayer {
public:
    static constexpr int kPageWidth = 810;

    static TrialLayer* create() { return createRef<TrialLayer>(); }
    const char* className() const override { return "TrialLayer"; }
    TrialLayer();
    ~TrialLayer() override;

    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    // Jumps to that trial.
    void updateRTDate(int trialId) override;

private:
    enum class Finger { ignored, closesList, drags };

    void addDropDown();
    void initBgSprite();
    void initMenuItem();
    void addToggle();
    void updateTrialActor(Node* page, int trialId);
    void updateTrialInfo(int trialId);
    void showFirstKill(int trialId);
    void setInfoVisible(bool visible);
    void setDropDownOpen(bool open);

    void slideToPage();
    void snap();
    void challenge();

    const FigureFile emblems{"animation_shilian"};
    int curTrialId = 1;
    bool busy = false; // the strip slides by itself
    bool moved = false;
    Finger finger = Finger::ignored;
    float stripStartX = 0;

    Sprite* background = nullptr;
    Node* strip = nullptr;
    Node* dropDown = nullptr;
    TrialTableView* trialList = nullptr;
    Sprite* firstKillPanel = nullptr;
    Label* nameLabel = nullptr;
    Label* floorLabel = nullptr;
    Armature* emblem = nullptr;
    DropDownToggle toggle;
    PictureButton* challengeButton = nullptr;
};
