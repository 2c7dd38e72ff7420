// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The flip cards of the month event.
class AcFlipCardData : public AcSpecificData {};
