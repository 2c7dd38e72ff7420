// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The mine of the month event.
class AcMineData : public AcSpecificData {};
