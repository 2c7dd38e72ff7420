#pragma once

// What is drawn of a unit in one frame: a picture of one of its three sheets, which are strips
// of squares from the top down. Side views look to the left.
struct UnitPose {
    const char* sheet = nullptr; // "mov", "atk" or "spc"; null: nothing is drawn
    int frame = 0;
    int flags = 0; // of the frame buffer
};

// For a state of BattleActor in its count-th frame. Standing and walking have functions of their own.
UnitPose poseOfState(int state, int count, int facing);
// `clock` runs for all units alike, so that they breathe together.
UnitPose standingPose(HistoryActor& general, int clock);
UnitPose breathingPose(int facing, int clock); // whatever his health and states
UnitPose walkingPose(int facing, bool firstHalfOfStep);
