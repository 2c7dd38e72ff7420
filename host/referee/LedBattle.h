#pragma once

// A battle that people lead, as far as the next question to one of them or to the computer. Each command
// names the "people": whether somebody leads the first side and the second. One of these goes with it:
//
//   "battle": begins it: both sides as a replay's reply has them, "warID" and "seed"
//   "tap": what the leader of the acting side does, as a room's message says it: "x_y" a cell, "0_id_1" a
//          skill, "0_0_3" standing by
//   "play": the computer acts for the side whose turn it is
//
// Answers whose turn it is in "side", what the leaders see in "click" as a room tells it, the steps since the
// last answer in "steps", and where everybody stands in "field". Once it is decided, "won" says whether the first
// side has won. Null when the battle can't go on.
Json::Value leadBattle(const Json::Value& command);
