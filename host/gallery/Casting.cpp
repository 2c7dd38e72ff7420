/*
 * Shows the workshop's panes for casting, washing and refining treasures, each with and without a
 * chosen treasure or at different ranks. Plain states only open the workshop at a given visit.
 * Others go on to feed the open pane a result as if the server had replied, so that what follows a
 * reply can be seen without one.
 */
#include "gallery/Workshop.h"

#include "screens/treasure_making/CastingPane.h"
#include "screens/treasure_making/WashPane.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

constexpr WorkshopPage::Kind kOlder = WorkshopPage::kStrengthenPage;
constexpr int kHalfStrengthened = 120, kFirstRank = 221, kLastRank = 225;

// Pane must be the class that the visit's function really opens, because the static_cast is not
// checked. The workshop is built first, since show works on its current pane.
template <class Pane>
Gallery::State afterReply(const std::string& caption, const WorkshopVisit& visit, std::function<void(Pane*)> show) {
    return Gallery::screen(caption, [=] {
        TreasureFunLayer* workshop = workshopAt(visit);
        show(static_cast<Pane*>(workshop->getCurPage()->getCurPane()));
        return workshop;
    });
}

// Locks are switched on before the roll is shown. Children without an entry of that name, or with
// one that is not a menu item, give null and are passed over.
void showRoll(CastingPane* pane) {
    for (Node* part : pane->getChildren())
        if (auto* lock = dynamic_cast<MenuItem*>(part->getChildByName("cmenuItem4"))) lock->activate();
    pane->updateNewCastingEffect({{6, 3312}, {12, 3301}, {18, 3318}, {24, 3304}, {30, 3315}, {35, 3303}, {40, 3307}});
}

const Gallery::Page casting("CastingPane", {workshopState("已选", {kCastingFunction, {kHalfStrengthened}}),
                                            workshopState("未选", {kCastingFunction}),
                                            workshopState("强化页", {kCastingFunction, {kLastRank}, kOlder})});
const Gallery::Page choice("CastingConfirmLayer",
                           {afterReply<CastingPane>("取舍", {kCastingFunction, {kLastRank}}, showRoll)});

const Gallery::Page wash("WashPane",
                         {workshopState("已选", {kWashFunction, {kLastRank}}),
                          afterReply<WashPane>("较低", {kWashFunction, {kLastRank}, kOlder}, [](WashPane* pane) {
                              // The treasure is changed first and the pane refreshed after it,
                              // with a negative difference for the lower result.
                              pane->chosenTreasure()->setGoodsRandomAttr(0, 30);
                              pane->updateWPElemShow(-12);
                          })});

const Gallery::Page artifice("ArtificePane", {workshopState("可炼化", {kArtificeFunction, {kFirstRank}}),
                                              workshopState("未选", {kArtificeFunction}),
                                              workshopState("已满", {kArtificeFunction, {kLastRank}, kOlder})});

} // namespace
