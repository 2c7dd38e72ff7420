#pragma once

// What is summed up by the day in a player's record, by the numbers of Clock.h's dayOf, and
// lasts for two months: {"20814": 600}. Unlike a count below "today" it can still be read
// when the day is over, for a round of several days.

void addToDay(Json::Value& sums, long day, int amount);
int sumOfDays(const Json::Value& sums, long firstDay, long lastDay);
