#pragma once

inline constexpr int kStrengthDay = 6; // of the week

// Once a week treasures are strengthened with better odds. They are written into the stored record when the player's
// game is told of that day, and taken out when it is told of the next: strengthening rolls what the game shows. Whoever
// never hears of the next day loses them a few minutes after midnight.
void noteStrengthDay(Json::Value& player, long now);
