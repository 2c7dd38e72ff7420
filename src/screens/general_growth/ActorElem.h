#pragma once

#include "core/YxWidget.h"

// One of the player's generals in a box: his figure, his name, and a frame while he is
// selected. A tap runs the owner's callback; without one it selects or deselects him.
class ActorElem : public YxWidget {
public:
    // 0, or a general who is not in the game, leaves the box empty.
    static ActorElem* create(int generalId) { return createRef<ActorElem>(generalId); }
    using YxWidget::init;
    bool init(int generalId);

    void updateActorShow(int generalId);
    void setSelected(bool selected) { selectFrame->setVisible(selected); }
    bool isSelected() const { return selectFrame->isVisible(); }
    void setClickCallback(std::function<void()> callback) { clickCallback = std::move(callback); }
    void setEventDelegate(EventDelegate* delegate) { eventDelegate = delegate; }
    void setTouchEnabled(bool enabled) override;

private:
    bool initElemShow();
    void onClickElem();

    Widget* box = nullptr;
    Sprite* figure = nullptr;
    Text* nameText = nullptr;
    ImageView* selectFrame = nullptr;
    Weak<EventDelegate> eventDelegate; // kept for the owner
    std::function<void()> clickCallback;
};
