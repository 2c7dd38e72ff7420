// Who a general is: how he begins, and how he returns to that.
#include "model/HistoryActor.h"

#include "data/ChessData.h"
#include "data/GameIds.h"
#include "data/ModConst.h"
#include "model/ActorBuff.h"
#include "model/History.h"
#include "model/HistoryGoods.h"

namespace {

// The enumerators run on from 3, so armour is 4 and the accessory 5. SetDefaultGood walks them as
// a range, so they must stay consecutive and agree with the order of kSlotTypes.
enum { weaponSlot = 3, armourSlot, accessorySlot };
constexpr int kAllSlots = 7; // as a mask: whatever the slot takes

constexpr int kReviveLevels = 5010; // script variable: revived generals are levelled anew

// What each slot takes, a bit a kind of goods.
constexpr int kSlotTypes[HistoryActor::kEquipSlots] = {1, 2, 4, 32, 64, 128, 256};

// What the rules, hooks and scripts of a battle keep about a general.
void clearBattleRecords(HistoryActor& general) {
    // Pointers are listed so that the loop empties the members themselves and not copies. Both
    // init and recoverState rely on these lists: a battle record missing from them would carry
    // over into the next battle.
    for (HistoryActor::Ids* records : {&general.seidCounters, &general.tempSeidValues, &general.roundHitCounts,
                                       &general.effectCursors, &general.skillCastCounts, &general.skillHitCounts,
                                       &general.towerSeids, &general.consultedSeids, &general.roundBossSkills})
        records->clear();
    for (HistoryActor::IdGroups* records : {&general.seidStates, &general.seidHitRecords, &general.roundSeidRecords,
                                            &general.perRoundEffects, &general.seidComeFrom})
        records->clear();
    // stateBlock is among these, so a general who fell or left counts as present again, and a
    // defShield of -1 (broken) returns to 0.
    for (int* mark :
         {&general.actionFinished, &general.moveAgainPhase, &general.postActionMove, &general.extraActionUsed,
          &general.seidUseCount,   &general.pursuitCount,   &general.followUpCount,  &general.savedRound,
          &general.savedHpLoss,    &general.evadeUseCount,  &general.guardRound,     &general.followUpBonusPct,
          &general.shareCount,     &general.lockedSkillId,  &general.castLevel,      &general.interceptMark,
          &general.deathLineCount, &general.bloodShield,    &general.defShield,      &general.avoidShield,
          &general.addShield,      &general.avoidDead,      &general.typeTimes,      &general.stateBlock})
        *mark = 0;
    general.acquiredSeids.clear();
    general.acquiredSeidCount = 0;
    // One zero byte for each skill, overwriting earlier marks. The clamp matters because a
    // negative count cast to size_t would ask for an enormous string.
    general.skillMarks.assign(static_cast<size_t>(std::max(vxData->m_nSkillNum, 0)), '\0');
}

// The level is not reset here: takeDesign sets it from the hero's row.
void clearGrowth(HistoryActor& general) {
    general.exp = general.oldLevel = general.oldJobGrade = general.oldJob = 0;
    general.grade = 1;
    general.actorStrengLv = general.heroCE = general.soulBox = general.generalType = 0;
    std::fill(std::begin(general.trainingBooks), std::end(general.trainingBooks), 0);
    std::fill(std::begin(general.scriptPercent), std::end(general.scriptPercent), 0);
    std::fill(std::begin(general.scriptFlat), std::end(general.scriptFlat), 0);
    general.skills.clear();
    general.practiceGrowth.clear();
    general.pvpAdditions.clear();
}

void clearBelongings(HistoryActor& general) {
    // The items are emptied in place, never deleted, because every slot must go on holding an
    // instance.
    for (const auto& [slot, item] : general.equipSlots) item->setNull();
    for (HistoryActor::Ids* ids :
         {&general.outfitItems, &general.addAbilityGoods, &general.servantMap, &general.servantSeids,
          &general.openPassives, &general.equipPassives, &general.extraPassives, &general.copiedInteriorLevels})
        ids->clear();
    general.ownSeids.clear();
    general.fashionSeids.clear();
    general.jewels.clear();
    general.fashionState = general.postId = 0;
}

void clearPlace(HistoryActor& general) {
    general.camp = kOwnCamp;
    // Only cellX carries the "not placed" mark, the largest value of its type; a cellY of 0 is an
    // ordinary row.
    general.cellX = HistoryActor::kNotPlaced;
    general.cellY = 0;
    general.facing = general.hidden = general.assistFlag = general.bossMarker = 0;
    general.battleState = 0;
    general.bossSkillsShown = general.summonerId = 0;
    general.controlRounds = general.controlRoundCount = general.controlPercent = 0;
    general.pvpCopyActorId = 0;
    general.unitWord = 1;
}

void clearOrders(HistoryActor& general) {
    general.aiType = 1;
    general.aiTargetActor = general.aiTargetX = general.aiTargetY = 0;
    general.imageVariant = -1;
    general.actionPose = general.scriptImageId = general.imageChanged = general.headState = 0;
    general.scriptValue1 = general.scriptValue2 = general.scriptChanged = 0;
    general.scriptIdList.clear();
    general.scriptRectScene = general.scriptRectMinX = general.scriptRectMinY = general.scriptRectMaxX =
        general.scriptRectMaxY = 0;
    general.skillArmature = nullptr;
}

void takeDesign(HistoryActor& general, ActorAttr& hero) {
    general.face = static_cast<short>(hero.face);
    general.setJobId(hero.job);
    general.initialJob = static_cast<short>(hero.job);
    general.level = hero.level;
    general.image = hero.image;
    general.border = hero.border_color;
    // The fallback picture of the job is written back into the shared hero row, which is why hero
    // is not const. Later calls for the same row then find it filled in.
    if (!hero.imageFight) hero.imageFight = static_cast<uint16_t>(vxData->m_pJobImgIds[hero.job]);
    general.setHistoryImageFight(hero.imageFight);
}

// Any slot other than weapon and armour counts as the accessory, so callers must keep to slots 3
// to 5.
int defaultItemType(const OccupationType& job, int slot) {
    if (slot == weaponSlot) return job.weapon_itid;
    return slot == armourSlot ? job.armour_itid : job.assist_itid;
}

// The plain item of that type for his level: the last of the table. Null when none fits.
const GoodsItem* defaultItem(int type, int level) {
    const GoodsItem* chosen = nullptr;
    for (const auto& [id, _] : vxData->m_mGoodsIdsByItid[type]) {
        const GoodsItem* item = vxData->m_mGoodsItem[id];
        // Each match replaces the one before, so the order of the table decides. With fitting
        // levels 1, 10 and 20 in that order, a general of level 15 gets the item for 10.
        if (item && item->star == 0 && item->fit_lv <= level && item->treasure <= 0) chosen = item;
    }
    return chosen;
}

// Items grow with their wearer, and reach their highest level as many levels after the
// one that they ask for as the constant says. Without a constant they do not grow.
int defaultItemLevel(const GoodsItem& item, int level) {
    if (item.max_lv <= 0) return 0;
    const int span = modConst ? modConst->GENERAL_EQUIPMENT_DEFAULT_LEVEL : 0;
    if (span <= 0) return 1;
    // With a constant of 60 and a highest item level of 20, the item gains a level every 3 levels.
    // Worn from level 10, it has level 15 / 3 + 1 = 6 at level 25; at level 70 the sum gives 21
    // and is held at 20.
    const float levelsApart = static_cast<float>(span) / static_cast<float>(item.max_lv);
    const float grown = static_cast<float>(level - item.fit_lv) / levelsApart + 1;
    return grown < static_cast<float>(item.max_lv) ? static_cast<int>(grown) : item.max_lv;
}

} // namespace

HistoryActor::HistoryActor() {
    // The other methods use the slots without a null check, so all seven are filled here. The
    // general owns these instances until his destructor.
    for (int slot = 0; slot < kEquipSlots; ++slot) {
        slotGoodsTypes[slot] = kSlotTypes[slot];
        equipSlots[slot] = new HistoryGoods;
    }
}

HistoryActor::~HistoryActor() {
    for (const auto& [slot, item] : equipSlots) delete item;
    for (const auto& [type, buff] : buffs) delete buff;
    if (buffEffectNode) buffEffectNode->release();
    if (buffIconNode) buffIconNode->release();
}

// The resets come before the row is looked up, so they happen even when it is missing. After that
// the order counts: job and level must be known before default items are chosen, and HP and MP are
// refilled last, once the equipment has been counted.
void HistoryActor::init(int row) {
    actorId = static_cast<unsigned short>(row);
    clearPlace(*this);
    clearOrders(*this);
    clearGrowth(*this);
    clearBelongings(*this);
    clearActorBuff();
    clearBattleRecords(*this);
    nextRangeEffectId = 0;

    ActorAttr* hero = vxData->m_mDicHero[row];
    if (!hero) return log("general %d has no row in the hero table", row + 1);
    takeDesign(*this, *hero);
    clearGoodEffect();
    InitAbility();
    SetDefaultGood(kAllSlots, false);
    resetHpOrMp(3, true);
}

void HistoryActor::SetDefaultGood(int slotMask, bool fullExp) {
    const OccupationType* job = getOccupationType();
    for (int slot = weaponSlot; job && slot <= accessorySlot; ++slot) {
        // The full mask needs its own test: weapon, armour and accessory have the bits 32, 64 and
        // 128, none of which is in 7. A mask of 96 picks weapon and armour.
        if (slotMask != kAllSlots && !(slotGoodsTypes[slot] & slotMask)) continue;
        const int type = defaultItemType(*job, slot);
        const GoodsItem* item = vxData->m_ppJobItem[jobId][type] ? defaultItem(type, level) : nullptr;
        // When the job's entry for the type is zero or no item fits, the slot keeps what it holds.
        if (!item) continue;
        HistoryGoods* worn = equipSlots[slot];
        worn->setGoods(item->good_id);
        // Accessories get neither a level nor experience.
        if (slot == accessorySlot) continue;
        worn->setLevel(defaultItemLevel(*item, level));
        if (fullExp) worn->goodsExp = 100;
    }
    // Bonuses are worked out once, after all the slots have changed.
    UpdataGoodEffect(1);
}

// Does nothing for the player's own camp or while the script variable is 0; friendly generals are
// levelled anew just as enemies are.
void HistoryActor::InitAbilityForRevive() {
    if (history->scriptShorts[kReviveLevels] == 0 || camp == kOwnCamp) return;
    // The level is set first because the steps below build on it. A negative bonus cannot take it
    // below 1.
    level = std::max(history->CalcBaseLevel() + history->reviveLevelBonus, 1);
    InitAbility();
    SetDefaultGood(kAllSlots, false);
    for (int slot = 2; slot < kEquipSlots; ++slot) equipSlots[slot]->setNull();
    UpdateSkills(0);
    history->LoadBattleActorImage(static_cast<short>(actorId));
}

void HistoryActor::SetNullGood() {
    bool wore = false;
    for (const auto& [slot, item] : equipSlots) {
        // This has to be asked before setNull empties the item. Bonuses are then recomputed only
        // if something was really taken off.
        wore = wore || item->isGoods();
        item->setNull();
    }
    if (wore) UpdataGoodEffect(1);
}

// The whole map is replaced, not merged, and later changes to either general do not reach the
// other.
void HistoryActor::CopyActorPracGrown(HistoryActor* other) { practiceGrowth = other->practiceGrowth; }

// Level, growth, equipment, camp and cell stay as they are; only what a battle leaves behind is
// cleared.
void HistoryActor::recoverState() {
    hidden = 0;
    clearBattleRecords(*this);
    clearActorBuff();
    nextRangeEffectId = 0;
    clearExtraPassive();
    clearRangeEffect();
    // The maxima fixed by a line-up go first, so that the totals read below are his own.
    pvpHp = pvpMp = pvpCopyActorId = 0;
    SetCurHp(getTotalAbility(kTotalHp), 0);
    SetCurMp(getTotalAbility(kTotalMp), 0);
}

// The generals that the player took over go back to the end of the enemy's list.
void HistoryActor::delete_controlled_by_enemy() {
    HistoryActor** const end = history->ownBattleActors + history->ownBattleCount;
    HistoryActor** const place = std::find(history->ownBattleActors, end, this);
    // Leaves before anything is changed if he is not in the own list or the enemy's is full; he
    // then keeps his camp and control counters.
    if (place == end || history->enemyBattleCount >= History::kEnemyLimit) return;
    // Closes the gap and keeps the order: A B C D without B becomes A C D D, and the next line
    // clears the spare last entry and lowers the count to 3.
    std::copy(place + 1, end, place);
    history->ownBattleActors[--history->ownBattleCount] = nullptr;
    history->enemyBattleActors[history->enemyBattleCount++] = this;
    controlRounds = controlRoundCount = controlPercent = 0;
    camp = kEnemyCamp;
}
