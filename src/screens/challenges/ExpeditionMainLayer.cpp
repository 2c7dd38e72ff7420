#include "screens/challenges/ExpeditionMainLayer.h"

#include "core/ChessApplication.h"
#include "core/SpriteGray.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/ExpeditionRuleLayer.h"
#include "screens/challenges/TowerParts.h"

namespace {

constexpr const char* kRoundNames[] = {"shilianta", "yuanzhen"};

} // namespace

void ExpeditionMainLayer::removeHidden() {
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
    Node* container = uiAdd(panel, Node::create(), {28, 26}); // both cards fit, so nothing scrolls
    for (const auto& [round, isOpen] : history->expeditionMap) addCard(container, round, isOpen);
    return true;
}

// Without its panel it has no close button, and the screen that should cover it may have failed to come.
void ExpeditionMainLayer::onTouchEnded(Touch*, Event*) {
    if (!panel->isVisible()) removeFromParent();
}

void ExpeditionMainLayer::initData(const Json::Value& result) {
    history->expeditionMap.clear();
    for (int round = 0; round < std::ssize(kRoundNames); ++round)
        history->expeditionMap[round] = round + 1 == jsonInt(result, "curRound");
    history->carriedHeroHp = jsonIds(jsonMember(result, "heroHpArr"));
    history->carriedHeroMp = jsonIds(jsonMember(result, "heroMpArr"));
}

void ExpeditionMainLayer::addCard(Node* container, int round, bool isOpen) {
    const ButtonLook look{.picture = Fmt("img_ui/qianlixing/zhumota/pic_%d.png", round + 1), .anchor = kAtLeft};
    PictureButton* card =
        addButton(container, Fmt("round%d", round), look, {90 + 216.0f * static_cast<float>(round), 150}, [=] {
            if (!isOpen) return toast(LL("timehasnotime"));
            GetNetDateTool::getInstance()->sendExpeditionRequestByTag(round);
        });
    const Vec2 top(middleOf(card).x, card->getContentSize().height);
    Sprite* mask = addPicture(card, "img_ui/guild/duplicate/cont_2.png", {top.x, 0}, kAtBottom);
    Sprite* plate = addPicture(card, "img_ui/guild/duplicate/cont_1.png", top - Vec2(0, 38), kAtTop);
    const Color3B color = isOpen ? Color3B(255, 210, 129) : Color3B(196, 196, 196);
    addLabel(plate, LL(kRoundNames[round]), {.size = 24, .color = color}, middleOf(plate));
    if (isOpen) return;
    for (Sprite* part : {card->getFace(), mask, plate}) addSpriteGray(part);
    addLabel(card, LL("openexpedition"),
             {.size = 14, .color = {255, 23, 0}, .outline = Color4B(0, 0, 0, 200), .anchor = kAtBottom},
             top - Vec2(0, 150));
}
