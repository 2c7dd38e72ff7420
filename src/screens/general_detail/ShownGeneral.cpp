/*
 * Finds the general whom the detail screen shows and his source, and tells what the pages may do
 * with him.
 */
#include "screens/general_detail/ShownGeneral.h"

#include "model/Equipment.h"
#include "model/Loans.h"
#include "screens/roster/RosterMode.h"

// Ids count from 1 and the map from 0. He must be in the map.
HistoryActor& ShownGeneral::general() const { return *history->actorMap.at(actorId - 1); }

HistoryActor* ShownGeneral::source() const {
    // Id 0 means that he stands for nobody.
    const int original = originalOf(actorId);
    return original ? actorOfHero(original) : nullptr;
}

std::vector<HistoryActor*> ShownGeneral::withSource() const {
    std::vector<HistoryActor*> both{&general()};
    // The comparison keeps a general from being listed, and so changed, twice.
    if (HistoryActor* original = source(); original && original != both.front()) both.push_back(original);
    return both;
}

int ShownGeneral::targetHeroId() const { return serverHeroId(actorId); }

bool ShownGeneral::isLocked() const {
    // A tower general without a source is not locked.
    if (openMode == kTrialTowerRoster) return source() && !general().ownFlag;
    return openMode == kEventBattleRoster || openMode == kProfileDetails;
}

bool ShownGeneral::hasOutfits() const {
    const auto& outfits = vxData->m_mShiZhuangView[targetHeroId()];
    return std::any_of(outfits.begin(), outfits.end(), [](const auto& outfit) { return outfit.second == 1; });
}

NetForm ShownGeneral::form() const { return NetForm::ofPlayer().add("heroID", targetHeroId()); }
