// What the player's strongpoints in the city war bring him. The server pays when it tells of it: "getGold" (country
// coins) and "getSilver" count from the login on, and their rise since they were last told is his.
#pragma once

class EventDelegate;

// "outputGold" and "outputSilver" are what he gets a minute. What is not told is forgotten.
void bookCityOutput(const Json::Value& told);
// A team that has taken a strongpoint stays there: slot to hero id.
void stationTeam(const std::map<int, int>& team);
// After he has taken or left a strongpoint. map: hears which cities he holds now.
void bookCityHoldings(const Json::Value& result, EventDelegate* map);
// The map writes the number of teams that are out into its title.
void tellTeamsOut(int count);
