/*
 * Opens the roster, a general's page, the workshop or the arena for callers that know only a
 * number or a place. The first three put up screens themselves, while the arena is reached by a
 * request.
 */
#include "screens/main_page/ScreenLinks.h"

#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

ActorListLayer* openRoster() {
    ActorListLayer* roster = ActorListLayer::create(kGeneralsRoster, true, 0);
    openScreen(roster);
    return roster;
}

void openGeneralPage(int page) {
    ActorListLayer* roster = openRoster();
    // The details are built from the roster and its favourites, so the roster has to exist first.
    ActorDetailsLayer* details = ActorDetailsLayer::create(1, roster, roster->getFavourites(), false, kGeneralsRoster);
    openScreen(details);
    details->updateCurScenesShow(page);
}

void openWorkshop(const WorkshopPlace& place) {
    constexpr int kStrengtheningTab = 1;
    auto* workshop = createRef<TreasureFunLayer>();
    if (place.strengthens) workshop->chooseFunMenu(kStrengtheningTab);
    // Without a function the workshop keeps the state it has after the tab is chosen.
    if (place.function) workshop->setStrengthMenuState(*place.function);
    openScreen(workshop);
}

void askForArena() {
    GetNetDateTool* net = GetNetDateTool::getInstance();
    history->playerInfo->getGloryIsOpen() ? net->sendCurPvpRequest() : net->sendPvpRequest(0);
}
