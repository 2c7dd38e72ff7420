#pragma once

#include "core/YxLayer.h"

// Tells at which level a locked function opens, and what it is. Closes at a tap anywhere.
class SysOpenTipDlg : public YxLayer {
public:
    static SysOpenTipDlg* create(const char* title, const char* text) { return createRef<SysOpenTipDlg>(title, text); }
    const char* className() const override { return "SysOpenTipDlg"; }

    using YxLayer::init;
    virtual bool init(const char* title, const char* text);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    virtual Label* getLblTitle() const { return lblTitle; }
    virtual void setLblTitle(Label* label) { lblTitle = label; }
    // Sets these letters off from the others.
    void whitenTitle(int first, int count);

private:
    Label* lblTitle = nullptr;
    bool touchBegan = false;
};
