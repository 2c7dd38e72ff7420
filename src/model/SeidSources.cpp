/*
 * Gathers the effect ids that a general draws on, one method for each source, from his own state,
 * the shared history and the tables in vxData. The battle type, the screen and his camp decide
 * which sources apply and where their data comes from. Lists are neither merged nor cleared of
 * duplicates here. heedSuppression has to run before item, job and passives, as they test the
 * state that it leaves in the object. posts may write the general's postId, which heldPosts reads
 * later.
 */
#include "model/SeidSources.h"

#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"

namespace {

using Ids = SeidSources::Ids;
using Seids = SeidSources::Seids;

constexpr int kEnchantedFrom = 6; // strengthen level
constexpr int kLastOrdinaryHero = 2799;
constexpr int kLastCopiedHero = 2988;

bool isBattle(std::initializer_list<int> types) {
    return std::find(types.begin(), types.end(), history->battleType) != types.end();
}

bool isEventWar() { return isBattle({21, 22}); }

void append(Seids& list, const Seids& more) { list.insert(list.end(), more.begin(), more.end()); }

// The effects of a cell or record; 0 stands for none.
Seids listed(const Ids& ids) {
    Seids list;
    for (const auto& [_, seid] : ids)
        if (seid) list.push_back(seid);
    return list;
}

// Drops negative ids as well as the zeros that listed leaves out.
Seids positive(const Ids& ids) {
    Seids list = listed(ids);
    std::erase_if(list, [](int seid) { return seid < 0; });
    return list;
}

// The upper bound keeps the row at the level itself: with rows at 3 and 6, level 5 yields the
// first and level 6 both.
Seids reached(const Ids& seidByLevel, int level) {
    return listed(Ids(seidByLevel.begin(), seidByLevel.upper_bound(level)));
}

// Rows count from 1; the last one that the total reaches, 0 for none.
template <class Row>
int reachedLevel(const RecordMap<Row>& rows, int Row::*threshold, int total) {
    // With thresholds 10, 20 and 30, a total of 25 gives 2. The walk ends at the first missing row
    // or the first threshold above the total, so rows must be numbered without gaps and their
    // thresholds must rise.
    int level = 0;
    while (rows[level + 1] && rows[level + 1]->*threshold <= total) ++level;
    return level;
}

// Copies wear the outfits of whom they stand for.
int outfitHero(const HistoryActor& general) {
    // Actor ids are one below hero ids. Actor 2799 is hero 2800, so with a source hero of 5 he
    // wears the outfits of hero 5; with a source of 0 he keeps his own id.
    const int heroId = general.actorId + 1;
    const bool isCopy =
        heroId > kLastOrdinaryHero && general.sourceHeroId > 0 && general.sourceHeroId <= kLastCopiedHero;
    return isCopy ? general.sourceHeroId : heroId;
}

int passiveHero(const HistoryActor& general) {
    // In these battles a copy's id above 0 picks the rows. It is used as a hero id as it stands,
    // while actorId needs one added.
    const bool isLineUp = isBattle({7, 10, 11, 12, 14, 16, 17, 18, 19, 21, 22});
    // The player's own generals fight in some of these too.
    return isLineUp && general.getPvpCopyActorId() > 0 ? general.getPvpCopyActorId() : general.actorId + 1;
}

// Open id to effect; a general's own rows replace those of his job class.
Ids openSeids(HistoryActor& general) {
    Ids open;
    const auto take = [&](const RecordMap<ActorOpenSeid>& rows) {
        for (const auto& [id, row] : rows) {
            // Level and grade must both suffice, except that an old level of 0 or less opens every
            // row without a test.
            const bool isReached = row->open_lv <= general.GetActorLv() && row->grade <= general.grade;
            if (general.GetActorOldLv() <= 0 || isReached) open[id] = row->seid;
        }
    };
    // The class goes first, so that the general's rows overwrite the same open ids. A row of his
    // own that he has not reached writes nothing and leaves the effect of the class in place.
    if (const OccupationType* type = general.getOccupationType()) take(vxData->m_mJobClassOpenSeid[type->cid]);
    take(vxData->m_mHeroOpenSeid[passiveHero(general)]);
    return open;
}

Seids ownPassives(const HistoryActor& general) {
    Seids list;
    for (int slot = 1; slot <= 3; ++slot) {
        const auto own = general.ownSeids.find(slot);
        if (own == general.ownSeids.end() || own->second.empty()) continue;
        // The effect is the key of the first entry, not its value; further entries of the slot are
        // ignored.
        const int seid = own->second.begin()->first;
        if (seid > 0) list.push_back(seid);
    }
    return list;
}

Seids wornPassives(HistoryActor& general) {
    // What he wears are open ids, not effects. They are translated through the rows open to him
    // now, so a worn id whose row is not open adds nothing.
    const IntMap open = openSeids(general);
    Seids list;
    for (int position = 1; position <= 3; ++position) {
        const int id = general.GetEquipPassiveById(position);
        if (id > 0 && open[id] > 0) list.push_back(open[id]);
    }
    return list;
}

// --- posts and trainings ---------------------------------------------------

// Both sides bring theirs along in the data of such a battle.
bool isPostBattle() {
    // The battle type alone is not enough: on other screens the posts and trainings come from the
    // history instead of the battle's data.
    const int screen = history->activeScreenId;
    return isBattle({7, 10, 11, 12, 14, 16, 18}) &&
           (screen == kBattleScene || screen == kResultScene || screen == kOnlineScene);
}

Seids seidsOfPost(int postId) {
    const NetPostActor* post = vxData->m_mPostActor[postId];
    if (!post) return {};
    Seids list = listed(post->effect);
    append(list, listed(post->effectAdd));
    return list;
}

// Posts without a base work for everybody.
Seids commonPosts(const Ids& posts) {
    // Only the keys matter here; who holds a post makes no difference when its base is below 1.
    Seids list;
    for (const auto& [id, _] : posts) {
        const NetPostActor* post = vxData->m_mPostActor[id];
        if (post && post->base < 1) append(list, seidsOfPost(id));
    }
    return list;
}

// Numbers by decimal names; with a member, those in the objects under the names.
Ids numbered(const char* own, const char* opponents, const HistoryActor& general, const char* member = nullptr) {
    Ids values;
    // A camp other than these two has no name in the data and gets an empty result.
    const char* name = general.camp == kOwnCamp ? own : general.camp == kEnemyCamp ? opponents : nullptr;
    const Json::Value& data = history->netBattleData;
    // Each level is checked to be an object before it is indexed by name, since JsonCpp does not
    // allow that on other kinds of value.
    if (!name || !data.isObject() || !data[name].isObject()) return values;
    for (const std::string& id : data[name].getMemberNames()) {
        const Json::Value& entry = data[name][id];
        // With the member "lv", {"3": {"lv": 5}} gives 3 to 5. A bare number under the name is
        // taken even when a member is asked for, and whatever is not an integer is left out.
        const Json::Value& value = member && entry.isObject() ? entry[member] : entry;
        if (value.isInt()) values[std::atoi(id.c_str())] = value.asInt();
    }
    return values;
}

// Holders map a post to a hero. Without a match postId keeps its former value; with several, the
// last one visited stays.
void takePost(HistoryActor& general, const Ids& holders) {
    for (const auto& [id, holder] : holders)
        if (holder == general.sourceHeroId) general.postId = id;
}

// Effect to its value: each level of a training adds one to the effect that it names.
IntMap trained(int id, int level) {
    // Two steps: the training's rows turn the level into a row number, and that row holds the
    // counts by effect. A level without a row gives nothing.
    const IntMap& rows = vxData->m_mTrainingLvUpRow[id];
    return rows.count(level) ? vxData->m_mTrainingSeidCount[rows[level]] : IntMap();
}

bool trains(int id, const OccupationType& type) {
    // Trainings count from 1 but this table from 0, so training 1 is found at index 0.
    const TrainingListData* training = vxData->m_mTrainingList[id - 1];
    if (!training) return false;
    const auto isHis = [&](const auto& entry) { return entry.second == type.cid; };
    return std::any_of(training->cid.begin(), training->cid.end(), isHis);
}

} // namespace

// --- the war ---------------------------------------------------------------

Seids SeidSources::war() const {
    // The values are the keys of warSeids: a general of the enemy camp draws on 2 and 3, one of
    // the own camp on 1 and 3, and other camps on none.
    enum { ownSide = 1, enemySide, bothSides };
    Seids list;
    if (!isEventWar()) return list;
    for (const auto& [side, seids] : history->warSeids) {
        const bool isHis = (general.camp == kOwnCamp && (side == ownSide || side == bothSides)) ||
                           (general.camp == kEnemyCamp && (side == enemySide || side == bothSides));
        if (isHis) append(list, listed(seids));
    }
    // Ids without a row in the effect table are dropped, so callers can look up what this returns.
    std::erase_if(list, [](int seid) { return !vxData->m_mSeid[seid]; });
    return list;
}

// The special's number is compared with the Suppressed values: 1 stops passives, 2 items, 3 the
// job. Each call decides anew, so outside an event war, or without the special, an earlier
// suppression is lifted.
void SeidSources::heedSuppression() {
    const bool applies = isEventWar() && !history->warSeids.empty() && general.isHadSpecial(kSuppression);
    suppressed = applies ? general.getSpecialInt(kSuppression) : nothing;
}

// --- gear, jewels, outfits -------------------------------------------------

Seids SeidSources::item(const HistoryGoods& item) const {
    // Only the effects of the item itself fall away; strengthening and enchantments are static and
    // do not see the suppression.
    return suppressed == itemEffects ? Seids() : listed(item.getSeid());
}

Seids SeidSources::strengthening(const HistoryGoods& item) { return reached(item.getStrSeidArr(), item.getStrengLv()); }

Seids SeidSources::enchantments(const HistoryGoods& item) {
    const int level = item.getStrengLv();
    // Below level 6 even rows with a lower key stay shut; at 6 all rows up to 6 open at once.
    return level >= kEnchantedFrom ? reached(item.getEnchantSeidArr(), level) : Seids();
}

// The levels of slots 0 to 2 are added up, so 4, 5 and 6 count as 15 against the thresholds. A
// slot whose goods id is below 1 adds nothing.
int SeidSources::strengthenSetLevel() const {
    int total = 0;
    for (int slot = 0; slot < 3; ++slot) {
        const HistoryGoods* worn = general.equipSlots[slot];
        if (worn->getGoodsId() >= 1) total += worn->getStrengLv();
    }
    return reachedLevel(vxData->m_mArtifactProtectData, &StrengthenAddHpData::strengthen_lv, total);
}

Seids SeidSources::strengthenSet() const {
    const int level = strengthenSetLevel();
    const auto* tier = level > 0 ? vxData->m_mArtifactProtectData[level] : nullptr;
    return tier ? Seids{tier->hp_plus_seid} : Seids();
}

int SeidSources::jewelSetLevel() const {
    int total = 0;
    for (const auto& [_, jewel] : general.jewels) {
        // The level comes from the jewel's row in the table, not from the stone levels kept in the
        // socket; an empty socket or an unknown jewel adds 0.
        const JewelryItem* row = jewel.goodID >= 1 ? vxData->m_mJewelryItem[jewel.goodID] : nullptr;
        total += row ? row->jewelry_lv : 0;
    }
    return reachedLevel(vxData->m_mJewelryAddAttr, &JewelryAddAttrData::jewelry_lv, total);
}

Seids SeidSources::jewelSet() const {
    const int level = jewelSetLevel();
    const auto* tier = level > 0 ? vxData->m_mJewelryAddAttr[level] : nullptr;
    return tier ? listed(tier->attr_plus_seid) : Seids();
}

Seids SeidSources::jewelLines(const JewelryPos& jewel) { return positive(jewel.seids); }

// Ordinary outfits open a tier each, unique ones their group.
Seids SeidSources::outfits() const {
    const FashionSeidListData* row = vxData->m_mFashionSeid[outfitHero(general)];
    if (!row) return {};
    // Unique outfits carry their group's number in isOnlyOne and are left out of this count. The
    // set holds a group once, however many of its outfits he has.
    int ordinary = 0;
    std::set<int> groups;
    for (const auto& [itemId, _] : general.outfitItems) {
        const GoodsItem* outfit = vxData->m_mGoodsItem[itemId];
        if (!outfit) continue;
        if (outfit->isOnlyOne)
            groups.insert(outfit->isOnlyOne);
        else
            ++ordinary;
    }
    // Tiers count from 0: two ordinary outfits open tiers 0 and 1, and tier 2 needs a third. A
    // group opens with a single outfit of it.
    Seids list;
    for (const auto& [tier, seids] : row->seid)
        if (tier < ordinary) append(list, listed(seids));
    for (const auto& [group, seids] : row->cam_seid)
        if (groups.count(group)) append(list, listed(seids));
    return list;
}

// --- the general himself ---------------------------------------------------

Seids SeidSources::job() const {
    const OccupationAttr* row = vxData->m_mOccupationAttr[general.getJobId()];
    return row && suppressed != jobEffects ? listed(row->seid) : Seids();
}

Seids SeidSources::talent() const { return listed(general.getDicHeroTalentSeid()); }

Seids SeidSources::nature() const { return listed(general.getDicHeroSeid(false)); }

// Extra passives step in where none is worn; a main general's own do not count as worn.
Seids SeidSources::passives() const {
    // A main general gets his own passives and the extra ones together. Anyone else gets the extra
    // ones only when the list is empty, which is also the case while passives are suppressed.
    const bool isMain = general.getGeneralType() == 1;
    Seids list;
    if (suppressed != passiveEffects) list = isMain ? ownPassives(general) : wornPassives(general);
    if (isMain || list.empty()) append(list, listed(general.extraPassives));
    return list;
}

Seids SeidSources::viceGenerals() const { return positive(general.servantSeids); }

Seids SeidSources::scripts() const {
    Seids list;
    // The count is raised to 0 before it becomes unsigned, as a negative one would turn into a
    // huge size, and it never exceeds the entries that exist. A 0 among the entries ends the list
    // early.
    const size_t count = std::min<size_t>(general.acquiredSeids.size(), std::max(general.acquiredSeidCount, 0));
    for (size_t i = 0; i < count && general.acquiredSeids[i]; ++i) list.push_back(general.acquiredSeids[i]);
    return list;
}

Seids SeidSources::tower() const { return isBattle({19}) ? positive(general.towerSeids) : Seids(); }

// --- research, posts, trainings --------------------------------------------

Seids SeidSources::research() const {
    // The order of the tests matters: the first battle types use the copied levels even for the
    // own camp, which would otherwise take the player's research. Type 12 does so only when copied
    // levels are there. An opponent in a battle not named here has none.
    Ids opened;
    // Whoever watches a replay has no part in it, so none of his research counts; in a room he may lead
    // either side.
    if (isBattle({10, 11, 16}) || (isBattle({12}) && !general.copiedInteriorLevels.empty()))
        opened = general.copiedInteriorLevels;
    else if (general.camp == kOwnCamp)
        opened = history->getInteriorData();
    else if (isBattle({7, 14, 18}))
        opened = general.copiedInteriorLevels;
    Seids list;
    // The key alone finds the row, and only its first effect counts.
    for (const auto& [id, _] : opened) {
        const NetInteriorSeid* row = vxData->m_mInteriorSeid[id];
        if (row && row->seid[0]) list.push_back(row->seid[0]);
    }
    return list;
}

Seids SeidSources::posts() const {
    Seids list;
    if (isPostBattle()) {
        const Ids holders = numbered("fighterPostInfo", "defPostInfo", general);
        // This comes before postId is read below, so that the post from the battle's data counts
        // in the same call.
        takePost(general, holders);
        list = commonPosts(holders);
    } else if (general.camp == kDisplayCamp) {
        takePost(general, history->campPostMap);
        list = commonPosts(history->campPostMap);
    } else if (general.camp == kOwnCamp) {
        // No post is assigned here; the general's postId is used as it stands.
        list = commonPosts(history->openPosts);
    } else {
        return {};
    }
    if (general.postId >= 1) append(list, seidsOfPost(general.postId));
    return list;
}

Seids SeidSources::heldPosts() const {
    const bool isOwnOrShown = general.camp == kOwnCamp || general.camp == kDisplayCamp;
    // Only a shown general is given his post here. In a post battle postId is read as it is, and
    // posts() is what sets it from the battle's data.
    if (!isPostBattle() && general.camp == kDisplayCamp) takePost(general, history->campPostMap);
    if (general.postId < 1 || !(isPostBattle() || isOwnOrShown)) return {};
    // An opponent gets the effects of his own post alone, without the common ones.
    Seids list = isOwnOrShown ? commonPosts(history->openPosts) : Seids();
    append(list, seidsOfPost(general.postId));
    return list;
}

// Pairs rather than a map, because two trainings may raise the same effect; each gives its own
// entry, and adding them up is left to the caller. Without a job type the result is empty.
std::vector<std::pair<int, int>> SeidSources::trainings() const {
    Ids levels;
    std::vector<std::pair<int, int>> values;
    if (isPostBattle())
        levels = numbered("fighterTrainData", "defTrainData", general, "lv");
    else if (general.camp == kOwnCamp)
        levels = history->trainings;
    const OccupationType* type = general.getOccupationType();
    for (const auto& [id, level] : levels) {
        if (!type || !trains(id, *type)) continue;
        for (const auto& [seid, value] : trained(id, level)) values.emplace_back(seid, value);
    }
    return values;
}
