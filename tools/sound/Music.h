#pragma once

#include "Lists.h"

// A piece that loops: pentatonic melodies over a bass, played as the mood asks.
std::string composeMusic(const Options& options);

float loudnessOfMusic(const Options& options);
