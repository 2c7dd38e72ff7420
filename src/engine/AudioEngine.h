// Sound.
#pragma once

#include <memory>
#include <string>

namespace engine {

// Missing and damaged files are silence and one log line.
class AudioEngine {
public:
    static AudioEngine* getInstance();
    void playBackgroundMusic(const std::string& path, bool loop = false);
    void stopBackgroundMusic(bool releaseData = false);
    void pauseBackgroundMusic();
    void resumeBackgroundMusic();
    bool isBackgroundMusicPlaying() const;
    void setBackgroundMusicVolume(float volume);
    float getBackgroundMusicVolume() const { return musicVolume; }
    // An id for stopEffect; 0 when nothing plays. The pitch stays the file's own.
    unsigned playEffect(const std::string& path, bool loop = false, float pitch = 1, float pan = 0, float gain = 1);
    void stopEffect(unsigned id);
    void stopAllEffects();
    void setEffectsVolume(float volume);
    void preloadEffect(const std::string& path);
    void unloadEffect(const std::string& path);
    void end();
    // What was last asked for, for tests and the settings screen.
    const std::string& getMusicPath() const { return musicPath; }

private:
    AudioEngine() = default;
    bool open();
    struct Sounds;
    std::shared_ptr<Sounds> sounds;
    std::string musicPath;
    float musicVolume = 1, effectsVolume = 1;
    bool unavailable = false;
};

} // namespace engine
