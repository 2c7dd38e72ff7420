/*
 * Turns a server reply into rows of cards, one for each offered city or one for each boss, and
 * acts on taps. init fills rowData by the mode before it builds the list, because the list's width
 * comes from the number of rows. Cells read their rows through cellUpdateByIndex, and later
 * changes, such as a new next stage or a finished sweep, are written into the same rows. The
 * stages won in each city are shared through history. In requests and replies a city goes by order
 * + 1, not by its mapId.
 */
#include "screens/defence_wars/DefensiveBattleMainLayer.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/defence_wars/BossBattleRankLayer.h"
#include "screens/defence_wars/BossRankRewardLayer.h"
#include "screens/defence_wars/DefensiveBattleChooseLayer.h"
#include "screens/defence_wars/DefensiveBattleMainCell.h"
#include "screens/defence_wars/DefensiveBattleRankLayer.h"
#include "screens/defence_wars/DefensiveBattleRuleLayer.h"
#include "screens/defence_wars/ShowBossInfoLayer.h"
#include "screens/defence_wars/Siege.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kBossMap = 160;
constexpr int kCardsInSight = 4;
constexpr Size kCard{218, 324};

} // namespace

bool DefensiveBattleMainLayer::init(const Json::Value& result, BattleType mode) {
    if (!ListLayer::init()) return false;
    warMode = mode;
    if (mode == kDefensiveWar)
        initBaseData(result);
    else
        initBossData(result);
    initBaseShow();
    // Captures only the mode, so the request needs nothing of this screen.
    reopenOnNewDay(this, [mode] {
        GetNetDateTool* requests = GetNetDateTool::getInstance();
        mode == kDefensiveWar ? requests->sendDefensiveBattleMapRequest(false) : requests->sendBossWarRequest();
    });
    return true;
}

void DefensiveBattleMainLayer::initBaseData(const Json::Value& result) {
    // Emptied first, so that nothing from an earlier reply remains for a city that this one leaves
    // out.
    for (auto* known :
         {&history->guardHeroHp, &history->guardHeroMp, &history->guardDeadHeroes, &history->guardPassWars})
        known->clear();
    const std::map<int, int> offered = jsonIdSet(jsonMember(result, "ids"));
    for (const auto& [mapId, city] : vxData->m_mDefensiveMap) {
        // A city with order 0 is offered as id 1. Cities without data or not offered get no row,
        // so a row's index says nothing about the city's order.
        if (!city || !offered.count(city->order + 1)) continue;
        takeWounds(result, *city);
        const std::map<int, int>& won = history->guardPassWars[mapId] = jsonIdSet(ofCity(result, "passWarIds", *city));
        const bool isSwept = !ofCity(result, "sweepWarIds", *city).empty();
        // Taken before the push, when the count is just the index that the new row will get.
        cityRowMap[city->order + 1] = itemCount();
        // Nothing won is tested first, so a city counts as swept only if it has won stages as
        // well.
        rowData.push_back({.mapId = mapId,
                           .status = won.empty() ? DefensiveData::kNothingWon
                                     : isSwept   ? DefensiveData::kSwept
                                                 : DefensiveData::kStagesWon,
                           .curWarId = jsonInt(jsonMember(result, "curWarId"), cityNumber(*city).c_str())});
    }
}

void DefensiveBattleMainLayer::initBossData(const Json::Value& result) {
    bossWarId = jsonInt(result, "curWarID");
    // Key 0 is passed over, as it is no boss. At most one row is open: the one whose stage the
    // server names as current.
    for (const auto& [warId, place] : vxData->m_mMapWarIds[kBossMap])
        if (warId != 0) rowData.push_back({.mapId = kBossMap, .warId = warId, .isOpen = warId == bossWarId});
}

void DefensiveBattleMainLayer::initBaseShow() {
    Sprite* ground = addPicture(this, "img_ui/Defensive_war/bg.png", uiScreenCentre());
    addCornerButtons(ground);
    // The view is as wide as its cards, up to four: three cards give 654, six give 872 and the
    // rest is scrolled to. Half of that width is taken from the middle below, so a short row stays
    // centred.
    const float width = kCard.width * static_cast<float>(std::min(itemCount(), kCardsInSight));
    addList(ground, {.view = {width, kCard.height}, .cell = kCard, .horizontal = true},
            middleOf(ground) - Vec2(width / 2, kCard.height / 2));
    scrollOnlyIfLonger();
}

void DefensiveBattleMainLayer::addCornerButtons(Sprite* ground) {
    const Vec2 middle = middleOf(ground);
    addButton(ground, "back",
              {.picture = "img_ui/city_battle/btn_back.png", .anchor = kAtBottomRight, .sound = kCloseSound},
              middle + Vec2(-394, 181), [this] { removeFromParent(); });
    const auto addIcon = [&](const char* name, const char* picture, float x, std::function<void()> onTap) {
        addButton(ground, name, {.picture = picture, .anchor = kAtTopLeft}, middle + Vec2(x, -163), std::move(onTap));
    };
    addIcon("ranking", "img_ui/city_battle/icon_rank.png", 293, [this] { askForRanking(); });
    addIcon("rules", "img_ui/jingjichang/btn_4.png", 385,
            [this] { openScreen(DefensiveBattleRuleLayer::create(warMode)); });
    if (warMode == kBossWar)
        addIcon("rankRewards", "img_ui/Defensive_war/icon_1.png", 201,
                [] { openScreen(BossRankRewardLayer::create()); });
}

ListCell* DefensiveBattleMainLayer::makeCell() { return createRef<DefensiveBattleMainCell>(this); }

// The bounds test lets callers ask for a row that may not exist; the pointer leads into rowData
// and is valid as long as the rows are not rebuilt.
const DefensiveData* DefensiveBattleMainLayer::cellUpdateByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &rowData[row] : nullptr;
}

void DefensiveBattleMainLayer::itemTapped(int row) {
    PlayEffect(kClickSound);
    // A boss is told about by its stage, since all the boss rows share one mapId.
    if (warMode == kBossWar) return openScreen(ShowBossInfoLayer::create(rowData[row].warId));
    layerFightBack(rowData[row].mapId);
}

void DefensiveBattleMainLayer::layerFightBack(int mapId) {
    const auto row = std::ranges::find(rowData, mapId, &DefensiveData::mapId);
    // Searches by mapId because a caller from outside the list knows the city but not its row. A
    // city that is not offered opens nothing.
    if (row == rowData.end()) return;
    // Set before the stage screen is created, so that the shared state already names this city.
    history->guardMapId = mapId;
    const size_t index = row - rowData.begin();
    // The callback holds the screen weakly and checks it, as it may be called when the screen is
    // gone. The stage it hears is kept in the row, so the next opening of the city starts from
    // there.
    openScreen(DefensiveBattleChooseLayer::create(mapId, row->curWarId,
                                                  [screen = Weak<DefensiveBattleMainLayer>(this), index](int warId) {
                                                      if (screen) screen->rowData[index].curWarId = warId;
                                                  }));
}

// --- sweeps and rankings --------------------------------------------------------

void DefensiveBattleMainLayer::cellTouchSweep(int row) {
    const NetDefensiveMap& city = *vxData->m_mDefensiveMap[rowData[row].mapId];
    Json::Value warIds(Json::arrayValue);
    // All the won stages of the city go into one request, as a JSON array: stages 3 and 4 won give
    // an array of 3 and 4.
    for (const auto& [warId, _] : history->guardPassWars[city.mapid]) warIds.append(warId);
    ITools::getInstance()->call(
        "sweepGuardWars", NetForm::ofPlayer().add("id", city.order + 1).add("warIDs", jsonToText(warIds), kRawJson),
        this, [this, row](const Json::Value& result) { takeSweep(row, result); }, {.tag = "SweepDefensiveBattle"});
}

void DefensiveBattleMainLayer::takeSweep(int row, const Json::Value& result) {
    showRewards(result);
    // The reply lists swept stages by city number, and cityRowMap leads from that number to the
    // row. Each city with a list that isn't empty is marked, not just the one tapped.
    for (const auto& [number, place] : cityRowMap)
        if (!jsonMember(jsonMember(result, "sweepWarIds"), std::to_string(number).c_str()).empty())
            rowData[place].status = DefensiveData::kSwept;
    // Comes after the status is written, because the cell is drawn again from rowData.
    refreshItem(row);
}

void DefensiveBattleMainLayer::askForRanking() {
    if (warMode == kBossWar)
        return ITools::getInstance()->call(
            "getPlayerGuardBossRank", NetForm::ofPlayer().add("warID", bossWarId), this,
            [this](const Json::Value& result) { openScreen(BossBattleRankLayer::create(result, bossWarId, false)); },
            {.tag = "GetPlayerGuardBossRank"});
    // The ranking opens on the first city, whose number is 1 because numbers are order + 1.
    constexpr int kFirstCity = 1;
    ITools::getInstance()->call("getGuardRank", NetForm::ofPlayer().add("id", kFirstCity), this,
                                [](const Json::Value& result) { openScreen(DefensiveBattleRankLayer::create(result)); },
                                {.tag = "GetGuardRank"});
}
