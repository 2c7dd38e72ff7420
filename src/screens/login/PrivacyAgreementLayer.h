#pragma once

#include "core/YxLayer.h"

// The user agreement and the privacy policy to read. Mostly with links to the full pages,
// closed by a tap beside it; in the other form the player accepts them, which leads on to the
// login, or ends the game.
class PrivacyAgreementLayer : public YxLayer {
public:
    // mode: above 0 asks for consent. The delegate is the login's.
    static PrivacyAgreementLayer* create(EventDelegate* delegate, int mode) {
        return createRef<PrivacyAgreementLayer>(delegate, mode);
    }
    const char* className() const override { return "PrivacyAgreementLayer"; }

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate, int mode);
    // The tutorial and the layer manager don't hear of it.
    void onEnter() override { Layer::onEnter(); }
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    std::string chooseText() const;
    std::vector<Label*> makeLines() const;
    void addText();
    void addLinks();
    void addTitle();
    void addChoice();
    void agree();

    Weak<EventDelegate> opener;
    Sprite* panel = nullptr;
    bool isLink = false; // reading only
    bool isBegunOutside = false;
};
