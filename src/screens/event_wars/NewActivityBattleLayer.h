#pragma once

#include "screens/event_wars/ActivityBattleData.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

// The star-and-track event war: the player's level on its track of rewards, and those of either track. It leads to
// the wars that bring the stars, and to the purchase of the high track. Nothing in the game opens it.
class NewActivityBattleLayer : public ListLayer {
public:
    // Of the reply to "getStarTrackWar". Null for an event that says too little.
    static NewActivityBattleLayer* create(const Json::Value& event) { return createRef<NewActivityBattleLayer>(event); }
    const char* className() const override { return "NewActivityBattleLayer"; }
    using ListLayer::init;
    bool init(const Json::Value& event);

    // How the purchase has ended.
    void RunFunction(int outcome) override;

    const ActivityBattleRewardData& shownTrack() const { return battleData->rewardTracks[curTrack]; }
    void claim(int index);

private:
    int itemCount() const override { return static_cast<int>(shownTrack().levels.size()); }
    ListCell* makeCell() override;

    void addLevelBar(Sprite* panel);
    void addWays(Sprite* panel);
    void addRewards(Sprite* panel);
    void updateShow();
    void buyHighTrack();

    EventBattleRecord battleData;
    int curTrack = ActivityBattleData::kNormal;
    bool oneKeyClaim = false;
    Label* lvLab = nullptr;
    Label* numLab = nullptr;
    Sprite* barSp = nullptr;
    PictureButton* buyButton = nullptr;
};
