/*
 * Loads what generals gain from opened effects, research, posts and vice generals. The loaders
 * pair column names with record fields and file the records under the key by which they are looked
 * up. Where one key is not enough, the same record goes into a second map, or a small index leads
 * from the other key to the first. These extra maps are filled while loading, so a key field
 * changed later would no longer match them.
 */
#include "data/HeroEffectTables.h"

#include "data/TableLoader.h"

namespace {

// Both files share their columns except the owner's, so the caller names that one. The result lets
// the caller decide whether to go on to the next file.
bool loadOpenSeid(const char* name, const char* ownerKey, TableMap<int, RecordMap<ActorOpenSeid>>& table) {
    const Fields<ActorOpenSeid> fields = {
        {ownerKey, &ActorOpenSeid::owner},    {"open_id", &ActorOpenSeid::open_id},
        {"open_lv", &ActorOpenSeid::open_lv}, {"grade", &ActorOpenSeid::grade},
        {"consume", &ActorOpenSeid::consume}, {"currency", &ActorOpenSeid::currency},
        {"seid", &ActorOpenSeid::seid},       {"unique", &ActorOpenSeid::unique, ifInt},
    };
    // Kept in a variable rather than made in the loop, because isRead() is asked after the rows
    // are done.
    const TableFile file(name);
    for (const TableRow& row : file) {
        ActorOpenSeid* open = row.record(fields);
        // Filed by owner, then by open_id; a later row with the same pair takes the place of the
        // earlier one.
        table.slot(open->owner).slot(open->open_id) = open;
    }
    return file.isRead();
}

} // namespace

void HeroEffectTables::getActorOpenSeid() {
    // The effects of single generals are read only if those of the job classes were; otherwise
    // m_mHeroOpenSeid stays as it was.
    if (loadOpenSeid("json/net_jobclass_seid.json", "cid", m_mJobClassOpenSeid))
        loadOpenSeid("json/net_hero_seid.json", "hid", m_mHeroOpenSeid);
}

void HeroEffectTables::getNetInteriorSeid() {
    using Research = NetInteriorSeid;
    loadTable("json/net_interior_seid.json", m_mInteriorSeid, &Research::id,
              {
                  {"id", &Research::id},
                  {"index", &Research::index},
                  {"group", &Research::group},
                  {"max_index", &Research::max_index},
                  {"x", &Research::x},
                  {"y", &Research::y},
                  {"img", &Research::img},
                  {"seid", &Research::seid, seidData},
                  {"condition", &Research::condition},
                  {"consume", &Research::consume},
                  {"rank", &Research::rank},
                  {"name", &Research::name},
              });
}

void HeroEffectTables::getNetPostLv() {
    loadTable("json/net_post_lv.json", m_mPostLv, &NetPostLv::lv,
              {
                  {"id", &NetPostLv::id, ifInt},
                  {"lv", &NetPostLv::lv, ifInt},
                  {"exp", &NetPostLv::exp, ifInt},
              });
}

void HeroEffectTables::getNetPostConsume() {
    using Post = NetPostConsume;
    // Keyed by postId, so a price is looked up by post; the row's own id is just a field.
    loadTable("json/net_post_consume.json", m_mPostConsume, &Post::postId,
              {
                  {"id", &Post::id, ifInt},
                  {"postId", &Post::postId, ifInt},
                  {"sum", &Post::sum, ifInt},
                  {"gold", &Post::gold, ifInt},
                  {"lv", &Post::lv, ifInt},
                  {"getExp", &Post::getExp, ifInt},
              });
}

void HeroEffectTables::getNetPostActors() {
    using Holder = NetPostActor;
    const Fields<Holder> fields = {
        {"id", &Holder::id, ifInt},
        {"number", &Holder::number, ifInt},
        {"base", &Holder::base, ifInt},
        {"type", &Holder::type, ifInt},
        {"postId", &Holder::postId, ifInt},
        {"name", &Holder::name, ifText},
        {"jobType", &Holder::jobType, seidData, ifText},
        {"effect", &Holder::effect, seidData, ifText},
        {"effectAdd", &Holder::effectAdd, seidData, ifText},
    };
    for (const TableRow& row : TableFile("json/net_post_actors.json")) {
        Holder* holder = row.record(fields);
        m_mPostActor.slot(holder->id) = holder;
        // The same record under a second path: holder 12 of type 1 and post 3 is both
        // m_mPostActor[12] and m_mPostActorByType[1][3][12], so a change made through one shows in
        // the other.
        m_mPostActorByType.slot(holder->type).slot(holder->postId).slot(holder->id) = holder;
    }
}

void HeroEffectTables::getAdjutantDate() {
    using Type = NetAdjutantDate;
    loadTable("json/net_adjutant.json", m_mAdjutant, &Type::type_no,
              {
                  {"type_no", &Type::type_no, ifInt},
                  {"cid", &Type::cid, mapData, ifPresent},
                  {"equip_star", &Type::equip_star, seidData, ifPresent},
                  {"foundry", &Type::foundry, seidData, ifPresent},
                  {"enchanting", &Type::enchanting, seidData, ifPresent},
                  {"strengthen", &Type::strengthen, seidData, ifPresent},
                  {"jewelry", &Type::jewelry, seidData, ifPresent},
                  {"book", &Type::book, seidData, ifPresent},
                  {"dress", &Type::dress, seidData, ifPresent},
              });
}

void HeroEffectTables::getAdjutantSeidDate() {
    using Step = NetAdjutantSeidDate;
    // No key field is named here: the steps go by their position, and the loop below takes them in
    // that order.
    loadTable("json/net_adjutant_seid.json", m_mAdjutantSeid,
              {
                  {"con_lv", &Step::con_lv, ifInt},
                  {"equip_star", &Step::equip_star, ifInt},
                  {"foundry", &Step::foundry, ifInt},
                  {"enchanting", &Step::enchanting, ifInt},
                  {"strengthen", &Step::strengthen, ifInt},
                  {"jewelry", &Step::jewelry, ifInt},
                  {"book", &Step::book, ifInt},
                  {"dress", &Step::dress, ifInt},
                  {"type", &Step::type, ifInt},
              });
    for (const auto& [position, step] : m_mAdjutantSeid) {
        m_mAdjutantTypeByLv.slot(step->con_lv) = step->type;
        // Only the first row of a type sets its level, so the rows must come by rising con_lv.
        // Levels 10 and 20 of type 1 and level 30 of type 2 give 10 for type 1 and 30 for type 2,
        // while m_mAdjutantTypeByLv keeps all three levels.
        if (!m_mAdjutantLvByType.count(step->type)) m_mAdjutantLvByType.slot(step->type) = step->con_lv;
    }
}

void HeroEffectTables::getAdjutantOpenData() {
    using Open = NetAdjutantOpenDate;
    const Fields<Open> fields = {
        {"no", &Open::no, ifInt},
        {"hid", &Open::hid, ifInt},
        {"name", &Open::name, ifText},
    };
    for (const TableRow& row : TableFile("json/dic_adjutant_open.json")) {
        Open* open = row.record(fields);
        m_mAdjutantOpen.slot(open->no) = open;
        // Leads from a general to the number of his entry, which then finds the record in
        // m_mAdjutantOpen. If two rows name the same hid, the later one counts.
        m_mAdjutantOpenByHid.slot(open->hid) = open->no;
    }
}
