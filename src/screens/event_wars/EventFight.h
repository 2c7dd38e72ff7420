// What the event wars have in common that are fought against one enemy after another.
#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"

// What a stage pays, in the lower box of the panel that tells of it.
void showFightRewards(Sprite* box, const ActivityWarGoodsData& war);

// Asks whether to pay that much gold for another enemy, or other effects. Once the server has agreed, the event's
// record and the game's state have them, and `changed` is called.
void askEnemyReset(Node* screen, const EventWarRecord& event, const char* questionKey, int price,
                   std::function<void()> changed);
