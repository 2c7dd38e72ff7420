/*
 * Composes a looping piece of music from a mood and a seed. The mood picks a manner, which sets
 * the tempo, scale, instruments and loudness. Three tunes of four bars are invented first, as
 * steps on a five-note scale; then phrase after phrase is laid into one Synth, with the tune on
 * top and bass, plucked strings and drums below. The tunes draw on the Synth's own dice, so the
 * order in which they are invented is part of the result.
 */
#include "sound/Music.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <functional>

#include "sound/Synth.h"

namespace {

// The place of a mood in this list is its row in kManners, so both must keep the same order.
const std::vector<std::string> kMoods = {"calm", "grand", "march", "battle", "tense", "sad", "feast", "night"};

struct Manner {
    float beat;     // seconds
    float root;     // pitch of the scale's first note
    bool minor;     // the scale begins on its fifth note
    int lead;       // 0 zither, 1 flute, 2 fiddle
    int drums;      // 0 none, 1 soft, 2 marching, 3 driving
    int strings;    // plucked notes a beat
    int pace;       // of the melody: 0 slow, 1 walking, 2 quick
    float loudness; // in LUFS
};

const Manner kManners[] = {
    {0.62f, 220, false, 0, 0, 1, 0, -17}, {0.56f, 196, false, 1, 2, 2, 1, -16}, {0.46f, 220, false, 1, 2, 2, 1, -16},
    {0.36f, 196, true, 2, 3, 2, 2, -15},  {0.44f, 165, true, 2, 3, 1, 1, -16},  {0.78f, 196, true, 2, 0, 1, 0, -18},
    {0.4f, 262, false, 1, 1, 2, 2, -16},  {0.8f, 175, true, 1, 0, 1, 0, -18},
};

const Manner& mannerOf(const Options& options) { return kManners[options.choice("mood", kMoods)]; }

// Four bars are a question and its answer: the third bar takes up the first, the fourth the second.
constexpr int kBars = 4;

using Rhythm = std::vector<float>;
// Rows go by the manner's pace. Each rhythm must add up to 4 beats, as 1.5 + 0.5 + 2 does, because
// the next bar starts 4 beats on whatever the figure holds.
const std::vector<Rhythm> kOpenings[] = {
    {{2, 1, 1}, {1.5f, 0.5f, 2}, {1, 1, 2}},
    {{1, 0.5f, 0.5f, 1, 1}, {1.5f, 0.5f, 1, 1}, {1, 1, 0.5f, 0.5f, 1}},
    {{1, 0.5f, 0.5f, 1, 1}, {0.5f, 0.5f, 1, 0.5f, 0.5f, 1}, {1.5f, 0.5f, 0.5f, 0.5f, 1}},
};
const std::vector<Rhythm> kClosings[] = {
    {{1, 3}, {1, 1, 2}, {1.5f, 0.5f, 2}},
    {{1, 1, 2}, {1, 0.5f, 0.5f, 2}, {1.5f, 0.5f, 2}},
    {{1, 0.5f, 0.5f, 2}, {0.5f, 0.5f, 1, 2}, {1.5f, 0.5f, 2}},
};

struct Chord {
    int root;
    std::vector<int> climb; // from the root, as the strings play it

    // Five steps are an octave, so a note counts in whatever octave it lies. The chord on 3 with
    // the climb 0, 2, 3, 5 has step 10, as 3 + 2 - 10 is -5, but not step 7.
    bool has(int step) const {
        return std::any_of(climb.begin(), climb.end(), [&](int tone) { return (root + tone - step) % 5 == 0; });
    }
};

// Where the five notes have a third, it decides between bright and dark.
const Chord& chordOf(const Manner& manner, int bar) {
    static const Chord major[kBars] = {
        {0, {0, 2, 3, 5, 3, 2}}, {3, {0, 2, 3, 5, 3, 2}}, {2, {0, 2, 3, 5, 3, 2}}, {0, {0, 2, 3, 5, 3, 2}}};
    static const Chord minor[kBars] = {
        {0, {0, 1, 3, 5, 3, 1}}, {1, {0, 2, 3, 5, 3, 2}}, {3, {0, 2, 3, 5, 3, 2}}, {0, {0, 1, 3, 5, 3, 1}}};
    return (manner.minor ? minor : major)[bar];
}

float pitchOf(const Manner& manner, int step) {
    const int major[] = {0, 2, 4, 7, 9}, minor[] = {0, 3, 5, 7, 10};
    // Rounding down keeps the note within 0 to 4 below the root too: step -2 is note 3 of octave
    // -1, in major 7 - 12 = -5 semitones. Plain division would give octave 0 and note -2, outside
    // the table.
    const int octave = int(std::floor(float(step) / 5)), note = step - octave * 5;
    return manner.root * std::pow(2.0f, float(octave) + float((manner.minor ? minor : major)[note]) / 12);
}

// Both times are in beats, counted from the start of the tune.
struct Note {
    float at, length;
    int step;
};

struct Figure {
    Rhythm rhythm;
    std::vector<int> line; // steps from the first note
};

Figure inventFigure(Synth& dice, const std::vector<Rhythm>& rhythms) {
    // With random() between -1 and 1 this gives 0.001 to 0.999. It must stay below 1, or the index
    // of the rhythm would run past the end.
    const auto chance = [&dice] { return dice.random() * 0.499f + 0.5f; };
    Figure figure{rhythms[size_t(chance() * float(rhythms.size()))], {0}};
    int way = chance() < 0.5f ? -1 : 1;
    bool leapt = false;
    while (figure.line.size() < figure.rhythm.size()) {
        // A line leaps once at most. A leap turns the way round, so that the line steps back into
        // the gap; other steps turn it four times in ten.
        const bool leaps = !leapt && chance() < 0.25f;
        figure.line.push_back(figure.line.back() + way * (leaps ? 2 : 1));
        if (leaps || chance() < 0.4f) way = -way;
        leapt |= leaps;
    }
    return figure;
}

// The chord's note to begin a figure on: near the last one, in reach of the voices, and as `against` likes it.
int beginningOf(const Figure& figure, const Chord& chord, int last, const std::function<int(int first)>& against) {
    // The eight steps from 3 to 10 hold all five notes of the scale, so a chord always finds a
    // beginning here.
    constexpr int kLowest = 3, kHighest = 10;
    int best = last, least = INT_MAX;
    for (int first = kLowest; first <= kHighest; ++first) {
        if (!chord.has(first)) continue;
        int cost = std::abs(first - last) + against(first);
        for (const int step : figure.line) cost += 5 * std::max({0, kLowest - first - step, first + step - kHighest});
        if (cost < least) least = cost, best = first;
    }
    return best;
}

std::vector<Note> inventTune(Synth& dice, const Manner& manner, int begin, int end) {
    const Figure opening = inventFigure(dice, kOpenings[manner.pace]),
                 closing = inventFigure(dice, kClosings[manner.pace]);
    std::vector<Note> notes;
    int last = begin;
    for (int bar = 0; bar < kBars; ++bar) {
        const Figure& figure = bar % 2 ? closing : opening;
        const Chord& chord = chordOf(manner, bar);
        // The costs steer without forbidding. The second bar should end on a note of its chord
        // that is not the tune's last, the third should begin elsewhere than the first, and the
        // fourth should come out near the end.
        const int first = beginningOf(figure, chord, last, [&](int step) {
            const int final = step + figure.line.back();
            if (bar == 1) return 2 * (!chord.has(final) + (final == end)); // the question stays open
            if (bar == 2) return 2 * (step == notes[0].step);
            return bar == 3 ? 2 * std::abs(final - end) : 0;
        });
        float at = float(bar * 4);
        for (size_t i = 0; i < figure.rhythm.size(); ++i) {
            last = first + figure.line[i];
            notes.push_back({at, figure.rhythm[i], last});
            at += figure.rhythm[i];
        }
    }
    // The fourth bar merely tends towards the end, so its last note is set there outright.
    notes.back().step = end;
    return notes;
}

// Here `at` is in seconds and already holds the note's own beginning; the note gives just step and
// length. Flute and zither play an octave above the fiddle.
void lead(Synth& synth, const Manner& manner, int voice, float at, const Note& note, float volume) {
    const float pitch = pitchOf(manner, note.step), length = note.length * manner.beat;
    if (voice == 1) return synth.flute(at, pitch * 2, volume * 0.26f, length * 0.96f);
    if (voice == 2) return synth.fiddle(at, pitch, volume * 0.34f, length * 0.98f);
    volume *= 1.25f;
    synth.pluck(at, pitch * 2, volume, 1.8f, 0.6f);
    // Long notes end in the quick repeated strokes of the zither.
    if (note.length >= 2)
        for (int i = 1; i < 6; ++i)
            synth.pluck(at + length * 0.5f + float(i) * 0.085f, pitch * 2, volume * (0.2f + 0.07f * float(i)), 1, 0.5f);
}

// Called once a beat. Strokes between the beats are placed from here as parts of a beat, and the
// soft manner sets its click a whole beat ahead, which puts it on beats 1 and 3.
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

float loudnessOfMusic(const Options& options) { return mannerOf(options).loudness; }

std::string composeMusic(const Options& options) {
    const Manner& manner = mannerOf(options);
    const uint32_t seed = uint32_t(options.value("seed", float(options.number + 1)));
    // The length is rounded to whole phrases of 16 beats, so the loop never cuts a tune. At 0.62
    // seconds a beat a phrase lasts 9.92 seconds, and 40 seconds become 4 phrases or 39.68
    // seconds.
    const int phrases = std::max(1, int(std::lround(options.value("seconds", 40) / (16 * manner.beat))));
    Synth synth(float(phrases) * 16 * manner.beat, true, seed);

    // Three tunes, each with a voice of its own. Only the first is heard twice on end, at the start.
    constexpr int kOrder[] = {0, 0, 1, 2, 0, 1, 2, 1, 0, 1, 0, 2, 1, 2, 0, 1};
    // Step 5 is the root an octave up and step 8 the fifth above it, so the middle tune lies
    // higher than its neighbours.
    const std::vector<Note> tunes[] = {inventTune(synth, manner, 5, 5), inventTune(synth, manner, 8, 8),
                                       inventTune(synth, manner, 5, 5)};
    for (int part = 0; part < phrases; ++part) {
        const int tune = kOrder[size_t(part) % std::size(kOrder)];
        const float start = float(part) * 16 * manner.beat;
        for (const Note& note : tunes[tune])
            lead(synth, manner, (manner.lead + tune) % 3, start + note.at * manner.beat, note, 0.8f);
        if (part % 4 == 0) synth.bell(start, manner.root / 2, manner.drums >= 2 ? 0.4f : 0.16f, 3.5f);
        for (int beat = 0; beat < 16; ++beat) {
            const float at = start + float(beat) * manner.beat;
            const Chord& chord = chordOf(manner, beat / 4);
            if (beat % 4 == 0) synth.pluck(at, pitchOf(manner, chord.root - 5), 0.8f, 2.6f, 0.25f);
            for (int i = 0; i < manner.strings; ++i) {
                // The climb runs on through the bar and starts anew with the next. Two strings a
                // beat make eight notes of the six: 0, 2, 3, 5, 3, 2, 0, 2.
                const size_t tone = size_t(beat % 4 * manner.strings + i) % chord.climb.size();
                synth.pluck(at + float(i) * manner.beat / float(manner.strings),
                            pitchOf(manner, chord.root + chord.climb[tone]), 0.32f, 1.5f, 0.35f);
            }
            // Every fourth phrase rests from the drums; the bell rings as they return.
            if (part % 4 != 3) drums(synth, manner, at, beat);
        }
    }
    return synth.ogg(0.4f, manner.loudness);
}
