#include "server/StrengthenLevels.h"

#include <numeric>

#include "model/JsonFields.h"
#include "server/Treasures.h"

namespace {

constexpr int kCastingLevels[] = {6, 12, 18, 24, 30, 35, 40};
constexpr int kFirstLesserEffect = 3301, kLesserEffects = 8;

int newEffect(const Json::Value& effects) {
    std::vector<int> free(kLesserEffects);
    std::iota(free.begin(), free.end(), kFirstLesserEffect);
    for (const auto& [position, effect] : jsonIds(effects)) std::erase(free, effect);
    return free[rollBelow(static_cast<int>(free.size()))];
}

} // namespace

void setStrengthenLevel(Json::Value& treasure, int level) {
    treasure["goodSTlv"] = level;
    Json::Value& effects = treasure["sts"];
    if (!effects.isArray()) effects = Json::arrayValue;
    while (effects.size() < std::size(kCastingLevels) && kCastingLevels[effects.size()] <= level)
        effects.append(newEffect(effects));
}
