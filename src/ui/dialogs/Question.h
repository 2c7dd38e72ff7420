#pragma once

// Asks in a DJPopLayer that lies on the screen and goes with it, so `confirmed` may use the
// screen. Either answer closes the question.
void askQuestion(Node* screen, const std::string& text, std::function<void()> confirmed);
