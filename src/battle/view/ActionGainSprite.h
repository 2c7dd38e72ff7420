#pragma once

// The panel beside a general in which his HP and MP run to their coming values. It only shows
// them, and hides after 21 frames; the battle waits while it is visible.
class ActionGainSprite : public Sprite {
public:
    static ActionGainSprite* create() { return createRef<ActionGainSprite>(); }
    bool init() override;

    // A gain is positive.
    void updateSprite(HistoryActor* general, int hpChange, int mpChange);

private:
    struct Row {
        Sprite* bar = nullptr;
        Label* text = nullptr;
        int change = 0;
    };

    Row addRow(const char* icon, const char* bar, float y);
    void updateSpriteBar(float);
    void showRows() const;
    void showRow(const Row& row, int current, int maximum) const;

    Sprite* background = nullptr;
    Label* nameLabel = nullptr;
    Label* levelLabel = nullptr;
    Row hp, mp;
    HistoryActor* shown = nullptr;
    int counter = 0;
};
