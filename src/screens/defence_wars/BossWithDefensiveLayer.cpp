/*
 * Builds a panel with one card for each entry of kDoors. Tapping a card only sends the request of
 * its mode; nothing here handles the answer or closes the panel, which goes away through its
 * corner button.
 */
#include "screens/defence_wars/BossWithDefensiveLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/challenges/TowerParts.h"
#include "screens/defence_wars/DefensiveBattleRuleLayer.h"

namespace {

// The lambdas capture nothing and so convert to plain function pointers, which lets the table be
// constexpr.
constexpr struct {
    const char *name, *caption;
    void (*open)(GetNetDateTool&);
} kDoors[] = {
    {"defence", "fangyuzhan", [](GetNetDateTool& net) { net.sendDefensiveBattleMapRequest(false); }},
    {"boss", "bosszhan", [](GetNetDateTool& net) { net.sendBossWarRequest(); }},
};

} // namespace

bool BossWithDefensiveLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kTowerVeil));
    Sprite* panel = addPicture(this, "img_ui/qianlixing/zhumota/pannel_1.png", uiScreenCentre());
    addPicture(panel, "img_ui/Defensive_war/text_10.png", {middleOf(panel).x, panel->getContentSize().height - 14},
               kAtTop);
    addCornerClose(panel, 10, [this] { removeFromParent(); });
    addRulesButton(panel, [] { openScreen(BossWithDefensiveRuleLayer::create()); });
    int place = 0;
    for (const auto& [name, caption, open] : kDoors) {
        // Pictures count from 1 and places from 0, so this must come before place++ below: the
        // first card takes picbg_1 at place 0.
        const std::string picture = Fmt("img_ui/Defensive_war/picbg_%d.png", place + 1);
        addTowerCard(panel, name, picture, place++, LL(caption), {255, 210, 129},
                     [open = open] { open(*GetNetDateTool::getInstance()); });
    }
    return true;
}
