// A mode from its screens into a battle and back, tap by tap; and calls past the game, for what nobody sees.
#pragma once

#include "net/ServerTool.h"
#include "screens/roster/ActorListLayer.h"
#include "tests/battle/BattleTest.h"

class ModeScreensTest : public BattleTest {
protected:
    void press(const std::string& name, Node* root = nullptr) {
        ASSERT_TRUE(untilAnswered());
        tapOn(name, root);
        ASSERT_TRUE(untilAnswered());
        run(40);
        frames();
    }
    void awaitScreen(const std::string& className) {
        ASSERT_TRUE(runUntil([&] { return opened(className); }, 200) || until([&] { return opened(className); }));
        run(40);
        frames();
    }
    // Up to the player's first command.
    void sendOut(const std::vector<int>& heroIds) {
        // The last team is chosen already.
        std::set<int> toTap(heroIds.begin(), heroIds.end());
        for (const auto& [_, heroId] : static_cast<ActorListLayer*>(opened("ActorListLayer"))->getActorList())
            if (toTap.erase(heroId) == 0) toTap.insert(heroId);
        for (const int heroId : toTap) press(Fmt("general%d", heroId), opened("ActorListLayer"));
        tapOn("battleBtn", opened("ActorListLayer"));
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        ASSERT_TRUE(runUntil(awaitsPlayer));
    }
    void fightOnAuto() {
        history->autoBattle = 1;
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 100000));
    }
    void winAndReturnTo(const std::string& className) {
        ASSERT_NO_FATAL_FAILURE(fightOnAuto());
        ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
        run(120);
        tapOn("confirm", find("victory"));
        awaitScreen(className);
    }

    // Past the game, in the player's name. Null for a refusal.
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        changesOneSide();
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
};
