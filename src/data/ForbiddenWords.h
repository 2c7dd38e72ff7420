#pragma once

// Whether a name or a notice holds one of the words that nobody may use, also within a longer one.
bool hasForbiddenWord(const std::string& text);
// Puts "***" in the place of each of them.
void maskForbiddenWords(std::string& text);
