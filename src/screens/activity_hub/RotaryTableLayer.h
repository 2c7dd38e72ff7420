#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/ActiveElemData.h"

class PictureButton;

// What a wheel offers now.
struct RotaryTable {
    std::vector<ActiveGoods> prizes; // clockwise from the top, ten at most
    std::set<int> drawn;             // ids of those that can't be won again
    int goodID = 0, cost = 0;        // of the next draw
    int drawsLeft = 0;
    bool tellsDrawsLeft = false;
};

// The wheel of a lucky draw, over the whole screen: a pointer that the player turns, and the
// prizes around it. It belongs to its opener, who claims the draw; closing only hides it.
class RotaryTableLayer : public YxLayer {
public:
    // draw: the player has agreed to the price.
    static RotaryTableLayer* create(std::function<void()> draw) { return createRef<RotaryTableLayer>(std::move(draw)); }
    const char* className() const override { return "RotaryTableLayer"; }
    using YxLayer::init;
    bool init(std::function<void()> draw);

    // The pointer stands at the top again.
    void updateNewShow(const RotaryTable& offered);
    // Turns to the stop that the server has named, counted from 1; 0: one that it has not
    // named. Then `after` is shown, and a moment later `ended` is called.
    void spinTo(int stop, const RotaryTable& after, std::function<void()> ended);
    bool isRotating() const { return rotating; }

    // How far the last, slow turn goes, in degrees. lastStop: 0 from the top.
    static float lastTurn(int stop, int lastStop);

    // Hidden, it lets touches pass.
    bool onTouchBegan(Touch*, Event*) override { return isVisible(); }

private:
    void addCostPlate(Node* parent);
    void showSlots();
    void showOffer(const RotaryTable& offered);
    void pressPointer();

    std::function<void()> onDraw;
    RotaryTable table;
    Sprite* plate = nullptr;
    Node* slots = nullptr;
    PictureButton* pointer = nullptr;
    Sprite* costIcon = nullptr;
    Label* costLabel = nullptr;
    Label* drawsLabel = nullptr;
    int lastStopId = 0;
    bool rotating = false;
};
