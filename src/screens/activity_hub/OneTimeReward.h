#pragma once

#include "screens/activity_hub/ActiveElemData.h"
#include "ui/kit/Buttons.h"

// Large icons with the names below them. step: to the next one.
void addNamedGoods(Node* parent, const std::vector<ActiveGoods>& goods, Vec2 topLeft, float step);

// A reward on a page of its own, had once: its goods with their names, and below them the way to
// earn it, the button that claims it, or the mark that it was taken.
class OneTimeReward : public Node {
public:
    enum class State { unearned, claimable, received };

    // Over the whole page. buttonX: the middle of the buttons. wayThere: the look of the button that
    // leads to where it is earned.
    static OneTimeReward* create(Node* page, float buttonX, const ButtonLook& wayThere, std::function<void()> goThere,
                                 std::function<void()> claim);
    using Node::init;
    bool init(float buttonX, const ButtonLook& wayThere, std::function<void()> goThere, std::function<void()> claim);

    // left: of the first icon.
    void showGoods(const std::vector<ActiveGoods>& goods, float left);
    void showState(State state);

private:
    Node* icons = nullptr;
    PictureButton* goButton = nullptr;
    PictureButton* claimButton = nullptr;
    Sprite* receivedMark = nullptr;
};
