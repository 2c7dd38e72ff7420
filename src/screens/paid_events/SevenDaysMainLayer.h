#pragma once

#include "core/YxLayer.h"
#include "screens/paid_events/SevenDaysData.h"

class PictureButton;
class TabBar;

// The older seven days: a button for each day, and for the selected one three tabs of goals and a
// fourth with a pack to buy. Nothing in the game opens it.
class SevenDaysMainLayer : public YxLayer {
public:
    // Of a reply with the goals' progress.
    static SevenDaysMainLayer* create(Json::Value reply) { return createRef<SevenDaysMainLayer>(std::move(reply)); }
    const char* className() const override { return "SevenDaysMainLayer"; }

    using YxLayer::init;
    virtual bool init(Json::Value reply);
    // From the payment flow.
    void RunFunction(int outcome) override;

private:
    void initBaseShow();
    void addDay(int day);
    void initOtherShow();

    void selectDayTo(int day);
    void selectTypeTo(int tab);
    void updateShow();
    void updateTabs();
    void updateOtherShow();
    void showGoals();
    void addGoal(const OneKindData& goal, float top);
    void showPack();
    void showPrices(int price);

    void claim(const OneKindData& goal);
    void buyPack();
    void askToBuy(const OneKindData& pack);
    void finish(int day, int goalId);
    bool isOpenDay() { return data->dayMap[selectDay].isOpen; }

    std::optional<SevenDaysData> data;
    int selectDay = 1;
    int selectType = 1;
    int paidDay = 0; // whose pack is being paid for
    Sprite* panel = nullptr;

    struct Day {
        Sprite *light = nullptr, *labelBg = nullptr;
        Node* redPoint = nullptr;
        Label* redNum = nullptr;
    };
    std::map<int, Day> dayNodes;
    struct Tab {
        PictureButton* button = nullptr;
        Node* redPoint = nullptr;
        Label* redNum = nullptr;
    };
    std::map<int, Tab> typeNodes;
    TabBar* tabBar = nullptr;
    Sprite *rightBg = nullptr, *payLayer = nullptr;
    ScrollView* goals = nullptr;
};
