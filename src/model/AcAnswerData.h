// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The daily quiz of the month event.
class AcAnswerData : public AcSpecificData {};
