/*
 * Lists the effects that one slot of a general can take, each with its place in a grid, and tells
 * why a choice is refused. The constructor notes which effects are placed, then adds the general's
 * own, his class's and his vice generals', in that order, since places are handed out as they are
 * added. refusalOf later judges a choice by the owners and numbers gathered on the way.
 */
#include "screens/general_detail/SelectSeidData.h"

#include "data/GameIds.h"
#include "model/ViceGenerals.h"
#include "screens/general_detail/ShownGeneral.h"

namespace {

// With four own effects and six of the class, the vice generals then begin a row.
constexpr int kGapBeforeViceGroups = 2;

HistoryActor& generalOf(int heroId) { return ShownGeneral{heroId}.general(); }

bool reaches(const HistoryActor& general, const ActorOpenSeid& opening) {
    return general.GetActorLv() >= opening.open_lv && general.grade >= opening.grade;
}

} // namespace

bool SelectSeidData::costsSilver() const { return opening.currency == kSilver; }

SelectSeidList::SelectSeidList(int heroId, int slot, int shownSeid)
    : generalId(heroId), slotPos(slot), preselectSeid(shownSeid) {
    HistoryActor& general = generalOf(generalId);
    const bool isMain = general.getGeneralType() == kMainGeneral;
    // Has to be filled before any effects are added, because noteUse looks them up here.
    for (const auto& [position, placed] : general.ownSeids)
        if (isMain && !placed.empty() && placed.begin()->first > 0) placedSlots[placed.begin()->first] = position;

    addEffectsOf(vxData->m_mHeroOpenSeid[ShownGeneral{generalId}.targetHeroId()], generalId, true, 0);
    if (const OccupationType* jobClass = general.getOccupationType())
        addEffectsOf(vxData->m_mJobClassOpenSeid[jobClass->cid], generalId, false, 0);
    if (isMain && !general.servantMap.empty()) addViceGroups();
    if (oldPlace < 0 && !entries.empty()) oldPlace = entries.begin()->first;
}

void SelectSeidList::addViceGroups() {
    HistoryActor& general = generalOf(generalId);
    // Set before the lent effects are added, as isLentBeyondReach compares against it.
    assistStep = vxData->m_mAdjutantTypeByLv[assistLevelOf(history->getGeneralSeidDataList(&general))];
    nextPlace += kGapBeforeViceGroups;
    for (int group = 1; group <= kViceSlots; ++group) {
        const int viceId = viceInSlot(general, group);
        // An empty slot still fills a row of four blank places, which keep the slot's number for
        // the refusal text.
        if (viceId <= 0)
            for (int column = 0; column < kColumns; ++column) entries[nextPlace++].viceGroup = group;
        else if (knownGeneral(viceId))
            addEffectsOf(vxData->m_mHeroOpenSeid[viceId], viceId, true, group);
    }
}

void SelectSeidList::addEffectsOf(const RecordMap<ActorOpenSeid>& openings, int ownerId, bool areOwn, int viceGroup) {
    std::map<int, int> opened = generalOf(ownerId).getOpenOrEquipPassive();
    int count = 0;
    for (const auto& [openId, opening] : openings) {
        SelectSeidData entry{*opening, ownerId, areOwn ? ++count : 0, viceGroup};
        // Asked before opened[openId] below, which would insert the key. The map is a local copy,
        // so that insertion does not reach the general.
        entry.isPurchased = opened.contains(openId);
        entry.isLocked = !reaches(generalOf(generalId), *opening) || (viceGroup > 0 && isLentBeyondReach(entry));
        if (generalOf(generalId).getGeneralType() == kMainGeneral)
            noteUse(entry);
        else
            entry.equipSlot = opened[openId];
        // A lent effect is found by its id, the others by the slot they sit in.
        if (viceGroup > 0 ? opening->seid == preselectSeid : entry.equipSlot == slotPos) oldPlace = nextPlace;
        entries[nextPlace++] = entry;
    }
}

bool SelectSeidList::isLentBeyondReach(const SelectSeidData& entry) const {
    // At step 2 a vice general lends only his first two effects, and only those purchased and
    // within his own level and grade.
    return !entry.isPurchased || entry.typePoint > assistStep || !reaches(generalOf(entry.actorId), entry.opening);
}

void SelectSeidList::noteUse(SelectSeidData& entry) {
    const auto placed = placedSlots.find(entry.opening.seid);
    if (placed == placedSlots.end()) return;
    entry.equipSlot = placed->second;
    usedServants.insert(entry.actorId);
    if (entry.typePoint > 0) usedTypePoints.insert(entry.typePoint);
}

const SelectSeidData* SelectSeidList::at(int place) const {
    const auto found = entries.find(place);
    return found == entries.end() ? nullptr : &found->second;
}

std::string SelectSeidList::refusalOf(const SelectSeidData& entry) const {
    // The constructor sets oldPlace whenever there are entries. The effect there is about to
    // leave, so its owner and its number do not block the new one: if it is number 2 of vice
    // general 7, another of his or another number 2 may replace it.
    const SelectSeidData& old = entries.at(oldPlace);
    if (entry.isLocked) return LL("weikaiqis");
    if (entry.equipSlot != 0) return LL("shiyongzhong");
    if (entry.opening.seid == 0) return LF("notfujiang", entry.viceGroup);
    if (entry.actorId != generalId && entry.actorId != old.actorId && usedServants.contains(entry.actorId))
        return LL("bukechongfufujiangseid");
    if (entry.typePoint != old.typePoint && usedTypePoints.contains(entry.typePoint)) return LL("fujiangfashionseid");
    return {};
}
