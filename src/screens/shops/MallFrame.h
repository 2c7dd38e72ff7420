// The frame that the mall and the treasure hunt share.
#pragma once

class TabBar;

// Over a veil, with the title's picture and the button "close".
Sprite* addMallFrame(Node* screen, const char* title, std::function<void()> onClose);
// An empty column of tabs at the frame's right edge.
TabBar* addMallTabs(Sprite* frame, std::function<void(int)> onChosen);
