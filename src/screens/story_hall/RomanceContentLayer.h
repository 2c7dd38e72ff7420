#pragma once

#include "core/YxLayer.h"
#include "data/GameIds.h"

struct RomanceContentSVElem {
    Sprite* bgSp = nullptr;
    Sprite* selectSp = nullptr;
    bool isOpen = false;
    IntMap conditionWarMap;
};

// The scenes of a chapter, each joined to those that come before it. A tap selects one and
// opens its dialog; the delegate hears the stage and whether it is open in updateRTDate.
class RomanceContentSVLayer : public YxLayer {
public:
    RomanceContentSVLayer() : YxLayer(false) {}
    static RomanceContentSVLayer* create(int mapId, EventDelegate* delegate) {
        return createRef<RomanceContentSVLayer>(mapId, delegate);
    }
    const char* className() const override { return "RomanceContentSVLayer"; }
    using YxLayer::init;
    bool init(int shownMapId, EventDelegate* listener);

    // Selects the scene at the origin, when there is one.
    void initParentShow();

private:
    void addScene(const NetWarInfo& war);
    void initLineShow();
    void select(int warId);
    void tapped(const Touch* touch);

    int mapId = 0;
    int startWarId = 0;
    std::map<int, RomanceContentSVElem> elemMap; // by stage
    Weak<EventDelegate> delegate;
};

// One chapter of the story hall. Closing it leads back to the list of chapters.
class RomanceContentLayer : public YxLayer {
public:
    // Null for a chapter that the tables lack.
    static RomanceContentLayer* create(int mapId) { return createRef<RomanceContentLayer>(mapId); }
    const char* className() const override { return "RomanceContentLayer"; }
    using YxLayer::init;
    bool init(int mapId);

    // A stage was tapped.
    void updateRTDate(int warId, int /*isOpen*/) override { selectedWarId = warId; }
    void clickCloseMenu();
    void clickDispatchMenu();

private:
    int selectedWarId = 0;
};

// The top bar and the way back, on a background that fills the screen.
void addHallBar(Node* background, const char* title, std::function<void()> close, int closeSound = kCloseSound);
