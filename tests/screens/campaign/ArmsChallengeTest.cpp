/*
 * Goes through the arms challenges from the list of maps to a stage that is fought and paid, and
 * asks the server separately which teams it admits. The fixture finds layers by their type and
 * widgets by their name, and lets two frames pass after a tap so that the next lookup meets the
 * changed screen. The battle test depends on its order: a stage opens through the victory before
 * it, and the layer shown on return has to go before the city can be tapped.
 */
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "model/JsonFields.h"
#include "model/PassInfoTool.h"
#include "net/ServerTool.h"
#include "screens/campaign/ArmsChallengeInfoLayer.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/limited_events/LimitedLoopLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "tests/battle/BattleTest.h"

namespace {

class ArmsChallenge : public BattleTest {
protected:
    // Searches depth first, the root included, and gives null if there is no such node. Without a
    // root it starts at the scene's children.
    template <class T>
    T* shown(Node* root = nullptr) const {
        if (auto* own = dynamic_cast<T*>(root)) return own;
        for (Node* child : (root ? root : scene)->getChildren())
            if (T* found = shown<T>(child)) return found;
        return nullptr;
    }
    // A failed ASSERT leaves this helper but not the test that called it.
    void tapOn(const std::string& name, Node* root = nullptr) {
        const Node* node = find(name, root);
        ASSERT_TRUE(node) << name;
        tap(node);
        frames(2);
    }
    // Rows share their widget names, so a button or text is looked up below one row, counted from
    // 0.
    Node* row(int index) const { return dynamic_cast<ListView*>(find("ListView"))->getItem(index); }
    std::string textOf(const char* name, int index) const {
        return dynamic_cast<Text*>(find(name, row(index)))->getString();
    }
    void openStages(const char* element) {
        ASSERT_TRUE(until([] { return find("function37"); }));
        // Offers may lie over the city and would catch the tap on the function button.
        ASSERT_NO_FATAL_FAILURE(closeOffers());
        tapOn("function37");
        tapOn(element);
        ASSERT_TRUE(shown<ArmsChallengeInfoLayer>());
    }
};

TEST_F(ArmsChallenge, TheListTurnsItsPagesAndKeepsHighMapsShut) {
    changesOneSide();
    const int needed = vxData->m_mNetMapName[24]->goLv;
    // One level below the demand is the highest at which the map must stay shut.
    history->setMasterLv(needed - 1);
    openScreen(createRef<ArmsChallengeLayer>());
    EXPECT_FALSE(find("left")->isVisible());
    EXPECT_TRUE(find("elem3") && !find("elem4"));
    const Vec2 first = centreOf(find("elem1"));
    // Even a drag of 5 that begins and ends on the map must not count as a tap.
    drag(first, first + Vec2(5, 0));
    EXPECT_FALSE(shown<ArmsChallengeInfoLayer>());

    tapOn("right");
    EXPECT_FALSE(find("right")->isVisible());
    EXPECT_FALSE(find("elem3"));
    tapOn("elem4");
    EXPECT_EQ(find("elem4")->getColor(), Color3B::GRAY);
    EXPECT_FALSE(shown<ArmsChallengeInfoLayer>());

    // The list is not rebuilt, so it has to read the level at the moment of the tap.
    history->setMasterLv(needed);
    tapOn("elem4");
    ASSERT_TRUE(shown<ArmsChallengeInfoLayer>());
    EXPECT_EQ(textOf("Text_arms", 0), "兵种需求：谋士&方士");
    tapOn("btn_close_0");
    EXPECT_FALSE(shown<ArmsChallengeInfoLayer>());
    EXPECT_EQ(find("elem4")->getColor(), Color3B::WHITE);
}

TEST_F(ArmsChallenge, AVictoryIsPaidAndOpensTheNextStage) {
    const int prize = vxData->m_mNetWarInfo[2101]->reward[0][0];
    const int before = history->getConsumeNum(prize);
    openScreen(GameMainPage::create(false, true));
    ASSERT_NO_FATAL_FAILURE(openStages("elem1"));
    // The second stage is shut until the first is won, so no roster may open.
    tapOn("btn_go", row(1));
    EXPECT_FALSE(shown<ActorListLayer>());

    tapOn("btn_go", row(0));
    ASSERT_TRUE(shown<ActorListLayer>());
    // A tap on a hero who is already in the team would take him out, so those are passed over.
    for (const int heroId : {1, 2, 3, 12})
        if (!shown<ActorListTableView>()->getElemData(heroId)->dispatch) tapOn(Fmt("general%d", heroId));
    picture("arms-team");
    tapOn("battleBtn", shown<ActorListLayer>());
    ASSERT_TRUE(until([] { return BattleScreen::current(); }));
    EXPECT_EQ(history->battleType, kArmsChallengeBattle);
    ASSERT_TRUE(runUntil(awaitsPlayer));
    tapOn("auto");
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 100000));
    ASSERT_TRUE(until([] { return find("victory"); }));
    seconds(1); // the button comes a moment later
    picture("arms-victory");
    tapOn("confirm", shown<BattleSuccessOrDefeatLayer>());
    // Waits for both: the battle may be gone before the main page is back.
    ASSERT_TRUE(runUntil([this] { return !BattleScreen::current() && shown<GameMainPage>(); }, 100));
    EXPECT_GT(history->getConsumeNum(prize), before);
    EXPECT_EQ(PassInfoTool::getInstance()->mapDayWarPassWarNum(21), 1);

    // This type of battle leads back to the month's events, over the city.
    ASSERT_TRUE(until([this] { return shown<LimitedLoopLayer>(); }));
    picture("arms-back");
    // It lies over the city, where openStages has to tap next.
    shown<LimitedLoopLayer>()->removeFromParent();
    ASSERT_NO_FATAL_FAILURE(openStages("elem1"));
    // The victory opens the second stage and no more: the third keeps its sign.
    EXPECT_FALSE(find("p_no", row(1))->isVisible());
    EXPECT_TRUE(find("p_no", row(2))->isVisible());
}

TEST_F(ArmsChallenge, TheServerCountsTheDemandedArmsAndKnowsWhoIsBarred) {
    CloudClient veteran = client();
    const std::string token = ServerTool::getInstance()->getGameToken();
    // 2, 8 and 12 ride; 8 stands on the other side.
    for (const auto& [third, isAdmitted] : {std::pair(3, false), {8, false}, {12, true}}) {
        // Heroes 1, 2 and 3 have one rider among them, which is too few. With 8 there are two, but
        // he is barred; with 12 there are two and the team is admitted.
        Json::Value team;
        for (const int heroId : {1, 2, third}) team.append(heroId);
        const CloudClient::Reply reply =
            veteran.call("VerificationWar", {{"gameToken", token}, {"warID", 2101}, {"heroes", team}});
        // Admission is told by a string id in the result; a refusal has none.
        EXPECT_EQ(jsonMember(reply.result, "id").isString(), isAdmitted) << reply.text;
    }
}

} // namespace
