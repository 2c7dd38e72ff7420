// What the replies to equipping change: items move between the bag and the generals.
// The instances in the slots stay, so that screens can hold them.
#pragma once

#include <map>

struct ConsumeElem;
class HistoryActor;
class HistoryGoods;

// Null when the game has no general of that hero id.
HistoryActor* actorOfHero(int heroId);

// Puts on him an item that lies in the bag or that another general wears; what he wore
// goes to the end of the bag. False, and nothing changed, when no slot takes the item.
bool equip(HistoryActor& general, HistoryGoods* item);

// Gives him a copy of the item, as a record of the server says; the bag stays as it is. False when no
// slot takes it.
bool dress(HistoryActor& general, HistoryGoods item);

// By slot, as the server names it: in place of what his level gives him, or of what a battle made of it.
void wearPlainGear(HistoryActor& general, std::map<int, ConsumeElem> gear);

// Into the bag. False for an empty slot.
bool unequip(HistoryActor& general, int slot);
