// The defensive war and the boss war.
#include "gallery/Gallery.h"

#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/defence_wars/BossBattleRankLayer.h"
#include "screens/defence_wars/BossRankRewardLayer.h"
#include "screens/defence_wars/BossWithDefensiveLayer.h"
#include "screens/defence_wars/DefensiveBattleCityInfoLayer.h"
#include "screens/defence_wars/DefensiveBattleMainLayer.h"
#include "screens/defence_wars/DefensiveBattleRankLayer.h"
#include "screens/defence_wars/DefensiveBattleRuleLayer.h"
#include "screens/defence_wars/DefensiveBattleSweepBoxLayer.h"
#include "screens/defence_wars/ShowBossInfoLayer.h"

namespace {

// The ids are used both as boss ids for ShowBossInfoLayer and as the warID of the ranking request.
constexpr int kFirstBoss = 16001, kDestinyBoss = 24205;

// field: empty for a function that asks for none.
Gallery::State answered(const char* caption, const char* function, const std::string& field, int value,
                        std::function<void(const Json::Value&)> open) {
    // The lambda copies the field and the opener, but of caption and function only the pointers.
    // The function name must therefore outlive the state, as the string literals passed here do.
    return Gallery::action(caption, [=] {
        NetForm form = NetForm::ofPlayer();
        // The value travels only together with a field name. The first boss ranking, for instance,
        // adds warID = 16001 to the player's form.
        if (!field.empty()) form.add(field.c_str(), value);
        // The running scene is looked up when the state is chosen, not when the page is built,
        // since no scene need exist during static initialisation.
        ITools::getInstance()->call(function, form, Director::getInstance()->getRunningScene(),
                                    [open](const Json::Value& result) { open(result); });
    });
}

// What the veteran has won this week is known from then on.
Gallery::State siege(const char* caption, std::function<void(DefensiveBattleMainLayer*)> open) {
    // Every state made here asks for the guard data again, so the cities screen is built from a
    // fresh reply and not from one kept by an earlier state.
    return answered(caption, "getGuardData", "", 0, [open](const Json::Value& result) {
        auto* cities = DefensiveBattleMainLayer::create(result);
        // The cities screen is opened first and only then handed to the callback. What the
        // callback opens therefore comes after it, and the callback can call methods on a screen
        // that is already in place.
        openScreen(cities);
        open(cities);
    });
}

Gallery::State city(const char* caption, int mapId) {
    // The stage chooser is reached through the cities screen's own method, so it works on the data
    // of the reply that built that screen.
    return siege(caption, [mapId](DefensiveBattleMainLayer* cities) { cities->layerFightBack(mapId); });
}

Gallery::State hunters(const char* caption, int warId, bool isSingleWar) {
    // The war id serves twice: it goes out in the request and is then given to the layer with the
    // reply, so the two cannot differ.
    return answered(caption, "getPlayerGuardBossRank", "warID", warId, [=](const Json::Value& result) {
        openScreen(BossBattleRankLayer::create(result, warId, isSingleWar));
    });
}

const Gallery::Page doors("BossWithDefensiveLayer", {Gallery::screen("攻守之道", BossWithDefensiveLayer::create)});
// The first state needs nothing beyond the cities screen, hence the empty callback. The boss war
// passes no callback at all: GetNetDateTool is left to deal with its own reply.
const Gallery::Page wars("DefensiveBattleMainLayer",
                         {siege("防御战", [](DefensiveBattleMainLayer*) {}),
                          Gallery::action("强敌战", [] { GetNetDateTool::getInstance()->sendBossWarRequest(); })});
// Four maps of one chooser, 61 to 64, each behind its own guard data request.
const Gallery::Page stages("DefensiveBattleChooseLayer",
                           {city("初战", 61), city("有伤", 62), city("第二页", 63), city("已守住", 64)});
const Gallery::Page stage("DefensiveBattleCityInfoLayer",
                          {Gallery::screen("当前", [] { return DefensiveBattleCityInfoLayer::create(6101, true); }),
                           Gallery::screen("未到", [] { return DefensiveBattleCityInfoLayer::create(6612, false); })});
// The box is created inside the siege callback, so the guard data has arrived and the cities
// screen is open before it appears.
const Gallery::Page sweep("DefensiveBattleSweepBoxLayer", {siege("扫荡所得", [](DefensiveBattleMainLayer*) {
                              openScreen(DefensiveBattleSweepBoxLayer::create(63));
                          })});
// The second boss is the id after the first, 16001 + 1 = 16002.
const Gallery::Page boss("ShowBossInfoLayer",
                         {Gallery::screen("颜良", [] { return ShowBossInfoLayer::create(kFirstBoss); }),
                          Gallery::screen("董卓", [] { return ShowBossInfoLayer::create(kFirstBoss + 1); })});
const Gallery::Page defenders("DefensiveBattleRankLayer",
                              {answered("通关数", "getGuardRank", "id", 1, [](const Json::Value& result) {
                                  openScreen(DefensiveBattleRankLayer::create(result));
                              })});
// The flag goes with the id: the ordinary boss is shown with isSingleWar false, the destiny boss
// with true.
const Gallery::Page hunt("BossBattleRankLayer",
                         {hunters("强敌", kFirstBoss, false), hunters("天命之敌", kDestinyBoss, true)});
const Gallery::Page rewards("BossRankRewardLayer", {Gallery::screen("排名奖励", BossRankRewardLayer::create)});
const Gallery::Page rules("DefensiveBattleRuleLayer",
                          {Gallery::screen("防御战", [] { return DefensiveBattleRuleLayer::create(kDefensiveWar); }),
                           Gallery::screen("强敌战", [] { return DefensiveBattleRuleLayer::create(kBossWar); })});
const Gallery::Page doorRules("BossWithDefensiveRuleLayer",
                              {Gallery::screen("攻守之道", BossWithDefensiveRuleLayer::create)});

} // namespace
