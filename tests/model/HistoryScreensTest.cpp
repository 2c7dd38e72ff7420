// What the game state opens and closes in the running game.
#include "battle/hud/BattleTitleLayer.h"
#include "core/Chess.h"
#include "data/GameIds.h"
#include "data/ModConst.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "net/NetPromptTool.h"
#include "screens/login/SysLogoLayer.h"
#include "tests/GameTest.h"
#include "tests/data/TableFolder.h"
#include "ui/dialogs/PopLayer.h"

namespace {

// Gives every test a game state and tables of its own by swapping the two globals, so that screens
// can be opened for real without touching what other tests share.
class HistoryScreens : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        vxData = new ChessData;
        history = new History;
        vxData->ChessInitData();
        kernel->removeAllScreen();
    }
    void TearDown() override {
        // The base class goes first, while the new history and tables are still in place for
        // whatever it takes down.
        GameTest::TearDown();
        delete std::exchange(history, formerHistory);
        keepStore(std::exchange(vxData, formerData));
    }

    template <class T>
    static T* only(Node* parent) {
        // Null means no child, more than one child or a child of another type.
        return parent->getChildren().size() == 1 ? dynamic_cast<T*>(parent->getChildren()[0]) : nullptr;
    }
    template <class T>
    T* above(int z) const {
        // The first child at this height decides. If it is of another type the result is null, and
        // the search does not go on.
        for (Node* child : scene->getChildren())
            if (child->getLocalZOrder() == z) return dynamic_cast<T*>(child);
        return nullptr;
    }

private:
    // Both pointers are read when the fixture is built, which is before SetUp replaces the
    // globals.
    ChessData* const formerData = vxData;
    History* const formerHistory = history;
};

TEST_F(HistoryScreens, ATeamGoesThroughTheStoryOrStraightToBattle) {
    const struct {
        int war, type, screen;
        bool comments;
    } cases[] = {{101, 1, kStoryScreen, false}, {102, 4, kBattleScreen, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.war);
        application->AddFunctionLayer(SysLogoLayer::create(false)); // whoever starts the battle
        history->actorMap[1]->scriptFlat[0] = 40;
        history->joinedFromFriends[5] = 1;
        history->pvpOwnTeam = {{0, 3}};
        history->curWarId = c.war;
        history->battleType = c.type;
        // The team is given by general numbers, but the slots keep indexes that are one lower: 2
        // and 5 become 1 and 4.
        history->dispatchFunction({{0, 2}, {1, 5}});
        ASSERT_TRUE(kernel->getCurrentScreen());
        EXPECT_EQ(kernel->getCurrentScreen()->screenId, c.screen);
        EXPECT_EQ(history->activeScreenId, c.screen);
        EXPECT_EQ(history->teamSlots, (std::map<int, int>{{0, 1}, {1, 4}}));
        EXPECT_EQ(history->getShowBarrageLayer(), c.comments);
        EXPECT_EQ(history->experienceBonus, vxData->m_mNetWarInfo[c.war]->hExp);
        // What scripts gave is gone; what the server sent for this battle is not.
        EXPECT_EQ(history->actorMap[1]->scriptFlat[0], 0);
        EXPECT_TRUE(history->joinedFromFriends.empty());
        EXPECT_EQ(history->pvpOwnTeam.size(), 1u);
    }
    ASSERT_TRUE(history->battleTitleLayer);
    EXPECT_EQ(history->battleTitleLayer->getParent(), container);
}

TEST_F(HistoryScreens, RefusalsAskToSendAgainOrLeadToTheLogin) {
    Json::Value reply;
    // This code brings up a dialog and leaves the container empty, so the player is not sent to
    // the login.
    reply["code"] = 124;
    history->parseErrorMsg(reply, "tag");
    EXPECT_TRUE(above<PopLayer>(997));
    EXPECT_TRUE(container->getChildren().empty());

    reply["code"] = 5;
    reply["error"]["error"] = "closed";
    reply["error"]["isOpen"] = 1;
    // Something has to stand in the container first, so that finding the login alone proves it was
    // replaced.
    application->AddFunctionLayer(createRef<BattleTitleLayer>());
    NetPromptTool* poll = NetPromptTool::getInstance();
    poll->schedule(&NetPromptTool::StartSendNetData, 60.0f);
    history->parseErrorMsg(reply, "tag");
    EXPECT_TRUE(above<PopLayer>(998));
    EXPECT_TRUE(only<SysLogoLayer>(container));
    EXPECT_FALSE(poll->isScheduled(&NetPromptTool::StartSendNetData)) << "it would tell the same every minute";
}

TEST_F(HistoryScreens, UnitSheetsAreLoadedInTheColourOfHisSide) {
    HistoryActor* general = history->actorMap[0];
    general->imageFight = 10;
    // The colour normally follows the camp. A general under control for 3 rounds takes the enemy's
    // colour, and an own variant of 2 gives colour 1, whatever the camp.
    const struct {
        int camp, ownVariant, controlRounds, colour;
    } cases[] = {
        {kOwnCamp, 0, 0, kOwnCamp}, {kEnemyCamp, 0, 0, kEnemyCamp}, {kOwnCamp, 0, 3, kEnemyCamp}, {kOwnCamp, 2, 0, 1}};
    for (const auto& c : cases) {
        // Without this the sheets of the case before would still be there, and the count of one
        // per kind would not hold.
        history->clearSImage();
        general->camp = static_cast<decltype(general->camp)>(c.camp);
        general->imageVariant = static_cast<decltype(general->imageVariant)>(c.ownVariant);
        general->controlRounds = c.controlRounds;
        history->LoadBattleActorImage(0);
        const int slot = history->getBattleActorImageId(0) + c.colour;
        for (const char* kind : {"mov", "atk", "spc"}) {
            // The size is checked before the lookup, because the index operator adds an entry when
            // there is none.
            EXPECT_EQ(history->unitSheets[kind].size(), 1u);
            EXPECT_TRUE(history->unitSheets[kind][slot]) << kind << c.colour;
        }
    }
    history->clearSImage();
}

} // namespace
