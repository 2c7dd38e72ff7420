// The comments that fly over a stage's battle.
#pragma once

class World;

// The "barrage" of the reply that starts a battle: by round, the comments in the order in
// which they were written.
Json::Value commentsOfWar(World& world, int warId);
