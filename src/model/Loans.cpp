/*
 * Puts copies of generals into the hero table and the history, and swaps the player's gear for
 * that of a line-up and back. Lent generals take the ids from kFirstLentActor up to
 * kFirstLineUpActor, PvP line-ups those from there on; a copy has its table record and its
 * HistoryActor under the same id. For gear, loadMirrorGoods has to come first and remember what
 * the player owns; loadActorEquips may then dress line-ups repeatedly, until restoreMirrorGoods
 * puts the remembered goods back. Gear moves by way of the bag, and effects are reckoned once
 * after the moves.
 */
#include "model/Loans.h"

#include "data/TableLoader.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/GeneralLimits.h"
#include "model/ServerRecords.h"

namespace {

constexpr int kLineUpPlaces = 10; // of both sides

// The copy gets a record of its own, not a shared pointer. Without a source record the copy's turn
// stays as it is.
void copyTurn(int source, int copy) {
    const ActorTurn* turn = vxData->m_mActorTurn[source];
    if (!turn) return;
    if (!vxData->m_mActorTurn[copy]) vxData->m_mActorTurn.slot(copy) = new ActorTurn;
    vxData->m_mActorTurn[copy]->turn = turn->turn;
}

// The lists of the last battle stand until the next one begins.
void leaveField(HistoryActor* general) {
    HistoryActor* const nobody = nullptr;
    // Places are set to null and not removed, so the others keep their positions.
    const auto leave = [&](auto& list) { std::replace(std::begin(list), std::end(list), general, nobody); };
    leave(history->ownBattleActors);
    leave(history->friendBattleActors);
    leave(history->enemyBattleActors);
    leave(history->storyActors);
    if (history->curActor == general) history->curActor = nullptr;
}

void removeGeneral(int id) {
    const auto former = history->actorMap.find(id);
    if (former == history->actorMap.end()) return;
    // The battle lists hold plain pointers, so they must let go of him before he is deleted.
    leaveField(former->second);
    delete former->second;
    history->actorMap.erase(former);
}

// Replaces whoever has this id. The original is noted in two ways: for hero 12, sourceHeroId is 12
// and copyId, an actor id, is 11. originalOf reads the former.
void makeGeneral(int id, int hid) {
    removeGeneral(id);
    auto* general = new HistoryActor;
    history->actorMap[id] = general;
    general->init(id);
    general->sourceHeroId = static_cast<short>(hid);
    general->pvpCopyActorId = hid;
    general->copyId = static_cast<short>(hid - 1);
}

// --- gear -----------------------------------------------------------------

// No line-up lends outfits: one that is changed meanwhile stays changed.
bool isOutfit(const HistoryGoods& item) { return item.GetGoodsType() == GoodsItem::outfit; }

void putIntoBag(HistoryGoods* item) { history->bagGoods.addElement(new HistoryGoods(item)); }

// The bag gets a copy because the slot's own object stays with the general and is merely emptied.
void takeOff(HistoryGoods* slot) {
    if (!slot->isGoods()) return;
    putIntoBag(slot);
    slot->setNull();
}

// What he wore in this slot goes to the bag first, so it isn't lost. The item itself remains the
// caller's to remove. The wearer is noted as a hero id, one above the actor id.
void putOn(HistoryActor& general, int slot, HistoryGoods* item) {
    HistoryGoods* place = general.equipSlots.at(slot);
    takeOff(place);
    place->setGoods(item);
    place->wearer = general.actorId + 1;
}

HistoryGoods* lastInBag(const std::string& netId) {
    for (int index = history->bagGoods.size() - 1; index >= 0; --index)
        if (HistoryGoods* item = history->bagGoods.elementAt(index); item->getNetIdS() == netId) return item;
    return nullptr;
}

// The first treasure slot for this type of goods, whether or not something is in it; none if he
// can't wear the type.
std::optional<int> slotFor(const HistoryActor& general, const HistoryGoods& item) {
    for (const auto& [slot, type] : general.slotGoodsTypes)
        if (slot < kTreasureSlots && type == item.GetGoodsType()) return slot;
    return std::nullopt;
}

void reckonAnew(const std::set<HistoryActor*>& generals) {
    for (HistoryActor* general : generals) general->UpdataGoodEffect(1);
}

} // namespace

// The target keeps its own id, under which its turn is filed as well.
void HeroTables::CopyActor2toActor1(ActorAttr* target, ActorAttr* source) {
    target->face = source->face;
    target->job = source->job;
    target->killid = source->killid;
    target->atk = source->atk;
    target->def = source->def;
    target->ints = source->ints;
    target->burst = source->burst;
    target->fortune = source->fortune;
    target->level = source->level;
    target->hp = source->hp;
    target->mp = source->mp;
    target->skill = source->skill;
    target->quality = source->quality;
    target->qid = source->qid;
    target->job_img = source->job_img;
    target->info = source->info;
    target->kill = source->kill;
    target->retreat = source->retreat;
    target->border_color = source->border_color;
    target->image = source->image;
    target->imageFight = source->imageFight;
    target->gender = source->gender;
    target->seid = source->seid;
    copyTurn(source->id, target->id);
}

void HeroTables::initPvpActorDicData(std::map<int, int> slots) {
    // Keys from 0 to 9 remain; the map is a copy, so the caller's line-up stays whole.
    slots.erase(slots.lower_bound(kLineUpPlaces), slots.end());
    copyLineUp(slots, kFirstLineUpActor);
}

void HeroTables::initActivityActorDicData(std::map<int, int> slots) {
    // The roster lists every copy that there is, so none of a longer line-up may stay.
    for (int id = kFirstLentActor; id < kFirstLineUpActor; ++id) {
        if (!m_mDicHero[id]) continue;
        removeGeneral(id);
        delete m_mDicHero[id];
        m_mDicHero.erase(id);
    }
    copyLineUp(slots, kFirstLentActor);
}

void HeroTables::copyLineUp(const std::map<int, int>& slots, int firstId) {
    // The file is read anew: records in the table may have changed since.
    const TableFile file("json/dic_hero.json");
    // The rows are pointers into the file, which therefore has to live as long as this map.
    std::map<int, const TableRow*> rows;
    for (const TableRow& row : file) rows[row.number("hid")] = &row;
    for (const auto& [slot, hid] : slots) {
        const ActorAttr* source = m_mDicHero[hid - 1];
        // A skipped place gets no record. In the lent range, which is cleared beforehand,
        // lendGenerals recognizes an empty place by that.
        if (slot < 0 || hid == 0 || !source || !rows.count(hid)) continue;
        const int id = firstId + slot;
        delete m_mDicHero[id];
        auto* copy = new ActorAttr;
        copy->loadJson(*rows[hid]);
        copy->id = static_cast<uint16_t>(id);
        // The battle image comes from the table's current record, the other fields from the file.
        copy->imageFight = source->imageFight;
        m_mDicHero.slot(id) = copy;
        copyTurn(hid - 1, id);
        makeGeneral(id, hid);
    }
}

// --- lent generals --------------------------------------------------------

std::map<int, HistoryActor*> lendGenerals(const Json::Value& records) {
    std::map<int, int> lineUp;
    // Places that would run into the ids of PvP line-ups are dropped. If the records are no array,
    // the line-up is empty and the former lent generals still go.
    for (Json::ArrayIndex place = 0; records.isArray() && place < records.size(); ++place)
        if (kFirstLentActor + static_cast<int>(place) < kFirstLineUpActor)
            lineUp[static_cast<int>(place)] = jsonCount(records[place], "heroID");
    vxData->initActivityActorDicData(lineUp);

    std::map<int, HistoryActor*> lent;
    for (const auto& [place, heroId] : lineUp) {
        // Hero ids are one above actor ids: place 2 has actor kFirstLentActor + 2 and hero
        // kFirstLentActor + 3.
        const int copyId = kFirstLentActor + place + 1;
        if (!vxData->m_mDicHero[copyId - 1]) continue; // nobody, or unknown
        HeroElem record;
        record.loadJson(records[place]);
        // The reply names the original hero. His number moves to the copy id and the record takes
        // the copy's, so that it is booked to the copy and not to the player's own general.
        record.setCopyId(heroId);
        record.setHeroID(copyId);
        history->initNetHeroElem(&record, false, 0, nullptr, true);
        lent[place] = actorOfHero(copyId);
    }
    return lent;
}

std::vector<int> lentHeroIds() {
    std::vector<int> heroIds;
    for (int id = kFirstLentActor; id < kFirstLineUpActor; ++id)
        if (vxData->m_mDicHero.count(id) && history->actorMap.count(id)) heroIds.push_back(id + 1);
    return heroIds;
}

// 0 for an unknown general, for one who is no copy, and for a copy whose original the table lacks.
int originalOf(int heroId) {
    const HistoryActor* general = actorOfHero(heroId);
    const int original = general ? general->sourceHeroId : 0;
    return original > 0 && vxData->m_mDicHero[original - 1] ? original : 0;
}

// The reverse of lending: a copy of hero 12 answers 12, and a general without an original keeps
// his own id.
int serverHeroId(int heroId) {
    const int original = originalOf(heroId);
    return original ? original : heroId;
}

// --- lent gear ------------------------------------------------------------

void AthleticsDataManager::loadMirrorGoods() {
    // Remembers once until the next restore; a second pass would take the line-up's gear for the
    // player's own.
    if (mirrorGoods) return;
    mirrorGoods.emplace();
    const auto remember = [this](const HistoryGoods& item, int wearer) {
        if (item.isGoods() && !isOutfit(item)) mirrorGoods->emplace_back(item).wearer = wearer;
    };
    // Each listed general must be in actorMap, since at throws otherwise. For goods in the bag the
    // wearer is 0.
    for (const auto& [position, actorId] : history->ownHeroIndexList)
        for (int slot = 0; slot < kTreasureSlots; ++slot)
            remember(*history->actorMap.at(actorId)->equipSlots.at(slot), actorId + 1);
    for (int index = 0; index < history->bagGoods.size(); ++index) remember(*history->bagGoods.elementAt(index), 0);
}

// Into the bag. Answers those who wore something.
std::set<HistoryActor*> AthleticsDataManager::undressAll() {
    std::set<HistoryActor*> undressed;
    const auto undress = [&undressed](HistoryActor* general) {
        for (int slot = 0; general && slot < kTreasureSlots; ++slot) {
            // Noted before takeOff, which empties the slot.
            if (general->equipSlots.at(slot)->isGoods()) undressed.insert(general);
            takeOff(general->equipSlots.at(slot));
        }
    };
    for (const auto& [position, actorId] : history->ownHeroIndexList) undress(actorOfHero(actorId + 1));
    // Those dressed by a line-up need not be among the player's own generals, so they have their
    // own list. It is emptied here, and loadActorEquips fills it anew.
    for (const int heroId : std::exchange(dressedHeroes, {})) undress(actorOfHero(heroId));
    return undressed;
}

void AthleticsDataManager::loadActorEquips(int) {
    // Everything worn goes into the bag first, so that the line-up can find items there whoever
    // had them on.
    std::set<HistoryActor*> changed = undressAll();
    for (const auto& [heroId, items] : lineupEquips) {
        HistoryActor* general = actorOfHero(heroId);
        for (const auto& [netId, slot] : items) {
            HistoryGoods* item = lastInBag(netId);
            // Line-up slots count from 1: slot 3 is equipSlots 2. An item that can't be placed
            // stays in the bag.
            if (!general || !item || slot < 1 || slot > kTreasureSlots) continue;
            putOn(*general, slot - 1, item);
            // putOn still reads the item, so it leaves the bag only afterwards.
            history->bagGoods.removeElement(item);
            changed.insert(general);
            dressedHeroes.insert(heroId);
        }
    }
    reckonAnew(changed);
}

void AthleticsDataManager::restoreMirrorGoods() {
    // The memory is emptied at once, so a second call does nothing and the next loadMirrorGoods
    // remembers anew.
    std::optional<std::vector<HistoryGoods>> own = std::exchange(mirrorGoods, std::nullopt);
    if (!own || !history) return;
    std::set<HistoryActor*> changed = undressAll();
    std::set<std::string> remembered;
    for (const HistoryGoods& item : *own) remembered.insert(item.netId);
    // What he has got meanwhile is his, too: the roster leads to the mall.
    for (int index = 0; index < history->bagGoods.size(); ++index)
        if (const HistoryGoods* item = history->bagGoods.elementAt(index);
            isOutfit(*item) || (!item->netId.empty() && !remembered.contains(item->netId)))
            own->emplace_back(*item).wearer = 0;
    // By now the list holds copies of what is to be kept, and the bag is filled again from it
    // alone.
    history->bagGoods.removeAllElements();
    std::set<std::string> placed;
    for (HistoryGoods& item : *own) {
        // Items that the server has given no name are not each other's doubles.
        if (!item.netId.empty() && !placed.insert(item.netId).second) continue;
        HistoryActor* wearer = actorOfHero(item.wearer);
        // An item whose wearer is gone or has no slot for its type goes to the bag.
        if (const std::optional<int> slot = wearer ? slotFor(*wearer, item) : std::nullopt) {
            putOn(*wearer, *slot, &item);
            changed.insert(wearer);
        } else {
            putIntoBag(&item);
        }
    }
    reckonAnew(changed);
}
