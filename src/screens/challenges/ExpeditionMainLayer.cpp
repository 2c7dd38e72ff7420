/*
 * Shows a card for each of the two rounds and lets the player into the open one. init first has
 * initData carry the reply over into history, because the cards are made from the expeditionMap
 * that it fills. That also happens when the panel is hidden, so the generals' carried values are
 * renewed either way, while the reload on a new day is set up just for a visible panel.
 */
#include "screens/challenges/ExpeditionMainLayer.h"

#include "core/ChessApplication.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/ExpeditionRuleLayer.h"
#include "screens/challenges/TowerParts.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr const char* kRoundNames[] = {"shilianta", "yuanzhen"};

} // namespace

void ExpeditionMainLayer::removeHidden() {
    // Finds the screen by its layer name, so callers need no pointer to it; when none stands
    // there, nothing happens.
    if (Layer* hidden = ChessApplication::getInstance()->getFounctionLayerByName(kHiddenName))
        hidden->removeFromParent();
}

bool ExpeditionMainLayer::init(Json::Value result, bool showPanel) {
    if (!YxLayer::init()) return false;
    initData(result);
    addChild(LayerColor::create(kTowerVeil));
    panel = addPicture(this, "img_ui/qianlixing/zhumota/pannel_1.png", uiScreenCentre());
    panel->setVisible(showPanel);
    addPicture(panel, "img_ui/qianlixing/zhumota/text_1.png", {middleOf(panel).x, panel->getContentSize().height - 14},
               kAtTop);
    addCornerClose(panel, 10, [this] { removeFromParent(); });
    addRulesButton(panel, [] { openScreen(ExpeditionRuleLayer::create(ExpeditionRuleLayer::kOfRounds)); });
    for (const auto& [round, isOpen] : history->expeditionMap) addCard(round, isOpen);
    if (showPanel) reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendExpeditionRequest(); });
    return true;
}

// Without its panel it has no close button, and the screen that should cover it may have failed to come.
void ExpeditionMainLayer::onTouchEnded(Touch*, Event*) {
    if (!panel->isVisible()) removeFromParent();
}

void ExpeditionMainLayer::initData(const Json::Value& result) {
    // Emptied because init makes a card for every entry it finds, and ExpeditionNewMainLayer
    // stores its choice in this same map under 100, for which kRoundNames has no name.
    history->expeditionMap.clear();
    // The server counts rounds from 1, the map from 0: a curRound of 2 opens entry 1 and closes
    // entry 0. A number other than 1 or 2 leaves both closed.
    for (int round = 0; round < std::ssize(kRoundNames); ++round)
        history->expeditionMap[round] = round + 1 == jsonInt(result, "curRound");
    history->carriedHeroHp = jsonIds(jsonMember(result, "heroHpArr"));
    history->carriedHeroMp = jsonIds(jsonMember(result, "heroMpArr"));
}

void ExpeditionMainLayer::addCard(int round, bool isOpen) {
    const TowerCard card =
        addTowerCard(panel, Fmt("round%d", round), Fmt("img_ui/qianlixing/zhumota/pic_%d.png", round + 1), round,
                     LL(kRoundNames[round]), isOpen ? Color3B(255, 210, 129) : Color3B(196, 196, 196), [=] {
                         // The state is captured when the card is made, so a round that opens
                         // later needs a new screen.
                         if (!isOpen) return toast(LL("timehasnotime"));
                         GetNetDateTool::getInstance()->sendExpeditionRequestByTag(round);
                     });
    if (!isOpen) markClosed(card);
}
