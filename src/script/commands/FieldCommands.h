#pragma once

class HistoryActor;

// The commands for what happens on the field between the fights: a general changes sides
// or finds an item, a barrier rises, a place is pointed out.

// Removes the first element on that cell, if there is one.
void removeMapElem(int x, int y);
// His unit holds the item up; answers the frames that this takes, or nothing without a unit.
std::optional<int> showItemOver(int actorId, int itemId);
// For a moment in the battle's tip box.
void showTip(const std::string& text);
