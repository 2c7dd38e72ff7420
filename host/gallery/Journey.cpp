/*
 * Offers the journey's screens as gallery pages: the walk at several difficulties, its road, its
 * stages, the enemies' details, the rules and the choice of difficulty. Small helpers turn a
 * caption and a few numbers into a Gallery::State, with the making of the screen kept in a lambda.
 * Most lambdas return their screen, while journey opens its own, because some of its states go on
 * to act on the opened screen.
 */
#include "gallery/Gallery.h"

#include "screens/challenges/ExpeditionNewMainLayer.h"
#include "screens/challenges/ThousandCityListTableView.h"
#include "screens/challenges/ThousandGkInfoLayer.h"
#include "screens/challenges/ThousandHeroInfoLayer.h"
#include "screens/challenges/ThousandHeroListTableView.h"
#include "screens/challenges/ThousandMilesWalkLayer.h"

namespace {

Gallery::State journey(const char* caption, int difficulty,
                       std::function<void(ThousandMilesWalkLayer&)> then = nullptr) {
    // Captured by value, since the lambda outlives the parameters of this helper.
    return Gallery::action(caption, [=] {
        ThousandMilesWalkLayer* screen = ThousandMilesWalkLayer::create(difficulty);
        openScreen(screen);
        // Runs after openScreen, so the sweep and the list of difficulties start from an opened
        // screen. The test is needed because calling an empty std::function throws.
        if (then) then(*screen);
    });
}

Gallery::State roadFrom(const char* caption, float distance) {
    return Gallery::screen(caption, [=] {
        ThousandCityListTableView* road = ThousandCityListTableView::create(journeyStages(), 0);
        road->setScrolled(distance);
        return road;
    });
}

Gallery::State stage(const char* caption, int warId) {
    return Gallery::screen(caption, [=] { return ThousandHeroListTableView::create(warId); });
}

// The capture copies the hero itself, not the reference, so the temporary built in the page's
// braces may end before the lambda runs.
Gallery::State enemy(const char* caption, const ThousandActorElem& hero) {
    return Gallery::screen(caption, [=] { return ThousandHeroInfoLayer::create(hero); });
}

// A pointer to a member function fits here too: std::function calls it on the screen it is handed.
const Gallery::Page screens("ThousandMilesWalkLayer",
                            {journey("初征", 0), journey("远征", 1), journey("绝征", 3),
                             journey("扫荡", 0, &ThousandMilesWalkLayer::clickSweepMenu),
                             journey("难度列表", 0, [](auto& screen) { screen.showSelectHardNode(true); })});
const Gallery::Page roads("ThousandCityListTableView", {roadFrom("中途", 1250), roadFrom("终点", 2508)});
const Gallery::Page stages("ThousandHeroListTableView", {stage("可出战", 3003), stage("未开启", 3418)});
const Gallery::Page
    enemies("ThousandHeroInfoLayer",
            {enemy("守将", {.ActorId = 68, .Level = 21, .seidMap = {{0, 3101}, {1, 251}}}),
             enemy("多项特效", {.ActorId = 80, .Level = 99, .seidMap = {{0, 201}, {1, 202}, {2, 267}, {3, 324}}}),
             enemy("没有特效", {.ActorId = 161, .Level = 3, .seidMap = {}})});
const Gallery::Page rules("ThousandGkInfoLayer",
                          {Gallery::screen("关卡说明", [] { return createRef<ThousandGkInfoLayer>(); })});
const Gallery::Page choice("ExpeditionNewMainLayer", {Gallery::screen("难度", ExpeditionNewMainLayer::create)});

} // namespace
