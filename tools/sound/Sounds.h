#pragma once

#include "Plan.h"

struct Sound {
    Product product;
    std::string kind;
    float loudness; // of its kind, in LUFS
};

// All lines of all lists; faults go to the plan.
std::vector<Sound> soundsOf(Plan& plan);

// Prints how loud each sound in OUT is, beside its kind. False when one clips or is silent,
// or when the code, a table or a script plays one that no list makes.
bool checkSounds(Plan& plan, const fs::path& out, const fs::path& code);
