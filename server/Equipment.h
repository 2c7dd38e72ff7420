#pragma once

// What the generals wear in a kind of line-up, as the replies' "goodObj" tells it: by slot
// from 1, item to general, or to 0 once it was taken off there. While nothing is worn that was chosen there, they wear
// what they wear elsewhere, but for what was taken off.
Json::Value lineUpGoods(const Json::Value& player, const char* kind);
// Whether anything is worn in such slots.
bool isAnythingWorn(const Json::Value& slots);
