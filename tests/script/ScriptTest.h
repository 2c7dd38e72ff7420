// Runs readable scene scripts on a battlefield without a screen. They go through the
// resource tool, so that the assembler and the commands are held against each other.
#pragma once

#include "core/Chess.h"
#include "script/Forces.h"
#include "script/ScriptHandler.h"
#include "script/ScriptVariables.h"
#include "tests/battle/Battlefield.h"

// The scene file of a script; empty when the tool refuses it, and then `complaint` says why.
inline std::string assembled(const std::string& script, std::string* complaint = nullptr) {
    namespace fs = std::filesystem;
    const fs::path folder = fs::temp_directory_path() / ("vxscenes-" + std::to_string(getpid()));
    const auto contentOf = [&folder](const char* name) {
        std::ifstream file(folder / name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    fs::create_directories(folder);
    std::ofstream(folder / "script") << script;
    const fs::path tool = fs::read_symlink("/proc/self/exe").parent_path() / "vxresources";
    const std::string call = "cd " + folder.string() + " && " + tool.string() + " --scenes script file 2>complaint";
    const bool isRefused = std::system(call.c_str()) != 0;
    EXPECT_TRUE(complaint || !isRefused) << contentOf("complaint");
    if (complaint) *complaint = contentOf("complaint");
    const std::string file = contentOf("file");
    fs::remove_all(folder);
    return file;
}

// The lines, none of them indented, as the only scene of a script.
inline std::string oneScene(const std::string& lines) {
    std::string script = "scene\n";
    std::istringstream text(lines);
    for (std::string line; std::getline(text, line);) script += ' ' + line + '\n';
    return script;
}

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
