#pragma once

#include "net/NetForm.h"

// Opens a chest ("openTreasure") that the form names. What was in it is booked and then shown as cards.
// untoldPrice, goods id to count: what the reply leaves to the game to take off.
void openTreasureChest(Node* screen, const NetForm& form, const std::map<int, int>& untoldPrice,
                       std::function<void()> whenOpened = nullptr);
