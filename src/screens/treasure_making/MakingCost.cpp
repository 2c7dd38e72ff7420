/*
 * Works out prices and materials from an order and the loaded tables, without changing either the
 * player's goods or the order. Gold and silver go into one map for the confirmation, counted goods
 * into another. The same order gives the same cost before the request and when the reply is
 * booked, so both sides must use the same one.
 */
#include "screens/treasure_making/MakingCost.h"

#include "data/MakingRules.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/items/TreasureFunction.h"

namespace {

NetTreasureCompose pricesOf(int star) {
    const NetTreasureCompose* prices = vxData->m_mNetTreasureCompose[star];
    return prices ? *prices : NetTreasureCompose();
}

const NetGeneralCompose* makeRecipe() {
    const auto& stages = vxData->m_mGeneralCompose[kMakeRecipes];
    return stages.empty() ? nullptr : stages.begin()->second;
}

} // namespace

// Already covers all pieces: at 10 gold and 3 pieces it is 30, and two ticked kinds cost 60. Plain
// making has no star of its own and takes the prices of star 1.
int exclusionPrice(const MakingOrder& order) {
    return pricesOf(order.function == kMakeFunction ? 1 : order.star).exclude_gold * order.count;
}

std::map<int, int> getMaskGoodsSpend(const MakingOrder& order) {
    constexpr int gold = ActorPopLayer::kGoldPrice, silver = ActorPopLayer::kSilverPrice;
    const int exclusions = order.ticked * exclusionPrice(order);
    switch (order.function) {
    case kMakeFunction: return {{gold, exclusions}, {silver, makeRecipe() ? order.count * makeRecipe()->consume : 0}};
    case kComposeFunction: return {{gold, exclusions}, {silver, order.count * pricesOf(order.star).compose_silver}};
    case kDecomposeFunction: return {{silver, order.count * pricesOf(order.star).decompose_silver}};
    case kFragmentFunction: return {{gold, exclusions}};
    // Without a chosen treasure there is no count of resets, so only the exclusions are charged.
    case kResetFunction: return {{gold, (order.reworked ? reworkPrice(*order.reworked) : 0) + exclusions}};
    case kDrawingFunction: return {{silver, kDrawingSilver}};
    default: return {};
    }
}

std::map<int, int> recipeMaterials(const MakingOrder& order) {
    const bool ofFragments = order.function == kFragmentFunction;
    if (!ofFragments && order.function != kMakeFunction) return {};
    const NetGeneralCompose* recipe =
        ofFragments ? vxData->m_mGeneralCompose[kFragmentRecipes][order.star] : makeRecipe();
    if (!recipe) return {};
    std::map<int, int> materials;
    for (const auto& [goodsId, amount] : recipe->item) {
        materials[goodsId] = amount * order.count;
        // Of a fragment recipe only the first goods count. An amount of 20 for 5 pieces gives the
        // single entry 100.
        if (ofFragments) break;
    }
    return materials;
}

std::map<int, int> allRecipeMaterials(int function) {
    // The order's defaults, star 1 and count 1, make this the amount for one piece.
    if (function != kFragmentFunction) return recipeMaterials({function});
    std::map<int, int> materials;
    for (const auto& [stage, recipe] : vxData->m_mGeneralCompose[kFragmentRecipes])
        materials.merge(recipeMaterials({function, stage}));
    return materials;
}
