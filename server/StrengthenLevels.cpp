#include "server/StrengthenLevels.h"

#include <numeric>

#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "server/Treasures.h"

namespace {

constexpr int kFirstLesserEffect = 3301, kFirstGreaterEffect = 3311, kEffectKinds = 8;
constexpr int kGreaterStep = kFirstGreaterEffect - kFirstLesserEffect;

} // namespace

int newCastEffect(const Json::Value& effects, bool isGreater) {
    std::vector<int> free(kEffectKinds);
    std::iota(free.begin(), free.end(), kFirstLesserEffect);
    for (const auto& [position, effect] : jsonIds(effects))
        std::erase(free, effect < kFirstGreaterEffect ? effect : effect - kGreaterStep);
    return free[rollBelow(static_cast<int>(free.size()))] + (isGreater ? kGreaterStep : 0);
}

void setStrengthenLevel(Json::Value& treasure, int level) {
    treasure["goodSTlv"] = level;
    Json::Value& effects = treasure["sts"];
    if (!effects.isArray()) effects = Json::arrayValue;
    while (static_cast<int>(effects.size()) < reachedCastingRows(level)) effects.append(newCastEffect(effects, false));
}
