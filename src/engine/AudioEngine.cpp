/*
 * Plays one piece of music and up to 32 effects at once through SDL_mixer. The first play or
 * preload opens the device, and from then on all that is loaded hangs on one Sounds object; while
 * that is null, volumes are only kept for later and stops have nothing to halt. Effects are read
 * once and kept by path until unloaded, music is read anew at each start. end() drops the object,
 * which closes the device, and the next play opens it again.
 */
#include "engine/AudioEngine.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

namespace {

const int kChannels = 32;

// 0.5 becomes 64 of the mixer's 128, 0.3 becomes 38; what lies outside 0 to 1 is cut first.
int toMixer(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME)); }

// The content says what kind of sound it is; the name's ending may say anything.
SDL_RWops* openSound(const std::string& path) {
    const std::string file = FileUtils::getInstance()->fullPathForFilename(path);
    return file.empty() ? nullptr : SDL_RWFromFile(file.c_str(), "rb");
}

} // namespace

// What the mixer holds.
struct AudioEngine::Sounds {
    Mix_Music* music = nullptr;
    std::map<std::string, Mix_Chunk*> effects; // null: could not be read
    std::array<unsigned, kChannels> playing{}; // the id that a channel was given last
    unsigned lastId = 0;

    // Halting comes before freeing, since channels still read from the chunks, and closing comes
    // last, since freeing needs the mixer open.
    ~Sounds() {
        Mix_HaltChannel(-1);
        Mix_HaltMusic();
        if (music) Mix_FreeMusic(music);
        for (const auto& [path, chunk] : effects) {
            if (chunk) Mix_FreeChunk(chunk);
        }
        Mix_CloseAudio();
    }

    Mix_Chunk* load(const std::string& path) {
        if (const auto known = effects.find(path); known != effects.end()) return known->second;
        SDL_RWops* file = openSound(path);
        Mix_Chunk* chunk = file ? Mix_LoadWAV_RW(file, 1) : nullptr;
        if (!chunk) log("%s: missing or damaged sound (%s)", path.c_str(), Mix_GetError());
        // A failure is kept as null, so a broken file is read and logged once, not at each play.
        return effects[path] = chunk;
    }
};

AudioEngine* AudioEngine::getInstance() {
    static AudioEngine instance;
    return &instance;
}

// Without a sound card everything is silent, after one log line.
bool AudioEngine::open() {
    // A failed attempt counts as an answer too and is not repeated until end() clears it.
    if (sounds || unavailable) return sounds != nullptr;
    unavailable = SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
                  Mix_OpenAudio(MIX_DEFAULT_FREQUENCY, MIX_DEFAULT_FORMAT, 2, 1024) != 0;
    if (unavailable) {
        log("no sound: %s", SDL_GetError());
        return false;
    }
    Mix_AllocateChannels(kChannels);
    sounds = std::make_shared<Sounds>();
    return true;
}

void AudioEngine::end() {
    sounds = nullptr;
    musicPath.clear();
    unavailable = false;
}

// --- music ------------------------------------------------------------------

// Works on a copy of the path: it may be our own musicPath, which stopping clears.
void AudioEngine::playBackgroundMusic(const std::string& wanted, bool loop) {
    const std::string path = wanted;
    stopBackgroundMusic(true);
    // Set before the device is tried, so getMusicPath answers even when nothing can be heard.
    musicPath = path;
    if (!open()) return;
    SDL_RWops* file = openSound(path);
    // The 1 hands the open file to the mixer, which closes it even when loading fails.
    sounds->music = file ? Mix_LoadMUS_RW(file, 1) : nullptr;
    if (!sounds->music || Mix_PlayMusic(sounds->music, loop ? -1 : 0) != 0) {
        log("%s: missing or damaged music (%s)", path.c_str(), Mix_GetError());
        return;
    }
    Mix_VolumeMusic(toMixer(musicVolume));
}

void AudioEngine::stopBackgroundMusic(bool releaseData) {
    musicPath.clear();
    if (!sounds) return;
    Mix_HaltMusic();
    if (!releaseData || !sounds->music) return;
    Mix_FreeMusic(sounds->music);
    sounds->music = nullptr;
}

void AudioEngine::pauseBackgroundMusic() {
    if (sounds) Mix_PauseMusic();
}

void AudioEngine::resumeBackgroundMusic() {
    if (sounds) Mix_ResumeMusic();
}

// To the mixer a paused piece is still playing, hence the second question.
bool AudioEngine::isBackgroundMusicPlaying() const { return sounds && Mix_PlayingMusic() && !Mix_PausedMusic(); }

void AudioEngine::setBackgroundMusicVolume(float volume) {
    musicVolume = std::clamp(volume, 0.0f, 1.0f);
    if (sounds) Mix_VolumeMusic(toMixer(musicVolume));
}

// --- effects ----------------------------------------------------------------

unsigned AudioEngine::playEffect(const std::string& path, bool loop, float, float pan, float gain) {
    if (!open()) return 0;
    Mix_Chunk* chunk = sounds->load(path);
    // -1 asks for any free channel; with all 32 busy the answer is -1 and the effect is dropped.
    const int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return 0;
    Mix_Volume(channel, toMixer(gain * effectsVolume));
    // One side gets quieter while the other stays full: pan 0.5 gives left 127 and right 255, pan
    // 0 gives 255 for both.
    const float right = std::clamp(1 + pan, 0.0f, 1.0f), left = std::clamp(1 - pan, 0.0f, 1.0f);
    Mix_SetPanning(channel, static_cast<uint8_t>(left * 255), static_cast<uint8_t>(right * 255));
    return sounds->playing[static_cast<size_t>(channel)] = ++sounds->lastId;
}

void AudioEngine::stopEffect(unsigned id) {
    // Channels not yet used hold 0, so a search for 0 would find one of them.
    if (!sounds || id == 0) return;
    // A channel given to a newer effect holds the newer id, so an old id finds nothing and cannot
    // stop another sound.
    const auto channel = std::find(sounds->playing.begin(), sounds->playing.end(), id);
    if (channel != sounds->playing.end()) Mix_HaltChannel(static_cast<int>(channel - sounds->playing.begin()));
}

void AudioEngine::stopAllEffects() {
    if (sounds) Mix_HaltChannel(-1);
}

void AudioEngine::setEffectsVolume(float volume) {
    effectsVolume = std::clamp(volume, 0.0f, 1.0f);
    if (sounds) Mix_Volume(-1, toMixer(effectsVolume));
}

void AudioEngine::preloadEffect(const std::string& path) {
    if (open()) sounds->load(path);
}

void AudioEngine::unloadEffect(const std::string& path) {
    if (!sounds) return;
    const auto effect = sounds->effects.find(path);
    if (effect == sounds->effects.end()) return;
    if (effect->second) Mix_FreeChunk(effect->second);
    sounds->effects.erase(effect);
}

} // namespace engine
