#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivityBattleData.h"

class ChestBar;
class PictureButton;

// The wars of the star-and-track event, three to a page, with the chests that their stars open. They are fought with
// generals and treasures whom the server lends for the one war.
class ActivityBattleMainLayer : public YxLayer {
public:
    // changed: the stars have changed, and the experience with them.
    static ActivityBattleMainLayer* create(const EventBattleRecord& event, std::function<void()> changed) {
        return createRef<ActivityBattleMainLayer>(event, std::move(changed));
    }
    const char* className() const override { return "ActivityBattleMainLayer"; }
    using YxLayer::init;
    bool init(const EventBattleRecord& record, std::function<void()> whenChanged);

private:
    static constexpr int kSlots = 3;
    struct Slot {
        Sprite* ground = nullptr;
        std::array<Sprite*, 3> stars{};
        Sprite* badge = nullptr;
        Label* unopened = nullptr;
    };

    void addSlot(Node* background, int place);
    void addStarBar(Node* background);
    void upDateShow();
    void showWar(const Slot& slot, const ActivityBattleWarData& war) const;
    void turnPage(int step);
    void clickBattleBack(int slot);
    void takeLoan(const Json::Value& result, const ActivityBattleWarData& war);
    void clickStarBack();
    void sendStars(int stars, int type);
    int pageCount() const;

    int curPage = 0;
    EventBattleRecord event;
    std::function<void()> changed;
    std::array<Slot, kSlots> slots;
    ChestBar* chests = nullptr;
    Label* starNumlab = nullptr;
    PictureButton* addMenu = nullptr;
};
