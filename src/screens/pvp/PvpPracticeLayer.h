#pragma once

#include "core/YxLayer.h"

// Which general has a task, how far it has come, and whether he will be a main or a vice general. It shows
// what the game knows already, and then the server's answer.
class PvpPracticeLayer : public YxLayer {
public:
    static PvpPracticeLayer* create() { return createRef<PvpPracticeLayer>(); }
    const char* className() const override { return "PvpPracticeLayer"; }
    bool init() override;

private:
    // The place of a task's type.
    struct Slot {
        Label* note = nullptr; // that nobody is there
        Node* platform = nullptr;
        Sprite* figure = nullptr;
        Label* name = nullptr;
        Sprite* filling = nullptr; // its half of the ball
    };

    void initShow();
    void addSlot(Node* panel, int type);
    void updateShow();
    void fill(Sprite* half, int progress);

    Sprite* ball = nullptr;
    Label* progressLabel = nullptr;
    std::array<Slot, 2> slots;
};
