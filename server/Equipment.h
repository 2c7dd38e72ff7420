#pragma once

// What the generals wear in a kind of line-up, as the replies' "goodObj" tells it: by slot
// from 1, item to general. Until the player changes it there, they wear what they wear elsewhere.
Json::Value lineUpGoods(const Json::Value& player, const char* kind);
