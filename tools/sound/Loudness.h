#pragma once

#include <string>
#include <vector>

struct Stereo {
    std::vector<float> left, right;
};

// As it is heard: in LUFS, so that 10 more seem twice as loud.
struct Loudness {
    float loudest = -99; // of any 0.4 seconds
    float whole = -99;   // from the start to the end
    float peak = 0;      // the highest sample; from 1 on it clips
};

Loudness loudnessOf(const Stereo& sound);

// What a player hears of a file that was made here.
Stereo decoded(const std::string& ogg);
