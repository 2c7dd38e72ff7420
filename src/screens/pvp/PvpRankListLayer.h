#pragma once

#include "core/YxLayer.h"

class PvpRankListTableView;
class TabBar;

// The ranking of the arena or of the glorious war, and what its places are worth.
class PvpRankListLayer : public YxLayer {
public:
    // kind: 0 the arena, 1 the glorious war.
    static PvpRankListLayer* create(int kind) { return createRef<PvpRankListLayer>(kind); }
    const char* className() const override { return "PvpRankListLayer"; }
    using YxLayer::init;
    bool init(int kind);

    // The list has heard of the player's own place.
    void childCallBack(Json::Value result) override;

private:
    void addHeader(Sprite* frame);
    void addTabs(Sprite* frame);
    void showTab(int tab);

    Node* rankNode = nullptr;
    Sprite* rewardText = nullptr; // takes its place on the other tab
    Label *rankNumLab = nullptr, *nameLab = nullptr, *scoreNumLab = nullptr;
    PvpRankListTableView* tableView = nullptr;
};
