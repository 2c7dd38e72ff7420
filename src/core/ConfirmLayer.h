#pragma once

#include "core/YxLayer.h"

// A question with a confirm and a cancel button. Confirm tells the opener, both close
// the dialog. Usually made through ITools.
class ConfirmLayer : public YxLayer {
public:
    // fontSize 0: that of the layout.
    static ConfirmLayer* create(std::string text, int fontSize, EventDelegate* delegate);
    const char* className() const override { return "ConfirmLayer"; }

    using YxLayer::init;
    bool init(const std::string& text, int fontSize, EventDelegate* delegate);

protected:
    void setCaptions(const std::string& confirm, const std::string& cancel);
    virtual void cancel() { removeFromParent(); }

    Weak<EventDelegate> delegate;

private:
    void showText(const std::string& text, int fontSize);
    void confirm();
};
