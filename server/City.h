#pragma once

// What the home city shows of a player's record.

// Silver that waits for the levy.
int levyStock(Json::Value& player, long now);
// Adds to what a login tells how long each event lasts yet.
void tellEvents(const Json::Value& player, Json::Value& record, long now);
