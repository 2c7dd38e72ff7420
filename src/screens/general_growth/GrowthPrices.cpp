/*
 * Works out prices from the game tables without changing general, item or table. LevelOffer first
 * fixes the range of the slider from the general's level and quality, and costAt() then prices a
 * position in that range. The gear functions each price a single step, with a factor that depends
 * on whether the general is a special one.
 */
#include "screens/general_growth/GrowthPrices.h"

#include "data/GameIds.h"
#include "data/GrowthRules.h"
#include "model/GeneralLimits.h"

namespace {

constexpr float kFullItemExp = 100;

} // namespace

// Ids here start at 1, so actorId 4 gives heroId 5. With blocks of 20, a general of grade 3 at
// level 45 has a cap of 60 if his highest level allows it: positions run from 6 to 20, and
// position 20 means level 60.
LevelOffer::LevelOffer(const HistoryActor& general)
    : heroId(general.actorId + 1), level(general.GetActorLv()), exp(general.exp) {
    const int highest = vxData->getMaxHeroLv(heroId);
    const bool isTopQuality = general.grade >= (vxData->isExHero(heroId) ? kTopSpecialQuality : kTopQuality);
    const int cap = isTopQuality ? highest : std::min(highest, kLevelsOfGrade * general.grade);
    capped = level >= cap;
    // At the top quality the slider stops one short: from level 65 it ends at 19, which is level
    // 79. At 79 the least position is 20, and the clamp below lifts the end to 20 as well.
    maxPosition = isTopQuality || level >= highest ? kLevelsOfGrade - 1 : kLevelsOfGrade;
    minPosition = capped ? maxPosition : level % kLevelsOfGrade + 1;
    // The last level of a block at the top quality is bought alone.
    if (!capped) maxPosition = std::clamp(maxPosition, minPosition, minPosition + cap - level - 1);

    const int need = vxData->getHeroGeneraExpData(heroId, level).exp;
    if (level >= highest)
        progress = 1;
    else if (need > 0)
        progress = std::clamp(static_cast<float>(exp) / static_cast<float>(need), 0.f, 1.f);
}

// The first level costs only the share of experience still missing, rounded up: at 50 seals for
// 200 points, a general with 80 points pays 120 * 0.25 = 30. The levels after it are added at full
// price.
int LevelOffer::costAt(int position) const {
    if (capped) return 0;
    const ActorGeneralExp next = vxData->getHeroGeneraExpData(heroId, level);
    int cost = next.consume;
    if (next.exp > 0) {
        const float ofAPoint = static_cast<float>(next.consume) / static_cast<float>(next.exp);
        cost = static_cast<int>(std::ceil(static_cast<float>(std::max(next.exp - exp, 0)) * ofAPoint));
    }
    for (int from = level + 1; from < targetAt(position); ++from)
        cost += vxData->getHeroGeneraExpData(heroId, from).consume;
    return cost;
}

// The price row is that of the level to be reached. With 25 points and a row of 40 seals, 0.75 is
// missing and the price is 30.
int itemLevelPrice(const HistoryGoods& item) {
    if (item.GetLvIsMax()) return 0;
    const float missing = (kFullItemExp - static_cast<float>(item.getGoodsExp())) / kFullItemExp;
    return static_cast<int>(
        std::ceil(missing * static_cast<float>(vxData->m_mEquipUpSealConsume[item.getLevel() + 1])));
}

int gearLevelPrice(int heroId, const HistoryGoods& item) {
    return itemLevelPrice(item) * gearLevelFactor(vxData->isExHero(heroId), item.getLevel() + 1);
}

std::map<int, int> gearAdvancePrice(int heroId, const HistoryGoods& item) {
    if (!item.isGoods()) return {};
    const int stage = item.getGoodAttr()->stage + 1;
    const NetGeneralCompose* row = vxData->m_mGeneralCompose[item.GetServerGoodsType()][stage];
    if (!row) return {};
    // A copy, because the factor is multiplied into it below and must not reach the table. The
    // silver goes in before that, so it is multiplied too.
    std::map<int, int> price = row->item;
    price[kSilver] = row->consume;
    for (auto& [goodsId, amount] : price) amount *= gearStageFactor(vxData->isExHero(heroId), stage);
    return price;
}

int advancedGear(int heroId, const HistoryGoods& item) {
    // A special general's own next stage counts only if there is one; otherwise he gets the
    // ordinary one.
    const int special = vxData->isExHero(heroId) ? item.GetNetStrengExGoodsId() : 0;
    return special > 0 ? special : item.GetNetStrengGoodsId();
}
