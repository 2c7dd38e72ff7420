// Where a general's special effects come from: gear, outfits, jewels, job, nature,
// passives, research, posts and trainings, all added anew after every change.
#include "data/ChessData.h"
#include "model/ActorBuff.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"

namespace {

using Ids = HistoryActor::Ids;
using Seids = std::vector<int>;

// The sources as the battle's statistics name them.
enum Source {
    passives = 100,
    viceGenerals = 101,
    equipment = 102,
    enchantments = 103,
    strengthening = 104,
    outfits = 106,
    jewelLines = 107,
    posts = 108,
    research = 109,
    job = 111,
    nature = 112,
};

constexpr int kGearSlots = 6;     // all but the outfit's
constexpr int kEnchantedFrom = 6; // strengthen level
constexpr int kLastOrdinaryHero = 2799;
constexpr int kLastCopiedHero = 2988;
enum { ownCamp, friendlyCamp, enemyCamp, displayCamp = 5 };

// What the war itself suppresses in some event battles.
constexpr int kSuppression = 674;
enum { noPassives = 1, noEquipment, noJob };

bool isBattle(std::initializer_list<int> types) { return std::find(types.begin(), types.end(), history->battleType) != types.end(); }
bool isEventWar() { return isBattle({21, 22}); }

void appendSeid(Seids& list, int seid) {
    if (seid) list.push_back(seid);
}

Seids listed(const Ids& ids) {
    Seids list;
    for (const auto& [_, seid] : ids) appendSeid(list, seid);
    return list;
}

// Rows count from 1; the last one that the total reaches.
template <class Row>
const Row* reachedRow(const RecordMap<Row>& rows, int Row::*threshold, int total) {
    const Row* reached = nullptr;
    for (int level = 1; level <= static_cast<int>(rows.size()); ++level) {
        const Row* row = rows[level];
        if (!row || row->*threshold > total) break;
        reached = row;
    }
    return reached;
}

int outfitHero(const HistoryActor& general) {
    const int heroId = general.actorId + 1;
    return heroId > kLastOrdinaryHero && general.sourceHeroId > 0 && general.sourceHeroId <= kLastCopiedHero ? general.sourceHeroId : heroId;
}

// --- gear ------------------------------------------------------------------

Seids reachedSeids(const Ids& byLevel, int level) {
    Seids list;
    for (const auto& [needed, seid] : byLevel)
        if (needed <= level) appendSeid(list, seid);
    return list;
}

Seids strengthenSeids(const HistoryGoods& item) { return reachedSeids(item.getStrSeidArr(), item.getStrengLv()); }

Seids enchantSeids(const HistoryGoods& item) {
    return item.getStrengLv() >= kEnchantedFrom ? reachedSeids(item.getEnchantSeidArr(), item.getStrengLv()) : Seids();
}

bool givesAbilities(const HistoryGoods& item) {
    constexpr int kKinds = GoodsItem::weapon | GoodsItem::armour | GoodsItem::accessory | GoodsItem::outfit;
    return item.GetGoodsType() & kKinds;
}

Seids strengthenSetSeids(const HistoryActor& general) {
    int total = 0;
    for (int slot = 0; slot < 3; ++slot) {
        const HistoryGoods* item = general.equipSlots.at(slot);
        if (item->getGoodsId() >= 1) total += item->getStrengLv();
    }
    const auto* tier = reachedRow(vxData->m_mArtifactProtectData, &StrengthenAddHpData::strengthen_lv, total);
    return tier ? Seids{tier->hp_plus_seid} : Seids();
}

// --- jewels ----------------------------------------------------------------

template <class Visit>
void forEachJewel(const HistoryActor& general, Visit visit) {
    for (int position = 0; position < static_cast<int>(general.jewels.size()); ++position) {
        const auto jewel = general.jewels.find(position);
        if (jewel != general.jewels.end()) visit(position, jewel->second);
    }
}

Seids lineSeids(const JewelryPos& jewel) {
    const IntMap lines = jewel.seids;
    Seids list;
    for (int line = 0; line < static_cast<int>(lines.size()); ++line)
        if (lines[line] > 0) list.push_back(lines[line]);
    return list;
}

Seids jewelSetSeids(const HistoryActor& general) {
    int total = 0;
    forEachJewel(general, [&](int, const JewelryPos& jewel) {
        const JewelryItem* item = jewel.goodID >= 1 ? vxData->m_mJewelryItem[jewel.goodID] : nullptr;
        total += item ? item->jewelry_lv : 0;
    });
    const auto* tier = reachedRow(vxData->m_mJewelryAddAttr, &JewelryAddAttrData::jewelry_lv, total);
    return tier ? listed(tier->attr_plus_seid) : Seids();
}

// --- outfits ---------------------------------------------------------------

// Ordinary outfits open a tier each, unique ones their group.
Seids outfitSeids(const HistoryActor& general) {
    const FashionSeidListData* row = vxData->m_mFashionSeid[outfitHero(general)];
    if (!row) return {};
    int ordinary = 0;
    std::set<int> groups;
    for (const auto& [itemId, _] : general.outfitItems) {
        const GoodsItem* item = vxData->m_mGoodsItem[itemId];
        if (!item) continue;
        if (item->isOnlyOne)
            groups.insert(item->isOnlyOne);
        else
            ++ordinary;
    }
    Seids list;
    const auto addGroup = [&](const IntMap& seids) {
        for (const int seid : listed(seids)) list.push_back(seid);
    };
    for (const auto& [tier, seids] : row->seid)
        if (tier < ordinary) addGroup(seids);
    for (const auto& [group, seids] : row->cam_seid)
        if (groups.count(group)) addGroup(seids);
    return list;
}

// --- job, nature, passives -------------------------------------------------

Seids jobSeids(const HistoryActor& general) {
    const OccupationAttr* row = vxData->m_mOccupationAttr[general.getJobId()];
    return row ? listed(row->seid) : Seids();
}

int passiveHero(const HistoryActor& general) {
    return isBattle({7, 10, 11, 12, 14, 16, 17, 18, 19, 21, 22}) ? general.getPvpCopyActorId() : general.actorId + 1;
}

// Open id to effect; the general's own rows come before those of his job class.
Ids openSeids(HistoryActor& general) {
    Ids open;
    const auto take = [&](const RecordMap<ActorOpenSeid>& rows) {
        for (const auto& [id, row] : rows)
            if (general.GetActorOldLv() <= 0 || (row->open_lv <= general.GetActorLv() && row->grade <= general.grade)) open[id] = row->seid;
    };
    if (const OccupationType* type = general.getOccupationType()) take(vxData->m_mJobClassOpenSeid[type->cid]);
    take(vxData->m_mHeroOpenSeid[passiveHero(general)]);
    return open;
}

Seids ownPassives(const HistoryActor& general) {
    Seids list;
    for (int slot = 1; slot <= 3; ++slot) {
        const auto own = general.ownSeids.find(slot);
        if (own != general.ownSeids.end() && !own->second.empty() && own->second.begin()->first > 0) list.push_back(own->second.begin()->first);
    }
    return list;
}

Seids wornPassives(HistoryActor& general) {
    const IntMap open = openSeids(general);
    Seids list;
    for (int position = 1; position <= 3; ++position) {
        const int id = general.GetEquipPassiveById(position);
        if (id > 0 && open[id] > 0) list.push_back(open[id]);
    }
    return list;
}

// Extra passives step in where none is worn.
Seids passiveSeids(HistoryActor& general, int suppressed) {
    const bool barred = isEventWar() && suppressed == noPassives;
    if (general.getGeneralType() != 1) {
        const Seids worn = barred ? Seids() : wornPassives(general);
        return worn.empty() ? listed(general.extraPassives) : worn;
    }
    Seids list = barred ? Seids() : ownPassives(general);
    for (const int seid : listed(general.extraPassives)) list.push_back(seid);
    return list;
}

Seids positive(const Ids& ids) {
    Seids list = listed(ids);
    std::erase_if(list, [](int seid) { return seid < 0; });
    return list;
}

Seids scriptSeids(const HistoryActor& general) {
    Seids list;
    const size_t count = std::min<size_t>(general.acquiredSeids.size(), std::max(general.acquiredSeidCount, 0));
    for (size_t i = 0; i < count && general.acquiredSeids[i]; ++i) list.push_back(general.acquiredSeids[i]);
    return list;
}

// --- research, posts, trainings --------------------------------------------

Seids researchSeids(const HistoryActor& general) {
    Ids opened;
    if (isBattle({10, 11, 12, 16}) && !general.copiedInteriorLevels.empty())
        opened = general.copiedInteriorLevels;
    else if (general.camp == ownCamp)
        opened = history->getInteriorData();
    else if (isBattle({7, 14, 18}))
        opened = general.copiedInteriorLevels;
    Seids list;
    for (const auto& [id, _] : opened)
        if (const NetInteriorSeid* row = vxData->m_mInteriorSeid[id]) appendSeid(list, row->seid[0]);
    return list;
}

// Both sides bring their posts and trainings along in the data of such a battle.
bool isPostBattle() { return isBattle({7, 10, 11, 12, 14, 16, 18}) && (history->activeScreenId == 3 || history->activeScreenId == 4); }

void appendPost(Seids& list, int postId) {
    const NetPostActor* post = vxData->m_mPostActor[postId];
    if (!post) return;
    for (const IntMap* effects : {&post->effect, &post->effectAdd})
        for (const int seid : listed(*effects)) list.push_back(seid);
}

// Posts without a base work for everybody.
void appendCommonPosts(Seids& list, const Ids& holders) {
    for (const auto& [id, _] : holders) {
        const NetPostActor* post = vxData->m_mPostActor[id];
        if (post && post->base < 1) appendPost(list, id);
    }
}

Ids numbered(const Json::Value& object, const char* member) {
    Ids values;
    if (!object.isObject()) return values;
    for (const std::string& name : object.getMemberNames()) {
        const Json::Value& entry = member && object[name].isObject() ? object[name][member] : object[name];
        if (entry.isInt()) values[std::atoi(name.c_str())] = entry.asInt();
    }
    return values;
}

void takePost(HistoryActor& general, const Ids& holders) {
    for (const auto& [id, holder] : holders)
        if (holder == general.sourceHeroId) general.postId = id;
}

struct Offices {
    Ids holders;
    Ids trainings;
    bool none = false;
};

Offices officesOf(const HistoryActor& general) {
    const bool isOwn = general.camp == ownCamp;
    if (isPostBattle() && (isOwn || general.camp == enemyCamp)) {
        const Json::Value& data = history->netBattleData;
        if (!data.isObject()) return {};
        return {numbered(data.get(isOwn ? "fighterPostInfo" : "defPostInfo", Json::nullValue), nullptr),
                numbered(data.get(isOwn ? "fighterTrainData" : "defTrainData", Json::nullValue), "lv")};
    }
    if (isPostBattle()) return {};
    if (general.camp == displayCamp) return {history->campPostMap, {}};
    if (isOwn) return {history->openPosts, history->trainings};
    return {{}, {}, true};
}

Seids postSeids(HistoryActor& general, const Offices& offices) {
    if (offices.none) return {};
    if (isPostBattle() || general.camp == displayCamp) takePost(general, offices.holders);
    Seids list;
    appendCommonPosts(list, offices.holders);
    if (general.postId >= 1) appendPost(list, general.postId);
    return list;
}

void addTrainings(HistoryActor& general, const Ids& trainings) {
    const OccupationType* type = general.getOccupationType();
    for (const auto& [id, level] : trainings) {
        const TrainingListData* training = level ? vxData->m_mTrainingList[id] : nullptr;
        if (!training || !type) continue;
        const auto trains = [&](const auto& entry) { return entry.second == type->cid; };
        if (std::none_of(training->cid.begin(), training->cid.end(), trains)) continue;
        const auto& rows = vxData->m_mTrainingLvUpRow[id];
        const TrainingLvUpData* row = rows.count(level) ? vxData->m_mTrainingLvUp[rows[level]] : nullptr;
        if (!row) continue;
        for (const auto& [seid, value] : row->seid)
            if (value) general.addSpecialEffect(seid, value, 0);
    }
}

// --- the rebuild -----------------------------------------------------------

void addSeids(HistoryActor& general, const Seids& seids) {
    for (const int seid : seids) general.addSpecialEffect(seid, 0, 0);
}

void show(HistoryActor& general, int seid) {
    const int place = static_cast<int>(general.showSeidList.size());
    general.showSeidList[place] = seid;
}

void addShown(HistoryActor& general, const Seids& seids) {
    for (const int seid : seids) {
        general.addSpecialEffect(seid, 0, 0);
        show(general, seid);
    }
}

void addWarSeids(HistoryActor& general) {
    if (!isEventWar()) return;
    enum { ownSide = 1, enemySide, bothSides };
    for (const auto& [side, seids] : history->warSeids) {
        const bool applies = (side != enemySide && general.camp == ownCamp) || (side != ownSide && general.camp == enemyCamp);
        if (!applies || side < ownSide || side > bothSides) continue;
        for (const int seid : listed(seids))
            if (vxData->m_mSeid[seid]) addShown(general, {seid});
    }
}

int suppressedSource(HistoryActor& general) {
    return isEventWar() && !history->warSeids.empty() && general.isHadSpecial(kSuppression) ? general.getSpecialInt(kSuppression) : 0;
}

void addEquipment(HistoryActor& general, bool abilitiesOnly, int suppressed) {
    for (int slot = 0; slot < kGearSlots; ++slot) {
        HistoryGoods* item = general.equipSlots[slot];
        if (!item->isGoods()) continue;
        if (givesAbilities(*item)) general.AddGoodAttr(item);
        general.equippedItemTypes[item->getItId()] = 1;
        if (abilitiesOnly) continue;
        if (!(isEventWar() && suppressed == noEquipment)) addShown(general, listed(item->getSeid()));
        addSeids(general, strengthenSeids(*item));
        addSeids(general, enchantSeids(*item));
    }
}

void addJewels(HistoryActor& general) {
    forEachJewel(general, [&](int position, const JewelryPos& jewel) {
        for (const int seid : lineSeids(jewel)) general.addSpecialEffect(seid, true, position, 0, 0);
    });
}

void addPvpAddition(HistoryActor& general) {
    constexpr int kEffect = 99, kAddition = 100;
    const Seid* row = vxData->m_mSeid[general.getPvpAdditionByType(kEffect)];
    if (!row || !row->seid) return;
    general.addSpecialEffect(row->seid, (row->para.empty() ? 0 : row->para[0]) + general.getPvpAdditionByType(kAddition), 0);
}

void addOwnSources(HistoryActor& general, int suppressed) {
    addShown(general, outfitSeids(general));
    addJewels(general);
    if (!(isEventWar() && suppressed == noJob)) addShown(general, jobSeids(general));
    addShown(general, listed(general.getDicHeroTalentSeid()));
    addShown(general, listed(general.getDicHeroSeid(false)));
    addShown(general, passiveSeids(general, suppressed));
    addShown(general, positive(general.servantSeids));
    addShown(general, scriptSeids(general));
    addSeids(general, researchSeids(general));
    const Offices offices = officesOf(general);
    addSeids(general, postSeids(general, offices));
    addTrainings(general, offices.trainings);
    if (isBattle({19})) addShown(general, positive(general.towerSeids));
    addPvpAddition(general);
}

void dropHidden(Ids& shown) {
    Ids kept;
    for (const auto& [_, seid] : shown) {
        const Seid* row = vxData->m_mSeid[seid];
        const int place = static_cast<int>(kept.size());
        if (row && !row->hide) kept[place] = seid;
    }
    shown = std::move(kept);
}

} // namespace

void HistoryActor::UpdataGoodEffect(int) {
    clearGoodEffect();
    addAllSeidEffect(false);
    // The states that he is in last on.
    for (const auto& [type, buff] : buffs)
        if (buff->stacks > 0 && buff->row) LoadBuffExtraSeid(buff->row->seid, buff->effectValue);
}

void HistoryActor::removeAllSeidEffect() {
    clearGoodEffect();
    addAllSeidEffect(true);
}

void HistoryActor::clearGoodEffect() {
    for (auto* store : {&equipBonus, &effectFlat, &effectPercent, &effectTenths, &extraGrowth}) std::fill(std::begin(*store), std::end(*store), 0);
    clearRangeEffect();
    pvpHp = pvpMp = evadeBonus = followUpBonusPct = 0;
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

void HistoryActor::addAllSeidEffect(bool removeMode) {
    if (!removeMode) addWarSeids(*this);
    const int suppressed = removeMode ? 0 : suppressedSource(*this);
    addEquipment(*this, removeMode, suppressed);
    addShown(*this, strengthenSetSeids(*this));
    addShown(*this, jewelSetSeids(*this));
    if (!removeMode) addOwnSources(*this, suppressed);

    setAddAbilityGoodsEffect();
    setTowerAddAbility();
    setSpecialAddAbility();
    SetFashionAddAbility();
    GetSeidAddSkill();
    dropHidden(showSeidList);
    SetCurHp(std::min(curHp, getTotalAbility(1)), 0);
    SetCurMp(std::min(curMp, getTotalAbility(2)), 0);
}

void HistoryActor::generateSeidComeFrom() {
    const int suppressed = suppressedSource(*this);
    std::map<int, Seids> sources;
    const auto from = [&](Source source, const Seids& seids) {
        Seids& list = sources[source];
        list.insert(list.end(), seids.begin(), seids.end());
    };
    if (!(isEventWar() && suppressed == noJob)) from(job, jobSeids(*this));
    from(nature, listed(getDicHeroSeid(false)));
    from(passives, passiveSeids(*this, suppressed));
    from(viceGenerals, positive(servantSeids));
    for (int slot = 0; slot < kGearSlots; ++slot) {
        const HistoryGoods& item = *equipSlots[slot];
        if (!item.isGoods()) continue;
        if (!(isEventWar() && suppressed == noEquipment)) from(equipment, listed(item.getSeid()));
        from(strengthening, strengthenSeids(item));
        from(enchantments, enchantSeids(item));
    }
    from(outfits, outfitSeids(*this));
    forEachJewel(*this, [&](int, const JewelryPos& jewel) { from(jewelLines, lineSeids(jewel)); });
    from(research, researchSeids(*this));

    if (!isPostBattle() && camp == displayCamp) takePost(*this, history->campPostMap);
    if (postId >= 1 && (isPostBattle() || camp == ownCamp || camp == displayCamp)) {
        Seids held;
        if (camp == ownCamp || camp == displayCamp) appendCommonPosts(held, history->openPosts);
        appendPost(held, postId);
        from(posts, held);
    }
    for (const auto& [source, seids] : sources)
        for (int i = 0; i < static_cast<int>(seids.size()); ++i) seidComeFrom[source][i] = seids[i];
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
    const ActorAttr* hero = vxData->isExHero(actorId + 1) ? vxData->m_mDicHero[actorId] : nullptr;
    return hero ? Ids(hero->talent_seid) : Ids();
}
