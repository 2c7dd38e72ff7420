#pragma once

struct ServerCall;

// The general for whom an item of a player's record is made; 0 when it is no outfit.
int outfitOwner(const Json::Value& item);
// Those that the player has for him, by id, with their power: he gains by all of them, worn or not.
Json::Value outfitsOf(const Json::Value& player, int heroId);
// The answer of "equipment" for an outfit: the general of the request changes into it.
Json::Value wearOutfit(ServerCall& call, Json::Value& outfit);
