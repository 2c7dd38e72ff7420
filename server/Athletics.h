#pragma once

// What the player's three defences on the athletics ladder are worth together.
int athleticsPower(const Json::Value& player);
