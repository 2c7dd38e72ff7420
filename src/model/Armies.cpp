/*
 * Reads the units of a war from its numbered JSON file and finds the boss named for a place in a
 * stage.
 */
#include "model/Armies.h"

#include "core/ChessFile.h"

Json::Value readArmy(int number) {
    const std::unique_ptr<char, decltype(&ChessFree)> text(
        ChessReadFile(Fmt("warheroes/%d.json", number).c_str(), 0, 0, nullptr), ChessFree);
    const Json::Value army = parseJson(text ? text.get() : "");
    // Callers can walk the result unchecked: JSON of another shape becomes an empty array.
    return army.isArray() ? army : Json::Value(Json::arrayValue);
}

const NetQianLiBoss* weeksJourneyBoss(int warId, int bossNumber) {
    const auto war = history->qianLiMap.find(warId);
    if (war == history->qianLiMap.end() || !war->second.count(bossNumber)) return nullptr;
    return vxData->m_mQianLiBoss[war->second.at(bossNumber)];
}
