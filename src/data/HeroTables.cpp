/*
 * Reads the tables about generals into maps that the rest of the game looks up by id. Most loaders
 * walk the rows of one JSON file, turn a row into a record or plain values, and store them under a
 * key taken from the row. The hero table is filled from 0, so a written "hid" loses 1 on the way
 * in, while the fashion maps keep it as written. The hero records must be in place before
 * JobTables::getDicTurn runs, since that writes a battle picture into them.
 */
#include "data/HeroTables.h"

#include "data/Bounds.h"
#include "data/CellText.h"
#include "data/TableLoader.h"

namespace {

// Columns marked kMinusOne lose 1, so a "killid" of 0 becomes the -1 that stands for no kill text.
const Fields<ActorAttr> kHeroFields = {
    {"hero_type", &ActorAttr::hero_type},
    {"hid", &ActorAttr::id, always, kMinusOne},
    {"face_id", &ActorAttr::face, always, kMinusOne},
    {"jobid", &ActorAttr::job, always, kMinusOne},
    {"killid", &ActorAttr::killid, always, kMinusOne},
    {"atk", &ActorAttr::atk},
    {"def", &ActorAttr::def},
    {"ints", &ActorAttr::ints},
    {"burst", &ActorAttr::burst},
    {"fortune", &ActorAttr::fortune},
    {"level", &ActorAttr::level},
    {"hp", &ActorAttr::hp},
    {"mp", &ActorAttr::mp},
    {"skill", &ActorAttr::skill},
    {"quality", &ActorAttr::quality},
    {"qid", &ActorAttr::qid},
    {"job_img", &ActorAttr::job_img},
    {"gender", &ActorAttr::gender},
    {"hero_grade", &ActorAttr::hero_grade},
    {"cost", &ActorAttr::cost},
    {"sound_click", &ActorAttr::sound_click},
    {"sound_fight", &ActorAttr::sound_fight},
    {"name", &ActorAttr::name},
    {"info", &ActorAttr::info},
    {"kill", &ActorAttr::kill},
    {"retreat", &ActorAttr::retreat},
    {"recruit", &ActorAttr::recruit},
    {"camp", &ActorAttr::camp, ifInt},
    {"can_station", &ActorAttr::can_station, ifInt},
    {"border_color", &ActorAttr::border_color, ifPresent},
    {"seid", &ActorAttr::seid, seidData},
    {"talent_seid", &ActorAttr::talent_seid, seidData, ifPresent},
    {"nature", &ActorAttr::nature},
};

} // namespace

void ActorAttr::loadJson(const TableRow& row) { row.fill(*this, kHeroFields); }

// Without a digit find_first_of gives npos and the whole name is kept; "Guard12" gives "Guard",
// and a name that begins with a digit gives an empty text. The pointer leads into shortName, so it
// must not outlive this object.
const char* ActorAttr::getActorName() {
    shortName = name.substr(0, name.find_first_of("0123456789"));
    return shortName.c_str();
}

void HeroTables::getDicHero() {
    for (const TableRow& row : TableFile("json/dic_hero.json")) {
        ActorAttr* hero = row.record(kHeroFields);
        m_mDicHero.slot(hero->id) = hero;
        m_mDicHeroRow.slot(hero->id) = row.position;
    }
}

void HeroTables::getActorViewId() {
    m_mActorViewId.clear();
    // Both ids change from counting from 1 to counting from 0: with numbers that boundedCount
    // leaves as they are, actor_id 5 and viewid 3 put 2 into slot 4.
    for (const TableRow& row : TableFile("json/dic_actor_view.json"))
        m_mActorViewId.slot(boundedCount(row.number("actor_id")) - 1) = boundedCount(row.number("viewid")) - 1;
}

void HeroTables::getNetHeroName() {
    for (const TableRow& row : TableFile("json/net_hero_name.json")) {
        const int part = row.number("id");
        if (part == 1) m_mRandNameFront = CellText::getStringMap(row.text("name"), ',');
        if (part == 2) m_mRandNameBack = CellText::getStringMap(row.text("name"), ',');
    }
}

void HeroTables::getNetHeroNameForbid() {
    // A list of plain texts.
    for (const TableRow& word : TableFile("json/net_hero_name_forbid.json", TableFile::Anything))
        m_mHeroNameForbid.slot(word.position) = word.text();
}

void HeroTables::getDicShiZhuang() {
    for (const TableRow& row : TableFile("json/dic_shizhuang.json")) {
        const int hid = row.number("hid");
        const int item = row.number("item");
        m_mShiZhuangImg.slot(hid).slot(item) = row.number("imgid");
        if (row.hasInt("view")) m_mShiZhuangView.slot(hid).slot(item) = row.number("view");
        // The way back from an item to its general holds one hid, so if two rows share an item the
        // later one wins here.
        m_mShiZhuangHero.slot(item) = hid;
    }
}

void HeroTables::getFashionSeidData() {
    using Fashion = FashionSeidListData;
    const Fields<Fashion> fields = {
        {"hid", &Fashion::hid, ifInt},
        {"name", &Fashion::name, ifText},
        {"cam_seid", &Fashion::cam_seid, ifPresent},
    };
    for (const TableRow& row : TableFile("json/dic_shizhuang_seid.json")) {
        Fashion* fashion = row.record(fields);
        // Groups stand in a cell each or, in newer rows, all in "seid".
        const char* const groups[] = {"seid1", "seid2", "seid3"};
        // The columns count from 1 but the groups from 0: "seid1" fills group 0 and "seid3" group
        // 2.
        for (int group = 0; group < 3; ++group)
            if (row.has(groups[group])) fashion->seid.slot(group) = CellText::getSeidData(row.text(groups[group]));
        // Must come after the single cells, as it replaces the whole map and with it any group
        // they have filled.
        if (row.has("seid")) fashion->seid = CellText::getMapJsonData(row.text("seid"));
        m_mFashionSeid.slot(fashion->hid) = fashion;
    }
}

// Takes a hid from 1, so 8 looks at record 7. An id without a record counts as not extended.
bool HeroTables::isExHero(int hid) const {
    const ActorAttr* hero = m_mDicHero[hid - 1];
    return hero && hero->hero_type;
}
