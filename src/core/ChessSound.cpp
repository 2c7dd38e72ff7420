/*
 * Turns sound numbers into file names and plays them if the player's settings allow. The audio
 * engine has two ways: effects, and the background music, which the fanfare and the surroundings
 * also use and so take the music's place. The numbers of scripts enter at playSound and are spread
 * by range over the functions for each family. The last music asked for is remembered in history
 * and isSceneMusic, so that playLastMusic can bring it back.
 */
#include "core/ChessSound.h"

#include "core/ChessFile.h"
#include "core/Fmt.h"
#include "core/LastMusic.h"
#include "model/History.h"

namespace {

constexpr int kSilencingWar = 326;
constexpr int kFanfare = 4; // plays in place of the music
constexpr int kFire = 19;
constexpr float kMusicVolume = 0.3f;

// Once set, no music starts any more.
bool isPlay326 = false;
// Of the music that was last asked for.
bool isSceneMusic = false;
// The fire is burning: asking for it again starts no second one.
bool fire_seted = false;

bool musicOn() { return history->settingFlags[kMusicSetting] != 0; }
bool effectsOn() { return history->settingFlags[kSoundSetting] != 0; }

// Returned as a copy, because the buffer behind getRespath changes with the next call.
std::string soundPath(const std::string& name) {
    const char* path = getRespath(name.c_str(), 0, 0);
    ChessFile::saveResourceGen(path);
    return path;
}

int playEffectFile(const std::string& name) {
    if (!effectsOn()) return 0;
    return static_cast<int>(AudioEngine::getInstance()->playEffect(soundPath(name)));
}

void playMusicFile(const std::string& name, bool loop) {
    AudioEngine::getInstance()->playBackgroundMusic(soundPath(name), loop);
}

// Null for an id without a sound, which ChessPlayByPath passes over in silence.
const char* interfaceSound(int id) {
    switch (id) {
    case 0: return "choice";
    case 1: return "cancel";
    case 137: return "close";
    case 138: return "return";
    case 139: return "equip";
    case 140: return "compose";
    case 141: return "collection";
    case 142: return "shilianchou";
    case 143: return "step_up";
    case 144: return "recruit";
    case 145: return "sign";
    case 146: return "reward";
    case 147: return "table";
    default: return nullptr;
    }
}

} // namespace

// The request is noted before the setting is checked, so that playLastMusic can start it once
// music is switched on. Id 5 plays "Musics/bg5.mp3" for a scenario and "Musics/ui_5.mp3" for a
// screen.
void ChessPlayMp3(int id, bool scenario) {
    history->curMusicId = id;
    isSceneMusic = scenario;
    if (!musicOn()) return;
    if (history->curWarId == kSilencingWar) isPlay326 = true;
    if (isPlay326) return;
    // Whoever asks for the last music before any has played.
    if (id == 0) return ChessStopMp3();
    AudioEngine::getInstance()->setBackgroundMusicVolume(kMusicVolume);
    playMusicFile(Fmt(scenario ? "Musics/bg%d.mp3" : "Musics/ui_%d.mp3", id), true);
}

void playLastMusic() { ChessPlayMp3(history->curMusicId, isSceneMusic); }

void ChessStopMp3() { AudioEngine::getInstance()->stopBackgroundMusic(true); }

// The fanfare plays once through the music player and leaves curMusicId alone, so playLastMusic
// still knows what to resume.
int ChessPlaySound(int number) {
    const std::string name = Fmt("Sounds/Se%02d.mp3", number);
    if (number != kFanfare) return playEffectFile(name);
    if (!effectsOn()) return 0;
    if (history->curWarId != kSilencingWar && !isPlay326) playMusicFile(name, false);
    return 1;
}

int ChessPlayMSound(int number) { return playEffectFile(Fmt("Sounds/Se_m_%02d.mp3", number)); }

int ChessPlayQSound(int number) { return playEffectFile(Fmt("Sounds/Se_q_%02d.mp3", number)); }

// Surroundings take the music's place too, but aren't noted as the last music.
int ChessPlayESound(int number, int loop) {
    if (!effectsOn()) return 0;
    playMusicFile(Fmt("Sounds/Se_e_%02d.mp3", number), loop != 0);
    return 1;
}

void ChessPlayNetSound(int id, const char* name) { playEffectFile(Fmt("Musics/%s_%d.mp3", name ? name : "ui", id)); }

// 255 stands for no repetition and matters only to surroundings.
void playSound(int type) { playSound_Repeat(type, 255); }

// Each range is brought back to its family's own numbers: 105 plays "Se_m_05", 203 "Se_e_03" and
// 612 "Se_q_12".
void playSound_Repeat(int type, int repeat) {
    if (!effectsOn()) return;
    if (type == kFire && fire_seted) return;
    // Any other sound clears the flag, after which the fire can be started anew.
    fire_seted = type == kFire;
    const bool surroundings = type >= 200 && type <= 599;
    if (surroundings || type == kFanfare) AudioEngine::getInstance()->stopAllEffects();

    if (type <= 99)
        ChessPlaySound(type);
    else if (type <= 199)
        ChessPlayMSound(type - 100);
    else if (surroundings)
        ChessPlayESound(type - 200, repeat != 255);
    else
        ChessPlayQSound(type - 600);
}

// Ids of 0 and below have no voice; general 12 with number 3 plays "12-3.mp3".
void playHeroSound(int heroId, int number) {
    if (heroId > 0) playSoundByPath(Fmt("Sounds/HERO_sound/%d-%d.mp3", heroId, number));
}

// Running effects are stopped first, so that one voice doesn't talk over another.
void playSoundByPath(const std::string& path) {
    if (path.empty() || !effectsOn()) return;
    AudioEngine::getInstance()->stopAllEffects();
    playEffectFile(path);
}

void PlayEffect(int id) { ChessPlayByPath(id); }

void ChessPlayByPath(int id) {
    const char* name = interfaceSound(id);
    if (name) playEffectFile(Fmt("Sounds/UI_sound/%s.mp3", name));
}
