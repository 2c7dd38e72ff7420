/*
 * Runs the month event's activities that are made of tabs of levels. A war id is looked up in the
 * tab tables to find its kind, tab and place, and each tab stores how many of its levels are won;
 * that number is also the index of the current level. The war rules check a level before the
 * fight, then pay rewards and move the tab on after it. The screens, the star boxes and the
 * defence's reset work on the same stored tabs, through monthTab for writing and readMonthTab for
 * reading.
 */
#include "server/MonthStages.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"
#include "server/Wounds.h"

namespace {

const std::map<LimitedLoopAcType, const char*> kTabTables = {{AC_DEFENCE, "net_defence_tab"},
                                                             {AC_STAR, "net_starSearch_tab"},
                                                             {AC_ROMANCE, "net_romance_tab"},
                                                             {AC_BREAK, "net_break_tab"},
                                                             {AC_ARMS_CHALLENGE, "net_armChallenge_tab"}};
constexpr const char* kScenes = "net_story_war";
constexpr int kMostStars = 3;

// --- victories ---------------------------------------------------------------------

bool isMonthLevel(const War& war) { return static_cast<bool>(MonthLevel::of(war.id)); }

// The paid war ids lie beside the tabs and not in them, so emptying a tab with resetMonthDefence
// does not make a first reward payable again.
void payFirstVictory(ServerCall& call, const War& war, LimitedLoopAcType kind, Json::Value& result) {
    Json::Value& paid = monthProgress(call, kind)["paid"];
    if (jsonIdSet(paid).count(war.id)) return;
    paid.append(war.id);
    giveGoods(call.player, goodsOfText(jsonText(*war.row, "first_reward")), result);
}

// A fight that outlasts its round may end where its level is closed again.
void endLevel(ServerCall& call, const War& war, bool won, Json::Value& result) {
    const MonthLevel level = MonthLevel::of(war.id);
    // Asked before anything is written. A victory on a level that is closed by now still pays, but
    // leaves won and the stars alone.
    const bool isReached = whyMonthLevelIsClosed(call, war).empty();
    // Wounds are noted after a defeat as well, hence before the return below.
    if (isReached && level.kind == AC_DEFENCE) noteWounds(call, monthTab(call, level.kind, level.tab));
    if (!won) return;
    if (war.table == kScenes) giveGoods(call.player, goodsOfText(jsonText(*war.row, "reward")), result);
    payFirstVictory(call, war, level.kind, result);
    if (!isReached) return;
    Json::Value& progress = monthTab(call, level.kind, level.tab);
    // Places count from 0, so winning place 3 makes won 4. The larger value stays, or replaying
    // place 0 would throw the tab back to 1.
    progress["won"] = std::max(jsonInt(progress, "won"), level.place + 1);
    if (level.kind != AC_STAR) return;
    Json::Value& stars = progress["stars"][std::to_string(war.id)];
    // The old stars are the lower bound, so the best result stays: 1 after an earlier 2 remains 2,
    // and a number above 3 becomes 3.
    stars = std::clamp(jsonInt(call.fields, "star"), stars.isInt() ? stars.asInt() : 0, kMostStars);
}

// Only the defence's own start knows the wounds.
std::string whyNotBegun(ServerCall& call, const War& war) {
    const bool isDefence = MonthLevel::of(war.id).kind == AC_DEFENCE;
    // This refuses both ways: a defence level begun by another call, and another kind of level
    // begun by enterGuardWar.
    if (isDefence != (call.function == "enterGuardWar")) return "请从四时盛会出战。";
    if (!hasGeneralFor(call.player, war)) return "没有达到要求等级的武将。";
    return whyMonthLevelIsClosed(call, war);
}

const WarRules kLevelRules{.holds = isMonthLevel, .refusal = whyNotBegun, .onEnd = endLevel, .paysItself = true};
const ExtendsWars levels(kMonthWars, kLevelRules);
const ExtendsWars armsLevels("net_map_war", kLevelRules);
// The story hall admits to its scenes, and asks for the event's levels too.
const ExtendsWars scenes(kScenes, {.holds = isMonthLevel, .onEnd = endLevel, .paysItself = true});

// --- what the screens show -------------------------------------------------------------

template <LimitedLoopAcType kind>
Json::Value describeTabs(ServerCall& call) {
    Json::Value told;
    for (int tab = 1; tab <= std::ssize(monthTabs(kind)); ++tab) {
        Json::Value& shown = told[std::to_string(tab)];
        const Json::Value& progress = readMonthTab(call, kind, tab);
        // This is 0 once the whole tab is won.
        shown["curWarID"]["warID"] = currentMonthWar(call, kind, tab);
        if (kind == AC_STAR) {
            shown["war_star"] = jsonMember(progress, "stars");
            shown["reward_star"] = jsonMember(progress, "claimed");
        }
        // Empty lists, too, since the client forgets its own by them.
        if (kind == AC_DEFENCE) {
            for (const char* wounds : {"heroHpArr", "heroMpArr"})
                shown[wounds] = progress.get(wounds, Json::objectValue);
            shown["dealHeroArr"] = progress.get("dealHeroArr", Json::arrayValue);
        }
    }
    return told;
}

const ServesMonthActivity kKinds[] = {{AC_DEFENCE, describeTabs<AC_DEFENCE>},
                                      {AC_STAR, describeTabs<AC_STAR>},
                                      {AC_ROMANCE, describeTabs<AC_ROMANCE>},
                                      {AC_ARMS_CHALLENGE, describeTabs<AC_ARMS_CHALLENGE>}};

// --- the boxes of the star search ---------------------------------------------------------

constexpr int kFirstBoxTable = 9998; // that of the first tab

// Null, and the call is refused, when there is no such box.
const Json::Value& starBoxOf(ServerCall& call) {
    if (!admitsMonthCall(call, AC_STAR)) return Json::Value::nullSingleton();
    // The call's warID is matched with the box's table number here, not with a war.
    for (const Json::Value& box : serverTable("server_monthChests"))
        if (jsonInt(box, "table") == jsonInt(call.fields, "warID") &&
            jsonInt(box, "star") == jsonInt(call.fields, "star"))
            return box;
    call.refuse("没有此宝箱。");
    return Json::Value::nullSingleton();
}

const ServesFunction look("getActivitiesRewardDetail", [](ServerCall& call) {
    Json::Value result;
    if (const Json::Value& box = starBoxOf(call); !box.isNull())
        result["goods"] = goodsRecords(goodsOfText(jsonText(box, "goods")));
    return result;
});

const ServesFunction claim("getActivitiesRewardMonth", [](ServerCall& call) {
    const Json::Value& box = starBoxOf(call);
    if (box.isNull()) return Json::Value();
    // Table 9998 gives tab 1 and 9999 gives tab 2.
    Json::Value& progress = monthTab(call, AC_STAR, jsonInt(box, "table") - kFirstBoxTable + 1);
    int total = 0;
    // The stars of all levels in this tab count together, so levels with 3, 2 and 3 open a box
    // that asks for 8. Claiming does not spend them.
    for (const auto& [_, stars] : jsonIds(jsonMember(progress, "stars"))) total += stars;
    const int star = jsonInt(box, "star");
    if (total < star) return call.refuse("星数不足。");
    // Within a tab a box is known by its star number alone.
    if (jsonIdSet(jsonMember(progress, "claimed")).count(star)) return call.refuse("此宝箱已经领取。");
    progress["claimed"].append(star);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(box, "goods")), result);
    result["reward_star"] = progress["claimed"];
    return result;
});

} // namespace

// Tabs are numbered from 1 but places from 0: the third war of the second tab gives tab 2, place
// 2. An id in none of the tables gives an empty level, which callers test as false.
MonthLevel MonthLevel::of(int warId) {
    for (const auto& [kind, _] : kTabTables) {
        const std::vector<std::vector<int>> tabs = monthTabs(kind);
        for (int tab = 0; tab < std::ssize(tabs); ++tab)
            if (const auto found = std::ranges::find(tabs[tab], warId); found != tabs[tab].end())
                return {kind, tab + 1, static_cast<int>(found - tabs[tab].begin())};
    }
    return {};
}

// Only the kinds in kTabTables may be asked for, since at() throws for others. The lists are built
// anew on each call, so nothing should hold on to them by reference beyond the returned copy.
std::vector<std::vector<int>> monthTabs(LimitedLoopAcType kind) {
    std::vector<std::vector<int>> tabs;
    for (const Json::Value& row : serverTable(kTabTables.at(kind))) {
        std::vector<int>& wars = tabs.emplace_back();
        for (const Json::Value& warId : row["warId"]) wars.push_back(warId.asInt());
    }
    return tabs;
}

// Creates the tab's entry when it is absent, so check the tab number before calling.
Json::Value& monthTab(ServerCall& call, LimitedLoopAcType kind, int tab) {
    return monthProgress(call, kind)["tabs"][std::to_string(tab)];
}

// The reading twin of monthTab: it takes a const call and adds no entry for a tab not yet played.
const Json::Value& readMonthTab(const ServerCall& call, LimitedLoopAcType kind, int tab) {
    return jsonMember(jsonMember(readMonthProgress(call, kind), "tabs"), std::to_string(tab).c_str());
}

// The tab has to exist, as the index is not checked. In a tab of three wars, won 0 gives the
// first, won 2 the third and won 3 gives 0.
int currentMonthWar(const ServerCall& call, LimitedLoopAcType kind, int tab) {
    const std::vector<int> wars = monthTabs(kind)[tab - 1];
    const auto won = static_cast<size_t>(jsonInt(readMonthTab(call, kind, tab), "won"));
    return won < wars.size() ? wars[won] : 0;
}

std::string whyMonthLevelIsClosed(const ServerCall& call, const War& war) {
    const MonthLevel level = MonthLevel::of(war.id);
    if (!level) return "没有此关卡。";
    if (const std::string reason = whyMonthActivityIsClosed(call, level.kind); !reason.empty()) return reason;
    // Levels already won stay open along with the current one: won 2 admits the places 0, 1 and 2.
    return level.place <= jsonInt(readMonthTab(call, level.kind, level.tab), "won") ? "" : "请先通关前置关卡。";
}

Json::Value resetMonthDefence(ServerCall& call, int tab) {
    if (const std::string reason = whyMonthActivityIsClosed(call, AC_DEFENCE); !reason.empty())
        return call.refuse(reason);
    if (tab < 1 || tab > std::ssize(monthTabs(AC_DEFENCE))) return call.refuse("没有此防线。");
    // This drops the won levels together with the wounds, so the tab starts again at its first
    // level.
    monthTab(call, AC_DEFENCE, tab) = Json::objectValue;
    return describeTabs<AC_DEFENCE>(call);
}
