#pragma once

// What the screen shows now, blurred, under a dark veil: the ground of modal screens.
Sprite* getBackGroundBlur();
// A painted landscape, larger than any screen: the ground where nothing of the game shows yet.
void addPaintedBackground(Node* screen);
