// Placeholder
// Attack and effect ranges.
#pragma once

#include "data/TableMap.h"

struct RangeTables {
    void getDicMpSe() {}
    void getDicAtkSe() {}
};
