// The SHA-256 digest, by which a downloaded file is known to be the one that was offered.
#pragma once

#include <cstdint>
#include <string>

struct Sha256Context {
    uint64_t length = 0; // in bits
    uint32_t state[8] = {};
    uint32_t waiting = 0; // bytes in the block
    uint8_t block[64] = {};
};

void Sha256Initialise(Sha256Context* context);
void Sha256Update(Sha256Context* context, const void* data, uint32_t size);
void Sha256Finalise(Sha256Context* context, uint8_t digest[32]);

// Of a whole file, as 64 lower-case hexadecimal digits; empty when it can't be read.
std::string sha256OfFile(const std::string& path);
