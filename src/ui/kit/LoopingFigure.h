#pragma once

// A figure that repeats these frames of a unit's sheet. Empty when the sheet is missing.
Sprite* loopingFigure(const std::string& sheet, int firstFrame, int lastFrame, float frameSeconds = 0.2f);
// The unit of that battle image, as it stands and breathes.
Sprite* standingFigure(int imageId);
