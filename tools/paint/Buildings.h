#pragma once

#include <string>

#include "paint/Canvas.h"

struct Materials {
    Color tiles = hex(0x3d5f5a), timber = hex(0xa23b2b), stone = hex(0xcabfa8);
    Color window = hex(0x4a2a1c);
    Color line = hex(0x1d1510);
};

// A curved roof whose eaves lie at y, w wide between the walls.
void paintRoof(Canvas& canvas, float x, float y, float w, float h, const Materials& from);

// A hall of several storeys on a stone base, standing at y.
void paintHall(Canvas& canvas, float x, float y, float w, int floors, const Materials& from);

// One of the city's buildings by its name, standing at y.
void paintBuilding(Canvas& canvas, const std::string& name, float x, float y, float w);
