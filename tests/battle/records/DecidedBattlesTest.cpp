/*
 * Draws a battle from a seed, has the referee decide it, and plays the returned steps on the
 * battle screen to see that both end alike. The referee's answer supplies zdhf, which the record
 * needs before endOfReplay can run it. Both ends are told in the same text form, so a difference
 * in the winner, or in the place, hp or mp of a survivor, fails the test.
 */
#include <random>

#include "battle/flow/Armies.h"
#include "core/JsonText.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"
#include "tests/Settings.h"
#include "tests/battle/BattleTest.h"

namespace {

// Battles that the referee has decided, shown from their record to the veteran, who has no part in them.
// VX_BATTLES=200 shows that many, VX_FIRST_SEED=n from that seed on.
class DecidedBattles : public BattleTest {
protected:
    // The seed chooses everything. All generals and skills come up, on sides that match each other.
    Json::Value draw(unsigned seed) {
        // Adding, dropping or moving a draw from dice changes the battle that a seed stands for.
        // The rival is drawn for odd seeds too, although those use the veteran's record.
        std::mt19937 dice(seed);
        const int rival = static_cast<int>(dice() % kRivals);
        const long now = options.clock->now();
        const Json::Value player = seed % 2 ? veteranRecord(1, now) : rivalRecord(rival, 1, now);
        const auto side = [&] {
            // The list asked for is as long as the player's whole stock of heroes, and the shuffle
            // comes before the cut to kPlaces, so the choice is not limited to the strongest.
            LineUp lineUp{strongestGenerals(player, player["heroes"].size())};
            std::ranges::shuffle(lineUp.heroIds, dice);
            lineUp.heroIds.resize(std::min(lineUp.heroIds.size(), LineUp::kPlaces));
            lineUp.formation = 1 + static_cast<int>(dice() % vxData->m_mPvpFormation.size());
            return describeSide(player, lineUp, "");
        };
        const Json::Value attacker = side(), defender = side();
        Json::Value battle;
        describeBattle(attacker, defender, battle);
        constexpr int kFields[] = {4000, 4001, 4002, 4003, 4004, 4005, 50000};
        battle["warID"] = kFields[dice() % std::size(kFields)];
        battle["seed"] = static_cast<int>(seed);
        return battle;
    }

    // Who has won, and who stands where with what.
    static std::string endOf(const Json::Value& outcome) {
        std::string told = outcome["won"].asBool() ? "won" : "lost";
        // The fallen are left out. A survivor reads like 12@3,4=500/20, and the order counts as
        // well, because the texts are compared whole.
        for (const Json::Value& end : outcome["ends"])
            if (end["hp"].asInt() > 0)
                told += Fmt(" %d@%d,%d=%d/%d", end["heroID"].asInt(), end["x"].asInt(), end["y"].asInt(),
                            end["hp"].asInt(), end["mp"].asInt());
        return told;
    }
    std::string endOfReplay(const Json::Value& record) {
        constexpr int kMostFrames = 200000;
        openRecordedBattle(kAthleticsReplay, record["warID"].asInt(), record);
        // Without a current screen there is no controler to ask, so a closed battle counts as
        // abandoned.
        const auto state = [] { return BattleScreen::current() ? controler().state : BattleControler::kAbandoned; };
        const auto isDecided = [&] {
            return state() == BattleControler::kVictory || state() == BattleControler::kDefeat ||
                   state() == BattleControler::kAbandoned;
        };
        // "broken off" matches nothing that endOf can tell, so a replay that hangs or closes fails
        // the comparison.
        if (!runUntil(isDecided, kMostFrames) || state() == BattleControler::kAbandoned) return "broken off";
        std::string told = state() == BattleControler::kVictory ? "won" : "lost";
        for (const HistoryActor* general : allArmies())
            if (isAlive(general))
                told +=
                    Fmt(" %d@%d,%d=%d/%d", general->pvpCopyActorId > 0 ? general->pvpCopyActorId : heroIdOf(general),
                        general->cellX, general->cellY, general->GetCurHp(), general->GetCurMp());
        return told;
    }
};

TEST_F(DecidedBattles, TheirReplaysEndAsTheyDid) {
    const int first = setting("VX_FIRST_SEED", 1), battles = setting("VX_BATTLES", 15);
    for (int seed = first; seed < first + battles; ++seed) {
        Json::Value record = draw(seed);
        const std::optional<std::string> outcome = options.referee->ask(jsonToText(record));
        ASSERT_TRUE(outcome) << "battle " << seed;
        record["zdhf"] = parseJson(*outcome)["zdhf"];
        EXPECT_EQ(endOfReplay(record), endOf(parseJson(*outcome))) << "battle " << seed;
    }
}

} // namespace
