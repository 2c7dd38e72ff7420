#include "screens/roster/DicpatchData.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/TeamCost.h"
#include "screens/roster/RosterEntries.h"
#include "screens/roster/RosterMode.h"

namespace {

int costOf(int heroId) {
    HistoryActor* general = rosterGeneral(heroId);
    return general ? general->getActorCost() : 0;
}

// The places of a general's grade.
struct GradePlaces {
    bool count = false;  // in this mode, and for him
    int* left = nullptr; // null: his grade may not fight at all
    int limit = 0;
};

GradePlaces placesOf(int mode, int heroId) {
    const RosterRules& rules = rosterRules(mode);
    const ActorAttr* hero = vxData->m_mDicHero[heroId - 1];
    if (!hero || !rules.limitsGradesNow()) return {};
    History::Ids& places = rules.has(kSavesLineUp) ? history->defQualityNum : history->fightQualityNum;
    const auto left = places.find(hero->quality);
    return {true, left != places.end() ? &left->second : nullptr, entryOf(history->qualityLimitNum, hero->quality)};
}

} // namespace

DicpatchData::Result DicpatchData::AddActorList(int heroId) {
    if (const auto member = m_mapActorList.extract(heroId)) return {kTakenOut, member.mapped()};
    if (const int refusal = refusalOf(heroId)) return {refusal};
    std::set<int> taken;
    for (const auto& [member, slot] : m_mapActorList) taken.insert(slot);
    int slot = 1;
    while (taken.count(slot)) ++slot;
    m_mapActorList[heroId] = slot;
    return {slot};
}

std::map<int, int> DicpatchData::getTeam() const {
    std::map<int, int> team;
    for (const auto& [heroId, slot] : m_mapActorList) team[slot] = heroId;
    return team;
}

int DicpatchData::refusalOf(int heroId) const {
    if (isFull()) return kFull;
    int total = costOf(heroId);
    for (const auto& [member, slot] : m_mapActorList) total += costOf(member);
    return !m_iIgnoreCost && total > kMostTeamCost ? kTooDear : 0;
}

const char* gradeRefusal(int mode, int heroId) {
    const GradePlaces places = placesOf(mode, heroId);
    if (!places.count) return nullptr;
    if (!places.left) return "gwjlxbkcz";
    return *places.left <= 0 ? "czwjlxydsx" : nullptr;
}

void takeGradePlace(int mode, int heroId) {
    const GradePlaces places = placesOf(mode, heroId);
    if (places.left && (rosterRules(mode).has(kSavesLineUp) ? *places.left : places.limit) > 0) --*places.left;
}

void returnGradePlace(int mode, int heroId) {
    const GradePlaces places = placesOf(mode, heroId);
    if (places.left && *places.left < places.limit) ++*places.left;
}
