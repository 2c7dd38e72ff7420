/*
 * Loads the chapter maps, the story hall and the stage rewards from their JSON tables into records
 * that the StageTables maps point to. Maps and stories are keyed by the id in the row, guild-boss
 * rewards by war and rank, and the item awards by place on all three levels. Loading the chapter
 * maps also empties the war lists in vxData, so it has to come before the tables that enter wars
 * there.
 */
#include "data/StageTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

namespace {

// Numbers do not count as texts here: they are placeholders.
std::string wordsOf(const TableCell& cell) { return cell.isText() || cell.isBool() ? cell.text() : ""; }

// A good is made even where the cell is missing, with id 0 and count 0, so an award loaded here
// has both of its pointers set.
std::unique_ptr<WarGetItemGood> goodOf(const TableCell& cell) {
    const TableRow row(cell, 0);
    return std::make_unique<WarGetItemGood>(WarGetItemGood{row.number("good_id"), row.number("count")});
}

} // namespace

void StageTables::getNetMapName() {
    using Map = NetMapName;
    // ifPresent matters most for map and line: their default is 1, and a missing cell must not
    // turn it into 0.
    const Fields<Map> fields = {
        {"mapid", &Map::mapid},
        {"name", &Map::name},
        {"map", &Map::map, ifPresent},
        {"maptype", &Map::maptype},
        {"rank", &Map::rank},
        {"hid_num", &Map::hid_num},
        {"chapterid", &Map::chapterid},
        {"text_county_img", &Map::text_county_img},
        {"help", &Map::help, ifText},
        {"goLv", &Map::goLv, ifPresent},
        {"en_lv_start", &Map::en_lv_start, ifPresent},
        {"en_lv_end", &Map::en_lv_end, ifPresent},
        {"buyGold", &Map::buyGold, ifPresent},
        {"dailyImg", &Map::dailyImg, ifText},
        {"buyCnt", &Map::buyCnt, ifPresent},
        {"startWarCnt", &Map::startWarCnt, ifPresent},
        // A number stands where there is no reward.
        {"reward1", &Map::reward1, ifText},
        {"reward2", &Map::reward2, ifText},
        {"reward3", &Map::reward3, ifText},
        {"items", &Map::items, seidData, ifPresent},
        {"line", &Map::line, ifPresent},
    };
    for (const TableRow& row : TableFile("json/net_map_name.json")) {
        Map* map = row.record(fields);
        // Positions count from 0, so the first row gets index 1.
        map->index = row.position + 1;
        m_mNetMapName.slot(map->mapid) = map;
        // The wars are entered as their tables load.
        vxData->m_mMapWarOrder.slot(map->mapid).clear();
    }
}

void StageTables::getNetStory() {
    const Fields<NetStory> fields = {
        {"mapid", &NetStory::mapid}, {"name", &NetStory::name},         {"map_img", &NetStory::map_img},
        {"img", &NetStory::img},     {"text_img", &NetStory::text_img},
    };
    // Kept apart from the other columns because these three are read together or not at all.
    const Fields<NetStory> conditions = {
        {"warid_con", &NetStory::warid_con},
        {"map_con", &NetStory::map_con},
        {"hero_con", &NetStory::hero_con, seidData},
    };
    for (const TableRow& row : TableFile("json/net_story.json")) {
        NetStory* story = row.record(fields);
        // The war condition decides for the whole group. In a row without it, map_con and hero_con
        // keep their defaults even if the row has them.
        if (row.has("warid_con")) row.fill(*story, conditions);
        m_mNetStory.slot(story->mapid) = story;
    }
}

void StageTables::getNetJtfbReward() {
    using Reward = NetJtfbReward;
    for (const TableRow& row : TableFile("json/net_jtfb_reward.json")) {
        Reward* reward =
            row.record<Reward>({{"warid", &Reward::warid}, {"rank", &Reward::rank}, {"reward", &Reward::reward}});
        // The first rank of a war creates the inner map. A later row with the same war and rank
        // takes the place of the earlier one.
        m_mJtfbReward.slot(reward->warid).slot(reward->rank) = reward;
    }
}

void StageTables::getWarGetItemData() {
    for (const TableRow& groupRow : TableFile("json/war_getitem_award.json")) {
        auto* group = new WarGetItemAwardData{wordsOf(groupRow.cell("name")), {}};
        // The group is entered while still empty. The map holds a pointer, so the stages added
        // below reach the same record.
        m_mWarGetItemAward.slot(groupRow.position) = group;
        for (const TableRow& stageRow : groupRow.rows("stage")) {
            // The values follow the order of the struct's members. All four are strings, so a
            // swapped pair would still compile. A mult written as the number 2 becomes an empty
            // text, while "2" in quotes stays.
            auto* stage = new WarGetItemStageData{wordsOf(stageRow.cell("title")),
                                                  wordsOf(stageRow.cell("mult")),
                                                  wordsOf(stageRow.cell("gold_num")),
                                                  wordsOf(stageRow.cell("charge_id")),
                                                  {}};
            group->stages.slot(stageRow.position) = stage;
            // Awards are keyed by place as well; warId and id are plain values of the record and
            // play no part in finding it.
            for (const TableRow& row : stageRow.rows("award"))
                stage->awards.slot(row.position) =
                    new WarGetItemDifficultyData{row.number("warId"), row.number("id"), goodOf(row.cell("normal_good")),
                                                 goodOf(row.cell("luxury_good"))};
        }
    }
}
