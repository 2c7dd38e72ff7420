#pragma once

// One stage on a map picture: a city, or a framed item under its stars. Its nodes belong to
// the node that it was added to.
struct StageSlot {
    static StageSlot addCity(Node* parent);
    static StageSlot addItem(Node* parent);

    // A city counts as passed once it is cleared, an item for the day on which it was fought.
    void show(const NetWarInfo& war, int weekDay);
    // For a screen with rules of its own. A closed item is grey then, not hidden.
    void show(const NetWarInfo& war, bool open, bool passed);
    void clear();
    void setSelected(bool on);
    bool isCity() const { return starBg == nullptr; }
    bool hasAllStars() const;
    bool isPlayable() const { return isOpen && !isPassed; }

    int warId = -1;
    int starNum = 0;
    bool selected = false;
    bool isOpen = false;
    bool isPassed = false;
    Sprite* cityImg = nullptr; // holds all the others
    Sprite* itemImg = nullptr;
    Sprite* passImg = nullptr;
    Sprite* selectImg = nullptr;
    Sprite* starBg = nullptr;
    Label* cityName = nullptr;
    Vec2 selectImgPoint;

private:
    void showStars(int grade);
};

// The lord's level is enough, and the stage before it has been cleared.
bool isStageUnlocked(const NetWarInfo& war);
// weekDay: 1 for Monday.
bool opensOn(const NetWarInfo& war, int weekDay);
