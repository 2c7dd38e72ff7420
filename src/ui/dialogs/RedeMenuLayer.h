#pragma once

#include "core/YxLayer.h"

class Screen;

// The preparation menu of the story scene, at its lower left: two groups of buttons that
// the scene shows while the player prepares for the next battle. It takes no touch itself,
// and neither the layer manager nor the tutorial knows it.
class RedeMenuLayer : public YxLayer {
public:
    static RedeMenuLayer* create(Screen* screen);
    const char* className() const override { return "RedeMenuLayer"; }
    bool init(Screen* screen);

    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }
    bool onTouchBegan(Touch*, Event*) override { return false; }

    // 1: the second group; 2: both; else none.
    void setLayerVisible(int groups);
    void setNewGoodsIconVisible(bool visible);

    // --- for buttons in the groups ----------------------------------------
    void callBackSend(Ref*) { click(); }
    void callBackEquip(Ref*) { click(); }
    void callBackForge(Ref*) { click(); }
    void callBackFruit(Ref*) { click(); }
    void callBackSell(Ref*) { click(); }
    void callBackBuy(Ref*) { click(); }
    void callBackMall(Ref*) { click(); }
    // The menu bar instead of this menu.
    void callBackMenu(Ref*);

    Menu* groupB = nullptr;

private:
    static void click();

    Menu* groupA = nullptr;
    Screen* screen = nullptr;
    Node* newGoodsIcon = nullptr;
};
