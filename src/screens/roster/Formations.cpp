#include "screens/roster/Formations.h"

#include "data/FormationRules.h"

double formationEffect(const NetPvpFormation& formation, int level) {
    const Seid* effect = vxData->m_mSeid[formation.seid[0]];
    if (!effect || effect->para.empty()) return 0;
    return effect->para.front() + formationGain(formation, level);
}

Vec2 boardCell(const NetPvpFormation& formation, int place) {
    // The table names cells of the battle map, whose rows count downwards.
    constexpr int kLeftColumn = 2, kBottomRow = 11;
    const IntMap& cell = formation.position[place];
    return Vec2(cell[0] - kLeftColumn, kBottomRow - cell[1]);
}

std::set<int> metGradeLimits(const std::map<int, int>& team) {
    std::set<int> met;
    for (const auto& [place, heroId] : team) {
        const ActorAttr* design = vxData->m_mDicHero[heroId - 1];
        if (!design) continue;
        for (const auto& [index, grade] : history->heroLimitList)
            if (grade == design->quality - 1 && met.insert(index).second) break;
    }
    return met;
}
