#pragma once

inline constexpr int kStrengthDay = 6; // of the week

// Once a week treasures are strengthened with better odds. A login on that day writes them into the stored
// record, and one on another day takes them out: strengthening rolls what the game shows until the next login.
void noteStrengthDay(Json::Value& player, long now);
