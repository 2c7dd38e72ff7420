#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"

class Countdown;
class PictureButton;

// The trial tower and the event wars, three pictures at a time. Each reply to "getActivitiesWarData" opens a new
// list, also after a battle of these modes, so what an event's screen shows of the progress is never old.
class SecretMainLayer : public YxLayer {
public:
    static SecretMainLayer* create(const Json::Value& result) { return createRef<SecretMainLayer>(result); }
    const char* className() const override { return "SecretMainLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

    // Opens the event of that kind as a tap on it does; nothing without one.
    void setNextLayer(int kind);

private:
    static constexpr int kTowerPage = 0; // the events follow
    static constexpr int kSlots = 3;

    struct Slot {
        PictureButton* picture = nullptr;
        Label* numLab = nullptr;  // why it is open, or is not
        Label* readLab = nullptr; // it is still to come
        Label* timeLab = nullptr;
        Countdown* countdown = nullptr;
        bool isOpen = false;
    };

    void addSlot(Node* background, const Vec2& place);
    void addArrows(Node* background);
    void updataShow();
    void showPage(Slot& slot, int page);
    void showOpen(Slot& slot, int picture, bool isOpen);
    void clickArrowBack(int step);
    void clickSlot(int index);
    void openEvent(const EventWarRecord& event);

    int pageCount() const { return static_cast<int>(events.size()) + 1; }
    int towerLevel() const;

    int firstPage = 0;
    std::vector<EventWarRecord> events;
    std::vector<Slot> slots;
    PictureButton* leftArrow = nullptr;
    PictureButton* rightArrow = nullptr;
};
