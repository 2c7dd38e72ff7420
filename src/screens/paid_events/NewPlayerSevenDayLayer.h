#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

class AnimationGoodElemSprite;
class Countdown;

// How far the player is in a tab of the first week's goals, and in one of its goals: 0 open, 1 to be
// claimed, 2 claimed.
struct NoviceSevenDayMainStatusData {
    int Lv = 0;
    int status = 0;
    int statusTrid = 0; // of the hidden treasure
};
struct NoviceSevenDayStatusData {
    int id = 0;
    int curNum = 0;
    int status = 0;
};

// A new player's first week: tabs that open with his level, each with goals and a reward for most of
// them, and hidden treasures for whoever has paid for these. The reply with his progress opens it, and
// each later one is shown in its place.
class NewPlayerSevenDayLayer : public YxLayer {
public:
    static NewPlayerSevenDayLayer* create(Json::Value result) {
        return createRef<NewPlayerSevenDayLayer>(std::move(result));
    }
    const char* className() const override { return "NewPlayerSevenDayLayer"; }
    ~NewPlayerSevenDayLayer() override;

    using YxLayer::init;
    virtual bool init(Json::Value result);
    // From the payment flow.
    void RunFunction(int outcome) override;

private:
    bool initElemShow();
    void addTabs(const Widget* model);
    void addTreasures(ListView* list, const Widget* model);
    void initElemData(const Json::Value& result);
    void showProgress(const Json::Value& result);

    void loadDataToShow();
    void showTab(int tabKey);
    void showTreasure(int tabKey);
    void switchMainQuest(int tabKey);
    void refreshQuestShow();
    void addQuest(const NoviceSevenDayData& quest);
    bool hasNews(const NoviceSevenDayMainData& tab) const;
    int questStatus(int id) const;
    int tabStatus(int tabKey) const;

    void childCellClickCallback(int questId);
    void claimOrTell(int status, int goodsId, int tabKey, int mtype);
    void buyClickCallback();
    void sendRequest(int id, int mid, int mtype);
    void sendSevenDaysRequest();

    const FigureFile redPoints{"icon_red"};
    int selectedTab = 1;
    bool isBought = false; // the key to the hidden treasures
    std::map<int, NoviceSevenDayMainStatusData> mainStatus;
    std::map<int, NoviceSevenDayStatusData> questStatuses;

    struct Treasure {
        Widget* cell = nullptr;
        AnimationGoodElemSprite* icon = nullptr;
    };
    std::map<int, ImageView*> tabs; // by their level
    std::map<int, Treasure> treasures;
    ListView* childQuestList = nullptr;
    Widget *childQuestCell = nullptr, *buyButton = nullptr;
    AnimationGoodElemSprite* rewardIcon = nullptr;
    Node* rewardMask = nullptr;
    Countdown* countdown = nullptr;
    Text *titleText = nullptr, *scheduleText = nullptr, *rewardText = nullptr;
};

// Opens where goals of that kind are furthered, or tells from which level on that is possible.
void goToGoal(int kind);
