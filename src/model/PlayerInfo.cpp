#include "model/PlayerInfo.h"

PlayerInfo::PlayerInfo() {
    for (int i = 0; i < static_cast<int>(std::size(stationLevels)); ++i) {
        stationLevels[i] = 10 * (i + 1);
        stationGainTable[i] = 11 * (i + 1);
    }
}

PlayerInfo::~PlayerInfo() {
    for (const auto& [id, hero] : heroes) delete hero;
    for (const GoodsElem* item : goods) delete item;
    for (const ConsumeElem* item : consumes) delete item;
}
