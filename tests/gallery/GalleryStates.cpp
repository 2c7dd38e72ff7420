#include "tests/gallery/GalleryStates.h"

#include "core/Chess.h"
#include "core/UndrawnFrame.h"
#include "net/ServerTool.h"
#include "tests/PlayerFacts.h"
#include "tests/engine/TestServer.h"
#include "ui/kit/WaitingLayer.h"

void GalleryStates::SetUp() {
    ServerTest::SetUp();
    logInVeteran();
    history->addMoneyShow(&generals);
}

void GalleryStates::Generals::updateMoneyShow(std::string key) {
    if (key == "updateActor") history->updateGeneralEffects();
}

std::vector<std::string> GalleryStates::statesOfShare(int share) {
    // VX_STATES=BackPack narrows a run down to the states whose names begin so. Without it, a
    // page that lists a whole table is only sampled.
    constexpr size_t kLongPage = 100, kLongPageStep = 32;
    const char* const only = std::getenv("VX_STATES");
    std::vector<std::string> names;
    int count = 0;
    for (const auto& [className, page] : Gallery::pages()) {
        const std::vector<Gallery::State> states = page->states();
        bool isPageShown = false;
        for (size_t i = 0; i < states.size(); ++i) {
            if (!only && states.size() > kLongPage && i % kLongPageStep != 0) continue;
            if (!states[i].opensItself && std::exchange(isPageShown, true)) continue;
            if (count++ % kShares == share) names.push_back(className + "/" + std::to_string(i + 1));
        }
    }
    if (only) std::erase_if(names, [only](const std::string& name) { return !name.starts_with(only); });
    return names;
}

void GalleryStates::relaunch() {
    TearDown();
    logged.clear();
    SetUp();
}

void GalleryStates::open(const std::string& state) {
    const PlayerFacts sent = playerFacts();
    const int played = ServerTool::getInstance()->getCurServer();
    openScreen(Gallery::create(state));
    frames(2);
    waitEnds();
    // The lists of servers choose one on which the veteran has no role.
    if (ServerTool::getInstance()->getCurServer() != played) changesOneSide();
    // Many states show what the veteran has not got. It counts at once, not with his next change.
    history->updateGeneralEffects();
    changesOneSideOf(changedThings(sent, playerFacts()));
}

void GalleryStates::pass(int count) {
    scene->setVisible(false);
    for (int i = 0; i < count; ++i) {
        frames();
        paintNowhere(*kernel);
    }
    scene->setVisible(true);
}

bool GalleryStates::waitEnds() {
    return stepUntil([this] {
        const auto& nodes = scene->getChildren();
        return std::none_of(nodes.begin(), nodes.end(), [](Node* node) { return dynamic_cast<WaitingLayer*>(node); });
    });
}
