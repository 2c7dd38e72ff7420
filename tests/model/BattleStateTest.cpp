// From the chosen team to the running battle.
#include "tests/model/ModelTest.h"

namespace {

// Every test starts with an empty team and nobody's turn, whatever the shared history held before;
// the destructor takes back the screen and the war.
class BattleState : public ModelTest {
protected:
    BattleState() {
        history->activeScreenId = 3;
        history->teamSlots.clear();
        history->curActor = nullptr;
    }
    ~BattleState() override {
        history->activeScreenId = -1;
        // The slot points to a member of this fixture and would dangle once it is gone.
        vxData->m_mNetWarInfo.slot(7) = nullptr;
    }

    using Cell = std::pair<unsigned short, unsigned short>;

    // Makes the fixture's war the current one, so that History finds it by curWarId. Use 7: the
    // destructor clears no other slot.
    NetWarInfo& warOf(int id) {
        vxData->m_mNetWarInfo.slot(id) = &war;
        history->curWarId = id;
        return war;
    }

    NetWarInfo war;
};

TEST_F(BattleState, EnemiesFollowTheTeamsLevel) {
    NetWarInfo& fight = warOf(7);
    fight.enemy_lv = IntMap{{0, 10}, {1, 30}};
    fresh(1, 40);
    fresh(2, 20);
    fresh(3, 18);
    fresh(4, 2);
    // The team maps a place to a general's index, so index 0 is general 1 with level 40. Rule 1
    // gives the lower bound, 10. Rule 2 averages three levels and leaves out the fourth, then
    // keeps within 10 and 30: 40 becomes 30, and 2 becomes 10. Rule 3 may pass the upper bound, as
    // its 40 shows, and falls back to 10 for an empty team.
    const struct {
        int rule;
        std::map<int, int> team;
        int level;
    } cases[] = {
        {1, {{0, 0}, {1, 1}}, 10}, {2, {{0, 0}, {1, 1}, {2, 2}, {3, 3}}, 26}, // (40 + 20 + 18) / 3
        {2, {{0, 0}}, 30},         {2, {{0, 3}}, 10},
        {3, {{0, 0}, {1, 3}}, 40}, {3, {}, 10},
    };
    for (const auto& c : cases) {
        fight.gk_lv = c.rule;
        history->teamSlots = c.team;
        EXPECT_EQ(history->CalcBaseLevel(), c.level) << c.rule << ' ' << c.team.size();
    }
}

TEST_F(BattleState, FindsWhoIsNext) {
    HistoryActor& first = field(1, 0, 1, 1);
    HistoryActor& second = field(2, 0, 2, 1);
    HistoryActor& third = field(3, 0, 3, 1);
    HistoryActor& ally = field(4, 1, 4, 1);
    HistoryActor& enemy = field(5, 2, 5, 1);
    EXPECT_EQ(history->getNextActiveOwn(), &first);
    // The search begins behind the current general and wraps round: after second comes third; with
    // third hidden, first; with first finished, second himself; then nobody.
    history->curActor = &second;
    EXPECT_EQ(history->getNextActiveOwn(), &third);
    third.hidden = 1;
    EXPECT_EQ(history->getNextActiveOwn(), &first);
    first.set_action_finished(1);
    EXPECT_EQ(history->getNextActiveOwn(), &second);
    second.set_action_finished(1);
    EXPECT_EQ(history->getNextActiveOwn(), nullptr);
    EXPECT_EQ(history->getActiveOwnNum(), 0);
    // Those who have finished still count as being in battle, but the hidden one does not.
    EXPECT_EQ(history->getBattleOwnNum(), 2);
    // Of these two, second at (2,1) lies between the corners (2,0) and (9,9), and first at (1,1)
    // does not.
    EXPECT_EQ(history->getBattleOwnNum(1, 2, 0, 9, 9), 1);

    // The argument is an index from zero, not a general's number: index 4 is general 5.
    EXPECT_EQ(history->FindActor(4), &enemy);
    EXPECT_EQ(history->FindOwnActorPosition(&first, 4, 1), &ally);
    EXPECT_EQ(history->FindOppoActorPosition(&first, 4, 1), nullptr);
    EXPECT_EQ(history->FindOppoActor(&ally, 4), &enemy);
    EXPECT_EQ(history->FindActorPosition(3, 1), nullptr); // he has left
    EXPECT_EQ(history->getNextDeadActor(), nullptr);
    enemy.SetCurHp(0, 0);
    EXPECT_EQ(history->getNextDeadActor(), &enemy);
    // The flag moves him from the enemies' count to the assistants', where he counts even with no
    // HP left.
    enemy.assistFlag = 1;
    EXPECT_EQ(history->getBattleEnemyNum(), 0);
    EXPECT_EQ(history->getBattleAssistNum(), 1);
}

TEST_F(BattleState, WeatherFollowsTheWar) {
    NetWarInfo& fight = warOf(7);
    // Round 0 falls under the first entry and gets its 4. Round 3 falls under the second and draws
    // 3 or 5, for the 0 among them is no weather. Round 6 lies past both and gets 1.
    fight.weather.add(2, IntMap{{0, 2}, {1, 4}});
    fight.weather.add(3, IntMap{{0, 3}, {1, 0}, {2, 3}, {3, 5}});
    history->SetCurRound(0, 0);
    history->changeAir(-1);
    EXPECT_EQ(history->getCurAir(), 4);
    history->SetCurRound(3, 0);
    std::set<int> seen;
    // If both are equally likely, a hundred draws miss one of them with a chance of 1 in 2^99.
    for (int i = 0; i < 100; ++i) {
        history->changeAir(-1);
        seen.insert(history->getCurAir());
    }
    EXPECT_EQ(seen, (std::set<int>{3, 5}));
    history->SetCurRound(6, 0);
    // Another value is set first, so that the 1 must come from changeAir.
    history->setCurAir(0);
    history->changeAir(-1);
    EXPECT_EQ(history->getCurAir(), 1);
}

TEST_F(BattleState, TheTeamEntersOnceAndLeavesWithItsGear) {
    history->loadUserData();
    HistoryActor& general = fresh(1);
    history->teamSlots = {{0, 0}, {1, 1}, {2, 2}};
    EXPECT_EQ(history->AddBattleOwn(0), 1);
    // A second entry of the same place is refused, and so is place 7, which the team does not
    // have.
    EXPECT_EQ(history->AddBattleOwn(0), 0);
    EXPECT_EQ(history->AddBattleOwn(7), 0);
    EXPECT_EQ(general.hidden, 1);

    general.equipSlots[0]->setGoods(101);
    general.equipSlots[0]->netId = "n1";
    general.equipSlots[3]->setGoods(1); // everybody's
    history->ArmyLeave(0, 1);
    // The others move up, so the places stay without a gap. Of his two pieces only the one with a
    // net id reaches the bag.
    EXPECT_EQ(history->teamSlots, (std::map<int, int>{{0, 1}, {1, 2}}));
    ASSERT_EQ(history->bagGoods.size(), 1);
    EXPECT_EQ(history->bagGoods.elementAt(0)->getNetIdS(), "n1");
    EXPECT_FALSE(general.equipSlots[0]->isGoods());

    fresh(2, 10);
    fresh(3, 20);
    // The newcomer takes the next free place, 2. His level is the team's average plus the second
    // argument: (10 + 20) / 2 + 3 = 18.
    history->ArmyCome(4, 3, false);
    EXPECT_EQ(history->teamSlots[2], 4);
    EXPECT_EQ(history->actorMap[4]->GetActorLv(), 18);
}

TEST_F(BattleState, BossStagesNameTheJourneysWars) {
    // Two stages share one war: 50401 and 50402 give 3001, 50403 gives 3002. Stage 50437 is 18
    // wars further on, but starts a new hundred at 3201 instead of 3019. Just outside 50401 to
    // 50508 the answer is 0.
    const std::pair<int, int> cases[] = {{50401, 3001}, {50402, 3001}, {50403, 3002}, {50437, 3201},
                                         {50508, 3318}, {50509, 0},    {50400, 0}};
    for (const auto& [stage, war] : cases) EXPECT_EQ(history->getBoosWarID(stage), war) << stage;
}

// Both teams of an arena fight, as the start reply holds them.
TEST_F(BattleState, BuildsBothSidesOfAnArenaFight) {
    history->battleType = 7;
    Json::Value& data = history->netBattleData;
    // The positions come as a list or as an object keyed by place, and 0 means an empty place.
    // Here fighterF is the own side and stepF the opponent.
    ASSERT_TRUE(Json::Reader().parse(R"({
        "fighterF": {"pos": [1, 0, 2], "heroes": [{"heroID": 1, "lv": 30, "quality": 2}],
                     "goods": [{"goodID": 101, "id": "a", "heroID": 1}]},
        "stepF": {"pos": {"1": 1}, "heroes": [{"heroID": 1, "lv": 50}], "goods": [{"goodID": 106, "id": "b", "heroID": 1}]}
    })",
                                     data));
    // The reply places hero 2 but does not describe him, so his level and books must be copied
    // from the player's own general.
    fresh(2, 17).trainingBooks[2] = 6;
    // The opponents' places are counted from 5: key 6 is place 1 of stepF.
    vxData->initPvpActorDicData({{0, 1}, {2, 2}, {6, 1}});
    history->initPvpBattleActor();
    history->initPvpBattleActor(); // the scene asks with each general that it places
    ASSERT_EQ(history->ownBattleCount, 2);
    ASSERT_EQ(history->enemyBattleCount, 1);
    HistoryActor* own = history->ownBattleActors[0];
    HistoryActor* copied = history->ownBattleActors[1];
    HistoryActor* opponent = history->enemyBattleActors[0];
    EXPECT_EQ(own->GetActorLv(), 30);
    EXPECT_EQ(own->getPvpCopyActorId(), 1);
    EXPECT_EQ(own->equipSlots[0]->getNetIdS(), "a");
    EXPECT_EQ(copied->GetActorLv(), 17);
    EXPECT_EQ(copied->trainingBooks[2], 6);
    EXPECT_EQ(opponent->GetActorLv(), 50);
    EXPECT_EQ(opponent->camp, 2);
    EXPECT_EQ(opponent->equipSlots[0]->getNetIdS(), "b");
    EXPECT_EQ(Cell(own->cellX, own->cellY), Cell(2, 4));
    EXPECT_EQ(Cell(opponent->cellX, opponent->cellY), Cell(9, 5));
    // The fighters are objects of their own; the player's general keeps his camp and is not the
    // one on the field.
    EXPECT_EQ(history->actorMap[0]->camp, 0);
    EXPECT_NE(own, history->actorMap[0]);
}

// The other fights between line-ups name their members in other ways.
TEST_F(BattleState, EachKindOfFightFindsItsTeams) {
    // Seid 999999 must be dropped as unknown. Among the goods, one piece belongs to hero 7, who is
    // in neither team, and one entry is null; both must be passed over.
    const std::string heroes = R"([{"heroID": 1, "lv": 30, "warSeids": [3111, 999999]}, {"heroID": 2, "lv": 31}])";
    const std::string goods = R"([{"goodID": 101, "id": "a", "heroID": 2}, {"goodID": 5, "heroID": 7}, null])";
    const struct {
        int type;
        void (History::*setUp)();
        const char* members[4]; // own generals and goods, opposing ones
    } cases[] = {
        {12, &History::initPvpBattleTowerActor, {"fighterHeroArr", "fighterGoodArr", "defHeroArr", "defGoodArr"}},
        {19,
         &History::initTrailTowerBattleActor,
         {"fighterHeroArr", "fighterGoodArr", "defenderHeroArr", "defenderGoodArr"}},
        {21, &History::initActPvpBattleActor, {"", "", "defHeroArr", "defGoodArr"}},
    };
    // The player's own generals match the JSON above, so the same checks hold for type 21, which
    // takes its own side from pvpOwnTeam.
    fresh(1, 30);
    fresh(2, 31).equipSlots[0]->setGoods(101);
    history->pvpOwnTeam = {{0, 1}, {1, 2}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.type);
        history->battleType = c.type;
        // Left as they were, the former case's counts would already satisfy the checks below.
        history->ownBattleCount = history->enemyBattleCount = 0;
        Json::Value& data = c.type == 21 ? history->defTeamJson : history->netBattleData;
        data = Json::objectValue;
        // Even members are heroes, odd ones goods.
        for (int i = 0; i < 4; ++i) ASSERT_TRUE(Json::Reader().parse(i % 2 ? goods : heroes, data[c.members[i]]));
        vxData->initPvpActorDicData({{0, 1}, {1, 2}, {5, 1}, {6, 2}});
        (history->*c.setUp)();
        ASSERT_EQ(history->ownBattleCount, 2);
        ASSERT_EQ(history->enemyBattleCount, 2);
        for (HistoryActor* general : {history->ownBattleActors[1], history->enemyBattleActors[1]}) {
            EXPECT_EQ(general->GetActorLv(), 31);
            EXPECT_EQ(general->equipSlots[0]->getGoodsId(), 101);
            EXPECT_EQ(std::tuple(general->sourceHeroId, general->copyId, general->getPvpCopyActorId()),
                      std::tuple(2, 1, 2));
            EXPECT_EQ(general->equipSlots[3]->getGoodsExp(), c.type == 12 ? 100 : 0);
            EXPECT_EQ(general->GetCurHp(), general->getTotalAbility(1));
        }
        // The loop itself does not empty this set, so type 12, which must leave 3111 out, has to
        // stay the first case.
        EXPECT_EQ(history->warSeidSet.count(3111), c.type == 12 ? 0u : 1u);
        EXPECT_EQ(history->warSeidSet.count(999999), 0u);
    }
    history->pvpOwnTeam.clear();
    for (const char* broken :
         {"null", "[]", R"({"fighterF": 3, "stepF": {"pos": [1, 999999, "x", -4], "heroes": {}, "goods": 1}})"}) {
        history->ownBattleCount = history->enemyBattleCount = 0;
        ASSERT_TRUE(Json::Reader().parse(std::string("[") + broken + "]", history->netBattleData));
        // Copied before the assignment, because the element belongs to the very value that is
        // replaced.
        history->netBattleData = Json::Value(history->netBattleData[0]);
        history->initPvpBattleActor();
        EXPECT_EQ(history->ownBattleCount, 0) << broken;
        // Of the four positions only hero 1 can be somebody; the huge number, the text and the
        // negative one must be skipped.
        EXPECT_LE(history->enemyBattleCount, 1) << "nobody stands in for strangers";
    }
}

} // namespace
