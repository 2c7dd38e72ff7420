#include "screens/city_war/CityData.h"

#include "data/ChessData.h"

CityData::CityData(const NetCityBattle& design)
    : id(design.no), sizeClass(4 - design.spec), terrainType(design.terrain_type), level(design.level),
      outputGold(design.output_gold), outputSilver(design.output_silver), coordinateX(design.coordinate_x),
      coordinateY(design.coordinate_y), name(design.name), scale(design.scale), terrain(design.terrain) {}

std::string cityWarPicture(const std::string& name) { return "img_ui/city_battle/" + name + ".png"; }
