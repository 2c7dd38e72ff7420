/*
 * Sends numbered commands, each with a text of lines, to a battlefield without a screen and checks
 * what they leave on generals, variables and flags. send puts a single command into the list and
 * runs it to its end, so a test sees the effect of that command and the frames it took. Tests of
 * armies first write a JSON file and then send its number, so the file has to be there before the
 * command runs. Later sends of a test build on what earlier ones have left on the field.
 */
#include "battle/rules/Figures.h"
#include "script/commands/ScriptMsgTransmit.h"
#include "tests/script/ScriptTest.h"

namespace {

class Messages : public ScriptTest {
protected:
    // Tests that wrote no army are served too: remove merely returns false for a path that does
    // not exist.
    ~Messages() override { std::filesystem::remove(armyPath); }

    // The frames that it takes.
    int send(int number, const std::string& text) {
        // The list is emptied so that finish runs the new command alone. A result of 1 means that
        // it was over in its first frame.
        scripts.setScriptListIsNuLL();
        scripts.add<ScriptMsgTransmit>(number, text);
        return finish();
    }

    // Army files are read from the game's folder alone.
    void writeArmy(const std::string& json) const { std::ofstream(armyPath) << json; }

    static void setVariables(const std::map<int, int>& values) {
        for (const auto& [number, value] : values) setScriptVariable(number, value);
    }

    static std::vector<int> variables(int first, int count) {
        return {history->scriptShorts + first, history->scriptShorts + first + count};
    }

    // The process number gives each running test program a file of its own. Members are
    // initialised in the order of their declaration, so this one must stay above the text and the
    // path built from it.
    const int armyNumber = 90000000 + getpid();
    const std::string army = std::to_string(armyNumber);
    const std::string armyPath = sourceFolder() + "/build/game/game/warheroes/" + army + ".json";
};

TEST_F(Messages, AnArmyFileGivesPlacesOrdersGrowthAndGear) {
    // The army_id picks the side: 2 is the enemy, 1 a friend, 0 the player's own. Hero numbers
    // start at 1 and actor numbers at 0, so hero 101 is actor 100. Hero 2500, the bare 7 and the
    // hero_id that is no number must be passed over without spoiling the rest.
    writeArmy(R"([
        {"hero_id": 101, "army_id": 2, "coordinates_x": 5, "coordinates_y": 6, "plus_lv": 24, "initial_ai": "3,12",
         "orientation": -1, "sequence": 4, "equip": "101,0,0", "str": "12", "str_seid": "3301,3302", "en_seid": "1,2,3,4",
         "seid": "0,3101"},
        {"hero_id": 221, "army_id": 1, "coordinates_x": 2, "hide": 1, "initial_ai": "4,7,8", "orientation": 1},
        {"hero_id": 102, "army_id": 0, "coordinates_x": 9, "plus_lv": 30},
        {"hero_id": 2500, "army_id": 2}, 7, {"hero_id": "x"}])");
    fresh(102);
    EXPECT_EQ(send(25, army), 1);
    ASSERT_EQ(std::pair(history->enemyBattleCount, history->friendBattleCount), std::pair(1, 1));

    HistoryActor &foe = *history->enemyBattleActors[0], &guest = *history->friendBattleActors[0];
    EXPECT_EQ(std::tuple(foe.cellX, foe.cellY, foe.facing, foe.aiType, foe.aiTargetActor, foe.aiTargetX),
              std::tuple(5, 6, kFacingDown, 3, 12, 0));
    EXPECT_EQ(std::tuple(foe.level, foe.grade, foe.getJobId()), std::tuple(25, 2, foe.GetActorInitialJob() + 1));
    EXPECT_EQ(scriptVariable(2204), 100);
    const HistoryGoods& treasure = *foe.equipSlots[0];
    EXPECT_EQ(std::pair(treasure.getGoodsId(), treasure.getStrengLv()), std::pair(101, 12));
    // The str_seid are filed under 6 and 12, the en_seid under 6, 12 and 15, so the fourth of the
    // file finds no place.
    EXPECT_EQ(treasure.getStrSeidArr(), (History::Ids{{6, 3301}, {12, 3302}}));
    EXPECT_EQ(treasure.getEnchantSeidArr(), (History::Ids{{6, 1}, {12, 2}, {15, 3}}));
    EXPECT_EQ(foe.getExtraPassive(), (History::Ids{{1, 3101}}));
    EXPECT_TRUE(foe.equipSlots[3]->isGoods());
    EXPECT_EQ(foe.GetCurHp(), foe.getTotalAbility(kTotalHp));
    EXPECT_EQ(std::tuple(guest.hidden, guest.aiType, guest.aiTargetX, guest.aiTargetY), std::tuple(1, 4, 7, 8));
    // Hero 102 is the player's own: the file moves him to column 9, but its plus_lv of 30 does not
    // touch his level.
    EXPECT_EQ(std::pair(scriptGeneral(101)->cellX + 0, scriptGeneral(101)->level), std::pair(9, 1));

    // An empty file, one cut short and an object where a list belongs: none may add an enemy or
    // remove the one from before.
    for (const char* damaged : {"", "[{", R"({"hero_id": 103, "army_id": 2})"}) {
        writeArmy(damaged);
        send(25, army);
    }
    EXPECT_EQ(history->battleEnemyNum(), 1);
}

TEST_F(Messages, ABossComesFromTheServersRecordAndKeepsItsWounds) {
    writeArmy(R"([{"hero_id": 72, "is_boss": 2, "army_id": 2, "equip": "101", "seid": "3102"}])");
    const auto place = [this](int battleType) -> HistoryActor& {
        history->clearSceneData();
        history->battleType = battleType;
        send(25, army);
        return *history->enemyBattleActors[0];
    };
    EXPECT_FALSE(place(kJourneyBattle).equipSlots[0]->isGoods());
    EXPECT_TRUE(place(kBossBattle).equipSlots[0]->isGoods());
    EXPECT_EQ(history->bossSet, (History::Ids{{72, 2}}));

    // With an entry for this army and boss number 2, hero 68 comes in place of the file's 72, and
    // passives 3101 and 251 in place of 3102.
    history->qianLiMap[armyNumber][2] = 1;
    fresh(68);
    HistoryActor& boss = place(kJourneyBattle);
    EXPECT_EQ(std::tuple(boss.actorId + 1, boss.bossMarker, boss.scriptPercent[kPower]), std::tuple(68, 2, 10));
    EXPECT_EQ(boss.getExtraPassive(), (History::Ids{{0, 3101}, {1, 251}}));

    writeArmy(R"([{"hero_id": 91, "is_boss": 1, "army_id": 2}])");
    // The HP must come from the entry whose warID matches, 77, and not from the first in the list,
    // 5.
    history->curWarId = 200201;
    history->guildBossData = parseJson(R"({"bosses": [{"warID": 1, "cur_boss_hp": [5]},
                                                      {"warID": 200201, "cur_boss_hp": [77]}]})");
    EXPECT_EQ(place(kGuildBossBattle).GetCurHp(), 77);
}

TEST_F(Messages, AWarWithoutAnArmyOfItsOwnFieldsTheOneOfItsScript) {
    writeArmy(R"([{"hero_id": 101, "army_id": 2}])");
    for (const int battleType : {kEventBattle, kBoxBattle, kRankBattle, kTrialBattle}) {
        history->clearSceneData();
        history->battleType = battleType;
        history->curWarId = 1;
        send(25, army);
        // The comparison counts as 1 or 0: one enemy for the first three types, none for the
        // trial.
        EXPECT_EQ(history->battleEnemyNum(), battleType != kTrialBattle) << battleType;
    }
}

TEST_F(Messages, TheFallenReturnAroundACell) {
    writeArmy(R"([{"hero_id": 101, "army_id": 2}, {"hero_id": 102, "army_id": 2, "coordinates_x": 1},
                  {"hero_id": 103, "army_id": 2, "coordinates_x": 2}, {"hero_id": 104, "army_id": 2, "coordinates_x": 3}])");
    send(25, army);
    for (const int actorId : {100, 101, 102}) {
        HistoryActor& fallen = *scriptGeneral(actorId);
        fallen.hidden = fallen.stateBlock = 1;
        fallen.SetCurHp(0, 0);
    }
    // The message names variables, not generals or cells: 1 to 4 hold the actors, 8 and 9 the cell
    // (11, 11). Actor 103 has not fallen and must keep column 3.
    setVariables({{1, 100}, {2, 101}, {3, 102}, {4, 103}, {8, 11}, {9, 11}});
    send(223, "1,2,3,4\n8,9,1\n" + army);

    const std::vector<HistoryActor*> back = generalsOnField(Side::enemy);
    ASSERT_EQ(back.size(), 4u);
    EXPECT_EQ(generalOnCell(11, 10), back[0]);
    EXPECT_EQ(generalOnCell(10, 11), back[1]);
    EXPECT_EQ(back[2]->getDistance(back[1]), 1);
    EXPECT_EQ(back[3]->cellX, 3);
    EXPECT_EQ(back[2]->GetCurHp(), back[2]->getTotalAbility(kTotalHp));
}

TEST_F(Messages, EnemiesByLotTakeFreeGroundAndComeOnce) {
    drawMap({"#..", ".#.", "..."});
    own(1, 0);
    // Nine are asked for in the rectangle between (2, 1) and (0, 0), whose corners may come in
    // either order. Of its six cells two are blocked and one holds the own general, which leaves
    // three. The 4 at the end gives level 5.
    send(111, "9\n1,2,1|0,0\n1,105,101\n0\n2\n4");
    ASSERT_EQ(history->battleEnemyNum(), 3);
    for (const auto& [x, y] : {std::pair{0, 1}, {2, 0}, {2, 1}}) {
        const HistoryActor* const general = generalOnCell(x, y, Side::enemy);
        ASSERT_TRUE(general);
        EXPECT_EQ(std::tuple(general->facing, general->level, general->aiType), std::tuple(kFacingRight, 5, 0));
        EXPECT_TRUE(general->actorId >= 100 && general->actorId <= 104);
    }

    send(111, "1\n1,0,2|0,2\n2,110\n0");
    EXPECT_EQ(history->battleEnemyNum(), 3) << "a rectangle of one cell";
    // Hero 110 is named twice but comes once, so the count goes from 3 to 4.
    send(111, "2\n1,0,2|2,2\n2,110,110\n0");
    EXPECT_EQ(history->battleEnemyNum(), 4);
    send(111, "2\n2,0,2|1,2|2,2|9,9\n2,111,112\n0");
    EXPECT_EQ(history->battleEnemyNum(), 5);
}

TEST_F(Messages, HiddenEnemiesAppearFourFramesApartAndOnlyOnce) {
    own(3, 3);
    // The second shares his cell with the own general and must end where he is the one found. The
    // fourth has no HP and the fifth stands outside the rectangle, so three appear.
    const std::vector<HistoryActor*> ambush = {&enemy(4, 2), &enemy(3, 3), &enemy(3, 4), &enemy(4, 4), &enemy(8, 8)};
    for (HistoryActor* general : ambush) general->hidden = 1;
    ambush[0]->battleState = BattleActor::kLeaving;
    ambush[3]->SetCurHp(0, 0);
    load("message 112 4,4|2,2");
    std::vector<int> shown;
    while (scripts.RunScript()) shown.push_back(history->getBattleEnemyNum());
    EXPECT_EQ(shown, (std::vector{1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3}));
    EXPECT_EQ(ambush[0]->battleState, BattleActor::kStanding) << "or he would leave again";
    EXPECT_EQ(generalOnCell(ambush[1]->cellX, ambush[1]->cellY), ambush[1]);

    scripts.SetScriptList(0);
    EXPECT_EQ(finish(), 1);
}

TEST_F(Messages, ScriptedSkillsTakeWhatTheirKindSays) {
    struct Case {
        int number;
        const char* damage;
        int before, after;
    };
    // Kind 3 takes its figure as it stands: -300 heals 901 only up to the maximum of 1001, and
    // 5000 stops at 0 HP. Kind 4 is a percentage: 15 percent of 1001 is 150.15, of which number
    // 220 takes 150 and number 228 takes 151.
    const Case cases[] = {
        {228, "1,250", 1001, 801}, {228, "2,600", 1001, 501}, {228, "1,0", 150, 0},    {228, "3,-300", 901, 1001},
        {220, "4,15", 1001, 851},  {228, "4,15", 1001, 850},  {220, "3,5000", 900, 0},
    };
    HistoryActor &target = enemy(4, 5), &guest = ally(4, 6);
    target.maxHp = 1001;
    setVariables({{4, 4}, {5, 5}});
    for (const Case& one : cases) {
        target.SetCurHp(one.before, 0);
        EXPECT_EQ(send(one.number, std::string("1\n4,5\n") + one.damage + "\n0\n0"), 30);
        EXPECT_EQ(target.GetCurHp(), one.after) << one.number << ' ' << one.damage;
    }

    HistoryActor &beside = own(5, 5), &far = enemy(10, 10), &fallen = enemy(3, 5);
    fallen.stateBlock = 1;
    target.SetCurHp(1000, 0);
    const auto health = [&] { return std::vector{target.curHp, beside.curHp, far.curHp, guest.curHp, fallen.curHp}; };
    send(220, "1\n4,5|1\n3,10\n102\n0");
    EXPECT_EQ(health(), (std::vector{990, 990, 1000, 1000, 1000}));
    EXPECT_EQ(fallen.getBuffAddNumByType(stateTypeOf(102)), 1);
    // The enemy on (10, 10) is reached by area 16 alone and loses 10; the target lies in both
    // areas and loses 20.
    send(220, "3\n4,5|16,1\n3,10\n0\n0");
    EXPECT_EQ(health(), (std::vector{970, 990, 990, 1000, 1000})) << "the centre is struck twice";
    send(228, "2\n1,1|2000000000,2000000000\n3,10\n0\n0");
    EXPECT_EQ(health(), (std::vector{970, 980, 990, 1000, 1000}));
    EXPECT_EQ(send(220, "1\n0,1|16\n3,10\n0\n0"), 1) << "both variables are 0";
}

TEST_F(Messages, AGaugeChangesForEachInTwoFrames) {
    HistoryActor &first = own(2, 2), &second = enemy(3, 3), &third = enemy(4, 4);
    first.SetCurMp(40, 0);
    // Two generals at two frames each make four. The first has 40 and would lose 50, so he stops
    // at 0.
    EXPECT_EQ(send(400, "2\n1,-50\n0,0|9,9\n1,2"), 4);
    EXPECT_EQ(std::tuple(first.curMp, second.curMp, third.curMp, first.curHp), std::tuple(0, 50, 100, 1000));
    second.SetCurHp(900, 0);
    send(400, "1\n0,300\n3,3|3,3\n1,9");
    EXPECT_EQ(second.curHp, 1000);
    // These corners are not put in order: two enemies stand between (3, 3) and (5, 5), yet nobody
    // is found. A text without its last line and number 121 change nothing either.
    EXPECT_EQ(send(400, "1\n0,-5\n5,5|3,3\n1,9"), 1);
    EXPECT_EQ(send(400, "1\n0,-5\n0,0|9,9"), 1);
    EXPECT_EQ(send(121, "1\n0,-5\n0,0|9,9\n1,9"), 1);
    EXPECT_EQ(third.curHp, 1000);
}

TEST_F(Messages, EffectsAreGrantedAndTakenWithoutHealing) {
    constexpr int kMoreHp = 3126;
    HistoryActor& general = field(1, kOwnCamp, 1, 1);
    const int plainMaximum = general.getTotalAbility(kTotalHp);
    general.SetCurHp(10, 0);
    general.SetCurMp(0, 0);
    send(9, "3126,3126,251\n1\n1");
    EXPECT_EQ(general.acquiredSeids, (std::vector<short>{kMoreHp, 251}));
    EXPECT_GT(general.getTotalAbility(kTotalHp), plainMaximum);
    send(10, "1\n1\n101");
    EXPECT_EQ(std::pair(general.curHp, general.curMp), std::pair(10, 0));

    // He is filled to the raised maximum first, so that losing 3126 has to cut his HP to the plain
    // one. 251 is not named and stays.
    general.SetCurHp(general.getTotalAbility(kTotalHp), 0);
    send(9, "3126\n0\n1");
    EXPECT_EQ(general.curHp, plainMaximum);
    EXPECT_TRUE(general.isHadSpecial(251));
}

TEST_F(Messages, StatesAndAbilitiesReachWhomTheyName) {
    HistoryActor &hero = own(1, 1), &guest = ally(2, 2), &foe = enemy(3, 3);
    const auto stacks = [&](int buffId) {
        std::vector<int> held;
        for (HistoryActor* general : {&hero, &guest, &foe})
            held.push_back(general->getBuffAddNumByType(stateTypeOf(buffId)));
        return held;
    };
    send(26, "1\n0,4000\n0,0|5,5\n102,104");
    EXPECT_EQ(stacks(104), (std::vector{1, 1, 0}));
    send(26, "0\n1\n2,2500\n104");
    EXPECT_EQ(stacks(104), (std::vector{1, 0, 0}));
    EXPECT_EQ(stacks(102), (std::vector{1, 1, 0}));

    // Each line is a record: the index into scriptFlat comes first, the generals third, the value
    // last. Number 9 names nobody here and must not stop its record.
    send(160, "0|2|1,3,9|7\n1|2|2,3|0,5\n5|2|1,3|9");
    EXPECT_EQ(std::tuple(hero.scriptFlat[0], guest.scriptFlat[0], foe.scriptFlat[0]), std::tuple(7, 0, 7));
    EXPECT_EQ(std::tuple(hero.scriptFlat[1], guest.scriptFlat[1], foe.scriptFlat[1]), std::tuple(0, 5, 5));

    send(6, "9,2|4,7\n0,2");
    EXPECT_EQ(std::tuple(foe.scriptRectMinX, foe.scriptRectMinY, foe.scriptRectMaxX, foe.scriptRectMaxY),
              std::tuple(4, 2, 9, 7));
    EXPECT_EQ(guest.scriptRectMaxX, 0);
}

TEST_F(Messages, WithdrawnGeneralsLeaveAndCaptivesGoBack) {
    HistoryActor &lent = own(1, 1), &captive = own(2, 2), &staying = own(3, 3);
    captive.controlRounds = 2;
    send(99, "1\n2");
    EXPECT_EQ(armyOf(kOwnCamp), std::vector{&staying});
    EXPECT_EQ(armyOf(kEnemyCamp), std::vector{&captive});
    EXPECT_EQ(lent.hidden, 1);
}

TEST_F(Messages, VariablesAreFilledAndCleared) {
    HistoryActor &first = own(1, 2), &absent = own(3, 4), &third = own(5, 6), &foe = enemy(7, 8);
    absent.hidden = 1;
    absent.SetCurHp(0, 0);
    // Each own general takes two variables, x and y. Kind 2 leaves 0, 0 in the place of the absent
    // one; kind 3 below closes the gap.
    send(221, "2\n10\n0");
    EXPECT_EQ(variables(10, 6), (std::vector{1, 2, 0, 0, 5, 6}));
    send(221, "3\n20\n9");
    EXPECT_EQ(variables(20, 5), (std::vector{1, 2, 5, 6, 0}));
    setVariables({{1, foe.actorId}, {2, third.actorId}, {9990, 1}, {9998, 1}});
    send(221, "1,1\n31,30\n0");
    EXPECT_EQ(variables(30, 2), (std::vector{8, 7}));
    send(221, "2\n9998\n0");
    send(224, "1\n2");
    EXPECT_EQ(std::pair(foe.aiType + 0, foe.aiTargetActor + 0), std::pair(7, 2));
    send(226, "1,5|2,6|2,99999");
    EXPECT_EQ(std::pair(scriptFlag(5), scriptFlag(6)), std::pair(false, true));

    // Ten from 9990 would end at 9999, and then nothing at all is cleared; nine end at 9998 and
    // are.
    send(225, "9990\n10");
    EXPECT_EQ(scriptVariable(9990), 1);
    send(225, "9990\n9");
    EXPECT_EQ(variables(9990, 9), std::vector<int>(9));

    for (HistoryActor* general : {&first, &absent, &third, &foe}) general->equipSlots[0]->setGoods(101);
    third.controlRounds = 1;
    foe.grade = 3;
    send(333, "40,1,0,101\n41,3," + std::to_string(first.equipSlots[0]->getItId()) + ",0\n42,5,0,102");
    EXPECT_EQ(variables(40, 3), (std::vector{1, 3, 3}));
    send(334, "40,4,1\n41,5,3");
    EXPECT_EQ(variables(40, 2), (std::vector{1, 2}));
}

} // namespace
