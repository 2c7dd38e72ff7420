// Copies of generals for opponents' line-ups.
#include "data/ChessData.h"
#include "data/TableLoader.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

// Actor ids, counted from 0.
constexpr int kPvpCopies = 2989;
// Slots 0 to 9, so these copies take the ids 2989 to 2998.
constexpr int kPvpSlots = 10;
// This range ends just before kPvpCopies: 2800 to 2988.
constexpr int kActivityCopies = 2800;

// The copy gets an ActorTurn object of its own, so deleting or replacing one record leaves the
// other standing. Without a source record nothing changes.
void copyTurn(int source, int copy) {
    const ActorTurn* turn = vxData->m_mActorTurn[source];
    if (!turn) return;
    if (!vxData->m_mActorTurn[copy]) vxData->m_mActorTurn.slot(copy) = new ActorTurn;
    vxData->m_mActorTurn[copy]->turn = turn->turn;
}

// The lists of the last battle stand until the next one begins.
void leaveField(HistoryActor* general) {
    // Typed, because std::replace needs the old and new value to be of one type, which a bare
    // nullptr is not. Entries become null in place, so the others keep their positions and the
    // counts stay.
    HistoryActor* const nobody = nullptr;
    const auto leave = [&](auto& list) { std::replace(std::begin(list), std::end(list), general, nobody); };
    leave(history->ownBattleActors);
    leave(history->friendBattleActors);
    leave(history->enemyBattleActors);
    leave(history->storyActors);
    if (history->curActor == general) history->curActor = nullptr;
}

// The battle lists and curActor hold plain pointers, so they must let go of the general before he
// is deleted. An unknown id does nothing.
void removeGeneral(int id) {
    const auto former = history->actorMap.find(id);
    if (former == history->actorMap.end()) return;
    leaveField(former->second);
    delete former->second;
    history->actorMap.erase(former);
}

// copyLineUp calls this last, when the table row and the turn already stand under the id. Hero id
// 57 is kept as it is in sourceHeroId, and as actor id 56 in copyId.
void makeGeneral(int id, int hid) {
    removeGeneral(id);
    auto* general = new HistoryActor;
    history->actorMap[id] = general;
    general->init(id);
    general->sourceHeroId = static_cast<short>(hid);
    general->pvpCopyActorId = hid;
    general->copyId = static_cast<short>(hid - 1);
}

} // namespace

// The target keeps its own id, and both ids must be set beforehand, since copyTurn finds the turn
// records by them.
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

// Works on its own copy of the map, so cutting off slots from 10 up doesn't touch the caller's.
// Copies in slots that the new line-up leaves out stay.
void HeroTables::initPvpActorDicData(std::map<int, int> slots) {
    slots.erase(slots.lower_bound(kPvpSlots), slots.end());
    copyLineUp(slots, kPvpCopies);
}

void HeroTables::initActivityActorDicData(std::map<int, int> slots) {
    // The roster lists every copy that there is, so none of a longer line-up may stay.
    for (int id = kActivityCopies; id < kPvpCopies; ++id) {
        // Slots may have gaps, so the loop passes over free ids instead of stopping at the first.
        if (!m_mDicHero[id]) continue;
        removeGeneral(id);
        delete m_mDicHero[id];
        m_mDicHero.erase(id);
    }
    copyLineUp(slots, kActivityCopies);
}

void HeroTables::copyLineUp(const std::map<int, int>& slots, int firstId) {
    // The file is read anew: records in the table may have changed since.
    const TableFile file("json/dic_hero.json");
    // Points into file, which must therefore live as long as this map. If a hid occurs twice, the
    // later row counts.
    std::map<int, const TableRow*> rows;
    for (const TableRow& row : file) rows[row.number("hid")] = &row;
    for (const auto& [slot, hid] : slots) {
        const ActorAttr* source = m_mDicHero[hid - 1];
        // Hero id 0 is an empty slot; heroes missing from the table or the file are passed over
        // too, and their slot's former copy remains.
        if (slot < 0 || hid == 0 || !source || !rows.count(hid)) continue;
        const int id = firstId + slot;
        delete m_mDicHero[id];
        auto* copy = new ActorAttr;
        copy->loadJson(*rows[hid]);
        // Set after loadJson so that no id from the record can remain. Hero 57 in arena slot 3 is
        // read from table entry 56 and becomes copy 2992.
        copy->id = static_cast<uint16_t>(id);
        copy->imageFight = source->imageFight;
        m_mDicHero.slot(id) = copy;
        copyTurn(hid - 1, id);
        makeGeneral(id, hid);
    }
}
