#pragma once

#include "ui/kit/FigureFile.h"

// Covers the screen while the server decides a fight, then shows how it has ended, and goes.
// Whoever must not wait for ever, since the call failed, posts the screen's own event.
class FightOverlay : public YxLayer {
protected:
    void showFighting();
    // The overlay goes as soon as onShown has been called.
    void showOutcome(bool isWon, std::function<void()> onShown);
    // Hears the event while the overlay is on the scene.
    void listenTo(const char* event, std::function<void(EventCustom*)> hear);

private:
    FigureFile fighting{"ani_zhandouzhong"}, outcome{"tiaozhancg"};
    Node* waiting = nullptr;
};
