#pragma once

// The box beside a tapped cell: its terrain, which kinds of skills work there, and what a
// general regains on it. It hides after three seconds.
class LandInfoSprite : public Sprite {
public:
    static LandInfoSprite* create() { return createRef<LandInfoSprite>(); }
    bool init() override;

    void updateSprite(int x, int y);
    void hideSprite(float) { setVisible(false); }

private:
    Label* addValue(const char* icon, float x);

    Sprite* background = nullptr;
    Label* nameLabel = nullptr;
    Sprite* cellPicture = nullptr;
    Sprite* shadow = nullptr;
    Label* placeLabel = nullptr;
    Label* hpLabel = nullptr;
    Label* mpLabel = nullptr;
    std::map<int, Sprite*> barredMarks; // by the terrain's key of a kind of skill
};
