// Greys out what the player cannot use, and gives it back its colours.
#pragma once

void addSpriteGray(Node* node);
void removeSpriteGray(Node* node);

// The node and all below it, but for its own child at skipIndex (-1: none).
void addSpriteGrayAndChild(Node* node, int skipIndex);
void removeSpriteGrayAndChild(Node* node, int skipIndex);
