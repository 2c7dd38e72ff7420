// Lists of sounds: a line names a path below the game's own folder and a kind,
// then options. The files are Ogg Vorbis whatever their names end in.

#include "sound/Sounds.h"

#include <cmath>

#include "Lists.h"
#include "sound/Music.h"
#include "sound/Synth.h"

namespace {

// In LUFS. What is heard again and again is soft.
constexpr float kOften = -20, kInterface = -17, kBlow = -13, kJingle = -14, kSurroundings = -18;

// The length goes to the Synth when it is made, hall and loudness to its ogg() once everything is
// played. The player is a plain function pointer, so the lambdas below can capture nothing:
// whatever an effect needs must stand inside it or come from the Synth.
struct Effect {
    float seconds, hall, loudness;
    void (*play)(Synth&);
};

// Each pitch is plucked together with a softer bell an octave higher. The notes start `gap`
// seconds apart and may ring into one another: five of them 0.09 apart begin between 0 and 0.36.
void notes(Synth& s, std::initializer_list<float> pitches, float gap, float volume = 0.7f) {
    float at = 0;
    for (const float pitch : pitches)
        s.pluck(at, pitch, volume, 1.1f, 0.7f), s.bell(at, pitch * 2, 0.16f, 0.8f), at += gap;
}

// The stroke gets the Synth handed in again, because a function pointer can't carry the caller's
// along.
void strokes(Synth& s, int count, float gap, void (*stroke)(Synth&, float at)) {
    for (int i = 0; i < count; ++i) stroke(s, float(i) * gap);
}

// Built at the first call and kept until the program ends, so that it is ready even while other
// globals are being set up, and what find() returns stays valid. The map sorts the names, which
// also orders the list in soundOf's message.
const std::map<std::string, Effect>& effects() {
    static const std::map<std::string, Effect> all = {
        {"click", {0.14f, 0.05f, kOften, [](Synth& s) { s.click(0, 900, 0.8f), s.click(0.004f, 1700, 0.3f); }}},
        {"cancel", {0.18f, 0.05f, kOften, [](Synth& s) { s.click(0, 620, 0.8f), s.click(0.05f, 440, 0.6f); }}},
        {"close",
         {0.26f, 0.08f, kInterface,
          [](Synth& s) { s.rush(0, 2600, 700, 0.4f, 0.16f, 1, 0.2f), s.click(0.1f, 420, 0.8f); }}},
        {"back",
         {0.28f, 0.08f, kInterface,
          [](Synth& s) { s.click(0, 700, 0.6f), s.rush(0.02f, 800, 2400, 0.35f, 0.2f, 1, 0.5f); }}},
        {"paper",
         {0.22f, 0.04f, kOften,
          [](Synth& s) {
              s.rush(0, 1400, 2600, 0.3f, 0.08f, 0.6f, 0.3f), s.rush(0.07f, 2400, 1200, 0.35f, 0.12f, 0.6f, 0.15f);
          }}},
        {"coin",
         {0.7f, 0.15f, kInterface,
          [](Synth& s) {
              for (const auto& [at, pitch] :
                   {std::pair{0.0f, 2100.0f}, {0.07f, 2700.0f}, {0.13f, 2350.0f}, {0.22f, 3100.0f}})
                  s.bell(at, pitch, 0.6f, 0.4f);
          }}},
        {"equip",
         {0.6f, 0.15f, kInterface,
          [](Synth& s) {
              s.click(0, 380, 0.8f), s.bell(0.05f, 1250, 0.6f, 0.5f), s.rush(0, 5000, 2600, 0.4f, 0.12f);
          }}},
        {"forge",
         {1.2f, 0.25f, kInterface,
          [](Synth& s) {
              // Three strokes at 0, 0.3 and 0.6 seconds, each metal and wood at once.
              strokes(s, 3, 0.3f,
                      [](Synth& t, float at) { t.bell(at, 1480, 0.8f, 0.5f), t.drum(at, 160, 0.5f, 0.12f); });
          }}},
        {"up",
         {1.3f, 0.3f, kJingle,
          [](Synth& s) {
              // The last pitch is twice the first: the run climbs one octave.
              notes(s, {523, 587, 698, 784, 1047}, 0.09f);
          }}},
        {"reward",
         {1.6f, 0.35f, kJingle,
          [](Synth& s) {
              // The last of the five notes starts at 0.4; the bell takes up its pitch at 0.5 and
              // lets it ring on.
              notes(s, {784, 880, 1047, 1175, 1568}, 0.1f), s.bell(0.5f, 1568, 0.4f, 1.1f), s.drum(0, 110, 0.4f);
          }}},
        {"recruit",
         {2.4f, 0.4f, kJingle,
          [](Synth& s) {
              s.bell(0, 130, 0.7f, 2.2f), s.drum(0, 70, 0.9f, 0.6f), s.flute(0.3f, 784, 0.5f, 0.25f),
                  s.flute(0.55f, 880, 0.5f, 0.25f), s.flute(0.8f, 1047, 0.6f, 1.1f);
          }}},
        {"fanfare",
         {3, 0.4f, kJingle,
          [](Synth& s) {
              // Four short notes 0.21 seconds apart, each ending just before the next, then one
              // held for 1.4. A second fiddle doubles them an octave lower, and a drum marks each
              // beginning.
              for (const auto& [at, pitch, length] : {std::tuple{0.0f, 392.0f, 0.2f},
                                                      {0.21f, 523.0f, 0.2f},
                                                      {0.42f, 659.0f, 0.2f},
                                                      {0.63f, 784.0f, 0.2f},
                                                      {0.84f, 1047.0f, 1.4f}})
                  s.fiddle(at, pitch, 0.7f, length), s.fiddle(at, pitch / 2, 0.6f, length), s.drum(at, 70, 0.9f, 0.5f);
              // Three octaves below the held note, and struck together with it.
              s.bell(0.84f, 131, 0.7f, 2);
          }}},
        {"defeat",
         {2.9f, 0.4f, kJingle,
          [](Synth& s) {
              // A minor chord going down, each note starting as the one before ends. The drum
              // falls on the last, and the bell lies two octaves below that one. The last note
              // ends at 2.4 of the 2.9 seconds, which leaves room for the hall to fade.
              s.fiddle(0, 392, 0.7f, 0.6f), s.fiddle(0.6f, 311, 0.7f, 0.6f), s.fiddle(1.2f, 262, 0.7f, 1.2f),
                  s.bell(0, 65, 0.7f, 2.4f), s.drum(1.2f, 55, 0.8f, 0.8f);
          }}},
        {"horn",
         {1.9f, 0.45f, kJingle,
          [](Synth& s) {
              // Root, fifth and octave together. The octave comes in 0.02 seconds late and leaves
              // a little early, so the three don't sound like one pipe.
              s.fiddle(0, 147, 0.9f, 1.4f), s.fiddle(0, 220, 0.7f, 1.4f), s.fiddle(0.02f, 294, 0.4f, 1.35f);
          }}},
        {"gong",
         {3.2f, 0.3f, kJingle,
          [](Synth& s) {
              // The two pitches stand in no simple ratio, about 1.45, which makes them sound like
              // metal rather than like a chord.
              s.bell(0, 104, 1, 3), s.bell(0, 151, 0.6f, 2.6f), s.rush(0, 900, 3000, 0.35f, 1.4f, 0.5f, 0.15f);
          }}},
        {"drum", {0.7f, 0.25f, kBlow, [](Synth& s) { s.drum(0, 66, 1, 0.6f); }}},
        {"drumroll",
         {2.3f, 0.25f, kJingle,
          [](Synth& s) {
              // The strokes grow from 0.2 to 0.95 while their distance stays the same; the last
              // begins at 1.55, so the closing stroke at 1.62 falls almost in time, but lower and
              // louder.
              for (int i = 0; i < 26; ++i) s.drum(float(i) * 0.062f, 84, 0.2f + float(i) * 0.03f, 0.3f);
              s.drum(1.62f, 60, 1.3f, 0.4f);
          }}},
        {"bell", {1.4f, 0.3f, kInterface, [](Synth& s) { s.bell(0, 1320, 0.8f, 1.3f); }}},
        {"swing", {0.32f, 0.08f, kInterface, [](Synth& s) { s.rush(0, 700, 3600, 0.9f, 0.26f, 1.6f, 0.5f); }}},
        {"sword",
         {0.4f, 0.15f, kBlow,
          [](Synth& s) {
              s.rush(0, 1800, 900, 0.9f, 0.05f, 0.6f, 0.02f), s.bell(0, 1180, 0.5f, 0.3f),
                  s.bell(0.004f, 1730, 0.3f, 0.22f), s.drum(0, 170, 0.6f, 0.12f);
          }}},
        {"clash",
         {0.8f, 0.2f, kBlow,
          [](Synth& s) {
              // Two blades 0.05 seconds apart. The second rings higher, at 1730 + 450 = 2180, so
              // that the ear tells them apart.
              for (const float at : {0.0f, 0.05f})
                  s.bell(at, 1730 + at * 9000, 0.9f, 0.6f), s.rush(at, 3500, 1750, 0.8f, 0.1f);
              s.drum(0, 140, 0.5f, 0.15f);
          }}},
        {"hit",
         {0.35f, 0.1f, kBlow,
          [](Synth& s) { s.drum(0, 95, 1, 0.25f), s.rush(0, 2200, 500, 0.9f, 0.12f, 0.4f, 0.02f); }}},
        {"heavy",
         {0.7f, 0.2f, kBlow,
          [](Synth& s) {
              s.drum(0, 55, 1.2f, 0.55f), s.rush(0, 3000, 300, 1, 0.3f, 0.4f, 0.02f), s.bell(0.01f, 900, 0.4f, 0.3f);
          }}},
        {"guard", {0.4f, 0.12f, kBlow, [](Synth& s) { s.drum(0, 210, 0.8f, 0.14f), s.bell(0, 780, 0.5f, 0.3f); }}},
        {"arrow",
         {0.6f, 0.1f, kBlow,
          [](Synth& s) {
              // The string at 0, the flight from 0.03 on and the strike at 0.34, in the order in
              // which they happen.
              s.pluck(0, 120, 0.9f, 0.2f, 0.9f), s.rush(0.03f, 3200, 1500, 0.55f, 0.3f, 2, 0.15f),
                  s.drum(0.34f, 240, 0.6f, 0.08f);
          }}},
        {"volley",
         {1.1f, 0.15f, kBlow,
          [](Synth& s) {
              // Nine shots leave between 0 and 0.4 and strike between 0.3 and 0.82, so the first
              // arrows land while the last are still being shot. Each flight begins 90 lower than
              // the one before.
              for (int i = 0; i < 9; ++i)
                  s.rush(float(i) * 0.05f, 3000 - float(i) * 90, 1400, 0.22f, 0.2f, 2, 0.15f),
                      s.drum(0.3f + float(i) * 0.065f, 190, 0.9f, 0.09f);
          }}},
        {"stone",
         {1.1f, 0.25f, kBlow,
          [](Synth& s) {
              // The drum and the second rush both begin at 0.45, when the stone lands.
              s.rush(0, 500, 220, 0.6f, 0.45f, 1, 0.5f), s.drum(0.45f, 46, 1.3f, 0.6f),
                  s.rush(0.45f, 1800, 260, 1, 0.5f, 0.3f, 0.02f);
          }}},
        {"step",
         {0.3f, 0.05f, kOften,
          [](Synth& s) {
              // Two feet, 0.15 seconds apart; grass and snow keep nearly the same stride.
              for (const float at : {0.0f, 0.15f})
                  s.rush(at, 700, 300, 0.8f, 0.08f, 0.5f, 0.05f), s.drum(at, 130, 0.4f, 0.06f);
          }}},
        {"grass",
         {0.32f, 0.04f, kOften,
          [](Synth& s) {
              for (const float at : {0.0f, 0.15f}) s.rush(at, 2200, 1100, 0.5f, 0.12f, 0.3f, 0.2f);
          }}},
        {"snow",
         {0.34f, 0.03f, kOften,
          [](Synth& s) {
              for (const float at : {0.0f, 0.16f}) s.rush(at, 1500, 900, 0.7f, 0.13f, 0.3f, 0.3f);
          }}},
        {"hoof",
         {0.45f, 0.08f, kOften,
          [](Synth& s) {
              // Two pairs of hooves: 0.09 seconds within a pair and 0.15 between them. The second
              // hoof of a pair is higher.
              for (const auto& [at, pitch] :
                   {std::pair{0.0f, 330.0f}, {0.09f, 410.0f}, {0.24f, 340.0f}, {0.33f, 430.0f}})
                  s.click(at, pitch, 0.9f), s.drum(at, 110, 0.4f, 0.07f);
          }}},
        {"wheel",
         {0.6f, 0.08f, kOften,
          [](Synth& s) {
              s.rush(0, 260, 340, 0.9f, 0.55f, 1.5f, 0.3f), s.click(0.1f, 500, 0.4f), s.click(0.38f, 460, 0.4f);
          }}},
        {"armour",
         {0.35f, 0.08f, kOften,
          [](Synth& s) {
              // Uneven gaps and rising pitches, 2600, 2840 and 3200, keep the plates from sounding
              // like one bell struck three times.
              for (const float at : {0.0f, 0.06f, 0.15f})
                  s.bell(at, 2600 + at * 4000, 0.25f, 0.14f), s.rush(at, 2500, 1500, 0.3f, 0.05f);
          }}},
        {"splash",
         {0.6f, 0.12f, kInterface,
          [](Synth& s) {
              s.rush(0, 900, 2600, 0.9f, 0.4f, 0.4f, 0.1f), s.tone(0.1f, 420, 900, 0.18f, 0.12f),
                  s.tone(0.24f, 520, 1100, 0.14f, 0.1f);
          }}},
        {"row",
         {0.9f, 0.12f, kOften,
          [](Synth& s) { s.rush(0, 500, 1400, 0.8f, 0.7f, 0.5f, 0.4f), s.click(0.05f, 300, 0.4f); }}},
        {"fall",
         {0.9f, 0.2f, kInterface,
          [](Synth& s) {
              // The falling tone leads to the blow at 0.34, where drum and rush come together.
              s.tone(0, 420, 110, 0.35f, 0.4f), s.drum(0.34f, 62, 1, 0.45f),
                  s.rush(0.34f, 1600, 300, 0.7f, 0.25f, 0.4f, 0.03f);
          }}},
        {"vanish",
         {1.2f, 0.35f, kInterface, [](Synth& s) { s.rush(0, 900, 6000, 0.5f, 1, 2, 0.3f), s.bell(0, 990, 0.4f, 1); }}},
        {"appear",
         {0.9f, 0.3f, kInterface,
          [](Synth& s) { s.rush(0, 400, 3200, 0.7f, 0.5f, 2, 0.7f), s.bell(0.42f, 1175, 0.5f, 0.45f); }}},
        {"charge",
         {1.1f, 0.25f, kBlow, [](Synth& s) { s.tone(0, 180, 880, 0.35f, 1), s.rush(0, 500, 4000, 0.6f, 1, 2, 0.8f); }}},
        {"shout",
         {0.9f, 0.25f, kBlow,
          [](Synth& s) {
              // Two voices about a major third apart. The second starts later and stops sooner, so
              // it colours the first instead of standing beside it.
              s.fiddle(0, 190, 0.9f, 0.6f), s.fiddle(0.02f, 237, 0.6f, 0.5f),
                  s.rush(0, 800, 1300, 0.9f, 0.6f, 2.5f, 0.15f);
          }}},
        {"heal",
         {1.5f, 0.4f, kJingle,
          [](Synth& s) {
              // Bell and flute share each pitch, and the fourth note is an octave above the first.
              for (const auto& [at, pitch] :
                   {std::pair{0.0f, 587.0f}, {0.14f, 784.0f}, {0.28f, 880.0f}, {0.42f, 1175.0f}})
                  s.bell(at, pitch, 0.5f, 1), s.flute(at, pitch, 0.25f, 0.4f);
          }}},
        {"curse",
         {1.7f, 0.4f, kJingle,
          [](Synth& s) {
              // The two fiddles are about a semitone apart, so they rub against each other for as
              // long as they sound.
              s.fiddle(0, 139, 0.7f, 1.2f), s.fiddle(0, 147, 0.7f, 1.2f), s.rush(0, 1500, 300, 0.5f, 1.2f, 2, 0.3f);
          }}},
        {"fire",
         {1.5f, 0.15f, kBlow,
          [](Synth& s) {
              s.rush(0, 500, 900, 1, 1.4f, 0.3f, 0.2f);
              // The crackles come at even times, from 0.1 to about 1.23 seconds; the dice vary
              // just the pitch, by up to 900 either way if random() stays between -1 and 1.
              for (int i = 0; i < 26; ++i) s.click(0.1f + float(i) * 0.045f, 1500 + 900 * s.random(), 0.25f);
          }}},
        {"water",
         {1.5f, 0.2f, kBlow,
          [](Synth& s) {
              s.rush(0, 400, 1500, 1, 1.4f, 0.4f, 0.35f);
              // Twelve drops from 0.1 to 1.09 seconds, starting at a pitch that the dice choose
              // and running towards the same 1100.
              for (int i = 0; i < 12; ++i) s.tone(0.1f + float(i) * 0.09f, 500 + 200 * s.random(), 1100, 0.12f, 0.09f);
          }}},
        {"wind",
         {1.6f, 0.2f, kBlow,
          [](Synth& s) { s.rush(0, 500, 1400, 0.9f, 0.9f, 3, 0.5f), s.rush(0.5f, 1300, 450, 0.9f, 1, 3, 0.5f); }}},
        {"thunder",
         {2.2f, 0.3f, kBlow,
          [](Synth& s) {
              // The crack comes first and the long, low rumble 0.05 seconds after it, together
              // with the drum.
              s.rush(0, 3000, 500, 0.8f, 0.3f, 0.4f, 0.02f), s.rush(0.05f, 420, 110, 2.6f, 2, 0.5f, 0.06f),
                  s.drum(0.05f, 52, 0.5f, 1);
          }}},
        {"quake",
         {1.8f, 0.2f, kBlow,
          [](Synth& s) {
              // Twelve low blows 0.11 seconds apart. Their pitch changes a little each time, so
              // they don't join into an even beat.
              for (int i = 0; i < 12; ++i) s.drum(float(i) * 0.11f, 42 + 8 * s.random(), 1, 0.4f);
              s.rush(0, 240, 130, 1, 1.6f, 0.5f, 0.2f);
          }}},
        {"type", {0.06f, 0, kOften, [](Synth& s) { s.click(0, 1900, 0.4f); }}},
        {"door",
         {1, 0.25f, kInterface,
          [](Synth& s) { s.rush(0, 200, 320, 0.9f, 0.7f, 2.5f, 0.4f), s.drum(0.7f, 70, 1, 0.28f); }}},
    };
    return all;
}

// Sounds of a place, made to be repeated.
std::string ambience(const Options& options) {
    // The place is the position in this list, and the numbers below rely on it: 0 is wind, 4
    // battle and 5 night. New places belong at the end.
    const int place = options.choice("of", {"wind", "rain", "fire", "river", "battle", "night"});
    // Marked as a loop, as music is and the effects are not. The seed follows the entry's number,
    // so two entries with different numbers get different dice.
    Synth synth(options.value("seconds", 8), true, uint32_t(options.number + 5));
    // Eight layers begin a second apart, which fills the usual 8 seconds.
    for (int i = 0; i < 8; ++i) {
        const float at = float(i);
        if (place == 0) synth.air(at, 350 + 150 * synth.random(), 600 + 250 * synth.random(), 0.5f, 3);
        if (place == 1) synth.air(at, 1600, 1900, 0.5f, 0.2f);
        if (place == 2) synth.air(at, 420, 520, 0.6f, 0.4f);
        if (place == 3) synth.air(at, 700, 900, 0.5f, 0.5f);
        if (place == 4)
            synth.air(at, 500, 700, 0.35f, 1.5f), synth.drum(at, 60, 0.3f, 0.5f),
                synth.bell(at + 0.4f + 0.3f * synth.random(), 2100, 0.12f, 0.3f);
        if (place == 5) synth.air(at, 300, 340, 0.25f, 2);
        // Fourteen small sounds a second for rain, fire, river and night. Wind has none, and
        // battle has its drum and bell above.
        for (int k = 0; k < 14 && place != 0 && place != 4; ++k) {
            // Moved off the even grid by 0.03 seconds at most if random() stays between -1 and 1,
            // less than half of the 0.07 between two sounds, so they keep their order. Without it
            // the drops would hum like a machine.
            const float when = at + float(k) / 14 + 0.03f * synth.random();
            if (place == 1) synth.click(when, 2600 + 1200 * synth.random(), 0.06f);
            if (place == 2) synth.click(when, 1500 + 900 * synth.random(), 0.2f);
            if (place == 3) synth.tone(when, 500 + 200 * synth.random(), 900, 0.05f, 0.08f);
            // A chirp of six quick tones within 0.3 seconds, every other second. It keeps to its
            // own even times and not to `when`.
            if (place == 5 && i % 2 == 0 && k < 6) synth.tone(at + float(k) * 0.06f, 4100, 4150, 0.09f, 0.04f);
        }
    }
    return synth.ogg(0.2f, kSurroundings);
}

std::string playEffect(const Effect& effect, const Options& options) {
    Synth synth(effect.seconds, false, uint32_t(options.number + 1));
    effect.play(synth);
    // The option "loud" is a factor and becomes decibels here: 1 changes nothing, 0.5 takes off
    // about 6 and 2 adds as much. It must be above 0, as the logarithm of 0 has no end.
    return synth.ogg(effect.hall, effect.loudness + 20 * std::log10(options.value("loud", 1)));
}

Sound soundOf(const Entry& entry, const std::string& where) {
    const std::string kind = entry.options.text("kind");
    const auto effect = effects().find(kind);
    // An unknown kind fails here, while the list is read, with the names to choose from, and not
    // later when the sound is made. Music and ambience have no entry in the table, so they are let
    // through by name.
    if (effect == effects().end() && kind != "music" && kind != "ambience") {
        std::string known = "music ambience";
        for (const auto& [name, made] : effects()) known += ' ' + name;
        throw Failure(where, "there is no kind of sound called \"" + kind + "\"; there are " + known);
    }
    // This runs after soundOf has returned, so options, kind and place are copied into it. The
    // effect is looked up again by name; the check above made sure that it exists.
    const auto make = [options = entry.options, kind, where] {
        return madeFor(options, where, [&] {
            options.text("kind");
            return kind == "music"      ? composeMusic(options)
                   : kind == "ambience" ? ambience(options)
                                        : playEffect(effects().at(kind), options);
        });
    };
    // The iterator is touched last, once music and ambience are ruled out, because for those two
    // it points past the table's end. This is the loudness of the kind, without the option "loud";
    // checkSounds prints it beside the measured one.
    const float loudness = kind == "music"      ? loudnessOfMusic(entry.options)
                           : kind == "ambience" ? kSurroundings
                                                : effect->second.loudness;
    // The lists name paths below the game's folder. The prefix added here is what checkSounds cuts
    // off again and what Checker::want puts before the names it seeks.
    return {{"game/" + entry.path, entry.ingredients(), make, where, Craft::Sound}, kind, loudness};
}

// Made when the program starts, so that the sounds join the plan without anyone calling this
// source by name.
const AddCollector sounds([](Plan& plan) {
    for (const Sound& sound : soundsOf(plan)) plan.add(sound.product);
});

} // namespace

// Reads the lists anew at each call and makes no sound itself; that is left to the product's make.
// As faults go to the plan each time, a second call tells them again.
std::vector<Sound> soundsOf(Plan& plan) {
    std::vector<Sound> found;
    for (const Source& source : plan.filesNamed("sounds.txt"))
        for (const auto& [number, line] : linesOf(readFile(source.path))) {
            const std::string where = source.path.string() + ':' + std::to_string(number);
            // Caught line by line: a bad line is noted and the next one is still read, so one run
            // shows the faults of all lines. Entries of a line that were ready before the fault
            // stay in the result.
            try {
                const std::vector<std::string> words = wordsOf(line, where);
                // Path and kind are two words and options come in pairs, so the number of words is
                // even. "a.mp3 drum loud" has three and fails.
                if (words.size() < 2 || words.size() % 2 != 0)
                    throw Failure(where, "expected: path kind [option value]...");
                // The kind may go along with the path's braces, as options do.
                std::vector<std::string> options = {words[0], "kind", words[1]};
                // The kind becomes an ordinary option in front of the others: "a.mp3 drum loud 2"
                // turns into "a.mp3 kind drum loud 2". From there soundOf asks for it by name.
                options.insert(options.end(), words.begin() + 2, words.end());
                for (const Entry& entry : entriesOf(options, 1, where)) found.push_back(soundOf(entry, where));
            } catch (const Failure& failure) {
                // A Failure was given its place when thrown. Other errors, such as one from the
                // standard library, don't know the line, so it is put before them below.
                plan.fail(failure.what());
            } catch (const std::exception& error) {
                plan.fail(where + ": " + error.what());
            }
        }
    return found;
}
