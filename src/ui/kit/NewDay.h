#pragma once

// For screens that stay open over midnight in China: the poll tells the game of the new day, and on Mondays of the
// new week.

// For what the game's own state says: `refresh` shows it anew.
void onNewDay(Node* screen, std::function<void()> refresh);
// For a screen that shows one reply of the server: `ask` sends for it once the player has the screen in front of him
// and does nothing there, and the new screen takes its place. `follow` may lead that to what the player was looking at.
void reopenOnNewDay(Node* screen, std::function<void()> ask, std::function<void(Node* next)> follow = nullptr);

// Whether nothing lies over the screen, and no guide plays.
bool isInFront(const Node* screen);
