#pragma once

#include "core/YxSprite.h"

// A button that a tap switches on or off. Under a finger it already shows the face of "on".
class FilterMenuSprite : public YxSprite {
public:
    using Callback = std::function<void(Ref*)>;

    // The callback hears of taps, after the switch.
    static FilterMenuSprite* create(Sprite* normal, Sprite* selected, const Callback& callback) {
        return createRef<FilterMenuSprite>(normal, selected, callback);
    }
    using YxSprite::init;
    bool init(Sprite* normal, Sprite* selected, const Callback& callback);

    bool getIsSelected() const { return m_bIsSelected; }
    void setIsSelect(bool on);
    bool isTouchSprite(Touch* touch) const;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch*, Event*) override { setTouched(false); }

private:
    void setTouched(bool touched);
    void showFace();

    Sprite* m_pNormalSprite = nullptr;
    Sprite* m_pSelectedSprite = nullptr;
    Callback m_callback;
    bool m_bTouched = false;
    bool m_bIsSelected = false;
};
