#pragma once

// What the generals wear in a kind of line-up, as the replies' "goodObj" tells it: by slot
// from 1, item to general. It begins as what they wear elsewhere.
const Json::Value& lineUpGoods(Json::Value& player, const char* kind);
