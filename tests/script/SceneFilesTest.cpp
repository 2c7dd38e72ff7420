/*
 * Checks how scene files are read, from single words up to the files of every war. Files are made
 * in two ways: fileOf sets them down word by word, and assembled translates readable lines.
 * DecodeScenes then either loads the scenes, with true, or only scans them for the map and the
 * places, with false. The tests compare the codes of the resulting list, what is left after a file
 * was refused, and the complaints of the assembler. The last test loads the real files and plays
 * each opening up to a fixed command.
 */
#include "script/commands/ForceCommands.h"
#include "tests/script/ScriptTest.h"

namespace {

using SceneFiles = ScriptTest;

// Each word becomes two bytes, the low one first: 300 is written as 0x2C, 0x01, and -1 as two
// bytes of 0xFF.
std::string bytesOf(std::initializer_list<int> words) {
    std::string bytes;
    for (const int word : words) bytes += {static_cast<char>(word), static_cast<char>(word >> 8)};
    return bytes;
}

// A file of one scene, given word by word.
std::string fileOf(std::initializer_list<int> scene) {
    // Ten bytes of heading and a four-byte offset come first, so the only scene begins at byte 14.
    return std::string(10, 'x') + bytesOf({14, 0}) + bytesOf(scene);
}

std::vector<int> each(const ScriptList& list, const std::function<int(const Script&)>& figure) {
    std::vector<int> figures;
    for (const auto& command : list) figures.push_back(figure(*command));
    return figures;
}

std::vector<int> codesOf(const ScriptList& list) {
    return each(list, [](const Script& command) { return command.code; });
}

TEST_F(SceneFiles, FillersAndSerialNumbersFollowTheBlocks) {
    constexpr int kFiller = 77;
    // clang-format off
    ASSERT_TRUE(scripts.DecodeScenes(fileOf({2,
        kFiller, 66, 1, 1, 67, kFiller, 16, 0, 0, 0,
        kFiller, 12, 2, kFiller, 'a', 0, kFiller, 1, 2, kFiller, 'b', kFiller, 0, 0}), true));
    // clang-format on
    scripts.SetScriptList(0);
    EXPECT_EQ(codesOf(*scripts.commandList), (std::vector{66, 1, 1, 67, 16, 0, 0, 0, 12, 2, 1, 2, 0, 0}));
    EXPECT_EQ(each(*scripts.commandList, [](const Script& command) { return command.serialNumber; }),
              (std::vector{2, 3, 4, 5, 6, 7, 8, 9, 11, 12, 14, 15, 16, 17}));
}

// A command that reads more or less than the assembler writes takes the next code with it.
TEST_F(SceneFiles, EveryCommandReadsWhatTheAssemblerWrites) {
    // The tool is looked for beside the running test program, whatever the working directory is.
    const auto tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "vxresources";
    FILE* const list = popen((tool.string() + " --commands").c_str(), "r");
    // Arguments are all given as 1, so a command that jumps needs a label 1 in the scene.
    std::string script = "label 1\n";
    std::vector<int> expected;
    for (char line[512]; fgets(line, sizeof line, list);) {
        std::istringstream words(line);
        int code = 0;
        std::string name;
        words >> code >> name;
        if (code == Script::kBlockStart) continue;
        // A name with a comma at its end heads a block and gets one indented unit line instead of
        // arguments. Any other command gets a 1 for each word up to the first in square brackets.
        script += name.ends_with(',') ? name.substr(0, name.size() - 1) + "\n unit 1 1 1" : name;
        for (std::string word; !name.ends_with(',') && words >> word && word[0] != '[';) script += " 1";
        script += "\nnothing\n";
        // Each command is followed by a "nothing", code 12, which would come out wrong if the
        // command had read too much or too little.
        expected.insert(expected.end(), {code, 12});
    }
    pclose(list);
    expected.push_back(Script::kBlockEnd);
    load(script);
    EXPECT_EQ(codesOf(*scripts.commandList), expected);

    for (int code = 2; code <= 121; ++code) {
        const bool hasNoCommand = std::set{16, 30, 68, 73, 81, 106}.count(code);
        // Exactly one of the two must hold: a code of the set is missing from the list, and any
        // other one from 2 to 121 is there.
        EXPECT_NE(std::count(expected.begin(), expected.end(), code) > 0, hasNoCommand) << code;
    }
}

TEST_F(SceneFiles, ADamagedFileLoadsNothing) {
    const std::string file = assembled("scene\n if_flags on=1,2\n  message 25 101\nscene\n wait 3\n");
    // This scene must survive every refused file below, which shows that decoding replaces the old
    // scenes only on success.
    load("nothing");
    for (size_t length = 0; length < file.size(); ++length)
        EXPECT_FALSE(scripts.DecodeScenes(file.substr(0, length), true)) << length;
    // Bytes 14 to 17 hold the offset of the second scene. They become 0x7fffffff and -1, one far
    // behind the end and one before the beginning.
    for (const int offset : {0x7fff, -1})
        EXPECT_FALSE(scripts.DecodeScenes(file.substr(0, 14) + bytesOf({-1, offset}) + file.substr(18), true));
    EXPECT_FALSE(scripts.LoadSFileName("nowhere"));
    EXPECT_EQ(scripts.sceneCount(), 1);
    EXPECT_EQ(scripts.currentCommand->code, 12);

    // Unlike the failed load above, this one leaves nothing to run.
    EXPECT_FALSE(scripts.LoadRFileName("nowhere"));
    EXPECT_EQ(scripts.RunScript(), 0);
    EXPECT_TRUE(scripts.DecodeScenes(file, true));
    EXPECT_EQ(scripts.sceneCount(), 2);
}

TEST_F(SceneFiles, AScanFindsTheMapAndThePlacesWithoutRunning) {
    const std::string opening = "variable 4071 set 123\nbackground map=6\nplace_own 1 2 3\nvariable 5004 set 1\n";
    // With false nothing is carried out or kept: variable 4071 stays 0 and no scene is stored, but
    // the places are collected.
    ASSERT_TRUE(scripts.DecodeScenes(assembled(oneScene(opening + "variable 5006 set 9\nplace_own 1 4 5")), false));
    EXPECT_EQ(scripts.scannedMapNumber, 107);
    EXPECT_EQ(each(scripts.dispatchList,
                   [](const Script& place) { return static_cast<const ScriptDispatchOwn&>(place).ownIndex; }),
              (std::vector{1, 33}));
    EXPECT_EQ(scriptVariable(4071), 0);
    EXPECT_EQ(scripts.sceneCount(), 0);

    ASSERT_TRUE(scripts.DecodeScenes(assembled(oneScene(opening + "place_own 1 4 5\nplace_own 2 4 5")), false));
    // The places of the scan before must be gone as well.
    EXPECT_TRUE(scripts.dispatchList.empty());
}

TEST_F(SceneFiles, TheAssemblerNamesTheLineOfASlip) {
    const std::pair<const char*, const char*> cases[] = {
        {"wait 1\ndance", "script:3: no command"},
        {"place_own 0 1", "script:2: \"y\" is missing"},
        {"wait 1 2", "script:2: \"2\" is too much"},
        {"place_own 0 1 1 sideways", "script:2: \"sideways\" is neither"},
        {"music 40000", "script:2: 40000 does not fit"},
        {"say 0 hello", "script:2: generals and items are numbered from 1"},
        {"jump away", "script:2: the scene has no label"},
        {"if_victory\n   end\n lose", "script:4: the line is indented like none"},
        {"enemies\n wait 1", "script:3: expected"},
    };
    for (const auto& [lines, expected] : cases) {
        std::string complaint;
        EXPECT_EQ(assembled(oneScene(lines), &complaint), "");
        EXPECT_TRUE(complaint.starts_with(expected)) << complaint;
    }
}

TEST_F(SceneFiles, EveryWarOpensWithBothArmiesOnGroundOfTheirOwn) {
    // Their opponents are the server's line-ups.
    const std::set<std::string> kOfLineUps = {"S4000", "S7131", "S7136", "S8001", "S9001", "S50001"};
    ASSERT_GT(vxData->m_mNetWarInfo.size(), 200);
    for (const auto& [warId, war] : vxData->m_mNetWarInfo) {
        SCOPED_TRACE(warId);
        // Each file replaces the one before, so the checks below are about the last scene of the
        // war, the same that rbegin names.
        for (const auto& [place, name] : war->scenes) ASSERT_TRUE(scripts.LoadSFileName(name.c_str()));
        EXPECT_EQ(scripts.sceneCount(), 3);
        if (kOfLineUps.count(war->scenes.rbegin()->second)) continue;

        history->clearSceneData();
        history->curWarId = warId;
        history->GenerateMapArray(war->map - 1);
        history->teamSlots.clear();
        // A rider, a cart and a dancer among them.
        for (const int heroId : {2, 16, 23, 1, 3})
            if (std::ssize(history->teamSlots) < war->number_limit)
                history->teamSlots.emplace(history->teamSlots.size(), heroId - 1);
        // The opening runs until command 28 is the current one. An opening that ended earlier
        // would fail, because RunScript must return 1 each time.
        scripts.SetScriptList(ScriptHandler::kOpeningScene);
        while (scripts.currentCommand->code != 28) ASSERT_EQ(scripts.RunScript(), 1);

        EXPECT_EQ(history->getBattleOwnNum(), std::ssize(history->teamSlots));
        EXPECT_GT(history->getBattleEnemyNum(), 0);
        EXPECT_GT(history->GetMaxRound(), 0);
        for (HistoryActor* general : generalsOnField(Side::both)) {
            // If two generals shared a cell, the lookup would return only one of them and fail for
            // the other.
            EXPECT_EQ(generalOnCell(general->cellX, general->cellY), general) << general->actorId;
            // The grid is indexed by row first, and at throws for a general who stands off the
            // map.
            const int terrain = history->terrainGrid.at(general->cellY).at(general->cellX);
            EXPECT_NE(vxData->m_ppJobWalk[general->getJobId()][terrain], ChessData::kImpassable) << general->actorId;
            EXPECT_GT(general->GetCurHp(), 0);
            // An army would overwrite what the player has made of him.
            EXPECT_TRUE(general->camp == kOwnCamp || !vxData->m_mDicHero[general->actorId]->cost) << general->actorId;
        }
    }
}

} // namespace
