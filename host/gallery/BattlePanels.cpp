// The panels over the battle map.

#include "battle/hud/BattleActorInfoLayer.h"
#include "battle/hud/BattleActorNumLayer.h"
#include "battle/hud/BattleActorStateLayer.h"
#include "battle/hud/PullBackOrEndLayer.h"
#include "battle/hud/SelectGoodAndSkillLayer.h"
#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/hud/SysGoodAndSkillLayer.h"
#include "gallery/Gallery.h"

namespace {

// The veteran's general who knows most strategies, as the one who acts.
HistoryActor* strategist() {
    // Stays null when the player has no generals in ownHeroIndexList, so callers need a battle
    // that is already set up.
    HistoryActor* best = nullptr;
    for (const auto& [position, actorId] : history->ownHeroIndexList) {
        HistoryActor* general = history->actorMap.at(actorId);
        // The strict comparison keeps the first of equals: with 3, 5 and 5 skills the second
        // general is taken.
        if (!best || general->skills.size() > best->skills.size()) best = general;
    }
    // The choice is also stored as curActor, which chooser() relies on although it drops the
    // returned pointer.
    return history->curActor = best;
}

HistoryActor* generalInStates() {
    // at() throws if the battle has no actor 1, where operator[] would quietly add an empty entry.
    HistoryActor* general = history->actorMap.at(1);
    // Poison, rage, and four that change his abilities.
    general->updateActorBuff({{1, 2}, {20, 3}, {101, 1}, {106, 1}, {107, 1}, {112, 1}}, nullptr, nullptr, false);
    return general;
}

// Works for a panel whose create takes an actor and a second pointer, null here. The general gets
// his states inside the lambda, so they are applied when the state is opened and not while the
// page constants are being built.
template <class Panel>
Gallery::State unitPanel(const char* caption) {
    return Gallery::screen(caption, [] {
        Layer* panel = Panel::create(generalInStates(), nullptr);
        // Moves the panel away from its parent's lower left corner, where a node stands by
        // default.
        panel->setPosition(250, 64);
        return panel;
    });
}

const Gallery::Page attributes("BattleActorInfoLayer", {unitPanel<BattleActorInfoLayer>("能力")});
const Gallery::Page counts("BattleActorNumLayer", {unitPanel<BattleActorNumLayer>("数值")});
const Gallery::Page states("BattleActorStateLayer", {unitPanel<BattleActorStateLayer>("状态")});

// The general is looked up inside the lambda, because history has no battle to search while the
// constants of this file are initialised. The viewing state uses another create, which takes only
// the general.
Gallery::State picker(const char* caption, int kind) {
    return Gallery::screen(caption, [kind] { return SysGoodAndSkillLayer::create(nullptr, kind, true, strategist()); });
}

const Gallery::Page pickers("SysGoodAndSkillLayer",
                            {picker("策略", kPicksStrategies), picker("道具", kPicksItems),
                             Gallery::screen("查看", [] { return SysGoodAndSkillLayer::create(strategist()); })});

Gallery::State chooser(const char* caption, int mode) {
    return Gallery::screen(caption, [mode] {
        // Called for its side effect: this form of create takes no actor, so the general has to be
        // in curActor beforehand.
        strategist();
        return SelectGoodAndSkillLayer::create(nullptr, mode, true);
    });
}

const Gallery::Page choosers("SelectGoodAndSkillLayer",
                             {chooser("策略", kPicksStrategies), chooser("道具", kPicksItems),
                              Gallery::screen("查看", [] { return SelectGoodAndSkillLayer::create(strategist()); })});

// Only the kind differs between the seven boxes; the last two arguments stay at 10 and 0 for all
// of them.
Gallery::State box(const char* caption, int kind) {
    return Gallery::screen(caption, [kind] { return ShortcutFunctionLayer::create(nullptr, kind, 10, 0); });
}

const Gallery::Page
    boxes("ShortcutFunctionLayer",
          {box("结束回合", ShortcutFunctionLayer::kEndRound), box("撤退", ShortcutFunctionLayer::kRetreat),
           box("离开战斗", ShortcutFunctionLayer::kLeaveBattle), box("数据异常", ShortcutFunctionLayer::kInvalidData),
           box("征收", ShortcutFunctionLayer::kLevy), box("元宝征收", ShortcutFunctionLayer::kLevyWithNotice),
           box("扫荡", ShortcutFunctionLayer::kSweep)});

// The types are PullBackOrEndLayer's own. ShortcutFunctionLayer has constants of the same names,
// and the two sets must not be mixed.
Gallery::State question(const char* caption, int type) {
    return Gallery::screen(caption, [type] { return PullBackOrEndLayer::create(nullptr, type); });
}

const Gallery::Page questions("PullBackOrEndLayer", {question("结束回合", PullBackOrEndLayer::kEndRound),
                                                     question("撤退", PullBackOrEndLayer::kRetreat)});

} // namespace
