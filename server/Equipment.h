#pragma once

// What the generals wear in a kind of line-up, as the replies' "goodObj" tells it: by slot
// from 1, item to general, or to 0 once it was taken off there. Until the player changes anything there, or when all of
// it has been sold, they wear what they wear elsewhere.
Json::Value lineUpGoods(const Json::Value& player, const char* kind);
