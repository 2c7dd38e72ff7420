/*
 * Computes MD5 over input that may arrive in pieces. update() gathers bytes in a 64-byte buffer,
 * and transform() mixes each full block into the four state words. digest() pads the message,
 * appends its length and keeps the result for repeated calls. ToMD5() and ToNETMD5() reset the
 * object first, so they discard input added before.
 */
#include "core/MD5Digest.h"

#include <bit>

#include "core/GameSettings.h"

const char MD5Digest::HEX[16] = {'0', '1', '2', '3', '4', '5', '6', '7', '8', '9', 'a', 'b', 'c', 'd', 'e', 'f'};
// A single set bit, then zeros. 64 bytes suffice for the longest padding, needed when 56 bytes are
// waiting.
const unsigned char MD5Digest::PADDING[64] = {0x80};

namespace {

void encode(const uint32_t* words, unsigned char* bytes, size_t size) {
    // Low byte first on any machine: 0x67452301 becomes 01 23 45 67.
    for (size_t i = 0; i < size; ++i) bytes[i] = static_cast<unsigned char>(words[i / 4] >> (i % 4 * 8));
}

void decode(const unsigned char* bytes, uint32_t* words, size_t size) {
    // The top byte is cast before the shift, so that it can't run into the sign bit of an int.
    for (size_t i = 0; i < size; i += 4)
        words[i / 4] = bytes[i] | bytes[i + 1] << 8 | bytes[i + 2] << 16 | static_cast<uint32_t>(bytes[i + 3]) << 24;
}

// The constant added in each step: 2^32 * |sin(step + 1)|.
std::array<uint32_t, 64> makeSines() {
    std::array<uint32_t, 64> result;
    for (int i = 0; i < 64; ++i)
        result[i] = static_cast<uint32_t>(std::floor(std::fabs(std::sin(i + 1.0)) * 4294967296.0));
    return result;
}

constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

// What a step mixes of the three other words, and which word of the block it takes.
uint32_t mix(int round, uint32_t b, uint32_t c, uint32_t d) {
    switch (round) {
    case 0: return (b & c) | (~b & d);
    case 1: return (b & d) | (c & ~d);
    case 2: return b ^ c ^ d;
    default: return c ^ (b | ~d);
    }
}

// Each round takes all 16 words once, in its own order: the second begins with 1, 6, 11, 0.
int wordOf(int step) {
    switch (step / 16) {
    case 0: return step;
    case 1: return (5 * step + 1) % 16;
    case 2: return (3 * step + 5) % 16;
    default: return 7 * step % 16;
    }
}

} // namespace

void MD5Digest::reset() {
    state[0] = 0x67452301;
    state[1] = 0xefcdab89;
    state[2] = 0x98badcfe;
    state[3] = 0x10325476;
    count[0] = count[1] = 0;
    finished = false;
}

void MD5Digest::update(const unsigned char* bytes, unsigned long size) {
    finished = false;
    const uint64_t bits = (static_cast<uint64_t>(count[1]) << 32 | count[0]) + static_cast<uint64_t>(size) * 8;
    // The bytes already waiting in the buffer; read before count changes.
    unsigned long used = count[0] / 8 % 64;
    count[0] = static_cast<uint32_t>(bits);
    count[1] = static_cast<uint32_t>(bits >> 32);
    while (size > 0) {
        const unsigned long part = std::min(size, sizeof buffer - used);
        std::memcpy(buffer + used, bytes, part);
        bytes += part;
        size -= part;
        used += part;
        if (used < sizeof buffer) return;
        transform(buffer);
        used = 0;
    }
}

void MD5Digest::update(const std::string& text) {
    update(reinterpret_cast<const unsigned char*>(text.data()), text.size());
}

const unsigned char* MD5Digest::digest() {
    if (!finished) final();
    // Set after final(), because the update() calls in there clear it.
    finished = true;
    return digestBytes;
}

std::string MD5Digest::ToMD5(const std::string& text) {
    return ToNETMD5(GameSettings::getInstance().getText("validateSalt") + text);
}

std::string MD5Digest::ToNETMD5(const std::string& text) {
    reset();
    update(text);
    return toString();
}

std::string MD5Digest::bytesToHexString(const unsigned char* bytes, unsigned long size) {
    std::string result;
    result.reserve(size * 2);
    for (unsigned long i = 0; i < size; ++i) {
        result += HEX[bytes[i] >> 4];
        result += HEX[bytes[i] & 15];
    }
    return result;
}

void MD5Digest::final() {
    unsigned char bits[8];
    // The length is saved before padding, as update() counts the padding too.
    encode(count, bits, sizeof bits);
    const unsigned long used = count[0] / 8 % 64;
    // Pads to 56 bytes modulo 64, which leaves 8 for the length: 3 waiting bytes get 53 more, 60
    // get 60.
    update(PADDING, used < 56 ? 56 - used : 120 - used);
    // Completes the block, so the last transform() has run before state is read.
    update(bits, sizeof bits);
    encode(state, digestBytes, sizeof digestBytes);
}

void MD5Digest::transform(const unsigned char* block) {
    static const std::array<uint32_t, 64> kSines = makeSines();
    uint32_t words[16];
    decode(block, words, 64);
    // Copies: state keeps its old values until the sums at the end.
    auto [a, b, c, d] = state;
    for (int step = 0; step < 64; ++step) {
        const int round = step / 16;
        const uint32_t sum = a + mix(round, b, c, d) + words[wordOf(step)] + kSines[step];
        a = d;
        d = c;
        c = b;
        // Here b still has its old value, which c has just taken over.
        b += std::rotl(sum, kShifts[round][step % 4]);
    }
    state[0] += a;
    state[1] += b;
    state[2] += c;
    state[3] += d;
}
