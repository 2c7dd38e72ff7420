#include "sound/Music.h"

#include <cmath>

#include "sound/Synth.h"

namespace {

const std::vector<std::string> kMoods = {"calm", "grand", "march", "battle", "tense", "sad", "feast", "night"};

struct Manner {
    float beat;  // seconds
    float root;  // pitch of the scale's first note
    bool minor;  // the scale begins on its fifth note
    int lead;    // 0 zither, 1 flute, 2 fiddle
    int drums;   // 0 none, 1 soft, 2 marching, 3 driving
    int strings; // plucked notes a beat
    float lift;  // how lively the melody's rhythm is
};

const Manner kManners[] = {
    {0.62f, 220, false, 0, 0, 1, 0.3f}, {0.56f, 196, false, 1, 2, 2, 0.35f}, {0.46f, 220, false, 1, 2, 2, 0.5f},
    {0.36f, 196, true, 2, 3, 2, 0.6f},  {0.44f, 165, true, 2, 3, 1, 0.3f},   {0.78f, 196, true, 2, 0, 1, 0.15f},
    {0.4f, 262, false, 1, 1, 2, 0.65f}, {0.8f, 175, true, 1, 0, 1, 0.2f},
};

float pitchOf(const Manner& manner, int step) {
    const int major[] = {0, 2, 4, 7, 9}, minor[] = {0, 3, 5, 7, 10};
    const int octave = int(std::floor(float(step) / 5)), note = step - octave * 5;
    return manner.root * std::pow(2.0f, float(octave) + float((manner.minor ? minor : major)[note]) / 12);
}

struct Note {
    float at, length;
    int step;
};

// Four bars of melody that wander by small steps and come to rest on `end`.
std::vector<Note> phrase(Synth& dice, const Manner& manner, int begin, int end) {
    std::vector<Note> notes;
    float at = 0;
    int step = begin;
    while (at < 14) {
        const float roll = dice.random() * 0.5f + 0.5f;
        float length = roll < manner.lift * 0.7f ? 0.5f : roll < 0.8f ? 1 : 2;
        if (std::fmod(at, 1) != 0) length = 0.5f;
        notes.push_back({at, length, step});
        at += length;
        const float turn = dice.random();
        step += turn < -0.55f ? -2 : turn < 0 ? -1 : turn < 0.6f ? 1 : 2;
        if (step > 9) step -= 3;
        if (step < 2) step += 3;
    }
    notes.push_back({at, 16 - at, end});
    return notes;
}

void lead(Synth& synth, const Manner& manner, int voice, float at, const Note& note, float volume) {
    const float pitch = pitchOf(manner, note.step), length = note.length * manner.beat;
    if (voice == 1) return synth.flute(at, pitch * 2, volume * 0.5f, length * 0.96f);
    if (voice == 2) return synth.fiddle(at, pitch, volume * 0.62f, length * 0.98f);
    synth.pluck(at, pitch * 2, volume, 1.8f, 0.6f);
    // Long notes end in the quick repeated strokes of the zither.
    if (note.length >= 2)
        for (int i = 1; i < 6; ++i)
            synth.pluck(at + length * 0.5f + float(i) * 0.085f, pitch * 2, volume * (0.2f + 0.07f * float(i)), 1, 0.5f);
}

void drums(Synth& synth, const Manner& manner, float at, int beat) {
    const int place = beat % 4;
    if (manner.drums == 1 && place % 2 == 0) synth.drum(at, 90, 0.3f), synth.click(at + manner.beat, 1500, 0.12f);
    if (manner.drums == 2) {
        if (place == 0) synth.drum(at, 62, 0.8f, 0.6f);
        if (place == 2) synth.drum(at, 78, 0.5f, 0.4f), synth.drum(at + manner.beat * 0.5f, 78, 0.32f, 0.3f);
    }
    if (manner.drums == 3) {
        synth.drum(at, place == 0 ? 55.0f : 72.0f, place == 0 ? 0.95f : 0.5f, 0.5f);
        synth.drum(at + manner.beat * 0.5f, 96, 0.3f, 0.22f);
        if (place == 3)
            for (const float late : {0.25f, 0.75f}) synth.drum(at + manner.beat * late, 104, 0.28f, 0.18f);
        if (place % 2 == 1) synth.click(at, 1100, 0.16f);
    }
}

} // namespace

std::string composeMusic(const Options& options) {
    const Manner& manner = kManners[options.choice("mood", kMoods)];
    const uint32_t seed = uint32_t(options.value("seed", float(options.number + 1)));
    const int phrases = std::max(1, int(std::lround(options.value("seconds", 40) / (16 * manner.beat))));
    Synth synth(float(phrases) * 16 * manner.beat, true, seed);

    // Two tunes; the first returns, the second brings another voice.
    const std::vector<Note> tunes[] = {phrase(synth, manner, 5, 5), phrase(synth, manner, 7, 3)};
    const int order[] = {0, 0, 1, 0, 1, 1, 0, 0}, roots[] = {0, 3, 2, 0};
    for (int part = 0; part < phrases; ++part) {
        const int tune = order[part % 8];
        const float start = float(part) * 16 * manner.beat;
        const int voice = tune == 1 ? (manner.lead + 1) % 3 : manner.lead;
        for (const Note& note : tunes[tune]) lead(synth, manner, voice, start + note.at * manner.beat, note, 0.8f);
        if (part % 4 == 0) synth.bell(start, 98, manner.drums >= 2 ? 0.4f : 0.16f, 3.5f);
        for (int beat = 0; beat < 16; ++beat) {
            const float at = start + float(beat) * manner.beat;
            const int root = roots[beat / 4];
            if (beat % 4 == 0) synth.pluck(at, pitchOf(manner, root - 5), 0.8f, 2.6f, 0.25f);
            for (int i = 0; i < manner.strings; ++i) {
                const int climb[] = {0, 2, 3, 5, 3, 2};
                synth.pluck(at + float(i) * manner.beat / float(manner.strings),
                            pitchOf(manner, root + climb[(beat * manner.strings + i) % 6]), 0.32f, 1.5f, 0.35f);
            }
            drums(synth, manner, at, beat);
        }
    }
    return synth.ogg(0.4f, 0.8f);
}
