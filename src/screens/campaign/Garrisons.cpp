#include "screens/campaign/Garrisons.h"

#include "model/PassInfoTool.h"
#include "ui/kit/Kit.h"

HistoryActor* stationedGeneral(int heroId) {
    const auto general = history->actorMap.find(heroId - 1);
    return general != history->actorMap.end() && vxData->m_mDicHero[heroId - 1] ? general->second : nullptr;
}

std::vector<int> garrisonCandidates(int mapId) {
    std::set<int> stationed;
    for (const auto& [_, heroIds] : history->playerInfo->stationActors)
        stationed.insert(heroIds.begin(), heroIds.end());
    std::vector<int> free;
    for (const auto& [_, actorId] : history->ownHeroIndexList)
        if (!stationed.count(actorId + 1) && stationedGeneral(actorId + 1) && vxData->m_mDicHero[actorId]->can_station)
            free.push_back(actorId + 1);
    std::ranges::stable_sort(free, std::greater(), [](int heroId) { return stationedGeneral(heroId)->GetActorLv(); });

    std::vector<int> candidates = history->playerInfo->stationActors[mapId];
    std::erase_if(candidates, [](int heroId) { return !stationedGeneral(heroId); });
    candidates.insert(candidates.end(), free.begin(), free.end());
    return candidates;
}

std::string garrisonIncomeText(int gain) {
    const float silver = static_cast<float>(gain) * 0.0001f * PassInfoTool::getInstance()->getSilverOrigin();
    return Fmt("%s%d%s", LL("zhuzhayinbishouyi"), static_cast<int>(silver), LL("yuanmeishi"));
}
