/*
 * Collects the player's generals who meet a task's terms and keeps track of who is chosen. The
 * constructor filters them and chooses the named ones in advance; each toggle then sorts the list
 * again, so a place is good only until the next toggle. getRefusal checks the finished choice
 * against the task and against the heroes already out.
 */
#include "screens/dispatch/DispatchChoice.h"

#include "data/DispatchRules.h"
#include "screens/dispatch/DispatchTask.h"

namespace {

// Hero ids are one above actor ids: actor 4 is looked up as hero 5.
bool isOut(int actorId) { return DispatchTask::getInstance()->dispatchedHeroes.contains(actorId + 1); }

DispatchTerms::Traits traitsOf(HistoryActor& general, const ActorAttr& hero) {
    const OccupationType* jobClass = general.getOccupationType();
    return {general.GetActorLv(), hero.camp, jobClass ? jobClass->cid : 0, hero.gender};
}

} // namespace

DispatchChoice::DispatchChoice(int taskId) : task(vxData->m_mDispatchDate[taskId]) {
    if (!task) return;
    const DispatchTerms terms(*task);
    for (const auto& [_, actorId] : history->ownHeroIndexList) {
        const auto general = history->actorMap.find(actorId);
        const ActorAttr* hero = vxData->m_mDicHero[actorId];
        if (general == history->actorMap.end() || !hero || !terms.admits(traitsOf(*general->second, *hero))) continue;
        const bool isNamed = terms.named.contains(actorId + 1);
        // A named general starts as chosen and is not marked away even if he is out; getRefusal
        // finds that case.
        generals.push_back({actorId, isNamed, isNamed, !isNamed && isOut(actorId)});
    }
    SortActorList();
}

void DispatchChoice::SortActorList() {
    // The actor id settles equal levels, so the order is the same after every sort.
    std::ranges::sort(generals, {}, [](const DisPatchWaitInfo& general) {
        const int group = general.isChosen ? 0 : general.isAway ? 2 : 1;
        return std::tuple(group, history->actorMap.at(general.actorId)->GetActorLv(), general.actorId);
    });
}

int DispatchChoice::countChosen() const {
    return static_cast<int>(std::ranges::count_if(generals, &DisPatchWaitInfo::isChosen));
}

bool DispatchChoice::toggle(int place) {
    // Without a task the list is empty, and at() throws before task is read.
    DisPatchWaitInfo& general = generals.at(place);
    if (!general.isChosen && countChosen() >= task->heronumber) return false;
    // Flipped before sorting, because afterwards this reference may stand for another general.
    general.isChosen = !general.isChosen;
    SortActorList();
    return true;
}

std::map<int, int> DispatchChoice::getHeroes() const {
    std::map<int, int> heroes;
    for (const DisPatchWaitInfo& general : generals)
        if (general.isChosen) heroes[general.actorId + 1] = 1;
    return heroes;
}

std::string DispatchChoice::getRefusal() const {
    if (!task) return {};
    if (countChosen() < task->heronumber) return LF("dispatchzsczdwj", task->heronumber);
    const std::map<int, int> heroes = getHeroes();
    // Asks the shared set again instead of isAway, which is not set for named generals.
    for (const auto& [heroId, _] : heroes)
        if (isOut(heroId - 1)) return LL("dispatchnowar2");
    for (const int heroId : DispatchTerms(*task).named)
        if (ActorAttr* hero = vxData->m_mDicHero[heroId - 1]; hero && !heroes.contains(heroId))
            return LF("dispatchnowar3", hero->getActorName());
    return {};
}
