#pragma once

#include "core/YxLayer.h"

// One row of the special events.
struct BattleSpecialEvent {
    int index = 0;
    Sprite* bgSp = nullptr;
    Sprite* selectSp = nullptr;
};

// Lies over the county map and offers its three kinds of event maps. The delegate hears the
// CountyView that was chosen in RunFunction.
class SpecialEventLayer : public YxLayer {
public:
    static SpecialEventLayer* create(EventDelegate* delegate, int weekOpen, int kind4Count) {
        return createRef<SpecialEventLayer>(delegate, weekOpen, kind4Count);
    }
    const char* className() const override { return "SpecialEventLayer"; }

    using YxLayer::init;
    bool init(EventDelegate* map, int weekOpen, int kind4Count);
    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    void addRow(int index);
    void addRightSide();
    void updateRightShow();
    void clickDispatchMenu();

    std::vector<BattleSpecialEvent> events;
    Sprite* bgSprite = nullptr;
    int selectedEvent = 0;
    Weak<EventDelegate> delegate;
    Sprite* infoPicture = nullptr;
    Sprite* titlePicture = nullptr;
    Label* tipLabel = nullptr;
    std::vector<std::string> tipTexts;
};
