/*
 * Loads effects, their types, timed states and shouts. Effects come first, because two later steps
 * work on the whole table: compounds borrow the texts of their parts, and each type learns its
 * group width from the effects that belong to it.
 */
#include "data/EffectTables.h"

#include "data/TableLoader.h"

namespace {

const Fields<Seid> kSeidFields = {
    {"seid", &Seid::seid},
    {"sename", &Seid::sename},
    {"type", &Seid::type},
    {"special_effe", &Seid::para},
    {"Info", &Seid::Info},
    {"img", &Seid::img},
    {"quality", &Seid::quality, seidData, ifText},
    {"hide", &Seid::hide, ifInt},
    {"ratg", &Seid::ratg, ifInt},
    {"para_pos", &Seid::para_pos},
};

const Fields<SeidType> kSeidTypeFields = {
    {"type", &SeidType::type},
    {"class", &SeidType::seidClass},
    {"power_five", &SeidType::power_five},
    {"add_pos", &SeidType::add_pos},
    {"add_type", &SeidType::add_type, seidData},
};

const Fields<BuffElem> kBuffFields = {
    {"buff_id", &BuffElem::buff_id},
    {"img", &BuffElem::img},
    {"seid", &BuffElem::seid},
    {"prop_per", &BuffElem::prop_per},
    {"reset", &BuffElem::reset},
    {"effect_type", &BuffElem::effect_type},
    {"debuff", &BuffElem::debuff},
    {"round", &BuffElem::round},
    {"max_overlay", &BuffElem::max_overlay, ifPresent},
    {"is_play", &BuffElem::is_play},
    {"is_random", &BuffElem::is_random},
    {"sound", &BuffElem::sound},
    {"name", &BuffElem::name},
    {"animation1", &BuffElem::animation1},
    {"animation2", &BuffElem::animation2},
    {"next_id", &BuffElem::next_id, ifInt},
    {"oppo_id", &BuffElem::oppo_id, ifInt},
    {"cantRemove", &BuffElem::cantRemove, ifInt},
};

// A row of several effects that has no text of its own says what each of them does.
void describeCompounds(const RecordMap<Seid>& effects) {
    constexpr int kCompound = 999;
    for (const auto& [_, effect] : effects) {
        // A text of its own is kept; only an empty one is put together.
        if (effect->type != kCompound || !effect->Info.empty()) continue;
        // The texts are joined in the order of the parameters, and ids without an effect are
        // skipped. A part that is itself a compound without text adds something only if its turn
        // came earlier.
        for (const int part : effect->para)
            if (const Seid* described = effects[part]) effect->Info += described->Info;
    }
}

} // namespace

void EffectTables::getdicseid() {
    const TableFile effects("json/dic_seid.json");
    // A blank record makes a lookup of effect 0 find something instead of null. If the file cannot
    // be read, the table stays without it.
    if (effects.isRead()) m_mSeid.slot(0) = new Seid;
    for (const TableRow& row : effects) {
        Seid* seid = row.record(kSeidFields);
        // Taken after the row is filled, since setGroupWidths counts with it.
        seid->paraNum = static_cast<int16_t>(seid->para.size());
        m_mSeid.slot(seid->seid) = seid;
    }
    // Waits for the last row, because a part may stand further down than its compound.
    describeCompounds(m_mSeid);
    loadTable("json/net_seid_add.json", m_mSeidType, &SeidType::type, kSeidTypeFields);
    // Needs both tables: it reads the effects and writes into the types.
    setGroupWidths();
}

// The widest effect decides: if those of a type have 2, 3 and 1 parameters, its groupWidth becomes
// 3. Effects whose type has no row are passed over.
void EffectTables::setGroupWidths() {
    for (const auto& [_, seid] : m_mSeid)
        if (SeidType* type = m_mSeidType[seid->type]) type->groupWidth = std::max<int>(type->groupWidth, seid->paraNum);
}

void EffectTables::getDicKillTxt() {
    for (const TableRow& row : TableFile("json/dic_kill_txt.json")) {
        // The file counts from 1 and the array from 0: killid 100 goes to place 99, the last one,
        // while 0 and 101 are reported and skipped.
        const int place = row.number("killid") - 1;
        if (place < 0 || place >= kKillTexts) {
            reportTable("json/dic_kill_txt.json", "no place for killid " + std::to_string(place + 1));
            continue;
        }
        row.fill(m_aKillTxt.slot(place),
                 Fields<KillTxt>{{"1", &KillTxt::txt1}, {"2", &KillTxt::txt2}, {"3", &KillTxt::txt3}});
    }
}

void EffectTables::getNetBuff() {
    for (const TableRow& row : TableFile("json/net_buff.json")) {
        BuffElem* buff = row.record(kBuffFields);
        m_mBuffElem.slot(buff->buff_id) = buff;
        // The group is made by its first state, and its size is the key of the next: 0, 1, 2 in
        // file order.
        IntMap& group = m_mBuffIdsByDebuff.slot(buff->debuff);
        group.slot(static_cast<int>(group.size())) = buff->buff_id;
    }
}
