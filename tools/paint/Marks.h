#pragma once

#include <string>

#include "paint/Canvas.h"

enum class CaptionLook { Cream, Gold, Red, Ink, Jade, White, Faint };

// A caption around the middle of a place; upright ones run from top to bottom.
void paintCaption(Canvas& canvas, const std::string& text, float x, float y, float size, CaptionLook look,
                  bool upright = false);

// A thing by its name (sword, coin, horse…), as wide and high as size.
void paintMark(Canvas& canvas, const std::string& name, float x, float y, float size);
