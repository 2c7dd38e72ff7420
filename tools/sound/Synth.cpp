/*
 * Makes sounds from sums of waves and filtered noise and turns them into stereo Ogg Vorbis files
 * held in strings. Each instrument hands a small function to add, which calls it sample by sample
 * and mixes the result into wave, so phases and filter states live in the captured variables.
 * Instruments that need noise draw from one shared chance, so their order of calls shapes the
 * result. At the end ogg leaves wave as it is, adds the hall to a copy, brings that to the asked
 * loudness and has it encoded.
 */
#include "sound/Synth.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <tuple>

#include <vorbis/vorbisenc.h>

#include "sound/Loudness.h"

namespace {

constexpr float kTurn = 6.2831853f;

// Fades in over `rise` and out over the last `fall` seconds.
float swell(float time, float length, float rise, float fall) {
    // With length 1, rise 0.1 and fall 0.2, both time 0.05 and time 0.9 give 0.5. The clamp holds
    // the middle at 1 and keeps times outside the sound from turning it upside down.
    return std::clamp(std::min(time / rise, (length - time) / fall), 0.0f, 1.0f);
}

// Echoes of different length for each ear make a room out of one voice.
Stereo inHall(const std::vector<float>& dry, float share, bool loop) {
    Stereo out{dry, dry};
    if (share <= 0) return out;
    const size_t count = dry.size();
    const auto echo = [&](std::vector<float>& ear, std::initializer_list<float> delays) {
        for (const float delay : delays) {
            // A delay of 0.0297 s is 950 samples at 32000 a second.
            const size_t back = size_t(delay * kRate);
            std::vector<float> line(count);
            float dull = 0;
            // A loop is run through twice: the first time only fills the hall.
            for (int round = loop ? 0 : 1; round < 2; ++round)
                for (size_t i = 0; i < count; ++i) {
                    // In a loop the first samples take their echo from the end of the line: zeros
                    // in the first round, the real tail in the second. The test of count keeps the
                    // index from falling below zero when the loop is shorter than the delay.
                    const float before = i >= back ? line[i - back] : loop && count > back ? line[count + i - back] : 0;
                    // Each pass moves only part of the way to the new value, so echoes get duller
                    // as they repeat. The 0.72 below keeps the feedback under 1, so they also die
                    // away.
                    dull += (before - dull) * 0.45f;
                    line[i] = dry[i] * 0.3f + dull * 0.72f;
                }
            // The dry part is taken out again because the ear already holds it in full.
            for (size_t i = 0; i < count; ++i) ear[i] += (line[i] - dry[i] * 0.3f) * share;
        }
    };
    echo(out.left, {0.0297f, 0.0411f, 0.0713f});
    echo(out.right, {0.0331f, 0.0457f, 0.0653f});
    return out;
}

// Header and body lie in separate memory that belongs to the ogg stream, so both are copied before
// the stream is used again.
void write(std::string& file, const ogg_page& page) {
    file.append(reinterpret_cast<const char*>(page.header), size_t(page.header_len));
    file.append(reinterpret_cast<const char*>(page.body), size_t(page.body_len));
}

// Both ears must be equally long, as the left one sets the count for both.
std::string encoded(const Stereo& sound) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, kRate, 0.05f) != 0) throw std::runtime_error("the sound encoder refuses");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string file;
    ogg_page page;
    ogg_packet packet, comments, codes;
    vorbis_analysis_headerout(&state, &comment, &packet, &comments, &codes);
    // The three headers must come first, and the flush after them closes their page, so that sound
    // starts on a fresh one as Vorbis in Ogg demands.
    for (ogg_packet* header : {&packet, &comments, &codes}) ogg_stream_packetin(&stream, header);
    while (ogg_stream_flush(&stream, &page)) write(file, page);

    constexpr size_t step = 1024;
    // Reaching at == size is intended: 2048 samples give two full steps and a third with count 0,
    // which tells the encoder that the sound is over. With 2500 samples the last step holds 452,
    // and the end is told right after it.
    for (size_t at = 0; at <= sound.left.size(); at += step) {
        const size_t count = std::min(step, sound.left.size() - at);
        if (count > 0) {
            float** const buffer = vorbis_analysis_buffer(&state, int(count));
            std::copy_n(&sound.left[at], count, buffer[0]);
            std::copy_n(&sound.right[at], count, buffer[1]);
        }
        vorbis_analysis_wrote(&state, int(count));
        if (count > 0 && count < step) vorbis_analysis_wrote(&state, 0);
        // Blocks must be drained after each write: a block goes through analysis and bitrate
        // control, becomes packets, and these fill pages that are written once full.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write(file, page);
            }
        }
        if (count < step) break;
    }
    while (ogg_stream_flush(&stream, &page)) write(file, page);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    // The info goes last, since the state still refers to it.
    vorbis_info_clear(&info);
    return file;
}

} // namespace

float Synth::random() {
    // The product wraps round at 32 bits by intent; read as signed and divided by 2^31 it spans -1
    // to 1. The same seed and the same calls give the same noise.
    chance = chance * 1664525u + 1013904223u;
    return float(int32_t(chance)) / 2147483648.0f;
}

// Calls sample in order from time 0, which the instruments rely on for their running state. In a
// loop of 2 s, a sound of 1 s at 1.5 fills places 48000 to 63999 and goes on from 0 to 15999;
// without a loop it is cut at the end. A start below zero counts as zero.
template <typename Sample>
void Synth::add(float at, float length, Sample sample) {
    const size_t first = size_t(std::max(0.0f, at) * kRate), count = size_t(length * kRate);
    for (size_t i = 0; i < count; ++i) {
        size_t place = first + i;
        if (place >= wave.size()) {
            if (!loop) return;
            place %= wave.size();
        }
        wave[place] += sample(float(i) / kRate);
    }
}

// A string is a delay line as long as one swing, filled with noise, that loses
// its sharpness each time round.
void Synth::pluck(float at, float pitch, float volume, float ring, float bright) {
    // Short strings swing round more often, so they lose less each time.
    const float dull = std::clamp(110 / pitch, 0.07f, 0.5f);
    // The loss of sharpness takes its part of a swing.
    const float swing = float(kRate) / pitch - dull;
    const size_t size = size_t(swing);
    // At pitch 440, dull is 0.25 and swing about 72.48, so size is 72 and part 0.48. The line has
    // one place more, because reading between its two oldest values makes up the fraction; without
    // it high notes would be out of tune.
    const float part = swing - float(size);
    std::vector<float> line(size + 1);
    float soft = 0;
    float middle = 0;
    for (float& value : line) middle += value = soft += (random() - soft) * (0.25f + bright * 0.7f);
    // The mean is taken out because softening does not weaken a constant offset, which would
    // linger in the string.
    for (float& value : line) value -= middle / float(line.size());
    // There are pitch * ring swings in the ringing time, and together they bring the string down
    // to a thousandth. At 110 and 1.6 s that is 176 swings, each keeping about 0.96.
    const float loss = std::pow(0.001f, 1 / (pitch * ring));
    size_t place = 0;
    float last = 0;
    add(at, ring, [&](float time) {
        const size_t next = (place + 1) % line.size();
        const float now = line[next] * (1 - part) + line[place] * part;
        line[place] = (now * (1 - dull) + last * dull) * loss;
        last = now;
        place = next;
        return now * volume * std::min(1.0f, time * 900) * std::min(1.0f, (ring - time) * 20);
    });
}

void Synth::flute(float at, float pitch, float volume, float length) {
    float phase = 0, breath = 0;
    add(at, length, [&](float time) {
        const float tremble = std::sin(kTurn * 5.2f * time) * std::min(1.0f, time * 2.2f);
        // Phase is summed up sample by sample because the pitch keeps moving: it starts 3% flat,
        // slides up within about a tenth of a second, then trembles.
        phase += kTurn * pitch * (1 + 0.006f * tremble - 0.03f * std::exp(-time * 26)) / kRate;
        breath += (random() - breath) * 0.35f;
        const float tone =
            std::sin(phase) + 0.32f * std::sin(2 * phase) + 0.12f * std::sin(3 * phase) + 0.04f * std::sin(4 * phase);
        return (tone * (0.9f + 0.1f * tremble) + breath * 0.09f) * volume * 0.55f * swell(time, length, 0.05f, 0.09f);
    });
}

void Synth::fiddle(float at, float pitch, float volume, float length) {
    float phase = 0, dull = 0;
    add(at, length, [&](float time) {
        const float tremble = std::sin(kTurn * 5.8f * time) * std::min(1.0f, time * 3);
        phase = std::fmod(phase + pitch * (1 + 0.009f * tremble - 0.05f * std::exp(-time * 18)) / kRate, 1.0f);
        // Phase runs from 0 to 1, which makes a sawtooth from -1 to 1; this filter takes off its
        // harshest overtones.
        dull += (phase * 2 - 1 - dull) * 0.12f;
        return dull * volume * 0.8f * (0.55f + 0.45f * std::exp(-3 * time)) * swell(time, length, 0.09f, 0.12f);
    });
}

void Synth::drum(float at, float pitch, float volume, float length) {
    float phase = 0, slap = 0;
    add(at, length, [&](float time) {
        // The pitch starts at 2.1 times its value and drops quickly, which gives the blow its
        // thump.
        phase += kTurn * pitch * (1 + 1.1f * std::exp(-time * 42)) / kRate;
        slap += (random() - slap) * 0.4f;
        return (std::sin(phase) * std::exp(-time * 5 / length) + slap * 0.7f * std::exp(-time * 90)) * volume *
               swell(time, length, 0.001f, 0.03f);
    });
}

void Synth::bell(float at, float pitch, float volume, float length) {
    // Each partial is a pointer that turns and shrinks a little with every sample.
    struct Partial {
        float x, y, turnX, turnY;
    };
    std::vector<Partial> partials;
    for (const auto& [ratio, weight, fall] : {std::tuple{1.0f, 0.71f, 4.0f},
                                              {2.01f, 0.42f, 6.6f},
                                              {2.76f, 0.29f, 9.2f},
                                              {4.07f, 0.23f, 11.8f},
                                              {5.4f, 0.19f, 14.4f}}) {
        const float turn = kTurn * pitch * ratio / kRate, loss = std::exp(-fall / length / kRate);
        // Partials close to half the sample rate are left out, as they would fold back as false
        // tones. At pitch 3000 the ratio 5.4 turns by 3.18 and is dropped, while 4.07 turns by 2.4
        // and stays.
        if (turn < 2.8f) partials.push_back({weight, 0, std::cos(turn) * loss, std::sin(turn) * loss});
    }
    add(at, length, [&](float time) {
        float sum = 0;
        for (Partial& p : partials) {
            // The new x waits in a local because the next line still needs the old one.
            const float x = p.x * p.turnX - p.y * p.turnY;
            p.y = p.x * p.turnY + p.y * p.turnX;
            p.x = x;
            sum += p.y;
        }
        return sum * volume * 0.7f * swell(time, length, 0.0015f, 0.05f);
    });
}

void Synth::click(float at, float pitch, float volume) {
    add(at, 0.09f, [&](float time) {
        return (std::sin(kTurn * pitch * time) + 0.5f * std::sin(kTurn * pitch * 2.7f * time)) * std::exp(-time * 75) *
               volume * std::min(1.0f, time * 3000);
    });
}

void Synth::tone(float at, float from, float to, float volume, float length) {
    float phase = 0;
    add(at, length, [&](float time) {
        // Multiplying the gliding pitch by time instead would overshoot: from 400 to 800 would end
        // at 1200.
        phase += kTurn * (from + (to - from) * time / length) / kRate;
        return (std::sin(phase) + 0.2f * std::sin(2 * phase)) * volume * swell(time, length, 0.008f, length * 0.6f);
    });
}

template <typename Fade>
void Synth::noise(float at, float from, float to, float volume, float length, float narrow, Fade fade) {
    float low = 0, band = 0;
    add(at, length, [&](float time) {
        // The glide is even in musical steps: from 400 to 1600 it passes 800 halfway, so both ends
        // must be above zero. The cap at 0.22 of the rate, 7040, holds f down, since a filter like
        // this runs away when f is too large.
        const float pitch = from * std::pow(to / from, time / length),
                    f = 2 * std::sin(3.14159f * std::min(0.22f, pitch / kRate));
        low += f * band;
        // A larger narrow means less damping, so the noise gathers closer round the pitch.
        band += f * (random() - low - band / (0.6f + narrow));
        return band * volume * 1.4f * fade(time);
    });
}

void Synth::rush(float at, float from, float to, float volume, float length, float narrow, float attack) {
    noise(at, from, to, volume, length, narrow,
          [&](float time) { return swell(time, length, std::max(0.002f, length * attack), length * (1 - attack)); });
}

void Synth::air(float at, float from, float to, float volume, float narrow) {
    // Started one second apart, two of these overlap with fades whose squares add up to 1, such as
    // 0.5 and 0.87. Unrelated noises add by power, so the root avoids a dip in the middle.
    noise(at, from, to, volume, 2, narrow, [](float time) { return std::sqrt(swell(time, 2, 1, 1)); });
}

std::string Synth::ogg(float hall, float loudness) const {
    // Room for what the encoder adds.
    constexpr float kHighest = 0.7f, kFade = 0.03f, kLeastDrive = 1.25f, kMostDrive = 4;
    const Stereo sound = inHall(wave, hall, loop);
    // Starting above zero keeps silence from dividing by zero below.
    float peak = 0.001f;
    for (const std::vector<float>* ear : {&sound.left, &sound.right})
        for (const float value : *ear) peak = std::max(peak, std::abs(value));

    // What is too sharp to be loud is pressed harder, so that its body comes up to its tip.
    for (float drive = kLeastDrive;; drive *= 1.2f) {
        // Each try starts from the unpressed sound, so that drives do not pile up. Dividing by
        // tanh(drive) leaves the peak at kHighest whatever the drive, while quieter parts rise.
        Stereo pressed = sound;
        for (std::vector<float>* ear : {&pressed.left, &pressed.right})
            for (size_t i = 0; i < ear->size(); ++i) {
                // An effect fades over its last 960 samples to end without a click; a loop must
                // not, as its end runs on into its beginning.
                const float fade = loop ? 1 : std::min(1.0f, float(ear->size() - i) / (kFade * kRate));
                (*ear)[i] = std::tanh((*ear)[i] / peak * drive) / std::tanh(drive) * kHighest * fade;
            }
        const Loudness heard = loudnessOf(pressed);
        const float louder = loudness - (loop ? heard.whole : heard.loudest);
        // Tries again while too quiet, with drives 1.25, 1.5, 1.8 and so on up to about 3.73, as
        // the next would pass 4.
        if (louder > 0 && drive * 1.2f <= kMostDrive) continue;
        // Gain only lowers: 6 too loud gives about 0.5, while a sound still too quiet keeps 1, so
        // that its peak stays within kHighest.
        const float gain = std::min(1.0f, std::pow(10.0f, louder / 20));
        for (std::vector<float>* ear : {&pressed.left, &pressed.right})
            for (float& value : *ear) value *= gain;
        return encoded(pressed);
    }
}
