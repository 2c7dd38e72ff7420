#pragma once

// A general's six values in battle, each with a name, a bar and a number.
class ArmyCapabilitySprite : public Sprite {
public:
    static constexpr int kSmallRows = 70, kSmallestRows = 80; // any other style has the large ones

    static ArmyCapabilitySprite* create(int generalId, bool withTitle, bool withBackground, int style) {
        return createRef<ArmyCapabilitySprite>(generalId, withTitle, withBackground, style);
    }
    using Sprite::init;
    bool init(int generalId, bool withTitle, bool withBackground, int style);

    void updateShow(int generalId);

private:
    struct Row {
        Sprite* fill = nullptr;
        Label* number = nullptr;
    };

    std::vector<Row> rows; // from the bottom
};
