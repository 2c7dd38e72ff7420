#pragma once

// What the home city shows of a player's record.

// Silver that waits for the levy.
int levyStock(const Json::Value& player, long now);
// The welfare entries with something new, as the poll tells them.
Json::Value waitingWelfare(const Json::Value& player);
// Adds to the record of a login how long each event lasts yet.
void tellEvents(Json::Value& record, long now);
