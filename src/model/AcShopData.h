// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The coin shop of the month event.
class AcShopData : public AcSpecificData {};
