#pragma once

#include "engine/Engine.h"

// "I have read and accept …" with its box to tick; the words open the agreements.
class AgreementTick : public Node {
public:
    // place: of the box, from the left and in its middle.
    static AgreementTick* create(const Vec2& place, bool ticked) { return createRef<AgreementTick>(place, ticked); }
    using Node::init;
    bool init(const Vec2& place, bool ticked);

    bool isTicked() const { return tick->isVisible(); }
    void setTicked(bool on) { tick->setVisible(on); }

private:
    Sprite* tick = nullptr;
};
