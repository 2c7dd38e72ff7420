/*
 * Sets up the two rankings, of the cities and of the bosses. Each class hands WarRankLayer its
 * look, makes the tabs and asks the server for one tab's list; the shared layer does the rest. In
 * both, the id of a tab is what the request sends, while its index is the key under which the
 * reply is stored.
 */
#include "screens/defence_wars/BossBattleRankLayer.h"
#include "screens/defence_wars/DefensiveBattleRankLayer.h"

namespace {

constexpr int kBossMap = 160;

constexpr WarRankLayer::Look kCities{.columns = {.rank = 72, .face = 195, .name = 242, .score = 482},
                                     .rankTitle = "paiming",
                                     .numTitle = "zuigaoguanshu",
                                     .tabPicture = "img_ui/treasure/new/1/btn_2.png",
                                     .tabSize = 18,
                                     .tabStep = 36,
                                     .hidesRankZero = false,
                                     .entries = "rankData",
                                     .ownNum = "myVerb",
                                     .num = "verb"};
// extra gives this board the level column that the cities' lacks. The list is the reply's own
// member "rank", not to be confused with the "rank" inside each entry.
constexpr WarRankLayer::Look kBosses{.columns = {.rank = 48, .face = 145, .name = 193, .score = 492, .extra = 348},
                                     .rankTitle = "shishipaiming",
                                     .numTitle = "zongshanghai",
                                     .tabPicture = "img_ui/treasure/new/1/btn_1.png",
                                     .tabSize = 22,
                                     .tabStep = 49,
                                     .hidesRankZero = true,
                                     .entries = "rank",
                                     .ownNum = "myMaxBossHp",
                                     .num = "maxBossHp"};

} // namespace

DefensiveBattleRankLayer::DefensiveBattleRankLayer() : WarRankLayer(kCities) {}

bool DefensiveBattleRankLayer::init(const Json::Value& result) {
    std::vector<Tab> cities;
    // The id is the city's number from 1, so order 0 asks for 1. The result must be about the
    // first tab made here, since 0 is passed as the chosen one.
    for (const auto& [mapId, city] : vxData->m_mDefensiveMap)
        if (city) cities.push_back({city->order + 1, city->name});
    return WarRankLayer::init(cities, 0, result);
}

void DefensiveBattleRankLayer::askFor(int tab, int id) {
    ITools::getInstance()->call("getGuardRank", NetForm::ofPlayer().add("id", id), this,
                                [this, tab](const Json::Value& result) {
                                    // Stored before it is shown, since showTab reads the stored
                                    // ranking. The captured index files a late reply under the tab
                                    // that asked for it.
                                    takeRanking(tab, result);
                                    showTab(tab);
                                },
                                {.tag = "GetGuardRank"});
}

BossBattleRankLayer::BossBattleRankLayer() : WarRankLayer(kBosses) {}

bool BossBattleRankLayer::init(const Json::Value& result, int warId, bool isSingleWar) {
    openWarId = warId;
    std::vector<int> warIds{warId};
    if (!isSingleWar) {
        warIds.clear();
        for (const auto& [boss, _] : vxData->m_mMapWarIds[kBossMap]) warIds.push_back(boss);
    }
    std::vector<Tab> bosses;
    for (const int boss : warIds)
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[boss]) bosses.push_back({boss, war->name});
    // Wars missing from the table get no tab, so the index is looked up among the tabs: with wars
    // 7, 8 and 9, of which 8 is missing, war 9 has index 1.
    const auto open = std::ranges::find(bosses, warId, &Tab::id);
    return WarRankLayer::init(bosses, open == bosses.end() ? 0 : static_cast<int>(open - bosses.begin()), result);
}

void BossBattleRankLayer::askFor(int tab, int id) {
    ITools::getInstance()->call("getPlayerGuardBossRank", NetForm::ofPlayer().add("warID", id), this,
                                [this, tab](const Json::Value& result) {
                                    takeRanking(tab, result);
                                    showTab(tab);
                                },
                                {.tag = "GetPlayerGuardBossRank"});
}
