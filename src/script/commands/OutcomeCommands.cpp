// The commands that set a battle's terms and judge it: rounds, weather, counters, victory
// and defeat.
#include "battle/view/BattleActor.h"
#include "core/Chess.h"
#include "model/AchievementTool.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/TestCommands.h"

namespace {

using ScriptTestArmyCome = ScriptWithoutEffect<0>;
using ScriptGoodSet = ScriptWithoutEffect<24>;
using ScriptSetBattleBonus = ScriptWithoutEffect<34>;
using ScriptBattleStart = ScriptWithoutEffect<0>;

// These values index the array in ScriptMoneyTest, so their order and that of the array must
// change together.
enum Counter { kSilverCounter, kSceneCounter, kGaugeCounter };
enum Change { kSet, kAdd, kSubtract };

// Only the value 1 of hidden counts as gone; a general with another value is still there for the
// tests of victory and defeat.
bool isGone(const HistoryActor* general) { return general->hidden == 1; }

// A camp without generals counts as gone too, because all_of is true for an empty range.
bool areAllGone(int camp) {
    const auto army = armyOf(camp);
    return std::all_of(army.begin(), army.end(), isGone);
}

// The bonus is added here, where a limit is set outright. Relative changes in ScriptSetMaxRound
// bypass this function, so the bonus is not added a second time.
void setRoundLimit(int rounds) { history->SetMaxRound(rounds + history->roundBonus, 0); }

class ScriptSetBattleValue : public Script {
public:
    // The parameters are known by position alone. The reads whose result is dropped step over
    // values this command does not use, and removing one would shift those after it.
    void initPara(ScriptReader& in) override {
        in.shortValue();
        in.shortValue();
        rounds = in.lowHalf();
        levelBonus = in.shortValue();
        in.shortValue();
        keyEnemy = in.shortValue();
        in.shortValue();
        keyOwn = in.shortValue();
        // A negative climate becomes 0, so that it can serve as a row of the weather table in
        // ScriptSetCurAir.
        airType = std::max<short>(in.shortValue(), 0);
        in.shortValue();
    }

    int HandleScript() override {
        setRoundLimit(rounds);
        history->keyEnemyActor = keyEnemy;
        history->keyOwnActor = keyOwn;
        history->airType = airType;
        history->reviveLevelBonus = levelBonus;
        clearBattleFlags();
        // Goes through the whole actorMap, not one army, and gives each general as many zeros as
        // there are skills, whatever his marks held before.
        for (const auto& [actorId, general] : history->actorMap) general->skillMarks.assign(vxData->m_nSkillNum, 0);
        return kDone;
    }

private:
    int rounds = 0;
    short levelBonus = 0;
    short keyEnemy = -1;
    short keyOwn = -1;
    short airType = 0;
};

class ScriptSetMaxRound : public Script {
public:
    void initPara(ScriptReader& in) override {
        change = in.shortValue();
        rounds = in.lowHalf();
    }

    int HandleScript() override {
        // An unknown kind of change matches none of the three lines and leaves the limit alone.
        if (change == kSet) setRoundLimit(rounds);
        // A relative change travels in the second argument, with -1 in the first: adding 5 rounds
        // passes (-1, 5), taking them away (-1, -5).
        if (change == kAdd) history->SetMaxRound(-1, rounds);
        if (change == kSubtract) history->SetMaxRound(-1, -rounds);
        return kDone;
    }

private:
    int change = 0;
    int rounds = 0;
};

class ScriptSetAirType : public Script {
public:
    void initPara(ScriptReader& in) override { airType = in.shortValue(); }

    int HandleScript() override {
        history->airType = airType;
        return kDone;
    }

private:
    short airType = 0;
};

// Picks one of the weathers of the battle's climate.
class ScriptSetCurAir : public Script {
public:
    // The cast turns a negative index into a huge one, so the single upper bound in HandleScript
    // refuses it as well.
    void initPara(ScriptReader& in) override { index = static_cast<size_t>(in.shortValue()); }

    int HandleScript() override {
        const auto& table = history->weatherTable;
        const auto row = static_cast<size_t>(history->airType);
        // Row and column are both checked before the table is read, and a bad one leaves the
        // weather as it is. The table counts weathers from 0 but updateWeather is given one more,
        // so an entry of 2 is passed as 3.
        if (row < std::size(table) && index < std::size(table[0])) history->updateWeather(table[row][index] + 1, false);
        return kDone;
    }

private:
    size_t index = 0;
};

class ScriptMoneyTest : public Script {
public:
    void initPara(ScriptReader& in) override {
        counter = in.shortValue();
        value = in.intValue();
        comparison = in.shortValue();
    }

    int HandleScript() override {
        const int counters[] = {history->getMoney(), history->sceneNumber, history->scriptGauge};
        const bool exists = counter >= kSilverCounter && counter <= kGaugeCounter;
        // The check stands first so that an unknown counter never indexes the array; the test is
        // then false whatever the comparison.
        return conclude(exists && comparisonHolds(comparison, counters[counter], value));
    }

private:
    int counter = 0;
    int value = 0;
    int comparison = 0;
};

// Silver is the server's: a script cannot change it.
class ScriptMoneyChange : public Script {
public:
    void initPara(ScriptReader& in) override {
        counter = in.shortValue();
        change = in.shortValue();
        amount = in.lowHalf();
    }

    int HandleScript() override {
        // The change belongs to the first call alone. Later calls only wait, or the amount would
        // be applied again in every frame.
        if (!isFirstCall()) return countDown();
        if (counter == kSceneCounter) history->sceneNumber = changed(history->sceneNumber);
        // The kind of change is checked here because moveGauge would otherwise set a hold for a
        // gauge that does not move.
        if (counter == kGaugeCounter && change >= kSet && change <= kSubtract) moveGauge();
        // Must follow moveGauge, as it replaces the long hold set there with a single frame when
        // no story map is set.
        if (history->storyMapId == -1) holdFrames = 1;
        return countDown();
    }

private:
    static constexpr int kFullGauge = 100;
    static constexpr int kFramesPerPoint = 3;

    // Subtracting stops at 0, so 5 less 8 gives 0, while adding has no upper limit here. An
    // unknown change returns the value untouched.
    int changed(int value) const {
        if (change == kAdd) return value + amount;
        if (change == kSubtract) return std::max(value - amount, 0);
        return change == kSet ? amount : value;
    }

    void moveGauge() {
        int& gauge = history->scriptGauge;
        // Reads the gauge before the next line overwrites it, since setting holds for the distance
        // moved: from 40 to 70 is 30 points, or 90 frames. Adding and subtracting hold for the
        // full amount even if the gauge stops early, so 95 plus 10 ends at 100 after 30 frames.
        holdFrames = kFramesPerPoint * std::abs(change == kSet ? gauge - amount : amount);
        gauge = std::clamp(changed(gauge), 0, kFullGauge);
    }

    int counter = 0;
    int change = 0;
    int amount = 0;
};

// Counts the generals of a side who are on the field, or in an area of it.
class ScriptTestActorNum : public Script {
public:
    void initPara(ScriptReader& in) override {
        side = in.shortValue();
        wanted = in.lowHalf();
        comparison = in.shortValue();
        inArea = in.shortValue();
        // The order in the file is x1, y1, x2, y2, as count() unpacks it.
        for (int& coordinate : area) coordinate = in.lowHalf();
    }

    int HandleScript() override { return conclude(comparisonHolds(comparison, count(), wanted)); }

private:
    int count() const {
        const auto [x1, y1, x2, y2] = area;
        const int own = history->getBattleOwnNum(inArea, x1, y1, x2, y2);
        const int allies = history->getBattleFriendNum(inArea, x1, y1, x2, y2);
        const int enemies = history->getBattleEnemyNum(inArea, x1, y1, x2, y2);
        const int assists = history->getBattleAssistNum(inArea, x1, y1, x2, y2);
        // The side read from the script is the index: 0 to 3 are single camps, 4 is the own side
        // with its allies, 5 the enemies with their assists and 6 everyone.
        const int bySide[] = {
            own, allies, enemies, assists, own + allies, enemies + assists, own + allies + enemies + assists,
        };
        // An unknown side counts as 0 generals, which is still compared with the wanted number.
        return side >= 0 && side < std::ssize(bySide) ? bySide[side] : 0;
    }

    int side = 0;
    int wanted = 0;
    int comparison = 0;
    int inArea = 0;
    std::array<int, 4> area{};
};

class ScriptTestActorNotSame : public Script {
public:
    void initPara(ScriptReader& in) override {
        const short first = in.shortValue();
        // The two raw values are compared while the parameters are read, so the answer is fixed
        // from then on and no variable is looked up.
        differ = first != in.shortValue();
    }

    int HandleScript() override { return conclude(differ); }

private:
    bool differ = false;
};

class ScriptTestVictory : public Script {
public:
    int HandleScript() override {
        constexpr int kWonInFirstRound = 52;
        // Either the fall of the key enemy or the loss of the whole enemy army is enough, but
        // neither counts while a captive is held.
        const bool isWon = (hasKeyEnemyFallen() || areAllGone(kEnemyCamp)) && !holdsCaptives();
        // The achievement is recorded only for a victory found during round 1.
        if (isWon && history->GetCurRound() == 1)
            AchievementTool::getInstance()->setBattleAchievementData(kWonInFirstRound, 1);
        return conclude(isWon);
    }

private:
    static bool hasKeyEnemyFallen() {
        // A negative id means that no key enemy is set. He must also be found in the battle; a
        // missing one does not count as fallen.
        const HistoryActor* key =
            history->keyEnemyActor < 0 ? nullptr : history->FindBattleActor(history->keyEnemyActor);
        // Relies on the order of the states in BattleActor: those between kDying and kFadingAway
        // count as fallen too.
        return key && key->battleState >= BattleActor::kDying && key->battleState <= BattleActor::kFadingAway;
    }

    // An enemy who fights for the own side for some rounds is still to be beaten.
    static bool holdsCaptives() {
        // Controlled enemies are looked for in the own army. One who is hidden no longer holds
        // back the victory.
        const auto own = armyOf(kOwnCamp);
        return std::any_of(own.begin(), own.end(),
                           [](const HistoryActor* general) { return !isGone(general) && general->controlRounds > 0; });
    }
};

class ScriptTestFail : public Script {
public:
    int HandleScript() override {
        constexpr int kLostInLastRound = 56;
        const int roundsLeft = history->GetMaxRound() - history->GetCurRound();
        // The last round may still be played out: with a limit of 20, round 20 leaves 0 and goes
        // on, while round 21 leaves -1 and is lost.
        if (roundsLeft >= 0 && !areAllGone(kOwnCamp)) return conclude(false);
        // Only running out of rounds is reported with this reason; the loss of the army is not.
        if (roundsLeft < 0)
            chess->getStatConfig()->onFailedMission(Fmt("S_%02d.eex_new", history->sceneNumber).c_str(), "maxround");
        // Runs at every defeat, but the value is true only when the army is lost in the last round
        // itself. Past the limit roundsLeft is negative and the value is false.
        AchievementTool::getInstance()->setBattleAchievementData(kLostInLastRound, roundsLeft == 0);
        return conclude(true);
    }
};

const CommandFamily kFamily{
    command<ScriptMoneyTest>(55),   command<ScriptMoneyChange>(58),      command<ScriptTestArmyCome>(60),
    command<ScriptGoodSet>(62),     command<ScriptTestActorNum>(65),     command<ScriptTestVictory>(66),
    command<ScriptTestFail>(67),    command<ScriptSetBattleValue>(69),   command<ScriptSetAirType>(86),
    command<ScriptSetCurAir>(87),   command<ScriptSetBattleBonus>(89),   command<ScriptBattleStart>(90),
    command<ScriptSetMaxRound>(93), command<ScriptTestActorNotSame>(94),
};

} // namespace
