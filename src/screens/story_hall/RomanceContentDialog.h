#pragma once

#include "core/YxLayer.h"

// The scrolling body of a scene's dialog: its story, its rewards and those of the first victory.
class RomanceContentWarInfoLayer : public Layer {
public:
    static RomanceContentWarInfoLayer* create(int warId) { return createRef<RomanceContentWarInfoLayer>(warId); }
    using Layer::init;
    bool init(int warId);

private:
    // These build upwards from y, and answer the height that they have come to.
    float addRewards(const GroupMap& rewards, const char* caption, const char* name, float y);
    float addCaption(const char* picture, float y);
};

// Tells of one scene of the story hall and leads to its battle. A tap beside it closes it.
class RomanceContentDialog : public YxLayer {
public:
    // Null for a stage that the tables lack.
    static RomanceContentDialog* create(int /*mapId*/, int warId) { return createRef<RomanceContentDialog>(warId); }
    const char* className() const override { return "RomanceContentDialog"; }
    using YxLayer::init;
    bool init(int shownWarId);

    void clickDispatchMenu();

private:
    int warId = 0;
};

// Every stage that comes before it has been cleared.
bool isSceneOpen(const NetWarInfo& war);
// Opens the roster for its battle.
void chooseTeamForScene(int warId);
// A window over a body of any height, showing its top.
ScrollView* addColumnView(Node* parent, Node* body, const Size& window, const Vec2& place);
