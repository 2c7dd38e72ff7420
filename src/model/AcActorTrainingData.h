// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// The hero training of the month event.
class AcActorTrainingData : public AcSpecificData {};
