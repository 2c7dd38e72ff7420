/*
 * Fills the entries of the cross-server war from a reply, tells which one is the player himself,
 * and words a player's wins and losses.
 */
#include "screens/pvp/WorldPvpData.h"

#include "net/ServerTool.h"

void WorldPvpRankData::loadJson(const Json::Value& entry) {
    rank = jsonInt(entry, "rank");
    num = jsonInt(entry, "score_total");
    name = jsonText(entry, "nickname");
    server = jsonText(entry, "serverName");
    time = jsonCount(entry, "time_total");
    win = jsonCount(entry, "winCount");
    fail = jsonCount(entry, "failCount");
    round = jsonCount(entry, "round_total");
}

// Leaves id and done alone: they are not in the entry, and WorldPvpMainLayer::initData() sets them
// from the whole list.
void WorldPvpData::loadJson(const Json::Value& entry) {
    WorldPvpRankData::loadJson(entry);
    heroes = jsonIds(jsonMember(entry, "heroes"));
}

bool WorldPvpData::isOwn() const {
    const ServerTool* servers = ServerTool::getInstance();
    return name == history->playerInfo->getName() && server == servers->getServerNameById(servers->getCurServer());
}

std::string victoriesText(const WorldPvpRankData& player) {
    return Fmt("%d%s%d%s", player.win, LL("sheng"), player.fail, LL("fu1"));
}
