#pragma once

// Furthers the day's tasks that a granted call of this function counts for.
void countDailyTasks(Json::Value& player, const std::string& function);
