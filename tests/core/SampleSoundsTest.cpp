/*
 * Checks the texts made from numbers and times, then plays sounds and music and expects nothing to
 * be logged. The second test leaves the search for sound numbers to a tool and looks only at its
 * exit code.
 */
#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "tests/Fixture.h"
#include "tests/Paths.h"

namespace {

class SampleSounds : public Fixture {
protected:
    void SetUp() override {
        Fixture::SetUp();
        FunctionConst::initInstance();
        LL("", true);
        history->settingFlags[kMusicSetting] = history->settingFlags[kSoundSetting] = 1;
    }
};

} // namespace

TEST_F(SampleSounds, SpeaksAndSounds) {
    EXPECT_EQ(funConst->GamePath, "game");
    EXPECT_STREQ(IntToCN(10305), "一万零三百零五");
    // 1234567 / 10000 is 123.4567; the rest is cut off.
    EXPECT_STREQ(IntToStringEx(1234567), "123万");
    EXPECT_NE(std::string(getTimeString()).find("日"), std::string::npos);
    // A percent sign would be a placeholder left unfilled.
    EXPECT_EQ(std::string(getTimeString()).find('%'), std::string::npos);

    EXPECT_GT(ChessPlaySound(7), 0);
    for (const int id : {0, 1, 137, 138, 139, 140, 141, 142, 143, 144, 145, 146, 147}) PlayEffect(id);
    ChessPlayMp3(101, false);
    EXPECT_TRUE(AudioEngine::getInstance()->isBackgroundMusicPlaying());
    ChessStopMp3();
    EXPECT_FALSE(AudioEngine::getInstance()->isBackgroundMusicPlaying());
    EXPECT_EQ(logged, std::vector<std::string>());
}

// Numbers of sounds stand in code, tables and scripts alike.
TEST_F(SampleSounds, AllThatArePlayedAreMadeAndHeard) {
    // The tool is looked for beside the running test program, whatever the current folder is.
    const std::string tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "vxresources";
    EXPECT_EQ(
        std::system(("cd " + sourceFolder() + " && " + tool + " --sounds resources build/game src >/dev/null").c_str()),
        0);
}
