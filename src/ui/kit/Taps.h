// Telling taps from drags, for what is no button.
#pragma once

// The touch lies on the node, as large as it is shown.
bool isTouched(const Node* node, const Touch* touch);
// The finger is too far from where it came down for a tap: as far as makes a list scroll.
bool isDragged(const Touch* touch);

// Hears the taps that reach the node, wherever they fall, and keeps none from others.
void listenToTaps(Node* node, std::function<void(Touch*)> onTap);
// Hears when a finger comes down where `covers` says, and when it leaves or begins to drag.
void listenToPresses(Node* node, std::function<bool(const Touch*)> covers, std::function<void(bool)> onPress);
// The panel lies in the dialog, under its buttons. Without `close` the dialog leaves its
// parent with the closing sound.
void closeOnTapOutside(Node* dialog, Node* panel, std::function<void()> close = nullptr);
