#include "server/RankRewards.h"

#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/World.h"

std::map<int, int> rewardOfRank(const char* table, const char* column, int rank) {
    for (const Json::Value& bracket : serverTable(table)) {
        const IntMap ranks = CellText::getSeidData(jsonText(bracket, "rank"));
        if (rank >= ranks[0] && rank <= std::max(ranks[0], ranks[1])) return goodsOfText(jsonText(bracket, column));
    }
    return {};
}

void mailRankRewards(World& world, const std::vector<std::string>& codes, const RankMail& mail, long now) {
    int rank = 0;
    for (const std::string& code : codes) {
        const std::map<int, int> goods = rewardOfRank(mail.table, mail.column, ++rank);
        if (goods.empty() || isRival(code) || code == kAlreadyPaid) continue;
        if (Json::Value* player = world.changePlayer(code))
            sendMail(*player, {mail.title, Fmt(mail.text, rank), goods}, now);
    }
}
