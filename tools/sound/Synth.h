#pragma once

#include <cstdint>
#include <string>
#include <vector>

constexpr int kRate = 32000;

// Sound being made: instruments add to it at a time in seconds.
class Synth {
public:
    // A loop's tail sounds on at its beginning, so that it repeats without a seam.
    Synth(float seconds, bool loop, uint32_t seed)
        : wave(size_t(seconds * kRate)), loop(loop), chance(seed * 747796405u + 2891336453u) {}

    void pluck(float at, float pitch, float volume, float ring = 1.6f, float bright = 0.5f); // zither, lute
    void flute(float at, float pitch, float volume, float length);
    void fiddle(float at, float pitch, float volume, float length);
    void drum(float at, float pitch, float volume, float length = 0.35f);
    void bell(float at, float pitch, float volume, float length); // chimes and, low and long, gongs
    void click(float at, float pitch, float volume);              // wood block
    void tone(float at, float from, float to, float volume, float length);
    // Air, water, fire, cloth: noise around a pitch that may wander.
    void rush(float at, float from, float to, float volume, float length, float narrow = 1, float attack = 0.1f);
    // The same, evenly loud where each begins in the middle of the one before.
    void air(float at, float from, float to, float volume, float narrow);

    float random(); // from -1 to 1

    // With an echo of a hall, and as loud as told in LUFS: a loop as a whole, an
    // effect where it is loudest. Short and sharp ones stay below that.
    std::string ogg(float hall, float loudness) const;

private:
    template <typename Fade>
    void noise(float at, float from, float to, float volume, float length, float narrow, Fade fade);
    template <typename Sample>
    void add(float at, float length, Sample sample); // sample(seconds since the start)

    std::vector<float> wave;
    bool loop;
    uint32_t chance;
};
