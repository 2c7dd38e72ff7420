#pragma once

#include "core/YxLayer.h"

// Tells of one stage: its enemies' level, what it asks for and what it pays. It starts
// nothing itself: the opener hears {"type": "MainQuestDialog", "tag": …} with the dialog in
// childCallBack, and closes it. A tap beside it closes it without a word.
class MainQuestDialogLayer : public YxLayer {
public:
    // Daily stages pass the type of their map, 3 to 5.
    enum Kind { kEventStage = 1, kCampaignStage = 2, kLastSweptKind = 4 };
    enum Tag { kNoReport = 0, kSweep = 1, kBattle = 2, kLoneBattle = 3 };

    // Null for a stage that the tables lack.
    static MainQuestDialogLayer* create(int warId, int kind, EventDelegate* opener, bool canSweep, bool canFight) {
        return createRef<MainQuestDialogLayer>(warId, kind, opener, canSweep, canFight);
    }
    const char* className() const override { return "MainQuestDialogLayer"; }
    using YxLayer::init;
    bool init(int warId, int kind, EventDelegate* delegate, bool canSweep, bool canFight);

    // For openers: the button that a report names; kNoReport when it is another's.
    static int tagOf(const Json::Value& report);
    int getWarId() const { return dialogWarId; }

    // The tutorial's tap fights the stage.
    void childCallBack(Json::Value message) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    // These go down the frame from y, and answer the height that they have come to.
    float addHeader(const NetWarInfo& war);
    float addHeading(const char* picture, float y);
    float addConditions(const NetWarInfo& war, float y);
    float addCondition(const std::string& text, bool holds, float y);

    void addRewards(const NetWarInfo& war, float y);
    void addIcons(const GroupMap& rewards, float top);
    void addButtons(bool canSweep, bool canFight);
    void clickBattleMenu(Tag tag);
    void clickGoodsMenu(Ref* icon);

    int dialogWarId = 0;
    int dialogKind = 0;
    Weak<EventDelegate> opener;
    bool closeOnRelease = false;
    Node* frameNode = nullptr;
    std::map<int, HistoryGoods> rewardGoods; // by the tag of the icon
};
