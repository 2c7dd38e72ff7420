// A general's special effects, added anew after every change of what brings them.
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/SeidSources.h"

namespace {

using Ids = HistoryActor::Ids;
using Seids = SeidSources::Seids;

// Leaves showSeidList alone, so effects that come only this way work without being listed;
// addShown does both.
void add(HistoryActor& general, const Seids& seids) {
    for (const int seid : seids) general.addSpecialEffect(seid, 0, 0);
}

// His screens list them.
void addShown(HistoryActor& general, const Seids& seids) {
    add(general, seids);
    // New entries follow those already there, since the keys run from 0 without gaps.
    int place = static_cast<int>(general.showSeidList.size());
    for (const int seid : seids) general.showSeidList[place++] = seid;
}

// The kinds are single bits, so one mask tests all four.
bool givesAbilities(const HistoryGoods& item) {
    constexpr int kKinds = GoodsItem::weapon | GoodsItem::armour | GoodsItem::accessory | GoodsItem::outfit;
    return item.GetGoodsType() & kKinds;
}

void addGear(HistoryActor& general, const SeidSources& sources, bool abilitiesOnly) {
    for (int slot = 0; slot < SeidSources::kGearSlots; ++slot) {
        HistoryGoods* item = general.equipSlots[slot];
        // An empty slot still holds an object, one for which isGoods is false. A null pointer in a
        // slot would crash here.
        if (!item->isGoods()) continue;
        if (givesAbilities(*item)) general.AddGoodAttr(item);
        // Set before the early exit below, so the worn types are known even when only abilities
        // are added.
        general.equippedItemTypes[item->getItId()] = 1;
        if (abilitiesOnly) continue;
        addShown(general, sources.item(*item));
        add(general, SeidSources::strengthening(*item));
        add(general, SeidSources::enchantments(*item));
    }
}

// Adds one effect whose value is its row's first parameter plus the addition: 10 and 5 give 15. A
// row without parameters counts as 0.
void addPvpAddition(HistoryActor& general) {
    constexpr int kEffect = 99, kAddition = 100;
    const Seid* row = vxData->m_mSeid[general.getPvpAdditionByType(kEffect)];
    if (!row || !row->seid) return;
    const int own = row->para.empty() ? 0 : row->para[0];
    general.addSpecialEffect(row->seid, own + general.getPvpAdditionByType(kAddition), 0);
}

void addOwn(HistoryActor& general, const SeidSources& sources) {
    addShown(general, sources.outfits());
    // Jewel effects go in with the position of their jewel and are not listed in showSeidList.
    for (const auto& [position, jewel] : general.jewels)
        for (const int seid : SeidSources::jewelLines(jewel)) general.addSpecialEffect(seid, true, position, 0, 0);
    addShown(general, sources.job());
    addShown(general, sources.talent());
    addShown(general, sources.nature());
    addShown(general, sources.passives());
    addShown(general, sources.viceGenerals());
    addShown(general, sources.scripts());
    add(general, sources.research());
    add(general, sources.posts());
    // Trainings bring their own value, where the other lists pass 0.
    for (const auto& [seid, value] : sources.trainings()) general.addSpecialEffect(seid, value, 0);
    addShown(general, sources.tower());
    addPvpAddition(general);
}

// Also drops effects that have no row. The rest are numbered anew from 0, because addShown takes
// the size as the next key.
void dropHidden(Ids& shown) {
    Ids kept;
    int place = 0;
    for (const auto& [_, seid] : shown) {
        const Seid* row = vxData->m_mSeid[seid];
        if (row && !row->hide) kept[place++] = seid;
    }
    shown = std::move(kept);
}

} // namespace

// Rebuilds everything instead of working out what changed; the argument plays no part. Clearing
// must come first, or each call would add the same effects again. Buff effects follow at the end
// because clearing empties their store too.
void HistoryActor::UpdataGoodEffect(int) {
    clearGoodEffect();
    addAllSeidEffect(false);
    // The states that he is in last on.
    for (const auto& [type, buff] : buffs)
        if (buff->stacks > 0 && buff->row) LoadBuffExtraSeid(buff->row->seid, buff->effectValue);
}

// Not everything goes: the abilities of the gear and the effects of the two sets are added back,
// while buff effects are not.
void HistoryActor::removeAllSeidEffect() {
    clearGoodEffect();
    addAllSeidEffect(true);
}

// Empties what addAllSeidEffect and the buff loop fill again. A new store that effects add to must
// be cleared here as well, or it grows with every rebuild. Learned skills are not among these
// stores.
void HistoryActor::clearGoodEffect() {
    for (auto* store : {&equipBonus, &effectFlat, &effectPercent, &effectTenths, &extraGrowth})
        std::fill(std::begin(*store), std::end(*store), 0);
    clearRangeEffect();
    pvpHp = pvpMp = followUpBonusPct = 0;
    seidMap.clear();
    seidTypes.clear();
    seidsByType.clear();
    buffExtraSeids.clear();
    extraSkills.clear();
    showSeidList.clear();
    seidComeFrom.clear();
    equippedItemTypes.clear();
    resetHpOrMp(3, true);
}

// Expects the stores to be cleared. In remove mode the war's effects, the suppression and the
// general's own sources are left out.
void HistoryActor::addAllSeidEffect(bool removeMode) {
    SeidSources sources(*this);
    if (!removeMode) {
        addShown(*this, sources.war());
        // Comes after the war's effects are on the general and before the other sources are read;
        // keep that order.
        sources.heedSuppression();
    }
    addGear(*this, sources, removeMode);
    addShown(*this, sources.strengthenSet());
    addShown(*this, sources.jewelSet());
    if (!removeMode) addOwn(*this, sources);

    setAddAbilityGoodsEffect();
    setTowerAddAbility();
    setSpecialAddAbility();
    SetFashionAddAbility();
    GetSeidAddSkill();
    // Waits until the last addShown has run, so that one pass covers the whole list.
    dropHidden(showSeidList);
    // Must follow all additions, since the totals depend on them. Values are only cut: 900 hit
    // points become 800 under a total of 800, but stay 900 under 1200.
    SetCurHp(std::min(curHp, getTotalAbility(kTotalHp)), 0);
    SetCurMp(std::min(curMp, getTotalAbility(kTotalMp)), 0);
}

// The keys are those of the battle's statistics.
void HistoryActor::generateSeidComeFrom() {
    enum {
        passives = 100,
        viceGenerals,
        gear,
        enchantments,
        strengthening,
        outfits = 106,
        jewelLines,
        posts,
        research,
        job = 111,
        nature
    };
    // Works from fresh sources and does not read what addAllSeidEffect stored, so a source added
    // there has to be added here as well to be counted.
    SeidSources sources(*this);
    sources.heedSuppression();
    std::map<int, Seids> found = {
        {passives, sources.passives()}, {viceGenerals, sources.viceGenerals()}, {outfits, sources.outfits()},
        {posts, sources.heldPosts()},   {research, sources.research()},         {job, sources.job()},
        {nature, sources.nature()},
    };
    // Several slots and jewels share one key, so their effects are strung together. A key missing
    // from the map above starts as an empty list.
    const auto more = [&](int key, const Seids& seids) {
        found[key].insert(found[key].end(), seids.begin(), seids.end());
    };
    for (int slot = 0; slot < SeidSources::kGearSlots; ++slot) {
        const HistoryGoods& item = *equipSlots[slot];
        if (!item.isGoods()) continue;
        more(gear, sources.item(item));
        more(enchantments, SeidSources::enchantments(item));
        more(strengthening, SeidSources::strengthening(item));
    }
    for (const auto& [_, jewel] : jewels) more(jewelLines, SeidSources::jewelLines(jewel));
    // Places count from 0 within each key: items with effects 5 and 8, 9 give gear the places 0, 1
    // and 2. Older entries are overwritten but not removed; clearGoodEffect does the emptying.
    for (const auto& [key, seids] : found)
        for (int i = 0; i < static_cast<int>(seids.size()); ++i) seidComeFrom[key][i] = seids[i];
}

// Outfits raise abilities wherever they come from; the tower's cards, the generals'
// own marks and the skills that effects grant have none of their own.
void HistoryActor::SetFashionAddAbility() {
    HistoryGoods* outfit = equipSlots[kOutfitSlot];
    if (outfit->isGoods()) AddGoodAttr(outfit);
}
void HistoryActor::setTowerAddAbility() {}
void HistoryActor::setSpecialAddAbility() {}
void HistoryActor::GetSeidAddSkill() {}

// Gives 0 for a passive that is open but not equipped, and its position otherwise. The equipped
// ones come second so that they replace the 0. Positions without a passive are skipped.
std::map<int, int> HistoryActor::getOpenOrEquipPassive() {
    Ids positions;
    for (const auto& [id, _] : openPassives) positions[id] = 0;
    for (const auto& [position, id] : equipPassives)
        if (id > 0) positions[id] = position;
    return positions;
}

std::map<int, int> HistoryActor::getDicHeroSeid(bool) {
    const ActorAttr* hero = vxData->m_mDicHero[actorId];
    return hero ? Ids(hero->seid) : Ids();
}

std::map<int, int> HistoryActor::getDicHeroTalentSeid() {
    // The check takes the id plus 1, the table the id itself: general 41 is checked as 42 and read
    // from row 41.
    const ActorAttr* hero = vxData->isExHero(actorId + 1) ? vxData->m_mDicHero[actorId] : nullptr;
    return hero ? Ids(hero->talent_seid) : Ids();
}
