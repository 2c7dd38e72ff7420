// What the trial screen, its list and the chooser share.
#pragma once

#include "ui/kit/Kit.h"

// The veil, the sky with its title, and the frame. Answers the sky, on which all else stands;
// `addPages` puts in what lies under the title.
Sprite* addTrialWindow(Node* screen, const std::function<void(Sprite*)>& addPages);
// rulesFromRight: where the right edge of the rules' button stands.
void addTrialCorner(Node* screen, Sprite* window, float rulesFromRight, int closeSound);

// Both hang from their place.
Label* addTrialName(Node* parent, const std::string& name, float size, const Vec2& place);
Label* addTrialFloor(Node* parent, const Vec2& place);
std::string trialFloorText(const TrialBase& trial);
