#pragma once

struct ServerCall;

// The gold of each card that still runs, by mail and once a day. Days on which he is not in the game are lost.
void mailCardGold(Json::Value& player, long now);
// The new player's packs as the activity hub lists them; null once their week is over.
Json::Value noviceGift(ServerCall& call);
