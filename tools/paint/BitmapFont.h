#pragma once

#include <string>

#include "paint/Picture.h"

// A font of painted letters: the text file that names them and their page.
struct BitmapFont {
    std::string description;
    std::string page;
};

// The picture's height is the line's; "text" holds the letters, and those of
// "medals" become gold, silver and bronze medals with the numbers 1, 2 and 3.
BitmapFont paintBitmapFont(const Picture& picture, const std::string& pageName);
