#pragma once

// Gives a general the plain weapon, armour and accessory that suit his level, as "gear".
// From then on they grow for a price, and weapon and armour by blows.
void giveGear(Json::Value& general);
// What a battle has taught weapon and armour: the blows that he has dealt and taken.
void exerciseGear(Json::Value& general, int dealt, int taken);
