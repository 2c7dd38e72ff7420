/*
 * Numbers the offered heroes from 0 in the order read, then finds the selected one's position
 * among them, so the map must be filled before selectHero runs.
 */
#include "model/AcActorTrainingData.h"

#include "core/Lookup.h"
#include "model/JsonFields.h"

void AcActorTrainingData::loadJson(const Json::Value& data) {
    constexpr int kMillis = 1000;
    for (const auto& [_, heroId] : jsonIds(jsonMember(data, "heros")))
        heroIdMap.emplace(static_cast<int>(heroIdMap.size()), heroId);
    selectHero(jsonInt(data, "selected"));
    // Milliseconds cut to whole seconds: 90500 becomes 90.
    trainingEndTime = jsonLong(data, "timeZone") / kMillis;
}

void AcActorTrainingData::selectHero(int heroId) {
    const auto found = std::ranges::find(heroIdMap, heroId, [](const auto& offered) { return offered.second; });
    selectedHeroIndex = found == heroIdMap.end() ? kNobody : found->first;
}

int AcActorTrainingData::heroAt(int index) const { return entryOf(heroIdMap, index); }
