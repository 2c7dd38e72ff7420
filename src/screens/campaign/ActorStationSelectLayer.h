#pragma once

#include "ui/kit/ListLayer.h"

// Picks the garrison of one map, shows what it would yield, and sends it whole. Whoever
// shows garrisons hears of the reply by kGarrisonChanged.
class ActorStationSelectLayer : public ListLayer {
public:
    static ActorStationSelectLayer* create(const NetMapName* map) { return createRef<ActorStationSelectLayer>(map); }
    const char* className() const override { return "ActorStationSelectLayer"; }

    using ListLayer::init;
    bool init(const NetMapName* warMap);
    void onEnter() override;

    int candidateAt(int index) const { return candidates[index]; }
    // From 1, in the order of picking; 0 for who is not picked.
    int orderOf(int heroId) const;

private:
    int itemCount() const override { return static_cast<int>(candidates.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { selectStationActor(index); }

    void initElemData();
    void initControl();
    void initEleShow();
    void selectStationActor(int index);
    void updateGainShow();
    void sendGarrison(const std::vector<int>& heroIds);
    void takeGarrison(const Json::Value& result);

    const NetMapName* map = nullptr;
    std::vector<int> candidates; // hero ids
    std::vector<int> selection;  // hero ids, as they were picked
    Node* bg = nullptr;
    Button* confirmButton = nullptr;
};
