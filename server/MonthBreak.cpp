// The month event's breaking of battle arrays. A tab opens when the one before it has been won, because the client
// keeps only one level's enemies. A rival's team holds the current level, with effects of its own, until the player
// wins it or pays for others.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/MonthStages.h"
#include "server/SamplePlayers.h"
#include "server/StageOpponents.h"

namespace {

constexpr int kFirstDefenders = 2; // a new lord has one more himself

int tabCount() { return static_cast<int>(monthTabs(AC_BREAK).size()); }

// The last one that is open.
int currentTab(const ServerCall& call) {
    int tab = 1;
    while (tab < tabCount() && currentMonthWar(call, AC_BREAK, tab) == 0) ++tab;
    return tab;
}

int levelsWon(const ServerCall& call) {
    int won = 0;
    for (int tab = 1; tab <= tabCount(); ++tab) won += jsonInt(readMonthTab(call, AC_BREAK, tab), "won");
    return won;
}

std::vector<const Json::Value*> rivals(ServerCall& call) {
    std::vector<const Json::Value*> others = call.world.players();
    std::erase_if(others, [](const Json::Value* one) { return !isRival(jsonText(*one, "code")); });
    return others;
}

void tellEnemies(ServerCall& call, const War& war, Json::Value& told) {
    Json::Value& progress = monthProgress(call, AC_BREAK);
    const int won = levelsWon(call);
    told["seid_war"] = eventEffects(monthRound(call.now).number + won + jsonInt(progress, "resets"));
    tellOpponent(stageOpponent(call, progress, rivals(call), war), kFirstDefenders + won, told);
}

const ServesMonthActivity arrays(AC_BREAK, [](ServerCall& call) {
    Json::Value told;
    for (int tab = 1; tab <= currentTab(call); ++tab)
        told[std::to_string(tab)]["curWarID"]["warID"] = currentMonthWar(call, AC_BREAK, tab);
    Json::Value& open = told[std::to_string(currentTab(call))];
    open["consume"] = goodsRecords({{kBreakTally, 1}});
    if (const War war = War::find(currentMonthWar(call, AC_BREAK, currentTab(call)))) tellEnemies(call, war, open);
    return told;
});

bool isArray(const War& war) { return MonthLevel::of(war.id).kind == AC_BREAK; }

std::string whyArrayIsClosed(ServerCall& call, const War& war) {
    return war.id == currentMonthWar(call, AC_BREAK, currentTab(call)) ? "" : "请挑战当前的军阵。";
}

void endArray(ServerCall& call, const War&, bool won, Json::Value&) {
    if (won) leaveStage(monthProgress(call, AC_BREAK));
}

const ExtendsWars levels(kMonthWars, {.holds = isArray, .refusal = whyArrayIsClosed, .onEnd = endArray});

const ServesFunction reset("resetActivitiesBreakWar", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_BREAK)) return Json::Value();
    const War war = War::find(currentMonthWar(call, AC_BREAK, currentTab(call)));
    if (!war) return call.refuse("所有军阵都已攻破。");
    if (!takeGoods(call.player, {{kBreakTally, 1}})) return call.refuse("破阵令不足。");
    Json::Value& progress = monthProgress(call, AC_BREAK);
    countUp(progress, "resets");
    exchangeStageOpponent(progress);
    Json::Value result;
    tellEnemies(call, war, result);
    tellCount(call.player, kBreakTally, result); // the client takes no price off by itself
    return result;
});

} // namespace
