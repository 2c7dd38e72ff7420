#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"

class PictureButton;

// The panel of a turntable: who spends enough of a currency may draw one of eight prizes. The
// light runs around them and stops at the one that the server has drawn.
class OperateTurntableLayer : public YxLayer, public HubPanel {
public:
    static constexpr int kBoxes = 8;

    OperateTurntableLayer() : YxLayer(false) {}
    const char* className() const override { return "OperateTurntableLayer"; }
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;
    bool showsOwnGoods() const override { return true; }

    // The step at which the light stops on that prize, and how long it rests on the steps before.
    static int lastStepTo(int prize) { return prize + 2 * kBoxes + 7; }
    static float restOnStep(int step, int prize);

private:
    struct Box {
        PictureButton* frame = nullptr;
        Sprite* picture = nullptr;
        Label* count = nullptr;
        Sprite* light = nullptr;
        int goodsId = 0;
    };
    void addTexts(Node* ground);
    void addBoard(Node* ground);
    void addBox(Node* board, int index);
    void updateTurntableShow();
    void showPrize(Box& box, const ActiveGoods& prize);
    void turnTo(int prize, std::function<void()> ended);
    void lightBox(int step, bool stays);

    const ActiveElemData* entry = nullptr; // the hub's
    int spent = 0;
    int drawsLeft = 0;
    int lastPrize = 0; // 0: the light starts at the first box
    std::vector<Box> boxes;
    Label* conCountLab = nullptr;
    Label* textInfoLab = nullptr;
    Label* remainingTimeLab = nullptr;
    Label* surplusNumLab = nullptr;
    PictureButton* rules = nullptr;
};
