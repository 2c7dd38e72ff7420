/*
 * Opens the treasure workshop at a chosen page and function, with treasures already laid in its
 * slots, and registers gallery pages for it and its rule pop-ups. A WorkshopVisit is kept by its
 * state until the screen is wanted; workshopAt then creates the layer, switches the page, opens
 * the function and fills the pane, in that order. treasuresOf turns the visit's goods ids into net
 * ids of treasures that the player owns.
 */
#include "gallery/Workshop.h"

#include "model/HistoryGoods.h"
#include "model/PlayerInfo.h"
#include "screens/treasure_making/RuleLayers.h"
#include "screens/treasure_making/WorkshopPane.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

std::vector<std::string> treasuresOf(const std::vector<int>& goodsIds) {
    std::vector<const HistoryGoods*> owned;
    for (const auto& [star, list] : ownedTreasuresByStar())
        for (const TreasureTransformData& entry : list) owned.push_back(entry.getPtrGoods());
    // Growth is the sum of both levels, so 3 + 4 goes before 6 + 0. Equal sums keep the order of
    // the lists by star.
    std::stable_sort(owned.begin(), owned.end(), [](const HistoryGoods* one, const HistoryGoods* other) {
        return one->strengLv + one->treasureLv > other->strengLv + other->treasureLv;
    });
    std::vector<std::string> netIds;
    for (const int goodsId : goodsIds) {
        const auto found = std::find_if(owned.begin(), owned.end(), [=](auto* one) { return one->goodsId == goodsId; });
        // A goods id without a treasure left is skipped, so the result can be shorter than the
        // request.
        if (found == owned.end()) continue;
        netIds.push_back((*found)->netId);
        // Taken out of the candidates, so that {101, 101} finds two different treasures. The
        // treasure itself stays with the player.
        owned.erase(found);
    }
    return netIds;
}

TreasureFunLayer* workshopAt(const WorkshopVisit& visit) {
    TreasureFunLayer* workshop = TreasureFunLayer::create();
    // A new workshop is taken to show kTransformPage already. Another page has to be chosen before
    // getCurPage is asked for it.
    if (visit.page != WorkshopPage::kTransformPage) workshop->chooseFunMenu(visit.page);
    workshop->getCurPage()->openFunction(visit.function, visit.child);
    if (!visit.chosen.empty()) workshop->getCurPage()->getCurPane()->choose(treasuresOf(visit.chosen));
    return workshop;
}

Gallery::State workshopState(const std::string& caption, const WorkshopVisit& visit) {
    return Gallery::screen(caption, [visit] { return workshopAt(visit); });
}

namespace {

Layer* onStrengthDay() {
    // The flag is true just while the layer is created, then gets its former value back, so other
    // states don't inherit it.
    const bool former = std::exchange(history->playerInfo->strengthDay, true);
    Layer* workshop = TreasureFunLayer::create();
    history->playerInfo->strengthDay = former;
    return workshop;
}

template <class PopUp>
std::vector<Gallery::State> rules() {
    return {Gallery::screen("规则", [] { return createRef<PopUp>(); })};
}

const Gallery::Page hub("TreasureFunLayer", {Gallery::screen("工坊", [] { return TreasureFunLayer::create(); })});

const Gallery::Page transform("TreasureTransformLayer", {workshopState("两侧", {kComposeFunction, {101}}),
                                                         workshopState("排除", {kFragmentFunction}),
                                                         workshopState("四周", {kPowerMakeFunction})});

const Gallery::Page menu("OperationMenuLayer",
                         {Gallery::screen("强化日", onStrengthDay), workshopState("末项", {kSpiritWillFunction})});
const Gallery::Page olderMenu("StrengOperationMenuLayer",
                              {workshopState("铸造", {kCastingFunction, {}, WorkshopPage::kStrengthenPage})});

const Gallery::Page composeOdds("ProbabilityInfoLayer", rules<ProbabilityInfoLayer>());
const Gallery::Page drawingRules("DrawingRuleInfoLayer", rules<DrawingRuleInfoLayer>());
const Gallery::Page decomposeRules("SQFJRuleInfoLayer", rules<SQFJRuleInfoLayer>());
const Gallery::Page mergeRules("WillRuleInfoLayer", rules<WillRuleInfoLayer>());
const Gallery::Page dailyOdds("DailyProbabilityLayer", rules<DailyProbabilityLayer>());

} // namespace
