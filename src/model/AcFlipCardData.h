// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The flip cards of the month event.
class AcFlipCardData : public AcSpecificData {
public:
    int times = 0; // plays left
    int steps = 0; // cards turned in the present one
};
