// What the panes that strengthen and compose do alike.
#pragma once

class HistoryGoods;

// Where an icon stands in the node that a layout has for it.
inline constexpr Vec2 kInHolder{20, 20};

// A pane's layout begins at its lower left corner.
inline void placeAtOrigin(Node* layout) {
    layout->setAnchorPoint(0, 0);
    layout->setPosition(0, 0);
}
// Green when what is owned suffices, else red.
Color4B countColour(bool enough);

// The percent that the levels up to this one add to the treasure's abilities.
int strengthenBonus(int level, int goodsId);
// Books an attempt's reply, gives the treasure its level, effects and power, and renews its wearer.
// Answers the treasure; null when it is gone.
HistoryGoods* bookStrengthening(const std::string& netId, const Json::Value& result);
void toastStrengthened(const HistoryGoods& treasure);
