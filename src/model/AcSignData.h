// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The sign-in of the month event.
class AcSignData : public AcSpecificData {};
