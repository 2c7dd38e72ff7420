/*
 * Computes SHA-256 digests of data that comes in pieces, and of whole files. A context goes
 * through Sha256Initialise, then Sha256Update as often as needed, then Sha256Finalise once. Update
 * feeds 64-byte blocks to compress(), which mixes them into the eight state words; a rest shorter
 * than a block waits in the context for the next call. Finalise sends its padding through Update
 * too and so alters the context, which must be initialised again before another message.
 */
#include "platform/Sha256.h"

#include "core/Fmt.h"

namespace {

constexpr size_t kBlock = 64;
constexpr size_t kLengthPlace = 56; // of the message's length in the last block

// Laid down by the SHA-256 standard, like kRounds: one changed digit and the digests no longer
// match those made elsewhere.
constexpr uint32_t kStart[8] = {0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};

constexpr uint32_t kRounds[64] = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2,
};

// The highest byte comes first, whatever the processor's own order: 0x01020304 is written as 1, 2,
// 3, 4.
void writeBigEndian(uint32_t word, uint8_t* bytes) {
    for (int i = 0; i < 4; ++i) bytes[i] = static_cast<uint8_t>(word >> (24 - 8 * i));
}

// Reads exactly 64 bytes from block, one by one, so the block needs no alignment, and updates
// state in place.
void compress(uint32_t state[8], const uint8_t* block) {
    uint32_t words[64];
    for (int i = 0; i < 16; ++i) {
        const uint8_t* at = block + 4 * i;
        words[i] = uint32_t{at[0]} << 24 | uint32_t{at[1]} << 16 | uint32_t{at[2]} << 8 | at[3];
    }
    // Stretches the block's 16 words to 64, each made from those 2, 7, 15 and 16 places before it.
    // The sums are meant to wrap at 32 bits.
    for (int i = 16; i < 64; ++i) {
        const uint32_t early = words[i - 15], late = words[i - 2];
        words[i] = words[i - 16] + words[i - 7] + (std::rotr(early, 7) ^ std::rotr(early, 18) ^ early >> 3) +
                   (std::rotr(late, 17) ^ std::rotr(late, 19) ^ late >> 10);
    }
    uint32_t v[8];
    std::copy_n(state, 8, v);
    for (int i = 0; i < 64; ++i) {
        const uint32_t choice = (v[4] & v[5]) ^ (~v[4] & v[6]);
        const uint32_t majority = (v[0] & v[1]) ^ (v[0] & v[2]) ^ (v[1] & v[2]);
        const uint32_t first =
            v[7] + (std::rotr(v[4], 6) ^ std::rotr(v[4], 11) ^ std::rotr(v[4], 25)) + choice + kRounds[i] + words[i];
        const uint32_t second = (std::rotr(v[0], 2) ^ std::rotr(v[0], 13) ^ std::rotr(v[0], 22)) + majority;
        // Moves the variables up one place, backwards because the ranges overlap. Both sums are
        // taken before this, from the old values; afterwards v[4] holds the former v[3], to which
        // first is added.
        std::copy_backward(v, v + 7, v + 8);
        v[4] += first;
        v[0] = first + second;
    }
    // Added to the old state and not put in its place, so that the digest depends on the earlier
    // blocks too.
    for (int i = 0; i < 8; ++i) state[i] += v[i];
}

// Lets the file be closed on each way out of sha256OfFile; unique_ptr doesn't call it for a null
// file.
struct FileCloser {
    void operator()(FILE* file) const { std::fclose(file); }
};

} // namespace

void Sha256Initialise(Sha256Context* context) {
    context->length = 0;
    context->waiting = 0;
    std::copy_n(kStart, 8, context->state);
}

void Sha256Update(Sha256Context* context, const void* data, uint32_t size) {
    // Between calls 0 to 63 bytes wait. With more than a block, the subtraction below would wrap
    // round and the copy would write outside the block.
    if (context->waiting > kBlock) return;
    const auto* bytes = static_cast<const uint8_t*>(data);
    // Widened before the multiplication, since size * 8 can exceed 32 bits.
    context->length += uint64_t{size} * 8;
    while (size > 0) {
        // Whole blocks are read straight from the input, but only when nothing waits: bytes left
        // from an earlier call must go first.
        if (context->waiting == 0 && size >= kBlock) {
            compress(context->state, bytes);
            bytes += kBlock;
            size -= kBlock;
            continue;
        }
        // With 60 bytes waiting and 100 coming, 4 complete the block, the next 64 are compressed
        // directly and the last 32 wait.
        const uint32_t taken = std::min<uint32_t>(size, kBlock - context->waiting);
        std::copy_n(bytes, taken, context->block + context->waiting);
        context->waiting += taken;
        bytes += taken;
        size -= taken;
        if (context->waiting < kBlock) continue;
        compress(context->state, context->block);
        context->waiting = 0;
    }
}

void Sha256Finalise(Sha256Context* context, uint8_t digest[32]) {
    // Kept now, because the padding goes through Update, which adds to the context's length.
    const uint64_t length = context->length;
    constexpr uint8_t kPadding[kBlock] = {0x80};
    // Padding is 1 to 64 bytes and ends at place 56 of a block. With 55 waiting it is one byte;
    // with 56 there is no room left for the length, so 120 - 56 = 64 bytes run on into another
    // block.
    const size_t gap = context->waiting < kLengthPlace ? kLengthPlace : kBlock + kLengthPlace;
    Sha256Update(context, kPadding, static_cast<uint32_t>(gap - context->waiting));
    uint8_t end[8];
    writeBigEndian(static_cast<uint32_t>(length >> 32), end);
    writeBigEndian(static_cast<uint32_t>(length), end + 4);
    // These 8 bytes fill the block from 56 to 64, so the last compress() runs here and the state
    // is final.
    Sha256Update(context, end, sizeof end);
    for (int i = 0; i < 8; ++i) writeBigEndian(context->state[i], digest + 4 * i);
}

std::string sha256OfFile(const std::string& path) {
    const std::unique_ptr<FILE, FileCloser> file(std::fopen(path.c_str(), "rb"));
    if (!file) return "";
    Sha256Context context;
    Sha256Initialise(&context);
    std::vector<uint8_t> chunk(1 << 16);
    while (const size_t length = std::fread(chunk.data(), 1, chunk.size(), file.get()))
        Sha256Update(&context, chunk.data(), static_cast<uint32_t>(length));
    // A read of 0 bytes means the end or an error. Without this check, a file read halfway would
    // get a digest that looks valid.
    if (std::ferror(file.get())) return "";
    uint8_t digest[32];
    Sha256Finalise(&context, digest);
    std::string text;
    // Two digits for each byte, with a leading zero: 10 becomes 0a, which keeps the text at 64
    // digits.
    for (const uint8_t byte : digest) text += Fmt("%02x", static_cast<int>(byte));
    return text;
}
