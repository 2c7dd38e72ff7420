/*
 * Script commands that settle a yes or no and pass it to conclude(), together with the else and
 * case branches. initPara() reads a command's parameters in the order the scene file stores them,
 * and HandleScript() or HandleRScript() then decides from them and the current game state. Results
 * also travel between commands through shared state: the else reads test_res, a case takes an
 * answer from chess->choiceStack, and two tests leave theirs in handler->lastTestResult. The
 * question to the player is the one command that takes several calls, holding the script until its
 * box is gone.
 */
#include "script/commands/TestCommands.h"

#include "battle/rules/Arithmetic.h"
#include "core/Chess.h"
#include "core/NumberText.h"
#include "data/GameIds.h"
#include "script/CommandFamily.h"
#include "script/ScriptHandler.h"
#include "script/ScriptVariables.h"
#include "script/scenes/RedeScreen.h"
#include "ui/dialogs/PopLayer.h"

// compareNum() arrives here with its type lowered by one, so its type 1 is "at least" and its type
// 0 becomes -1, which fails.
bool comparisonHolds(int comparison, int actual, int wanted) {
    enum { kAtLeast, kBelow, kEqual };
    switch (comparison) {
    case kAtLeast: return actual >= wanted;
    case kBelow: return actual < wanted;
    case kEqual: return actual == wanted;
    default: return false;
    }
}

int ScriptExtendTest122::HandleScript() {
    // Each entry keeps its own memory, so that none may be left out.
    return conclude(std::count_if(entries.begin(), entries.end(), entryHolds) > 0);
}

bool ScriptExtendTest122::entryHolds(const std::string& entry) {
    // Ids in the entry count from 1, so hero 1 is actor 0.
    const IntMap values = ChessData::getSeidData(entry);
    const int actorId = values[0] - 1, gauge = values[1], comparison = values[2], threshold = values[4];
    HistoryActor* const general = history->FindBattleActor(static_cast<short>(actorId));
    // An absent general or an unknown gauge fails before anything is remembered for him.
    if (!general || (gauge != kTotalHp && gauge != kTotalMp)) return false;

    const std::array now{general->GetCurHp(), general->GetCurMp()};
    // The first look at a general only stores his HP and MP and fails, since there is nothing yet
    // to measure a loss against.
    const auto [seen, isNew] = lastSeenStats.try_emplace(actorId, now);
    if (isNew) return false;
    // Positive for a loss, negative if he has gained since the record was made.
    int loss = seen->second[gauge - kTotalHp] - now[gauge - kTotalHp];
    // Multiplied before the division so that the fraction is not lost: 30 of 120 becomes 3000 /
    // 120 = 25 percent.
    if (values[3] == 1) loss = quotient(loss * 100, general->getTotalAbility(gauge));
    // A failed comparison keeps the old record, so small losses add up. With "at least 50", a fall
    // from 200 to 170 fails, and a further fall to 145 holds because the loss is counted from 200.
    if (!compareNum(loss, threshold, comparison)) return false;
    // Both gauges are renewed, even though only one was compared.
    seen->second = now;
    return true;
}

namespace {

// A note for the writer, unless a line of it names a command that has no code in files.
class ScriptChildInfo : public Script {
public:
    void initPara(ScriptReader& in) override { child = getExtendScript(in.text()); }
    int HandleScript() override { return child ? child->HandleScript() : kDone; }

private:
    // Lines before the first one starting with '#' are dropped. That line must carry the number
    // 122 after its sign; the lines below it become the entries. In any other case the result is
    // null and the command does nothing.
    static std::unique_ptr<Script> getExtendScript(const std::string& text) {
        std::vector<std::string> lines;
        for (const auto& [number, line] : ChessData::getStringMap(text, '\n'))
            if (!lines.empty() || line.starts_with('#')) lines.push_back(line);
        // The test for emptiness has to come first, because front() needs a line.
        if (lines.empty() || StringToInt(lines.front().c_str() + 1) != ScriptExtendTest122::kCode) return nullptr;
        lines.erase(lines.begin());
        return std::make_unique<ScriptExtendTest122>(std::move(lines));
    }

    std::unique_ptr<Script> child;
};

// Its block stands at the level of the one before, whose outcome is still there.
class ScriptElse : public Script {
public:
    int HandleScript() override {
        // A zero outcome means the block before did not run, so this one does.
        if (!test_res[test_index]) return kDone;
        // The block end that would leave this level is skipped.
        if (test_index > 0) --test_index;
        return kFailed;
    }
};

class ScriptCase : public Script {
public:
    void initPara(ScriptReader& in) override { option = in.lowHalf(); }

    // The newest answer is used up whether or not it matches. With 2 and 1 on the stack, the case
    // for 1 takes the 1 and holds, and the next case meets the 2.
    int HandleScript() override {
        std::vector<int>& answers = chess->choiceStack;
        if (answers.empty()) return conclude(false);
        const int answer = answers.back();
        answers.pop_back();
        return conclude(answer == option);
    }

private:
    int option = 0;
};

// Asks the player for a yes or a no.
class ScriptTestAsk : public Script {
public:
    void initPara(ScriptReader& in) override { expected = in.shortValue(); }
    int HandleScript() override { return ask(battleScreen() != nullptr); }
    int HandleRScript(RedeScreen*) override { return ask(true); }

private:
    // The first call opens the box and holds, later calls hold while the box is still on a parent,
    // and the call after that compares the answer. Without a screen no box opens, and the answer
    // stays 0.
    int ask(bool hasScreen) {
        if (isFirstCall()) {
            // Clears what an earlier question left behind.
            chess->askAnswer = 0;
            if (hasScreen) open();
            return holdOnce();
        }
        if (question && question->getParent()) return kHold;
        // The count starts over, so that the command can ask again when the script comes back to
        // it.
        callCount = 0;
        return conclude(chess->askAnswer == expected);
    }

    void open() {
        PopLayer* const box = PopLayer::create(PopType::scriptQuestion, nullptr, 0, 0);
        question = box;
        if (box) ChessApplication::getInstance()->AddFunctionLayer(box);
    }

    int expected = 0;
    Weak<Node> question;
};

class ScriptTestValue : public Script {
public:
    void initPara(ScriptReader& in) override {
        // The flags that must be set come first in the file, then those that must be clear.
        setFlags = in.list();
        clearFlags = in.list();
    }

    // With 3 and 5 to be set and 7 to be clear, flag 7 alone is enough to fail it. An empty list
    // demands nothing, so two empty lists hold.
    int HandleScript() override {
        handler->lastTestResult = std::all_of(setFlags.begin(), setFlags.end(), scriptFlag) &&
                                  std::none_of(clearFlags.begin(), clearFlags.end(), scriptFlag);
        return conclude(handler->lastTestResult);
    }

private:
    std::vector<short> setFlags;
    std::vector<short> clearFlags;
};

class ScriptTestStartBattle : public Script {
public:
    int HandleRScript(RedeScreen* screen) override {
        return conclude(screen->storyState == RedeScreen::kStartingBattle);
    }
};

class ScriptTestRound : public Script {
public:
    void initPara(ScriptReader& in) override {
        round = in.lowHalf();
        comparison = in.shortValue();
    }

    // The current round stands on the left: comparison 0 with round 5 holds from round 5 onwards.
    int HandleScript() override { return conclude(comparisonHolds(comparison, history->GetCurRound(), round)); }

private:
    int round = 0;
    int comparison = 0;
};

class ScriptTestActionSide : public Script {
public:
    void initPara(ScriptReader& in) override { side = in.shortValue(); }

    int HandleScript() override {
        handler->lastTestResult = history->turnSide == side;
        return conclude(handler->lastTestResult);
    }

private:
    int side = 0;
};

class ScriptTestProbality : public Script {
public:
    void initPara(ScriptReader& in) override { percent = in.intValue(); }
    // The draw is 0 to 99, so 30 holds for 0 to 29, 0 never holds and 100 always does.
    int HandleScript() override { return conclude(rand() % 100 < percent); }

private:
    int percent = 0;
};

// The classes above are local to this file, so this table is the way to them from outside: a new
// command needs its code entered here.
const CommandFamily kFamily{
    command<ScriptChildInfo>(Script::kChildInfo),
    command<ScriptElse>(3),
    command<ScriptTestAsk>(4),
    command<ScriptTestValue>(5),
    command<ScriptTestStartBattle>(Script::kTestStartBattle),
    command<ScriptCase>(Script::kCase),
    command<ScriptTestRound>(63),
    command<ScriptTestActionSide>(64),
    command<ScriptTestProbality>(110),
};

} // namespace
