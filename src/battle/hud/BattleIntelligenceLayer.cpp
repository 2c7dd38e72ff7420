/*
 * Builds a panel once from the shared history and the screen's texts, and stops the screen's time
 * while it is open. init calls endTime before initControl draws anything; the close button and the
 * timer both end in removeLayer, which calls startTime, so the two calls stay paired. The helpers
 * lay out headline, conditions and tower effects on the same ground picture.
 */
#include "battle/hud/BattleIntelligenceLayer.h"

#include "battle/hud/BattleTitleLayer.h"
#include "battle/hud/HudParts.h"
#include "battle/view/BattleScreen.h"
#include "ui/generals/SeidElemSprite.h"

namespace {

constexpr float kShownSeconds = 4;
constexpr Color3B kHeading{255, 170, 32};
constexpr float kRoundX = 276;
constexpr Size kEffectsView{300, 115};

void addHeadline(Node* ground) {
    // The title may reach from 0 to 266 and is shrunk beyond that, so that it ends 10 short of the
    // round.
    const float y = heightOf(ground) + 6, room = kRoundX - 10;
    Label* title = addLabel(ground, BattleTitleLayer::stageTitle(),
                            {.size = 36, .color = kHeading, .anchor = kAtBottomLeft}, {0, y});
    title->setName("warTitle");
    if (widthOf(title) > room) scaleToWidth(title, room);
    addLabel(ground, Fmt("%s%d/%d", LL("huih"), std::max(history->GetCurRound(), 1), history->GetMaxRound()),
             {.size = 22, .anchor = kAtBottomLeft}, {kRoundX, y});
}

// The keys only give the order. Texts under the keys 3 and 7 become "1." at `top` and "2." 20
// below it.
void addConditions(Node* ground, const std::map<int, std::string>& texts, float top) {
    int line = 0;
    for (const auto& [key, text] : texts) {
        addLabel(ground, Fmt("%d.%s", line + 1, text), {.size = 18, .anchor = kAtTopLeft}, Vec2(40, top - 20 * line));
        ++line;
    }
}

// Hangs the effect below the list's origin, `depth` down; answers where the next one begins.
int addEffect(Node* list, int id, const Seid& effect, int depth) {
    SeidElemSprite* icon = uiAdd(list, SeidElemSprite::create(1, 0.7f, 0), Vec2(1, -depth), kAtTopLeft);
    icon->updateShowById(id, 0, false);
    addLabel(list, effect.sename, {.size = 14, .anchor = kAtLeft},
             icon->getPosition() + Vec2(widthOf(icon) + 8, -heightOf(icon) / 2));
    const Label* info = addLabel(list, effect.Info, {.size = 14, .anchor = kAtTopLeft, .width = kEffectsView.width},
                                 icon->getPosition() - Vec2(0, heightOf(icon) + 6));
    // An icon 30 high with a text 17 high moves depth from 0 to 61. Of the 14, 6 is the gap
    // between icon and text and 8 the gap before the next effect.
    return depth + static_cast<int>(heightOf(icon)) + static_cast<int>(heightOf(info)) + 14;
}

void addTowerEffects(Node* ground) {
    addLabel(ground, LL("dfew"), {.size = 16, .color = kHeading, .anchor = kAtBottomLeft}, {425, 140});
    Node* list = Node::create();
    int depth = 0;
    for (const auto& [id, _] : history->warSeidSet)
        if (const Seid* effect = vxData->m_mSeid[id]; effect && id != 0) depth = addEffect(list, id, *effect, depth);

    Layer* container = Layer::create();
    // Never lower than the view, so that a short list still begins at its top edge.
    container->setContentSize(kEffectsView.width, std::max<float>(depth, kEffectsView.height));
    uiAdd(container, list, {0, heightOf(container)});
    ScrollView* view = uiAdd(ground, ScrollView::create(kEffectsView, container), {425, 20});
    view->setDirection(ScrollView::Direction::VERTICAL);
    // Shows the top first: a depth of 200 gives an offset of -85, while a list that fits gives 0.
    view->setContentOffset({0, kEffectsView.height - heightOf(container)});
}

} // namespace

BattleIntelligenceLayer* BattleIntelligenceLayer::create(BattleScreen* screen, bool autoClose) {
    return createRef<BattleIntelligenceLayer>(screen, autoClose);
}

bool BattleIntelligenceLayer::init(BattleScreen* screen, bool closesItself) {
    // Returning before endTime matters: a layer that failed to start would never start the time
    // again.
    if (!screen || !YxLayer::init()) return false;
    battleScreen = screen;
    autoClose = closesItself;
    screen->endTime();
    initControl();
    return true;
}

void BattleIntelligenceLayer::initControl() {
    addBlackBackground();
    Sprite* ground = addPicture(this, "img_ui/war_ui/war_hero_bg5.png", uiScreenCentre() - Vec2(0, 40));
    // A script may show the panel before the first weather is set.
    addPicture(ground, Fmt("img_ui/war_ui/weather2_%d.png", std::max(history->getCurAir(), 1)), {414, 350}, kAtTopLeft);
    addButton(this, "close", {.picture = "img_ui/war_ui/close_ban1.png", .press = Press::none, .sound = kCloseSound},
              ground->getPosition() + middleOf(ground) + Vec2(30, -20), [this] { removeLayer(0); });
    addHeadline(ground);
    addConditions(ground, battleScreen->winTexts, 310);
    addConditions(ground, battleScreen->loseTexts, 125);
    if (history->battleType == kTrialTowerBattle && !history->warSeidSet.empty()) addTowerEffects(ground);
    if (autoClose) scheduleOnce(&BattleIntelligenceLayer::removeLayer, kShownSeconds);
}

void BattleIntelligenceLayer::removeLayer(float) {
    // The reference is weak: if the screen has gone, there is no time to start and only the panel
    // is removed. The unused float lets the scheduler call this method.
    if (battleScreen) {
        if (autoClose) battleScreen->openLayer = nullptr;
        battleScreen->startTime();
    }
    removeFromParent();
}
