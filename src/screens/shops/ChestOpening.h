#pragma once

#include "net/NetForm.h"

// The goods of a reply's result as cards that the player turns over, each record one. It books nothing.
void showCardsOf(const Json::Value& result);

// Opens a chest ("openTreasure") that the form names. What was in it is booked and then shown as cards.
// untoldPrice, goods id to count: what the reply leaves to the game to take off.
void openTreasureChest(Node* screen, const NetForm& form, const std::map<int, int>& untoldPrice,
                       std::function<void()> whenOpened = nullptr);
