#pragma once

// In the middle of a dialog's frame: the picture of a sweep ticket, and a line beside it.
void addTicketPanel(Node* frame, const std::string& line);
// How many the player has.
std::string ticketsOwnedText();
