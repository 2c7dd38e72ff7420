#pragma once

#include "core/YxLayer.h"
#include "ui/kit/Buttons.h"

// What the battle's confirmation boxes are made of: a panel with a title, a question and two
// buttons. Neither the layer manager nor the tutorial hears of them.
class BattleQuestionBox : public YxLayer {
public:
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

protected:
    enum Side { kLeft = -1, kRight = 1 };
    static constexpr const char* kEndRoundTitle = "img_ui/war_ui/war_text6.png";
    static constexpr const char* kRetreatTitle = "img_ui/war_ui/war_text3.png";

    void addPanel(const Color4B& veil);
    void addQuestion(const char* titlePicture, const char* key);
    // The left one is named "cancel" and the right one "confirm"; the picture goes with the side.
    PictureButton* addAnswer(Side side, ButtonLook look, std::function<void()> onTap);
    // Closes the box after the answer, which goes to the opener if he is still there.
    void closeWith(const std::function<void(EventDelegate&)>& answer);

    Sprite* bgSprite = nullptr;
    Weak<EventDelegate> delegate;
};
