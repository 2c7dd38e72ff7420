#pragma once

// A number between a minus and a plus, which the player changes by one. The caller bounds and
// shows it: onStep hears -1 or 1. Answers the number's label, which is empty.
Label* addStepper(Node* panel, const Vec2& place, const std::function<void(int)>& onStep);
