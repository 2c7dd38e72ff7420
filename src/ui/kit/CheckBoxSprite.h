#pragma once

#include "ui/goods/ChooseBoxSprite.h"

// The older check box: with pictures of the maker's choice, and dead while it is hidden.
class CheckBoxSprite : public ChooseBoxSprite {
public:
    // The caption may be missing.
    static CheckBoxSprite* create(Sprite* unchecked, Sprite* checked, Label* caption, Ref* target, Selector selector);
    static CheckBoxSprite* create(Label* caption, Ref* target, Selector selector);

    void setChecked(bool on) { setCheckedState(on); }
    bool getChecked() const { return getCheckedState(); }
    void setTextColor(const Color3B& color);

    bool onTouchBegan(Touch* touch, Event* event) override;
};
