/*
 * Plays a generated WAV and a cut-off one through the shared audio engine and checks what it
 * reports. The silent sound carries an mp3 name, so the engine has to go by content. Later steps
 * build on earlier ones: the music stays on until the broken file replaces it.
 */
#include "TestFolder.h"

namespace {

// A second of silence.
std::string silence() {
    const uint32_t length = 22050 * 2;
    std::string wav = "RIFF....WAVEfmt ";
    const auto add = [&](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) wav += char(value >> (8 * i));
    };
    add(16, 4), add(1, 2), add(1, 2), add(22050, 4), add(length, 4), add(2, 2), add(16, 2);
    wav += "data";
    add(length, 4);
    // RIFF counts what follows its first 8 bytes: the header is 44 bytes here, so 44 - 8 + 44100 =
    // 44136, written over the four dots.
    const uint32_t whole = uint32_t(wav.size()) - 8 + length;
    memcpy(&wav[4], &whole, 4);
    return wav + std::string(length, '\0');
}

} // namespace

TEST(Audio, PlaysByContentAndForgivesWhatIsMissing) {
    TestFolder folder;
    folder.write("sound.mp3", silence());
    folder.write("broken.mp3", "RIFF and no more");
    AudioEngine* audio = AudioEngine::getInstance();
    LogLines log;
    audio->playBackgroundMusic(folder / "sound.mp3", true);
    EXPECT_TRUE(audio->isBackgroundMusicPlaying());
    audio->pauseBackgroundMusic();
    EXPECT_FALSE(audio->isBackgroundMusicPlaying());
    audio->resumeBackgroundMusic();
    audio->playBackgroundMusic(audio->getMusicPath(), true);
    EXPECT_EQ(audio->getMusicPath(), folder / "sound.mp3");
    EXPECT_TRUE(audio->isBackgroundMusicPlaying());
    const unsigned first = audio->playEffect(folder / "sound.mp3"),
                   second = audio->playEffect(folder / "sound.mp3", true);
    EXPECT_NE(first, 0u);
    EXPECT_NE(first, second);
    audio->stopEffect(first);
    audio->stopEffect(first);
    audio->stopAllEffects();
    EXPECT_TRUE(audio->isBackgroundMusicPlaying());
    EXPECT_TRUE(log.lines.empty());

    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(audio->playEffect(folder / "broken.mp3"), 0u);
        EXPECT_EQ(audio->playEffect(folder / "none.mp3"), 0u);
    }
    // Four failed calls but two lines: each bad file is reported once for effects, while the music
    // attempt below adds a third.
    EXPECT_EQ(log.lines.size(), 2u);
    audio->playBackgroundMusic(folder / "broken.mp3");
    EXPECT_FALSE(audio->isBackgroundMusicPlaying());
    EXPECT_EQ(log.lines.size(), 3u);
    audio->end();
    EXPECT_FALSE(audio->isBackgroundMusicPlaying());
}
