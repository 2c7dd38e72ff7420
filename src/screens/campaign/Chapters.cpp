/*
 * Sorts the map table into chapters and side maps of both modes, and answers questions about
 * stages from that. Both kinds are keyed by the chapter's number less 1, so a side map is found
 * through its chapter's position. Progress is asked of PassInfoTool at each call and not kept
 * here.
 */
#include "screens/campaign/Chapters.h"

#include "model/PassInfoTool.h"

namespace {

enum MapType { kNormalChapter = 1, kNormalSideMap = 2, kHardChapter = 6, kHardSideMap = 7 };

bool isStageOf(int mapId, int warId) { return vxData->m_mMapWarIds[mapId].count(warId) != 0; }

int firstOpenStage(const IntMap& maps, const std::function<bool(int)>& isDone) {
    // Walks by position and then by place. A closed stage is passed over and does not end the
    // search.
    for (const auto& [position, mapId] : maps)
        for (const auto& [place, warId] : vxData->m_mMapWarOrder[mapId])
            if (!isDone(warId) && PassInfoTool::getInstance()->isWarOpen(warId)) return warId;
    return kNoWarId;
}

// From the chapter's last stage back to its first.
std::vector<int> prerequisiteChain(int chapter, int sideMap) {
    const IntMap& stages = vxData->m_mMapWarOrder[chapter];
    if (stages.empty()) return {};
    std::vector<int> chain{stages.rbegin()->second};
    // Follows only the first condition of each stage. If 3 needs 2 and 2 needs 1, the chain is 3,
    // 2, 1. A condition outside the chapter and its side map ends it, and so does a stage already
    // in the chain, which would otherwise make the loop endless.
    while (const NetWarInfo* war = vxData->m_mNetWarInfo[chain.back()]) {
        const int before = war->condition_war[0];
        const bool belongs = before > 0 && (isStageOf(chapter, before) || isStageOf(sideMap, before));
        if (!belongs || std::ranges::count(chain, before) != 0) break;
        chain.push_back(before);
    }
    return chain;
}

} // namespace

Chapters Chapters::ofTables() {
    Chapters all;
    for (const auto& [mapId, map] : vxData->m_mNetMapName) {
        // The first map met keeps the chapter's record, whereas in the lists below a later map of
        // the same type and chapter replaces an earlier one.
        if (map->chapterid != 0 && !all.chapterRecords.count(map->chapterid))
            all.chapterRecords.slot(map->chapterid) = map;
        const int position = map->chapterid - 1;
        switch (map->maptype) {
        case kNormalChapter: all.normalChapters.slot(position) = mapId; break;
        case kHardChapter: all.hardChapters.slot(position) = mapId; break;
        case kNormalSideMap: all.normalSideMaps.slot(position) = mapId; break;
        case kHardSideMap: all.hardSideMaps.slot(position) = mapId; break;
        default: break;
        }
    }
    return all;
}

std::optional<Chapters::Place> Chapters::placeOf(int warId) const {
    // The hard chapters are searched first, so they win if a stage is in several maps.
    const std::pair<const IntMap&, CurrentTab> lists[] = {
        {hardChapters, kHardTab}, {normalChapters, kNormalTab}, {normalSideMaps, kNormalTab}, {hardSideMaps, kHardTab}};
    for (const auto& [maps, mode] : lists)
        for (const auto& [position, mapId] : maps)
            if (isStageOf(mapId, warId)) return Place{mode, position};
    return std::nullopt;
}

int Chapters::nextWar(CurrentTab mode) const {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    const int next = firstOpenStage(chaptersOf(mode), [&](int id) { return progress->getWarStarNumByWarId(id) > 0; });
    if (next != kNoWarId) return next;
    // Reached only when no chapter stage is both open and without a star.
    return firstOpenStage(sideMapsOf(mode), [&](int id) { return progress->isFirstPass(id); });
}

std::vector<int> Chapters::campaignOrder() const {
    std::vector<int> order;
    for (const CurrentTab mode : {kNormalTab, kHardTab})
        for (const auto& [position, mapId] : chaptersOf(mode)) {
            const std::vector<int> chain = prerequisiteChain(mapId, sideMapsOf(mode)[position]);
            // The chain runs backwards, so 3, 2, 1 is added as 1, 2, 3.
            order.insert(order.end(), chain.rbegin(), chain.rend());
        }
    return order;
}
