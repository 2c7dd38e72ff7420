// Runs readable scene scripts on a battlefield without a screen.
#pragma once

#include "core/Chess.h"
#include "script/Forces.h"
#include "script/ScriptHandler.h"
#include "script/ScriptVariables.h"
#include "tests/battle/Battlefield.h"
#include "tests/script/Assembled.h"

class ScriptTest : public Battlefield {
protected:
    ScriptTest() {
        Script::test_index = 0;
        std::fill(std::begin(history->scriptFlags), std::end(history->scriptFlags), 0);
        std::fill(std::begin(history->scriptShorts), std::end(history->scriptShorts), 0);
        history->teamSlots.clear();
        history->bossSet.clear();
        history->curWarId = 101;
        history->clearSceneData();
        history->SetCurRound(1, 0);
    }

    void load(const std::string& lines) {
        ASSERT_TRUE(scripts.DecodeScenes(assembled(oneScene(lines)), true));
        scripts.SetScriptList(0);
    }

    // Runs the current list to its end; the number of frames, the last one included.
    int finish() {
        int frames = 1;
        while (scripts.RunScript() && frames < 1000) ++frames;
        return frames;
    }

    int run(const std::string& lines) {
        load(lines);
        return finish();
    }

    // Whether the block of that test runs. Either way the stack of tests is level afterwards.
    bool holds(const std::string& test) {
        constexpr int kFlag = 9000;
        setScriptFlag(kFlag, false);
        Script::test_index = 3;
        run(test + "\n set_flag 9000");
        EXPECT_EQ(Script::test_index, 2) << test; // the end of the section takes one
        return scriptFlag(kFlag);
    }

    ScriptHandler scripts;
};
