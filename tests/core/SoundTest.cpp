/*
 * Checks which files the sound calls ask for. Each request goes through played(), which ends the
 * audio engine, takes over the log while the request runs and returns the file names cut from its
 * lines. The settings, the war id and the last sound played are shared by the tests, so SetUp()
 * puts them in a known state first. An empty result means that nothing was asked for.
 */
#include "core/ChessSound.h"
#include "model/History.h"
#include "tests/core/GameFiles.h"

namespace {

// No sound is shipped here, and the log names each file that is missed.
class SoundTest : public GameFiles {
protected:
    void SetUp() override {
        GameFiles::SetUp();
        std::fill(std::begin(history->settingFlags), std::end(history->settingFlags), 1);
        history->curWarId = 0;
        // Sound 19 stays silent until another sound is played, so asking for 5 here clears a 19
        // left by an earlier test.
        played([] { playSound(5); });
    }

    static std::string played(const std::function<void()>& request) {
        std::string names;
        AudioEngine::getInstance()->end();
        // A line without ".mp3" is kept whole, because find() then gives npos. An unexpected
        // message therefore makes an expected "" fail too.
        setLogSink([&](const std::string& line) { names += line.substr(0, line.find(".mp3")) + " "; });
        request();
        // The sink refers to the local names, so it must be gone before this returns.
        setLogSink(nullptr);
        return names;
    }
};

} // namespace

TEST_F(SoundTest, NumbersNameFiles) {
    // From 100 on, the hundreds of a sound number choose the prefix and the last two digits the
    // file: 105 gives Se_m_05, 203 gives Se_e_03 and 612 gives Se_q_12. Below 100 the number is
    // only padded, so 7 gives Se07.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { ChessPlayMp3(5, true); }, "game/Musics/bg5 "},
        {[] { ChessPlayMp3(101, false); }, "game/Musics/ui_101 "},
        {[] { ChessPlayMp3(0, false); }, ""},
        {[] { ChessPlaySound(7); }, "game/Sounds/Se07 "},
        {[] { ChessPlaySound(12); }, "game/Sounds/Se12 "},
        {[] { playSound(4); }, "game/Sounds/Se04 "},
        {[] { playSound(105); }, "game/Sounds/Se_m_05 "},
        {[] { playSound_Repeat(203, 1); }, "game/Sounds/Se_e_03 "},
        {[] { playSound(612); }, "game/Sounds/Se_q_12 "},
        {[] { ChessPlayNetSound(3, "boss"); }, "game/Musics/boss_3 "},
        {[] { ChessPlayNetSound(3, nullptr); }, "game/Musics/ui_3 "},
        {[] { playHeroSound(12, 2); }, "game/Sounds/HERO_sound/12-2 "},
        {[] { playHeroSound(0, 2); }, ""},
        {[] { playSoundByPath(""); }, ""},
        {[] { PlayEffect(0); }, "game/Sounds/UI_sound/choice "},
        {[] { PlayEffect(142); }, "game/Sounds/UI_sound/shilianchou "},
        {[] { PlayEffect(2); }, ""},
        {[] { PlayEffect(200); }, ""},
    };
    for (const auto& [request, names] : cases) EXPECT_EQ(played(request), names);
    EXPECT_FLOAT_EQ(AudioEngine::getInstance()->getBackgroundMusicVolume(), 0.3f);
}

TEST_F(SoundTest, FireBurnsOnceUntilAnotherSound) {
    EXPECT_NE(played([] { playSound(19); }), "");
    EXPECT_EQ(played([] { playSound(19); }), "");
    played([] { playSound(5); });
    EXPECT_NE(played([] { playSound(19); }), "");
}

TEST_F(SoundTest, SettingsSilence) {
    history->settingFlags[kMusicSetting] = 0;
    EXPECT_EQ(played([] { ChessPlayMp3(10, false); }), "");
    // Music that is switched off still leaves its number in the history.
    EXPECT_EQ(history->curMusicId, 10);
    history->settingFlags[kSoundSetting] = 0;
    EXPECT_EQ(played([] {
                  for (const int type : {4, 5, 105, 203, 612}) playSound(type);
                  PlayEffect(0);
                  playHeroSound(1, 1);
                  ChessPlayESound(3, 1);
              }),
              "");
}

TEST_F(SoundTest, OneWarSilencesTheMusicForGood) {
    // War 326 silences the process for good, so this runs in a child process and the other tests
    // keep their music. The threadsafe style starts the test program afresh for it.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto silenced = [] {
        history->curWarId = 326;
        std::string names = played([] { ChessPlayMp3(5, true); });
        history->curWarId = 1;
        names += played([] { ChessPlayMp3(5, true); }) + played([] { playSound(4); });
        // Sound 5 must still be heard, which shows that the log is listened to and the silence
        // before it is real.
        return names.empty() && played([] { playSound(5); }) != "";
    };
    EXPECT_EXIT(std::_Exit(silenced() ? 0 : 1), testing::ExitedWithCode(0), "");
}
