#pragma once

#include "core/SecretKey.h"

// Wraps a file's bytes in the resource container and opens it again: a header with
// a check byte, and the content enciphered by a key of the build and one of its own.
class SecretFile {
public:
    // Chooses the build's key; 1 is the only id.
    bool setCodeSecret(int id);

    // Both return a new block for ChessFree, or null: bad arguments, or no sound
    // container. The length is only set with a block.
    char* encryptData(const char* data, int size, int* length);
    char* decryptData(const char* container, int size, int* length);

    static unsigned charsToInt(const unsigned char* bytes);
    static void intToChars(unsigned value, unsigned char* bytes);

private:
    unsigned char passOnce(unsigned char byte);
    void passBoth(unsigned char* bytes, int size, bool evolve);

    SecretKey fileKey;
    SecretKey dataKey;
    int codeSecret = 0;
};
