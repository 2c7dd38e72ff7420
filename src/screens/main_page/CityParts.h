// What the city's page and its panels are put together from.
#pragma once

#include "core/ChessApplication.h"
#include "ui/kit/FigureFile.h"
#include "ui/kit/Kit.h"

// A figure of "ui_effect/NAME/NAME.ExportJson", playing its first movement.
Armature* cityFigure(const std::string& name);

// On the upper right corner of a button or panel.
Armature* addRedPoint(Node* node, bool visible);
// The dark strip with a countdown under a button, and the text in it.
Sprite* addClock(Node* button, float y);
Label* addClockText(Sprite* clock, const std::string& text);
