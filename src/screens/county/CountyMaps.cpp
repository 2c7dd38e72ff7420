/*
 * Sorts the game's maps into the views of the county map and works out which stages are open and
 * where the player should be put. The constructor groups the map ids by view once, for a fixed
 * weekday; progress is not stored but asked of PassInfoTool and history on each call, so answers
 * follow a battle without a rebuild. A map or stage id of 0 stands for none throughout.
 */
#include "screens/county/CountyMaps.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/StageSlot.h"

namespace {

std::optional<CountyView> viewOf(const NetMapName* map) {
    constexpr CountyView kViewsByKind[] = {kCityView, kSideView, kWeekView, kDailyView, kEndlessView};
    // maptype counts from 1 while the views' own values have gaps, hence the table: type 3 gives
    // kWeekView, whose value is 5. A missing map or a type outside 1 to 5 belongs to no view.
    if (!map || map->maptype < 1 || map->maptype > std::ssize(kViewsByKind)) return std::nullopt;
    return kViewsByKind[map->maptype - 1];
}

bool isCleared(const NetWarInfo* war) { return PassInfoTool::getInstance()->isFirstPass(war->warid); }
bool isFoughtToday(const NetWarInfo* war) { return PassInfoTool::getInstance()->dayWarIsPassWar(war->warid); }
bool isWaiting(const NetWarInfo* war) { return isStageUnlocked(*war) && !isFoughtToday(war); }

} // namespace

CountyMaps::CountyMaps(int day) : weekDay(day) {
    // The order in which the maps are met becomes the paging order and, for the week's maps, the
    // assignment to weekdays in weekMap.
    for (const auto& [mapId, map] : vxData->m_mNetMapName)
        if (const auto view = viewOf(vxData->m_mNetMapName[mapId])) mapIds[*view].push_back(mapId);
}

std::vector<const NetWarInfo*> CountyMaps::stagesOf(int mapId) {
    std::vector<const NetWarInfo*> stages;
    for (const auto& [warId, _] : vxData->m_mMapWarIds[mapId])
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[warId]) stages.push_back(war);
    return stages;
}

std::optional<CountyPlace> CountyMaps::placeOf(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    const auto view = viewOf(war ? vxData->m_mNetMapName[war->mapid] : nullptr);
    if (!view) return std::nullopt;
    return CountyPlace{*view, war->mapid, warId};
}

const std::vector<int>& CountyMaps::mapsOf(CountyView view) const {
    // The result is a reference, so a view without maps needs an empty list that outlives the
    // call.
    static const std::vector<int> kNone;
    const auto found = mapIds.find(view);
    return found == mapIds.end() ? kNone : found->second;
}

int CountyMaps::firstMapOf(CountyView view) const { return mapsOf(view).empty() ? 0 : mapsOf(view).front(); }

int CountyMaps::weekMap() const {
    const std::vector<int>& maps = mapsOf(kWeekView);
    // The first map of the week view is Monday's. On day 6 with only five maps the result is 0, no
    // map.
    return weekDay >= 1 && weekDay <= std::ssize(maps) ? maps[weekDay - 1] : 0;
}

int CountyMaps::neighbourOf(CountyView view, int mapId, int step) const {
    const std::vector<int>& maps = mapsOf(view);
    const auto shown = std::ranges::find(maps, mapId);
    if (shown == maps.end()) return firstMapOf(view);
    // Adding the size keeps a step back from the first map from going negative: with four maps, (0
    // - 1 + 4) % 4 = 3, the last. A map that is not in the view leads to the view's first.
    return maps[(shown - maps.begin() + step + std::ssize(maps)) % std::ssize(maps)];
}

// Rank and weekday bind every view. The endless view asks nothing further and never counts as
// passed, and the week view has its own rule instead of the unlock check. An empty result means
// closed and not passed.
CountyMaps::StageState CountyMaps::stateOf(CountyView view, const NetWarInfo& war) const {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    if (history->getMasterLv() < war.rank || !opensOn(war, weekDay)) return {};
    if (view == kEndlessView) return {.isOpen = true};
    if (view == kWeekView) {
        // Of the day's stages he fights one.
        const int fought = progress->weekWarIsPassWarId(weekMap());
        // If stage 12 was fought, 12 stays open and is marked as passed, while the others of the
        // day's map close. With none fought, all of them are open.
        if (war.mapid != weekMap() || (fought > 0 && fought != war.warid)) return {};
        return {true, fought > 0};
    }
    if (!isStageUnlocked(war)) return {};
    // A city stage once won stays passed; side and daily stages count only today's battle.
    return {true, view == kCityView ? progress->nomalWarIsPassWar(war.warid) : isFoughtToday(&war)};
}

// --- where the player stands ------------------------------------------------

CountyPlace CountyMaps::startOf(CountyView view) const {
    if (view == kCityView) return startOfCities();
    if (view == kSideView) return startOfSideStages();
    return {view, view == kWeekView ? weekMap() : firstMapOf(view)};
}

// The stage after the furthest that he has cleared, or the very last.
CountyPlace CountyMaps::startOfCities() const {
    const std::vector<int>& maps = mapsOf(kCityView);
    // Searched from the last map backwards, so the first hit is the furthest map whose opening
    // stage is cleared.
    for (auto map = maps.rbegin(); map != maps.rend(); ++map) {
        const auto stages = stagesOf(*map);
        if (stages.empty() || !isCleared(stages.front())) continue;
        // The base of a reverse iterator is the element after the one found: if the third of five
        // stages is the last one cleared, next is the fourth. If the fifth is cleared, it is the
        // end, and the next map takes over.
        const auto next = std::find_if(stages.rbegin(), stages.rend(), isCleared).base();
        if (next != stages.end()) return {kCityView, *map, (*next)->warid};
        if (map == maps.rbegin()) return {kCityView, *map, stages.back()->warid};
        // The iteration runs backwards, so the previous iterator is the map that follows. It
        // exists because the last map has returned above.
        const int nextMap = *std::prev(map);
        const auto ahead = stagesOf(nextMap);
        return {kCityView, nextMap, ahead.empty() ? 0 : ahead.front()->warid};
    }
    return {kCityView, firstMapOf(kCityView)};
}

CountyPlace CountyMaps::startOfSideStages() const {
    const std::vector<int>& maps = mapsOf(kSideView);
    for (auto map = maps.rbegin(); map != maps.rend(); ++map) {
        const auto stages = stagesOf(*map);
        const auto next = std::ranges::find_if_not(stages, isFoughtToday);
        // The order matters: an empty map yields the end, which stops the test before front() is
        // called on it.
        if (next != stages.end() && isStageUnlocked(*stages.front())) return {kSideView, *map, (*next)->warid};
    }
    return {kSideView, firstMapOf(kSideView)};
}

CountyView CountyMaps::firstView() const {
    if (mapsOf(kCityView).empty()) return kCityView;
    const auto last = stagesOf(mapsOf(kCityView).back());
    // Only the first and last stage of the last city map are looked at, not those between.
    return !last.empty() && isCleared(last.front()) && isCleared(last.back()) ? kSideView : kCityView;
}

bool CountyMaps::isWeekEventOpen() const {
    const auto stages = stagesOf(weekMap());
    // One battle today closes the event for the day. Without stages any_of is false, so a day that
    // has no map is closed too.
    return std::ranges::none_of(stages, isFoughtToday) && std::ranges::any_of(stages, isWaiting);
}

int CountyMaps::countOpenDailyStages() const {
    return static_cast<int>(std::ranges::count_if(stagesOf(firstMapOf(kDailyView)), isWaiting));
}
