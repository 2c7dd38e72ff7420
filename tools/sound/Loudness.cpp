/*
 * Measures how loud a sound seems and how high its samples go, and turns Ogg Vorbis bytes back
 * into two ears of samples. Each ear runs through two filters in a row, and the squares of what
 * comes out are summed in pieces of a tenth of a second. The loudest stretch and the whole come
 * from these sums, the peak from the unfiltered samples.
 */
#include "sound/Loudness.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include <vorbis/vorbisfile.h>

#include "sound/Synth.h"

namespace {

// Two numbers carry over from sample to sample, so samples must come in order and each ear needs
// fresh filters.
struct Filter {
    double b0, b1, b2, a1, a2;

    double operator()(double in) {
        const double out = b0 * in + first;
        first = b1 * in - a1 * out + second;
        second = b2 * in - a2 * out;
        return out;
    }

    double first = 0, second = 0;
};

// The ear's sensitivity after ITU-R BS.1770: highs count more, the lowest lows don't.
Filter headFilter() {
    // A shelf: the lowest notes pass unchanged, the highest gain 4 dB, since 10^(4/20) is about
    // 1.585.
    const double k = std::tan(M_PI * 1681.97 / kRate), high = std::pow(10, 4.0 / 20), band = std::sqrt(high);
    const double edge = k / 0.7072, norm = 1 + edge + k * k;
    return {(high + band * edge + k * k) / norm, 2 * (k * k - high) / norm, (high - band * edge + k * k) / norm,
            2 * (k * k - 1) / norm, (1 - edge + k * k) / norm};
}

Filter lowCut() {
    const double k = std::tan(M_PI * 38.135 / kRate), edge = k / 0.5003, norm = 1 + edge + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / norm, (1 - edge + k * k) / norm};
}

// Silence has no logarithm and gets -99; a power of 1 gives -0.691.
float toLufs(double power) { return power > 1e-10 ? float(-0.691 + 10 * std::log10(power)) : -99; }

struct Memory {
    const std::string& bytes;
    size_t at = 0;
};

// Returning 0 at the end of the bytes tells the library that the file is over.
size_t readMemory(void* to, size_t size, size_t count, void* source) {
    Memory& memory = *static_cast<Memory*>(source);
    const size_t length = std::min(size * count, memory.bytes.size() - memory.at);
    std::memcpy(to, memory.bytes.data() + memory.at, length);
    memory.at += length;
    return length / size;
}

} // namespace

Loudness loudnessOf(const Stereo& sound) {
    Loudness found;
    constexpr size_t kPiece = kRate / 10;
    // The left ear alone sets the number of pieces, so both ears must be equally long.
    std::vector<double> pieces((sound.left.size() + kPiece - 1) / kPiece);
    for (const std::vector<float>* ear : {&sound.left, &sound.right}) {
        Filter head = headFilter(), low = lowCut();
        for (size_t i = 0; i < ear->size(); ++i) {
            const double heard = low(head((*ear)[i]));
            pieces[i / kPiece] += heard * heard;
            found.peak = std::max(found.peak, std::abs((*ear)[i]));
        }
    }
    double sum = 0, window = 0, most = 0;
    for (size_t i = 0; i < pieces.size(); ++i) {
        sum += pieces[i];
        // From piece 4 on, the piece four back leaves: at 4 the window holds 1 to 4.
        window += pieces[i] - (i >= 4 ? pieces[i - 4] : 0);
        most = std::max(most, window);
    }
    found.whole = toLufs(sum / double(std::max<size_t>(1, sound.left.size())));
    // Sounds shorter than 0.4 seconds are measured as if silence followed.
    found.loudest = toLufs(most / double(4 * kPiece));
    return found;
}

Stereo decoded(const std::string& ogg) {
    Memory memory{ogg};
    OggVorbis_File file;
    if (ov_open_callbacks(&memory, &file, nullptr, 0, {readMemory, nullptr, nullptr, nullptr}) != 0)
        throw std::runtime_error("this is no sound");
    Stereo sound;
    float** ears = nullptr;
    int stream = 0;
    // The library owns the ears it lends, so they are copied before the next read.
    for (long count; (count = ov_read_float(&file, &ears, 4096, &stream)) > 0;) {
        sound.left.insert(sound.left.end(), ears[0], ears[0] + count);
        sound.right.insert(sound.right.end(), ears[1], ears[1] + count);
    }
    ov_clear(&file);
    return sound;
}
