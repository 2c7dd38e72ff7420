// Generals who are stationed in a chapter raise the silver that the won stages yield.
#pragma once

class HistoryActor;

// Null for a hero whom the tables lack.
HistoryActor* stationedGeneral(int heroId);
// Hero ids: the map's own garrison in its order, then the free generals by level.
std::vector<int> garrisonCandidates(int mapId);
// gain: in ten-thousandths of the yield.
std::string garrisonIncomeText(int gain);
