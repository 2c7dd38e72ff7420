#pragma once

class DJPopLayer;

// Asks in a DJPopLayer that lies on the screen and goes with it, so `confirmed` may use the
// screen. Either answer closes the question. The dialog is answered for those who dress it further.
DJPopLayer* askQuestion(Node* screen, const std::string& text, std::function<void()> confirmed);
