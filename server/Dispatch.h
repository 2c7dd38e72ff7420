#pragma once

// For the veteran: a dispatch task in each of its states.
void sendOnSampleTasks(Json::Value& player, long now);
