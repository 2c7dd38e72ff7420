/*
 * Starts the round of one side in a small encounter and checks the list of commands that this
 * produces. begin fills the list of scripts, lossesOf picks one general's HP and MP changes out of
 * it, and hpAfter works out the HP he would have once they had run. The commands themselves are
 * not run here. Other things, such as camps, shields and counters, change while the list is being
 * made and are read from the generals directly.
 */
#include "battle/records/ActorBattleGainData.h"
#include "script/ScriptHandler.h"
#include "script/commands/ActorStateCommands.h"
#include "tests/battle/rules/Encounter.h"

namespace {

class RoundStartTest : public Encounter {
protected:
    // The same figures as the camps: a captive who goes home changes from camp 0 to camp 2.
    enum { kOwnSide, kEnemySide = 2 };
    using Losses = std::vector<std::pair<int, int>>; // HP, MP

    // The start of a round books damage in these statistics, so they must exist and be empty
    // before begin.
    RoundStartTest() {
        if (!history->battleStats) history->battleStats = new ActorBattleGainData;
        history->battleStats->clearData();
    }

    void begin(int side) { scripts.GenerateScriptListActorState(side, history); }

    // Changes come in the order of the list. A positive figure is a loss, a negative one a gain,
    // and an entry of 0 and 0 is kept.
    Losses lossesOf(const HistoryActor& general) const {
        Losses losses;
        for (const auto& command : *scripts.commandList) {
            const auto* change = dynamic_cast<const ScriptChangeActorState*>(command.get());
            if (change && change->actorId == general.actorId) losses.emplace_back(change->hpLoss, change->mpLoss);
        }
        return losses;
    }

    // Nothing is clamped here, so a result of 1 or of the maximum proves that the losses in the
    // list were already cut to fit.
    int hpAfter(const HistoryActor& general) const {
        int hp = general.curHp;
        for (const auto& loss : lossesOf(general)) hp -= loss.first;
        return hp;
    }

    static void giveAura(HistoryActor& general, int type, int value) {
        constexpr int kWholeMap = 16;
        general.rangeEffects[type].push_back({kWholeMap, value});
    }

    ScriptHandler scripts;
};

TEST_F(RoundStartTest, HpAreLostAndRegained) {
    const auto hp = [this](int left) { return [=, this] { a->curHp = left; }; };
    // Percentages are of 1000 HP. Poison of 10 takes 100, or 30 where a second figure caps it; 0
    // there means no cap. From 150 HP poison takes 100 and fire then only 49, since one HP is
    // kept. A price or a loss that would go too low is left out whole: 100 and 350 stay as they
    // are. Fire of 6 and recovery of 10 turn 500 into 540.
    check({{"poison", 900, {{1, {10, 0}}}},
           {"up to its cap", 970, {{1, {10, 30}}}},
           {"a later loss takes the place of an earlier", 850, {{1, {50}}, {11, {5}}, {12, {10}}}},
           {"bleeding deepens",
            940,
            {{13, {2}}},
            {},
            [this] {
                a->seidStates[13] = {{1, 3}};
            }},
           {"by the caster's HP",
            800,
            {},
            {},
            [this] {
                a->updateActorBuff({{28, 1}}, nullptr, t, false);
                give(*a, 28, {957, 20});
                a->getBuffElem(28)->rounds = 9;
            }},
           {"one HP is kept", 1, {{1, {10}}}, {}, hp(2)},
           {"also between poison and fire", 1, {{1, {10}}, {7, {10}}}, {}, hp(150)},
           {"a price that he cannot pay", 100, {{874, {10}}}, {}, hp(100)},
           {"a floor", 350, {{665, {10, 30}}}, {}, hp(350)},
           {"recovery meets fire", 540, {{7, {6}}, {8, {10}}}, {}, hp(500)},
           {"and ends at the maximum", 1000, {{8, {10}}}, {}, hp(980)},
           {"a flat heal is not lessened", 590, {{503, {10}}, {546, {20}}, {555, {30}}}, {}, hp(500)},
           {"auras", 580, {}, {}, [this] { a->curHp = 500, giveAura(*a, 957, 30), giveAura(ally(0, 0), 968, 5); }},
           {"outnumbered", 600, {{869, {10}}}, {}, [this] { a->curHp = 500, enemy(0, 0); }}},
          [this] { return begin(kOwnSide), hpAfter(*a); });
}

TEST_F(RoundStartTest, TheListOnlyAnnouncesWhatItWillDo) {
    // Even a general with nothing to lose or gain has one entry of 0 and 0.
    begin(kOwnSide);
    EXPECT_EQ(lossesOf(*a), (Losses{{0, 0}}));
    EXPECT_EQ(scripts.currentCommand, scripts.commandList->front().get());

    a->curMp = 10;
    equip(*a, {{1, {10}}, {505, {5}}});
    equip(*t, {{833, {5}}});
    begin(kOwnSide);
    EXPECT_EQ(lossesOf(*a), (Losses{{0, 0}, {100, 0}, {0, -5}}));
    EXPECT_EQ(lossesOf(*t), (Losses{{50, 0}})) << "his side's round ends";
    EXPECT_EQ(a->curHp, 1000);
    EXPECT_EQ(history->battleStats->getActorGainList()[a->actorId], (Ids{{2, 100}})) << "a loss is damage taken";

    // With battle type 15 and no effects on the enemy even the empty entries are missing, and
    // currentCommand must then be null.
    history->battleType = 15;
    t->seidMap.clear();
    begin(kEnemySide);
    EXPECT_TRUE(scripts.commandList->empty());
    EXPECT_EQ(scripts.currentCommand, nullptr);
}

TEST_F(RoundStartTest, AGuildBossGainsAndLosesLittle) {
    // Static because vxData keeps the pointer after the test has ended.
    static NetWarInfo war;
    war.bossIndex = {{t->actorId + 1, 0}};
    history->curWarId = 99999;
    vxData->m_mNetWarInfo.slot(history->curWarId) = &war;
    history->battleType = 8;
    t->maxHp = 100000, t->curHp = 50000;
    equip(*t, {{1, {10}}, {8, {10}}, {503, {10}}}); // poison, and two ways to regain
    giveAura(*t, 968, 10);
    begin(kEnemySide);
    // Ten percent of 100000 would be 10000, but each change comes to 500: one loss by poison, and
    // three gains from the aura and the two ways to regain.
    EXPECT_EQ(lossesOf(*t), (Losses{{-500, 0}, {500, 0}, {-500, 0}, {-500, 0}}));
}

TEST_F(RoundStartTest, CleansingHealsForEachState) {
    a->curHp = 500;
    putIn(*a, {2, 3, 101, 135});
    for (const auto& [_, state] : a->buffs) state->rounds = 9;
    equip(*a, {{1040, {5}}});
    begin(kOwnSide);
    // States 2 and 3 are removed at 5 percent of 1000 each, which makes 500 into 600; 101 and 135
    // stay.
    EXPECT_EQ(hpAfter(*a), 600);
    EXPECT_EQ(a->getAllEffectiveBuff(false, true), (Ids{{0, 101}, {1, 135}}));
}

TEST_F(RoundStartTest, AnAuraHoldsBackTheFirstWhoHasNotActed) {
    HistoryActor& second = soldier(own(0, 0));
    HistoryActor& third = soldier(own(1, 0));
    // The aura's value of 1 holds back a single general. The first has already acted and does not
    // use it up, so it falls on the second.
    giveAura(*t, 960, 1);
    a->actionFinished = 1;
    begin(kOwnSide);
    EXPECT_TRUE(second.action_finished());
    EXPECT_FALSE(third.action_finished());
}

TEST_F(RoundStartTest, ACaptiveGoesBackAndNobodyBehindHimIsPassedOver) {
    HistoryActor& next = soldier(own(0, 0));
    a->controlRounds = 2;
    begin(kEnemySide);
    begin(kOwnSide);
    EXPECT_EQ(a->camp, 0);
    // The captive leaves his army while it is being gone through. If that skipped the general
    // behind him, this mark would still be 1 afterwards.
    next.extraActionUsed = 1;
    begin(kEnemySide);
    EXPECT_EQ(a->camp, 2);
    EXPECT_EQ(next.extraActionUsed, 0);
}

TEST_F(RoundStartTest, RecordsAreRenewed) {
    equip(*a, {{1060, {2}}, {1077, {40}}, {1058}, {862, {1}}, {934}});
    a->roundSeidRecords[934] = {{0, 2}, {1, 1}, {2, 3}};
    t->bloodShield = 10;
    begin(kOwnSide);
    EXPECT_EQ(std::tuple(a->curHp, a->defShield, a->seidCounters[1058]), std::tuple(400, 400, 1));
    EXPECT_EQ(std::tuple(t->bloodShield, t->seidCounters[862]), std::tuple(0, 1));
    EXPECT_FALSE(a->roundSeidRecords[934].empty());

    // HP are set apart from 400 to show that the later rounds do not bring them down to 400 again.
    a->curHp = 900;
    for (int round = 2; round <= 3; ++round) {
        history->SetCurRound(round, 0);
        begin(kOwnSide);
    }
    begin(kEnemySide);
    EXPECT_EQ(std::tuple(a->curHp, a->seidStates[1060][1], a->seidCounters[1058]), std::tuple(900, 2, 0));
    EXPECT_TRUE(a->roundSeidRecords[934].empty());
}

TEST_F(RoundStartTest, NeighboursGetOneOfTheStates) {
    std::set<int> seen;
    // The number reached is the smaller of wanted and the three neighbours, and all of them get
    // the same state. Twelve passes also give both states, 101 and 103, a chance to turn up.
    for (int wanted = 1; wanted <= 12; ++wanted) {
        meet();
        const std::vector<HistoryActor*> neighbours = {&soldier(own(3, 4)), &soldier(own(4, 3)), &soldier(own(4, 5))};
        equip(*a, {{2054, {wanted, 1, 101, 103}}});
        begin(kOwnSide);
        std::vector<int> given;
        for (const HistoryActor* neighbour : neighbours)
            for (const auto& [_, state] : neighbour->buffs) given.push_back(state->buffId);
        ASSERT_FALSE(given.empty());
        EXPECT_EQ(given, std::vector<int>(std::min(wanted, 3), given[0]));
        seen.insert(given[0]);
    }
    EXPECT_EQ(seen, (std::set<int>{101, 103}));
}

} // namespace
