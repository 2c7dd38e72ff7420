/*
 * Changes three things in the dealing it inherits: which goods go to the last card, where the
 * cards lie, and that unused textures are dropped at the end.
 */
#include "ui/goods/LottoGoodShow.h"

#include "core/ChessApplication.h"

namespace {

constexpr int kHighestCommonStar = 4;

} // namespace

LottoGoodShow::~LottoGoodShow() {
    if (ChessApplication* application = ChessApplication::getInstance()) application->removeUnusedTextures();
}

// What an exchange brings forward from the last place is not looked at again.
void LottoGoodShow::showBestCardLast() {
    // Stars up to 4 stay where they are. With stars 5, 3, 2 the first card exceeds 4 and trades
    // with the last, giving 2, 3, 5.
    int highest = kHighestCommonStar;
    for (auto& [card, goods] : goodsMap) {
        const auto rarer = std::ranges::find_if(goods, [&](const auto& one) { return starOf(one.first) > highest; });
        if (rarer == goods.end()) continue;
        highest = starOf(rarer->first);
        goods.swap(goodsMap.rbegin()->second);
    }
}

Vec2 LottoGoodShow::placeAmongOthers(int card) const {
    constexpr Vec2 kPlaces[] = {{660, 435}, {825, 412}, {855, 224}, {712, 210}, {557, 176},    {408, 197},
                                {260, 200}, {108, 228}, {130, 412}, {300, 435}, {kMiddle, 435}};
    // Ten cards get no layout of their own here; card 11 starts again at the first place.
    return kPlaces[static_cast<size_t>(card) % std::size(kPlaces)];
}
