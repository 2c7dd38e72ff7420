#pragma once

struct NetCityBattle;

// A city of the city war, as its map and its own screen show it.
struct CityData {
    CityData() = default;
    explicit CityData(const NetCityBattle& design);

    int id = 0;
    int sizeClass = 0; // 1 is the largest, 3 the smallest
    int terrainType = 0;
    int level = 0; // that the lord needs for an attack
    int outputGold = 0;
    int outputSilver = 0;
    int coordinateX = 0; // on the picture of the map
    int coordinateY = 0; // counted from its upper edge
    std::string name;
    std::string scale;
    std::string terrain;
};

// Below img_ui/city_battle.
std::string cityWarPicture(const std::string& name);
