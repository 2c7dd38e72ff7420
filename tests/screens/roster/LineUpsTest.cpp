// Teams on a formation, against the local server, and the gear that they borrow.
#include "model/AthleticsDataManager.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/Formations.h"
#include "screens/shops/ChestOpening.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

// Refills the shared AthleticsDataManager from the server's answer, opens a roster on that data,
// and compares the manager, the player's gear and the widgets before and after. A test that opens
// a roster calls askArena first, because the roster works on the line-ups that it loads. What a
// test writes into the manager by hand therefore has to come after that call and before the roster
// opens.
class LineUps : public CampaignTest {
protected:
    // As the arena's main screen does before it opens the roster.
    Json::Value askArena() {
        Json::Value info;
        ITools::getInstance()->call("getMyBloodInfo", NetForm::ofPlayer().add("flag", 0), scene,
                                    [&](const Json::Value& result) { info = result; });
        // The callback fills a local through a reference, so the answer must be in before this
        // function uses and returns it.
        EXPECT_TRUE(until([&] { return info.isObject(); }));
        athletics->loadData(info);
        return info;
    }
    // The setup runs between creation and openScreen, so the roster has its line-ups before its
    // first frame.
    ActorListLayer* open(int mode, const std::function<void(ActorListLayer&)>& setUp) {
        ActorListLayer* roster = ActorListLayer::create(mode, true, 0);
        setUp(*roster);
        openScreen(roster);
        frames(2);
        return roster;
    }
    ActorListLayer* openDefence() {
        athletics->defenceLineupNo = 1;
        return open(kAthleticsDefenceRoster, &ActorListLayer::addAthleticDefensiveData);
    }
    static std::string caption() { return find<Label>("formationNameLab")->getString(); }
    // Every item by its net id, with the hero id of its wearer or 0.
    static std::map<std::string, int> gear() {
        // The bag comes first with 0, then worn items overwrite it. The actor ids count from 0, so
        // general 1 gives 1 and 0 stays free for "nobody". Equal maps mean the same items on the
        // same wearers.
        std::map<std::string, int> wearers;
        for (int i = 0; i < history->bagGoods.size(); ++i) wearers[history->bagGoods.elementAt(i)->netId] = 0;
        for (const auto& [position, actorId] : history->ownHeroIndexList)
            for (const auto& [slot, item] : history->actorMap.at(actorId)->equipSlots)
                if (item->isGoods() && !item->netId.empty()) wearers[item->netId] = actorId + 1;
        return wearers;
    }

    AthleticsDataManager* const athletics = AthleticsDataManager::getInstance();
};

TEST_F(LineUps, ADefenceIsEditedSavedAndFoundAgain) {
    askArena();
    ActorListLayer* roster = openDefence();
    const size_t size = roster->getActorList().size();
    // One general is dropped below, and a line-up must still be left to save.
    ASSERT_GE(size, 2u);
    const int dropped = roster->getActorList().at(0), formation = athletics->defenceFormations.at(0);
    tapOn(Fmt("general%d", dropped));
    tapOn("nextFormation");
    tapOn("menuItem1");
    ASSERT_TRUE(until([&] { return says(LL("baocunwanbi")); }));
    EXPECT_EQ(athletics->attackLineups, athletics->defenceLineups) << "his first challenge begins so";

    // Asking again makes the checks below read what the server kept, not what the screen left in
    // memory.
    askArena();
    EXPECT_THAT(athletics->defenceLineups[1],
                testing::AllOf(testing::SizeIs(size - 1), testing::Not(testing::Contains(dropped))));
    // The next formation wraps round: with six of them, 3 becomes 4 and 6 becomes 1. Formations
    // are looked up from 0 here, while the line-ups count from 1.
    EXPECT_EQ(athletics->defenceFormations.at(0), formation % vxData->m_mPvpFormation.size() + 1);
}

TEST_F(LineUps, AFormationRisesOnlyAtItsOwnQuestionsYes) {
    askArena();
    ActorListLayer* roster = openDefence();
    const std::string before = caption();
    const int silver = history->getMoney(), shown = roster->getActorList().at(1);
    tapOn("menuItem0");
    tapOn("cancel", opened("PvpPopLayer"));
    // After the refusal an ordinary tap follows, which must not be taken for the missing yes.
    tapOn(Fmt("general%d", shown));
    askArena(); // whatever the tap sent is answered by now
    EXPECT_EQ(caption(), before);
    EXPECT_EQ(history->getMoney(), silver);

    tapOn("menuItem0");
    tapOn("confirm", opened("PvpPopLayer"));
    ASSERT_TRUE(until([&] { return caption() != before; }));
    EXPECT_LT(history->getMoney(), silver);
    EXPECT_EQ(roster->getCurActorId(), shown);
}

TEST_F(LineUps, AChallengeGoesThroughItsThreeTabsAndHidesWhatTheRankHides) {
    Json::Value info = askArena();
    // Only this local copy of the answer gets the rank; it reaches the roster through
    // addAthleticDispatchData below.
    info["enemy"]["1"]["rank"] = 8;
    athletics->enemyIndex = 1;
    athletics->attackLineups = athletics->defenceLineups;
    // Empties the second line-up but keeps its generals, one of whom fills it again below.
    const std::vector<int> second = std::exchange(athletics->attackLineups[2], {});
    ActorListLayer* roster = open(kAthleticsAttackRoster, [&](ActorListLayer& r) { r.addAthleticDispatchData(info); });
    const auto confirm = [this] {
        tapOn("menuItem1");
        return isShown("enemyFace0");
    };
    // The face stays hidden on the first two tabs and shows on the third. The third confirm then
    // finds line-up 2 empty and leads back to it.
    EXPECT_FALSE(isShown("enemyFace0"));
    EXPECT_FALSE(confirm());
    EXPECT_TRUE(confirm());
    confirm();
    ASSERT_EQ(athletics->attackLineupNo, 2) << "back to the empty one";
    roster->pickGeneral(second.at(0));
    // From tab 2 the first of these goes to tab 3, and the second brings up the question.
    confirm();
    confirm();
    tapOn("sure", opened("DJPopLayer"));
    EXPECT_FALSE(opened("ActorListLayer"));

    const Json::Value after = askArena();
    EXPECT_EQ(jsonInt(after, "leftCount"), jsonInt(info, "leftCount") - 1);
    EXPECT_EQ(athletics->attackLineups[2], std::vector{second.at(0)});
}

TEST_F(LineUps, TheRealGearComesBackHoweverTheRosterCloses) {
    askArena();
    const std::map<std::string, int> real = gear();
    // Moves the first entry's gear to key 26 and leaves that entry empty, so that the lent gear
    // differs from the real.
    athletics->lineupEquips[26] = std::exchange(athletics->lineupEquips.begin()->second, {});
    openDefence();
    EXPECT_NE(gear(), real);
    // A quick equip inside the line-up asks for a second snapshot.
    athletics->loadMirrorGoods();
    athletics->loadActorEquips(kAthleticsDefenceRoster);
    // The roster goes without its own back button, and the gear must return all the same.
    application->removeAllFunctionLayer();
    frames(2);
    EXPECT_EQ(gear(), real);
}

TEST_F(LineUps, WhatIsBoughtWhileGearIsLentStays) {
    askArena();
    openDefence();
    const size_t owned = gear().size();
    constexpr int kSmallChestForGold = 1;
    openTreasureChest(container, NetForm::ofPlayer().add("type", kSmallChestForGold), {}); // the roster leads there
    // The answer has to come while the roster is still open; otherwise the purchase would not fall
    // within the loan.
    untilAnswered();
    application->removeAllFunctionLayer();
    frames(2);
    EXPECT_EQ(gear().size(), owned + 1);
}

TEST_F(LineUps, EachGeneralMeetsOneLimitOfHisGradeAtMost) {
    const int grade = vxData->m_mDicHero[0]->quality - 1;
    history->heroLimitList = {{0, grade + 1}, {1, grade}, {2, grade}};
    // Limit 0 is of another grade, so the general meets limit 1, the first of his own. Of three
    // such generals the second meets limit 2, and the third finds none left.
    EXPECT_EQ(metGradeLimits({{0, 1}}), std::set{1});
    EXPECT_EQ(metGradeLimits({{0, 1}, {1, 1}, {2, 1}}), (std::set{1, 2}));
}

} // namespace
