#pragma once

#include "core/YxLayer.h"
#include "platform/AutoUpdateWorker.h"

// The second picture of every start: looks for a newer resource patch and shows how it
// comes. Leaving the tree, whoever removes it, is what moves the start on: with whatever
// patch is there then, the tables are loaded and the login opens.
class AutoUpdateScene : public YxLayer, public AutoUpdateWorkerDelegate {
public:
    static AutoUpdateScene* create() { return createRef<AutoUpdateScene>(); }
    const char* className() const override { return "AutoUpdateScene"; }
    ~AutoUpdateScene() override;

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    void callBackConfirm() override; // after a failure: from the beginning

    void checkUpdateCB(int result) override;
    void updateProgressingCB(float fraction) override;
    void updateResultCB(bool ok) override;

    // In percent, as last reported; what is shown follows.
    virtual float getLodingPercent() const { return targetPercent; }
    virtual void setLodingPercent(float percent);
    static float getTotalSize(float bytes); // in MiB
    void updatePrecent();

private:
    void startLogin();

    RefPtr<AutoUpdateWorker> worker;
    double sinceTarget = 0; // seconds
    float targetPercent = 0;
    float shownPercent = 0;
    float startPercent = 0; // shown when the target changed
    Sprite* barFrame = nullptr;
    Sprite* barFill = nullptr;
    Label* statusLabel = nullptr;
    float totalSize = 0; // in MiB
};
