// Where the cells of the battle map lie on the screen as the view is scrolled now, and how the
// pictures and animations that lie on them are loaded.
#pragma once

#include "core/Geometry.h"
#include "core/VxImage.h"

inline constexpr int kCellPixels = History::kCellSize;
inline constexpr int kHalfCell = kCellPixels / 2;

// Of the frame buffer.
DRect viewRect();
// In the frame buffer, from the top left: the corner of a cell, and that of a general, who
// stands a little higher than his cell.
DPoint cellCorner(int x, int y);
DPoint generalCorner(const HistoryActor& general);
// The cell under a point of the frame buffer; it may lie off the map.
DPoint cellAt(int px, int py);
// The terrain of his cell, or of the nearest one on the map.
int groundUnder(const HistoryActor& general);
// The place among the nodes, whose y grows upwards, of a point of the frame buffer that is
// moved right and down.
Vec2 nodePoint(DPoint point, int right = 0, int down = 0);

// The rows of the attack ranges that the screen offers for an item, and for a skill.
inline constexpr int kItemRange = 1;
int offeredReach(const SkillAttr& skill, HistoryActor& caster);

// One of the battle's own pictures for the frame buffer; null, with a log line, when it is missing.
std::unique_ptr<VxImage> loadMapPicture(const std::string& path);
// The armature of "<folder>/<name>.ExportJson", playing. One that is missing reports its end at once.
Armature* playEffect(const char* folder, const std::string& name, const std::string& movement);
