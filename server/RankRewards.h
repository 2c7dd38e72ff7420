#pragma once

#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"

// What a table of brackets, such as "4,10" under "rank", pays that rank in a column; nothing below its last.
inline std::map<int, int> rewardOfRank(const char* table, const char* column, int rank) {
    for (const Json::Value& bracket : serverTable(table)) {
        const IntMap ranks = CellText::getSeidData(jsonText(bracket, "rank"));
        if (rank >= ranks[0] && rank <= std::max(ranks[0], ranks[1])) return goodsOfText(jsonText(bracket, column));
    }
    return {};
}
