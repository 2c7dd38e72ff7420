#pragma once

#include "core/YxNode.h"

// One chapter of the campaign as a map: its stages with their stars, the event stages as
// figures, and an arrow over the next one to play. The stage selection makes a new one for
// every chapter that it shows, and hears of taps by notifications whose object is the map.
class WarSelectMap : public YxNode {
public:
    // nextWarId: kNoWarId for no arrow.
    static WarSelectMap* create(int mapId, int nextWarId) { return createRef<WarSelectMap>(mapId, nextWarId); }
    const char* className() const override { return "WarSelectMap"; }
    using YxNode::init;
    bool init(int shownMapId, int nextWar);

    // Only the marks of the stages that were played today.
    void reloadItems();
    // The stage does not lie before the next one to play.
    bool isOldDataShowWar(int warId) const { return warToOrder[warId] >= warToOrder[nextWarId]; }

    int tappedWarId = 0;
    int tappedEventWarId = 0;
    Weak<Node> tappedEventSprite;
    std::map<int, int> stageList; // the stages in the layout's order, from 0

private:
    void initAllWarIds();
    void initUI();
    void initMap();
    void forEachStage(const char* group, const std::function<void(Widget*, const NetWarInfo&)>& visit) const;
    void showStage(Widget* node, const NetWarInfo& war);
    void showEventStage(Widget* node, const NetWarInfo& war);
    void addRunWar(int warId, Node* node);

    int mapId = 0;
    int nextWarId = 0;
    IntMap warToOrder;        // 0 for what is no part of the campaign's line
    Node* rootNode = nullptr; // null for a map without a layout
};
