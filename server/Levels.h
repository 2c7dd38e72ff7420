#pragma once

// Gives a general the plain weapon, armour and accessory that suit his level, as "gear".
// From then on they grow only for a price.
void giveGear(Json::Value& general);
