/*
 * Steers the running list: it waits, jumps, asks the player, changes the scene number and ends
 * battles. Each handler answers whether the list goes on or stays at the command. The commands
 * work together through shared state more than through calls: a defeat clears the screen's
 * winFlag, which the end of the battle reads later, so the defeat has to come first in the list.
 * The scene number in history is set by the scene change and raised by a victory, and the battle
 * controller's state tells the rest of the battle what was decided.
 */
#include "script/commands/FlowCommands.h"

#include "battle/records/BattleReplay.h"
#include "battle/records/WinConditionTool.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "data/GameIds.h"
#include "script/CommandFamily.h"
#include "script/ScriptVariables.h"
#include "script/scenes/RedeScreen.h"
#include "ui/dialogs/ChoiceBoxLayer.h"

void ScriptDelaySet::initPara(ScriptReader& in) { frames = in.lowHalf(); }

int ScriptDelaySet::HandleScript() {
    // Copied on the first call, so frames may still be changed until the wait begins. With 0
    // frames it takes a single call.
    if (isFirstCall()) holdFrames = frames;
    return countDown();
}

int ScriptRunFun::HandleScript() {
    // The function must not be empty, as calling an empty std::function throws.
    function(first, second);
    return kDone;
}

namespace {

using ScriptSectionEnd = ScriptWithoutEffect<0>;
using ScriptAskEffects = ScriptWithoutEffect<6>;
using ScriptSwitchSavefile = ScriptWithoutEffect<4>;

// Opens a box of options. The screen runs no script until one is picked; then each case
// that follows compares the answer with its own number.
class ScriptShowChoice : public Script {
public:
    void initPara(ScriptReader& in) override {
        options = in.text();
        speaker = std::max<int>(in.shortValue(), 0);
    }

    int HandleScript() override {
        BattleScreen* const screen = battleScreen();
        // The result is stored even when it is null, so after a failure the screen holds no box to
        // wait for.
        if (screen && isFirstCall()) screen->choiceBox = openOn(screen->mapLayer);
        return holdOnce();
    }

    int HandleRScript(RedeScreen* screen) override {
        if (screen && isFirstCall()) screen->choiceBox = openOn(screen->storyLayer);
        return holdOnce();
    }

private:
    static constexpr int kBoxOrder = 2;

    ChoiceBoxLayer* openOn(Layer* layer) const {
        // Cleared before the box opens, so that the answer to an earlier box is not taken for this
        // one.
        history->choiceMade = 0;
        ChoiceBoxLayer* const box = layer ? ChoiceBoxLayer::create(speaker, options) : nullptr;
        if (box) layer->addChild(box, kBoxOrder);
        return box;
    }

    std::string options;
    int speaker = 0;
};

class ScriptSkipUncondition : public Script {
public:
    // The target is a full int, unlike the short parameters of the other commands here.
    void initPara(ScriptReader& in) override { target = in.intValue(); }

    int HandleScript() override {
        handler->SkipScript(target);
        return kDone;
    }

private:
    int target = 0;
};

// The script stays here for good.
class ScriptGameEnding : public Script {
public:
    void initPara(ScriptReader& in) override { in.shortValue(); }
    int HandleScript() override { return kHold; }

    int HandleRScript(RedeScreen* screen) override {
        screen->gameEnding();
        return kHold;
    }
};

// Its value counts battles and stories in turn: an odd one names the story after a battle.
class ScriptSceneChange : public Script {
public:
    void initPara(ScriptReader& in) override { value = in.shortValue(); }

    int HandleScript() override {
        // Half the value, plus the shift of the second set, plus 1 for a story. Without a shift, 6
        // gives 3 and 7 gives 4, the story that follows battle 3.
        history->sceneNumber = value / 2 + secondSetShift(scriptVariable(kSecondSetVariable)) + (value & 1);
        return holdOnce();
    }

    // The number has to be set before LoadRFile uses it. An even value names a battle, so no story
    // file is loaded and the command holds as it does in battle.
    int HandleRScript(RedeScreen*) override {
        const int result = HandleScript();
        if (!(value & 1)) return result;
        handler->LoadRFile(history->sceneNumber);
        return kDone;
    }

private:
    int value = 0;
};

// Ends the preparations: the controller shows the title and enters the battle.
class ScriptDraw : public Script {
public:
    int HandleScript() override {
        // Only the first call may do this, as each further one would set the countdown back to its
        // full length.
        if (BattleScreen* const screen = isFirstCall() ? battleScreen() : nullptr) {
            screen->controler.state = BattleControler::kTitle;
            screen->controler.countdown = BattleControler::kTitleFrames;
        }
        return holdOnce();
    }

    int HandleRScript(RedeScreen*) override { return kDone; }
};

// Makes the end that follows a defeat.
class ScriptBattleFail : public Script {
public:
    int HandleScript() override {
        if (BattleScreen* const screen = battleScreen()) screen->winFlag = 0;
        return kDone;
    }
};

class ScriptBattleEnd : public Script {
public:
    int HandleScript() override {
        // The recording stops before anything is decided, so it ends on each way out of this
        // method.
        BattleReplay::getInstance()->stopSaveReplay();
        BattleScreen* const screen = battleScreen();
        // In the scene of the victory it would start that scene again and again.
        if (!screen || screen->controler.state == BattleControler::kVictory) return kDone;
        // A battle against a guild boss counts as won whatever winFlag says, even after the defeat
        // command.
        const bool isWon = screen->winFlag || history->battleType == kGuildBossBattle;
        return isWon ? win(screen->controler) : lose(screen->controler);
    }

    int HandleRScript(RedeScreen*) override {
        if (history->storyMenuMode) ++handler->sceneIndex;
        return kDone;
    }

private:
    // The state set here makes HandleScript return early when the victory scene contains this
    // command too, so sceneNumber rises once for a victory. lose() leaves the number alone.
    int win(BattleControler& controler) const {
        controler.state = BattleControler::kVictory;
        // Stays the current list when the file has no scene for the victory.
        handler->setScriptListIsNuLL();
        handler->SetScriptList(ScriptHandler::kVictoryScene);
        ++history->sceneNumber;
        WinConditionTool::getInstance()->battleWon = true;
        return kHold;
    }

    static int lose(BattleControler& controler) {
        controler.state = BattleControler::kDefeat;
        BattleScreen::resetWindow();
        ChessStopMp3();
        return kDone;
    }
};

const CommandFamily kFamily{
    command<ScriptDelaySet>(ScriptDelaySet::kCode),
    command<ScriptSectionEnd>(12),
    command<ScriptBattleEnd>(13),
    command<ScriptBattleFail>(14),
    command<ScriptGameEnding>(15),
    command<ScriptSceneChange>(17),
    command<ScriptShowChoice>(18),
    command<ScriptDraw>(28),
    command<ScriptAskEffects>(113),
    command<ScriptSwitchSavefile>(116),
    command<ScriptSkipUncondition>(118),
};

} // namespace
