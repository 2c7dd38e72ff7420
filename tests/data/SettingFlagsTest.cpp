/*
 * Checks that the setting flags survive a trip through setting_flag.dat and what a missing, broken
 * or partial file leaves, each test working on a fresh global History and its own writable path.
 */
#include "core/ChessFile.h"
#include "model/History.h"
#include "tests/data/TableFolder.h"

namespace {

class SettingFlags : public TableFolder {
protected:
    SettingFlags() {
        FileUtils::getInstance()->setWritablePath(root.string() + "/");
        history = new History;
    }
    ~SettingFlags() override {
        delete history;
        history = formerHistory;
        FileUtils::getInstance()->setWritablePath(formerPath);
    }

    static std::vector<int> flags() { return {std::begin(history->settingFlags), std::end(history->settingFlags)}; }

private:
    const std::string formerPath = FileUtils::getInstance()->getWritablePath();
    // Member initialisers run before the constructor body, so this and formerPath still catch the
    // globals from before the test.
    History* formerHistory = history;
};

TEST_F(SettingFlags, StartWithEverythingOn) {
    vxData->loadSettingFlag();
    EXPECT_EQ(flags(), (std::vector<int>{1, 1, 1, 1, 1, 1, 1, 1, 0}));
    // Broken JSON ends in the same defaults as no file: the speed at 0, the others on.
    write("setting_flag.dat", "[{");
    vxData->loadSettingFlag();
    EXPECT_EQ(flags(), (std::vector<int>{1, 1, 1, 1, 1, 1, 1, 1, 0}));
}

TEST_F(SettingFlags, SurviveARestart) {
    history->settingFlags[kMusicSetting] = 0;
    history->settingFlags[kWalkSetting] = -3;
    history->settingFlags[kSpeedSetting] = 2;
    vxData->saveSettingFlag();
    EXPECT_EQ(FileUtils::getInstance()->getStringFromFile(root / "setting_flag.dat"),
              R"([{"setting_flag0":0,"setting_flag1":1,"setting_flag2":1,"setting_flag3":1,"setting_flag4":1,)"
              R"("setting_flag5":1,"setting_flag6":-3,"setting_flag7":1,"setting_flag8":2}])"
              "\n");
    const std::vector<int> saved = flags();
    std::fill(std::begin(history->settingFlags), std::end(history->settingFlags), 9);
    vxData->loadSettingFlag();
    EXPECT_EQ(flags(), saved);
}

TEST_F(SettingFlags, LastObjectWinsAndMissingFlagsAreOff) {
    // 257 comes back as 1, its low byte, and flag 1 is lost because the last object does not name
    // it.
    write("setting_flag.dat", R"([{"setting_flag0": 1, "setting_flag1": 1}, {"setting_flag0": 257}])");
    vxData->loadSettingFlag();
    EXPECT_EQ(flags(), (std::vector<int>{1, 0, 0, 0, 0, 0, 0, 0, 0}));
}

} // namespace
