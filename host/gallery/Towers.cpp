// The trial tower, the expedition's rounds and the battle tower.
#include "gallery/Gallery.h"

#include "core/ChessApplication.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/challenges/BattleTowerLayer.h"
#include "screens/challenges/ExpeditionMainLayer.h"
#include "screens/challenges/ExpeditionRuleLayer.h"
#include "screens/challenges/GameBattleSelectSeidInfo.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "screens/challenges/SelectSeidLayer.h"
#include "screens/challenges/TowerPopLayer.h"
#include "screens/challenges/TrailTowerRankLayer.h"
#include "screens/challenges/TrailTowerRankRewardLayer.h"

namespace {

using Cards = GameBattleSelectSeidLayer;

// Makes a state that asks the server for the named function and hands the reply to open, which
// builds the screen.
Gallery::State answered(const char* caption, const char* function, std::function<void(Json::Value)> open) {
    return Gallery::action(caption, [=] {
        // The running scene is looked up when the state is opened, not when the page is made. The
        // reply's handler has its own copy of open, since the reply may come after this action has
        // returned.
        ITools::getInstance()->call(function, NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                    [open](const Json::Value& result) { open(result); });
    });
}

// Fills the pool with sample cards and shows the list in the given kind.
Gallery::State cards(const char* caption, int kind) {
    return Gallery::screen(caption, [kind] {
        // The pool is cleared first so that the keys start at 1 again. Three runs of six cards
        // follow, 3001 to 3006, 3101 to 3106 and 3121 to 3126; the key is the size before
        // inserting plus one, so they get keys 1 to 18.
        history->poolSeidMap.clear();
        for (const int first : {3001, 3101, 3121})
            for (int card = first; card < first + 6; ++card)
                history->poolSeidMap.emplace(history->poolSeidMap.size() + 1, card);
        // The war's cards are a copy of the pool, so both hold the same 18 under the same keys.
        history->warSeidMap = history->poolSeidMap;
        Cards* list = Cards::create(1, nullptr, kind);
        // Only the slot kind has a card to compare with. 3111 lies outside the three runs, so it
        // isn't one of the cards in the list.
        if (kind == Cards::kForSlot) list->setCurSeidShow(3111);
        return list;
    });
}

// The hidden rounds take over the wounds, which the roster shows.
void openBattleTower(Json::Value info) {
    ExpeditionMainLayer* rounds = ExpeditionMainLayer::create(info, false);
    // Named before it is opened, so the screen is never open without the name that marks it as
    // hidden.
    rounds->setName(ExpeditionMainLayer::kHiddenName);
    openScreen(rounds);
    // Opened second, so that the rounds are already there when the tower comes up. Both are built
    // from the same reply.
    openScreen(BattleTowerLayer::create(info));
}

// Builds the tower from the given JSON alone, without a request and without the hidden rounds.
Gallery::State battleTower(const char* caption, const char* changes) {
    return Gallery::screen(caption, [changes] { return BattleTowerLayer::create(parseJson(changes)); });
}

const Gallery::Page trialTower("GameBattleTrailTowerLayer", {Gallery::action("试炼塔", [] {
                                   GetNetDateTool::getInstance()->sendGetTrailTowerRequestInfo();
                               })});
// The three cards offered are keyed 1 to 3.
const Gallery::Page offer("SelectSeidLayer", {Gallery::screen("三选一", [] {
                              return SelectSeidLayer::create({{1, 3001}, {2, 3112}, {3, 3126}}, nullptr);
                          })});
const Gallery::Page list("GameBattleSelectSeidLayer",
                         {cards("装牌", Cards::kForSlot), cards("继承", Cards::kNewPool),
                          cards("覆盖", Cards::kGiveWay), cards("查看", Cards::kViewPool)});
// The comparison is reached through the same list as the slot state above, since that kind sets
// the card shown.
const Gallery::Page info("GameBattleSelectSeidInfo", {cards("对比", Cards::kForSlot)});
const Gallery::Page ranking("TrailTowerRankLayer", {answered("排行", "getGauntletRank", [](Json::Value result) {
                                openScreen(TrailTowerRankLayer::create(result));
                            })});
// The create function takes no arguments, so it is passed as it is, without a lambda around it.
const Gallery::Page rewards("TrailTowerRankRewardLayer",
                            {Gallery::screen("排名奖励", TrailTowerRankRewardLayer::create)});
const Gallery::Page rounds("ExpeditionMainLayer",
                           {Gallery::action("远征", [] { GetNetDateTool::getInstance()->sendExpeditionRequest(); })});
const Gallery::Page rules("ExpeditionRuleLayer",
                          {Gallery::screen("远征", [] { return ExpeditionRuleLayer::create(1); }),
                           Gallery::screen("重楼", [] { return ExpeditionRuleLayer::create(2); })});
// The first state uses the player's real progress and opens the hidden rounds too. The other two
// set the war themselves: 8025 with an opponent's name, level and heroes, and 8030 with isPass set
// and no opponent.
const Gallery::Page tower("BattleTowerLayer",
                          {answered("重楼", "getMyNounInfo", openBattleTower),
                           battleTower("高层", R"({"curWarID": 8025, "name": "江东小小霸王", "lv": 77, "CE": 123456,
                                                  "formationId": 2, "heros": [25, 2, 5]})"),
                           battleTower("登顶", R"({"curWarID": 8030, "isPass": 1})")});
const Gallery::Page sweep("TowerPopLayer",
                          {Gallery::screen("讨伐", [] { return TowerPopLayer::create(15, nullptr); })});

} // namespace
