#include "screens/general_detail/ActorEffectData.h"

#include "core/Lookup.h"
#include "model/GeneralLimits.h"
#include "model/ViceGenerals.h"

namespace {

// What the place shows while he has put nothing there: the last three that he can open.
std::vector<int> defaultEffects(int heroId) {
    std::vector<int> effects;
    for (const auto& opening : vxData->m_mHeroOpenSeid[heroId]) effects.push_back(opening.second->seid);
    if (effects.size() > ActorEffectData::kSlots)
        effects.erase(effects.begin(), effects.end() - ActorEffectData::kSlots);
    effects.resize(ActorEffectData::kSlots);
    return effects;
}

int effectOfOpening(HistoryActor& general, int heroId, int openId) {
    const ActorOpenSeid* opening = vxData->m_mHeroOpenSeid[heroId][openId];
    if (const OccupationType* jobClass = general.getOccupationType(); jobClass && !opening)
        opening = vxData->m_mJobClassOpenSeid[jobClass->cid][openId];
    return opening ? opening->seid : 0;
}

ActorEffectData passivesOf(HistoryActor& general, int heroId, std::map<int, int> openOrder,
                           const std::vector<int>& defaults) {
    ActorEffectData row;
    row.slotOpenOrder = std::move(openOrder);
    for (int slot = 0; slot < ActorEffectData::kSlots; ++slot) {
        const int position = slot + 1;
        const int equipped = effectOfOpening(general, heroId, general.GetEquipPassiveById(position));
        row.slotOpen[slot] = general.grade >= row.slotOpenOrder[slot];
        row.slotSeid[slot] = equipped ? equipped : defaults[slot];
        const auto assigned = general.ownSeids.find(position);
        if (general.getGeneralType() == kMainGeneral && assigned != general.ownSeids.end() && !assigned->second.empty())
            row.slotSeid[slot] = assigned->second.begin()->first;
    }
    return row;
}

} // namespace

ActorEffectData ActorEffectData::ofGeneral(HistoryActor& general, int heroId, std::map<int, int> openOrder) {
    return passivesOf(general, heroId, std::move(openOrder), defaultEffects(heroId));
}

ActorEffectData ActorEffectData::ofPassives(HistoryActor& general, int heroId) {
    std::map<int, int> openOrder;
    for (int slot = 0; slot < kSlots; ++slot) openOrder[slot] = kEffectSlotGrades[slot];
    return passivesOf(general, heroId, openOrder, std::vector<int>(kSlots));
}

ActorEffectData ActorEffectData::ofEquipment(HistoryActor& general) {
    ActorEffectData row;
    row.type = kOfEquipment;
    for (int slot = 0; slot < kTreasureSlots; ++slot) {
        const HistoryGoods& item = *general.equipSlots[slot];
        row.slotOpen[slot] = item.isGoods();
        row.slotSeid[slot] = item.isGoods() ? item.getSeid()[0] : 0;
    }
    return row;
}

ActorEffectData ActorEffectData::ofSkill(HistoryActor& general) {
    ActorEffectData row;
    row.type = kOfSkill;
    const NetHeroSkill* group = vxData->m_mHeroSkill[vxData->m_mDicHero[general.actorId]->skill];
    if (!group) return row;
    for (const auto& [skillId, level] : group->skills) {
        if (skillId == 0 && general.skillIsNuLL(0)) continue;
        row.slotOpen[0] = 1;
        row.slotSeid[0] = skillId;
        break;
    }
    return row;
}

ActorEffectData ActorEffectData::ofTalents(HistoryActor& general) {
    ActorEffectData row;
    row.type = kOfTalents;
    for (const auto& [index, talent] : general.getDicHeroTalentSeid()) {
        const int slot = static_cast<int>(row.slotSeid.size());
        if (slot == kTalentSlots) break;
        row.slotOpen[slot] = 1;
        row.slotSeid[slot] = talent;
    }
    return row;
}

ActorEffectData ActorEffectData::ofJob(HistoryActor& general) {
    ActorEffectData row;
    row.type = kOfJob;
    if (const OccupationType* jobClass = general.getOccupationType()) row.slotOpenOrder = jobClass->seid_grade;
    for (const auto& [slot, quality] : row.slotOpenOrder) {
        // A locked slot shows what the job that he will have by then brings.
        const int promotionsAway = std::max(quality - general.grade, 0);
        row.slotOpen[slot] = promotionsAway == 0;
        if (const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId() + promotionsAway])
            row.slotSeid[slot] = job->seid[slot];
    }
    return row;
}

// A slot without a condition is one that his class never opens.
std::string ActorEffectData::conditionOf(int slot) const {
    const int grade = entryOf(slotOpenOrder, slot);
    return grade == 0 ? LL("weikaiqis") : Fmt("%s:%s", LL("kaiqitiaojian"), LF("wujiangshengjie", grade));
}
