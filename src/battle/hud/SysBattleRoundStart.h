#pragma once

class BattleScreen;

// The banner at the start of a side's round: side, round and weather, one after another. The
// controller keeps it in the screen's `openLayer`, which it clears when it goes.
class SysBattleRoundStart : public YxLayer {
public:
    static SysBattleRoundStart* create(BattleScreen* screen, int side, int = 0) {
        return createRef<SysBattleRoundStart>(screen, side);
    }
    const char* className() const override { return "SysBattleRoundStart"; }
    bool init(BattleScreen* battle, int side);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addRoundAndWeather(Vec2 centre);
    Sprite* addPart(size_t step, const char* name, const std::string& picture);
    void revealNext();
    void updateSprite(float);
    void updateLayer(float);

    Weak<BattleScreen> screen;
    std::vector<std::vector<Node*>> steps; // what appears together
    size_t nextStep = 0;
    bool touched = false;
};
