#pragma once

#include "data/TableMap.h"

// A special effect: one ability of a general, a job, an item or a state. The rules
// of the game ask for its type; several effects of one type are merged.
class Seid {
public:
    // The description with the values filled in that differ from general to general:
    // actorId counts from 1, slot is that of the jewel.
    std::string getInfo(int actorId, int slot) const;
    // The same with a value in hundredths.
    std::string getInfoReplacePara(int value) const;

    int seid = 0;
    std::string sename;
    int16_t type = 0;
    std::vector<int> para;
    int16_t paraNum = 0;
    std::string Info;
    int16_t img = 0;
    IntMap quality; // {1, q}: open from quality q on
    int hide = 0;
    int ratg = 0;
    int para_pos = 0; // 1: the value comes from a jewel
};
