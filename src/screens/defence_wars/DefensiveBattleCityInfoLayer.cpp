/*
 * Builds a pop-up over a dimmed screen for one stage: its name, description, level demand, rewards
 * and a fight button. init lays the panel out from top to bottom: addTexts answers the height at
 * which addRewards goes on, so the optional level line moves what lies below it. The button hands
 * the stage to chooseFighters, which checks the level before it opens the roster.
 */
#include "screens/defence_wars/DefensiveBattleCityInfoLayer.h"

#include "model/HistoryGoods.h"
#include "screens/campaign/StageParts.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/roster/RosterMode.h"
#include "ui/goods/GoodsElemSprite.h"

namespace {

constexpr Size kPanel{410, 280};
constexpr float kLeft = 20, kHeadingStep = 24;

} // namespace

bool DefensiveBattleCityInfoLayer::init(int warId, bool isCurrent) {
    // A stage without data makes init fail here, before anything is built.
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war || !YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 155}));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/pannel_3.png", 0, 1), {40, 80, 260, 120});
    panel->setContentSize(kPanel);
    uiAdd(this, panel, uiScreenCentre());
    addRewards(panel, *war, addTexts(panel, *war));
    addButton(panel, "fight", {.picture = kRedButton, .captionPicture = "img_ui/event/text1.png"},
              {kPanel.width / 2, 32}, [warId] { chooseFighters(warId, kDefensiveBattle, kDefensiveWarRoster); })
        ->setEnabled(isCurrent);
    closeOnTapOutside(this, panel);
    return true;
}

// Answers where the next section begins.
float DefensiveBattleCityInfoLayer::addTexts(Node* panel, const NetWarInfo& war) {
    // y runs down from the top edge: 280 - 9 = 271 for the name, 229 for the description, then 48
    // less after each section. The rewards thus begin at 181, or at 133 when a level is demanded.
    float y = kPanel.height - 9;
    addLabel(panel, war.war_name, {.size = 24, .color = {240, 220, 103}, .anchor = kAtTopLeft}, {kLeft, y});
    y -= 42;
    const auto addSection = [&](const char* heading, const std::string& text, const Color3B& color) {
        addPicture(panel, heading, {kLeft, y}, kAtTopLeft);
        addLabel(panel, text, {.size = 16, .color = color, .anchor = kAtTopLeft}, {kLeft, y - kHeadingStep});
        y -= 2 * kHeadingStep;
    };
    addSection("img_ui/yyt/text_2.png", war.describe, Color3B::WHITE);
    if (war.allow_lv != 0)
        addSection("img_ui/event/new/text_3.png", Fmt("%s: %d", LL("ccwjdjxy"), war.allow_lv), {255, 90, 80});
    return y;
}

void DefensiveBattleCityInfoLayer::addRewards(Node* panel, const NetWarInfo& war, float top) {
    constexpr Size kStrip{370, 52};
    constexpr float kStep = 50;
    addPicture(panel, "img_ui/Defensive_war/text_6.png", {kLeft, top}, kAtTopLeft);
    ScrollView* strip =
        uiAdd(panel, ScrollView::create(kStrip), {kLeft, top - kHeadingStep - kStrip.height}, kAtBottomLeft);
    strip->setDirection(ScrollView::Direction::HORIZONTAL);
    strip->setContentSize(Size(kStep * static_cast<float>(war.first_reward.size()), kStrip.height));
    // The key is the icon's place in the strip: key 2 stands at x = 100.
    for (const auto& [place, goods] : war.first_reward) {
        GoodsElemSprite* icon = GoodsElemSprite::create(1, 1, 0.7f, false);
        uiAdd(strip, icon, {kStep * static_cast<float>(place), 2}, kAtBottomLeft);
        // A deque leaves its elements where they are when it grows at the end, so the icons made
        // earlier still point at valid goods.
        showStageReward(icon, shownGoods.emplace_back(), goods);
        icon->setSupDrag(true);
    }
}
