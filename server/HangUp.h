#pragma once

// For the veteran: a stage that waits to be collected, one that runs and a settled one.
void leaveOnSampleStages(Json::Value& player, long now);
