#pragma once

// What the home city shows of a player's record.

// Silver that waits for the levy.
int levyStock(const Json::Value& player, long now);
// Adds to the record of a login how long each event lasts yet.
void tellEvents(Json::Value& record, long now);
