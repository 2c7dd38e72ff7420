// How hard the stages are for a usual team that leaves the fighting to the computer. By itself this is a small sample.
// VX_SEEDS=100 fights each stage so often and prints what came of it; VX_WARS=606,3000-3999 names the stages, and
// VX_LEVEL=80 the lord's level in place of that with which a player arrives there. Where the stage doesn't follow
// from others, that is its enemies' own level. VX_HALF=1 looks for the level from which on half of the fights are won.
#include <iostream>

#include "battle/flow/Armies.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "model/BattleField.h"
#include "net/NetForm.h"
#include "net/ServerTool.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "server/SampleWars.h"
#include "tests/Settings.h"
#include "tests/battle/BattleTest.h"

namespace {

const bool isPrinted = setting("VX_SEEDS", 0) > 0;

struct Tally {
    int fights = 0, wins = 0, rounds = 0, fallen = 0, stars = 0;
    int64_t damage = 0; // to those who can't fall, or stand again in the next battle

    int winsInPercent() const { return 100 * wins / std::max(fights, 1); }
    std::string text() const {
        const auto each = [this](int sum) { return static_cast<double>(sum) / std::max(fights, 1); };
        return Fmt("%3d%% won, %4.1f rounds, %3.1f fallen, %3.1f stars", winsInPercent(), each(rounds), each(fallen),
                   each(stars)) +
               (damage ? Fmt(", %d damage to bosses", static_cast<int>(damage / fights)) : "");
    }
};

class Yardstick : public BattleTest {
protected:
    // From the player's first command on; whether it is won.
    bool fight(unsigned seed, Tally& tally) {
        constexpr int kMostFrames = 200000;
        seedDice(seed);
        EXPECT_TRUE(runUntil(
            [] {
                history->autoBattle = 1;
                // Once all enemies have gone, the script waits for a player who ends his turn.
                if (awaitsPlayer()) screen().RunFunction(1);
                return isDecided();
            },
            kMostFrames))
            << "war " << history->curWarId;
        const bool isWon = controler().state == BattleControler::kVictory;
        const std::vector<HistoryActor*> team = armyOf(kOwnCamp);
        WinConditionTool::getInstance()->BattleEndSetCondition();
        ++tally.fights;
        tally.wins += isWon;
        tally.rounds += history->GetCurRound();
        tally.fallen += static_cast<int>(std::ranges::count_if(team, [](auto* one) { return !isOnField(one); }));
        tally.damage += damageToBosses();
        for (const auto& [_, result] : WinConditionTool::getInstance()->ReachConditionResult(true))
            tally.stars += isWon && result > 0;
        return isWon;
    }

private:
    static int64_t damageToBosses() {
        int64_t damage = history->battleStats->getBossHurt();
        for (const auto& [_, dealt] : history->battleStats->getBattleFunData(ActorBattleGainData::kBossDamage))
            damage += dealt;
        return damage;
    }
    static bool isDecided() {
        return controler().state == BattleControler::kVictory || controler().state == BattleControler::kDefeat;
    }
};

// --- the first chapter ----------------------------------------------------------------

class Beginner : public Yardstick {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
    }
    void fightStage(int warId, unsigned seed, Tally& tally) {
        startWarOfTables(warId, kTeam);
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
        ASSERT_TRUE(fight(seed, tally)) << "stage " << warId << " with generals of level " << levelOf(kTeam[0]);
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }));
        ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
        run(120);
        tapOn("confirm", find("victory"));
        ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }));
        untilAnswered();
    }
    // The weakest first, for all the jade seals that he has.
    void raiseGenerals() {
        std::map<int, int> levels;
        for (const int heroId : kTeam) levels[heroId] = levelOf(heroId);
        for (bool isPaid = true; isPaid;) {
            isPaid = false;
            auto& [heroId, level] = *std::ranges::min_element(levels, {}, [](const auto& one) { return one.second; });
            ITools::getInstance()->call("heroUp", NetForm::ofPlayer().add("heroID", heroId).add("toLV", ++level), scene,
                                        [&](const Json::Value&) { isPaid = true; });
            untilAnswered();
        }
        catchUp();
    }
    static int levelOf(int heroId) { return history->actorMap.at(heroId - 1)->GetActorLv(); }

    const std::vector<int> kTeam = {1, 2, 3};
};

TEST_F(Beginner, WinsTheFirstChapterWithWhatItPaysAndSeesHisGeneralsRise) {
    for (int warId = 101; warId <= 108; ++warId) {
        Tally tally;
        const int level = levelOf(kTeam[0]), lord = history->getMasterLv();
        EXPECT_LE(level, lord + 2) << "a battle shows no rise above the lord's level";
        ASSERT_NO_FATAL_FAILURE(fightStage(warId, setting("VX_FIRST_SEED", 0), tally));
        if (isPrinted) std::cout << Fmt("%d lord %2d, generals %2d: ", warId, lord, level) << tally.text() << '\n';
        raiseGenerals();
    }
}

// --- all that comes later -------------------------------------------------------------

class Stages : public Yardstick {
protected:
    // Whoever has won each stage before it just once has learned this much.
    static int levelOnArrival(NetWarInfo& war) {
        std::set<int> won;
        for (int id = war.condition_war[0]; id > 0; id = vxData->m_mNetWarInfo[id]->condition_war[0]) won.insert(id);
        const NetMapName* map = vxData->m_mNetMapName[war.mapid];
        if (!map || map->maptype == kJourneyMap || !map->maptype) return std::max(war.enemy_lv[0], war.allow_lv);
        for (const auto& [mapId, other] : vxData->m_mNetMapName) {
            const bool isEarlier = map && other->chapterid > 0 && isPlain(*other) &&
                                   (other->chapterid < map->chapterid ||
                                    (other->chapterid == map->chapterid && map->chapterid > 0 && !isPlain(*map)));
            for (const auto& [_, warId] : vxData->m_mMapWarOrder[mapId])
                if (isEarlier) won.insert(warId);
        }
        int experience = 0, level = 1;
        for (const int id : won)
            for (auto& [_, goods] : vxData->m_mNetWarInfo[id]->reward)
                if (goods[0] == kLordExp) experience += goods[1];
        while (experience >= vxData->m_mRankExp[level + 1]) experience -= vxData->m_mRankExp[++level];
        return std::max({level, war.rank, war.enemy_lv[0] * (war.gk_lv != 1)});
    }
    static constexpr int kJourneyMap = 8;
    // The harder ones ask for the stars of these.
    static bool isPlain(const NetMapName& map) { return map.maptype == 1 || map.maptype == 2; }
    Tally fightOften(int warId, int level, int times) {
        changesOneSide();
        const Json::Value player = usualRecord(level, 1, options.clock->now());
        Tally tally;
        for (int seed = 0; seed < times; ++seed) {
            // Anew, since the generals keep what a fight has taught them.
            ServerTool::getInstance()->loadPlayerInitData(player, false);
            history->loadUserData();
            history->initNetDate();
            startWar(warId, veteransTeam(warId), battleTypeOfWar(warId));
            skipStory();
            EXPECT_TRUE(runUntil([] { return history->battleMapShown != 0; }));
            fight(seed, tally);
            kernel->removeAllScreen();
            kernel->OnTimer();
            application->removeAllFunctionLayer();
            BattleActor::clearMoveList();
        }
        return tally;
    }
};

std::vector<int> namedWars() {
    std::vector<int> wars;
    const char* names = std::getenv("VX_WARS");
    std::istringstream text(names ? names : "");
    for (std::string name; std::getline(text, name, ',');) {
        const int first = std::atoi(name.c_str()), last = std::atoi(name.substr(name.find('-') + 1).c_str());
        for (const auto& [warId, war] : vxData->m_mNetWarInfo)
            if (war && warId >= first && warId <= last) wars.push_back(warId);
    }
    if (!names)
        for (const auto& [mapId, _] : vxData->m_mNetMapName)
            for (const auto& [__, warId] : vxData->m_mMapWarOrder[mapId]) wars.push_back(warId);
    return wars;
}

TEST_F(Stages, AreMeasuredOnDemand) {
    if (!isPrinted) GTEST_SKIP() << "VX_SEEDS=100 prints them.";
    for (const int warId : namedWars()) {
        NetWarInfo& war = *vxData->m_mNetWarInfo[warId];
        const int level = setting("VX_LEVEL", levelOnArrival(war));
        const Tally tally = fightOften(warId, level, setting("VX_SEEDS", 0));
        std::cout << Fmt("%d %s, lord %d, enemies %d: ", warId, war.name, level, war.enemy_lv[0]) << tally.text()
                  << std::endl;
    }
}

TEST_F(Stages, TellTheLevelThatWinsHalfOnDemand) {
    if (!isPrinted || !setting("VX_HALF", 0)) GTEST_SKIP() << "VX_HALF=1 looks for it.";
    constexpr int kHighestLevel = 99;
    for (const int warId : namedWars()) {
        int lost = 0, won = kHighestLevel + 1;
        while (won - lost > 1) {
            const int level = (lost + won) / 2;
            (fightOften(warId, level, setting("VX_SEEDS", 0)).winsInPercent() < 50 ? lost : won) = level;
        }
        const NetWarInfo& war = *vxData->m_mNetWarInfo[warId];
        std::cout << Fmt("%d %s, enemies %d: half won from level %d", warId, war.name, war.enemy_lv[0], won)
                  << std::endl;
    }
}

// Six fights each, always the same ones.
TEST_F(Stages, AskForMoreThanAutoTheFurtherOneComes) {
    constexpr struct {
        int warId, level, leastPercent, mostPercent; // level 0: with which he arrives
    } kSample[] = {
        {502, 0, 80, 100},   {606, 0, 20, 90},    // a chapter's beginning, the last one's end
        {703, 0, 20, 90},                         // a harder grade
        {1301, 18, 80, 100}, {1201, 80, 80, 100}, // daily battles keep pace with a beginner and the veteran
        {1203, 0, 20, 90},                        // the hardest grade of one
    };
    for (const auto& stage : kSample) {
        constexpr int kTimes = 6;
        const int level = stage.level ? stage.level : levelOnArrival(*vxData->m_mNetWarInfo[stage.warId]);
        const Tally tally = fightOften(stage.warId, level, kTimes);
        EXPECT_GE(tally.winsInPercent(), stage.leastPercent) << stage.warId << ": " << tally.text();
        EXPECT_LE(tally.winsInPercent(), stage.mostPercent) << stage.warId << ": " << tally.text();
    }
}

} // namespace
