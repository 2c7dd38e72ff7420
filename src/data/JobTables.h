// Placeholder
// Jobs, job classes, terrains and weather.
#pragma once

#include "data/TableMap.h"

struct JobTables {
    void getDicJob() {}
    void getDicJobItem() {}
    void getDicLands() {}
    void getDicJobTerrain() {}
    void getDicJobWalk() {}
    void getDicJobpk() {}
    void getDicTurn() {}
    void getMapWeather() {}
    void getWeatherSkillData() {}
};
