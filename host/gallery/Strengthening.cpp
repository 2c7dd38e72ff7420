/*
 * Shows the treasure workshop's strengthening, composing and melting panes, in the newer and the
 * older page, and the rules windows. Most states are a single workshopState with a function, the
 * treasures to put in and, for the older page, its kind. Where that is not enough, a helper opens
 * the workshop with workshopAt and then works on the current pane, or changes the player for a
 * moment while the workshop is built.
 */
#include "gallery/Workshop.h"

#include "model/PlayerInfo.h"
#include "screens/treasure_strengthening/StrengthenPromptLayer.h"
#include "screens/treasure_strengthening/TreasureComposeNode.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "ui/kit/MenuListSprite.h"

namespace {

constexpr WorkshopPage::Kind kOlder = WorkshopPage::kStrengthenPage;

// Lends the player a strengthen day for as long as the workshop takes to build. The layer
// therefore has to read the day during its creation; whatever reads it later finds the former
// values.
Layer* onStrengthDay() {
    PlayerInfo& player = *history->playerInfo;
    const bool formerDay = std::exchange(player.strengthDay, true);
    // The day and its bonuses are swapped as a pair and restored as a pair, so the player is never
    // left with one from the sample and one of his own.
    const auto formerBonuses = std::exchange(player.strengthDayMap, {{12, 10}});
    Layer* workshop = workshopAt({kStrengthenFunction, {115}});
    player.strengthDay = formerDay;
    player.strengthDayMap = formerBonuses;
    return workshop;
}

Layer* inPeakMode() {
    // The same id twice puts two treasures of one kind in the pane. Peak mode is switched on
    // afterwards, on the pane that is then current.
    TreasureFunLayer* workshop = workshopAt({kComposePaneFunction, {283, 283}});
    // The cast is unchecked, so it holds only while kComposePaneFunction opens a
    // TreasureComposeNode.
    static_cast<TreasureComposeNode*>(workshop->getCurPage()->getCurPane())
        ->switchNodes(TreasureComposeNode::kPeakMode);
    return workshop;
}

Layer* meltingTen() {
    TreasureFunLayer* workshop = workshopAt({kMeltFunction, {}, kOlder});
    WorkshopPane* pane = workshop->getCurPage()->getCurPane();
    // The menu is found by its name and the entry is run as a call, before the treasures are
    // chosen. Renaming tsMenuList would break this step.
    static_cast<MenuListSprite*>(pane->getChildByName("tsMenuList"))->RunFunction(2);
    pane->choose(treasuresOf({101, 106, 112, 118, 124, 115}));
    return workshop;
}

Gallery::State rulesOf(const char* caption, int function) {
    return Gallery::screen(caption, [function] { return StrengthenPromptLayer::create(function); });
}

// The captions hold only while the treasures with these ids are in the matching condition, such as
// 110 broken and 225 at its limit. With no ids nothing is chosen.
const Gallery::Page strengthen("TreasureStrengthenNewNode", {workshopState("未选", {kStrengthenFunction}),
                                                             workshopState("已选", {kStrengthenFunction, {120}}),
                                                             workshopState("破损", {kStrengthenFunction, {110}}),
                                                             workshopState("上限", {kStrengthenFunction, {225}}),
                                                             Gallery::screen("强化日", onStrengthDay)});

const Gallery::Page
    compose("TreasureComposeNode",
            {workshopState("未选", {kComposePaneFunction}), workshopState("升星", {kComposePaneFunction, {104, 104}}),
             Gallery::screen("巅峰", inPeakMode), workshopState("灵威", {kComposePaneFunction, {283, 283, 283, 283}})});

// The empty braces stand for no treasures; they are needed because the page's kind comes third.
const Gallery::Page olderPage("TreasureStrengthenLayer", {workshopState("未选", {kOldStrengthenFunction, {}, kOlder})});
const Gallery::Page olderStrengthen("StrengthenPane", {workshopState("已选", {kOldStrengthenFunction, {115}, kOlder}),
                                                       workshopState("满级", {kOldStrengthenFunction, {225}, kOlder})});
const Gallery::Page melt("MeltingPane",
                         {workshopState("一件", {kMeltFunction, {101}, kOlder}), Gallery::screen("十件", meltingTen)});

const Gallery::Page rules("StrengthenPromptLayer",
                          {rulesOf("强化", kOldStrengthenFunction), rulesOf("熔炼", kMeltFunction),
                           rulesOf("铸造", kCastingFunction), rulesOf("洗练", kWashFunction),
                           rulesOf("炼化", kArtificeFunction), rulesOf("附魔", kEnchantFunction)});

} // namespace
