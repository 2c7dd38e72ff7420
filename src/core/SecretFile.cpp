/*
 * Packs bytes into a container and unpacks them again with two XOR keys: fileKey comes from the
 * settings, dataKey is derived from the content and travels inside the container, itself covered
 * by fileKey. XOR undoes itself, so both directions run the same passes, provided that they reset
 * the keys at the same points and evolve them alike. encryptData needs an earlier successful
 * setCodeSecret; decryptData makes that call itself with the id from the header.
 */
#include "core/SecretFile.h"

#include "core/ChessFile.h"
#include "core/GameSettings.h"

namespace {

// magic, key id, total length, check byte, L, key of L bytes, n, n, content of n bytes
constexpr char kMagic[4] = {'Q', 'W', 'M', '1'};
constexpr int kIdAt = 4;
constexpr int kTotalAt = 8;
constexpr int kCheckAt = 12;
constexpr int kKeyLengthAt = 13;
constexpr int kKeyAt = 14;
// The 14 bytes before the key and the two 4-byte numbers after it.
constexpr int kFrame = 22; // all but key and content
constexpr int kMinKey = 16;
constexpr int kMaxKey = 32;

unsigned char checkByte(const unsigned char* container, int size) {
    // Starting with the stored check byte cancels it when the loop meets it, so the result is the
    // XOR of all other bytes, whatever stands in that place.
    unsigned char result = container[kCheckAt];
    for (int i = 0; i < size; ++i) result ^= container[i];
    return result;
}

} // namespace

bool SecretFile::setCodeSecret(int id) {
    codeSecret = id;
    const std::string key = GameSettings::getInstance().getText("fileKey");
    if (id != 1 || key.empty()) return false;
    fileKey.setSecretKey(key.data(), static_cast<int>(key.size()));
    return true;
}

char* SecretFile::encryptData(const char* data, int size, int* length) {
    // The upper bound keeps the total within an int even with the longest key.
    if (!data || !length || size < 0 || size > INT32_MAX - kFrame - kMaxKey) return nullptr;
    if (fileKey.getSecretLength() == 0) return nullptr;
    dataKey.computeSecretKey(kMinKey, kMaxKey, data, size);
    // A size of 100 gives 16 + 100 % 17 = 31 key bytes, so the total is 153 and the content starts
    // at 53.
    const int keyLength = dataKey.getSecretLength();
    const int total = kFrame + keyLength + size;

    unsigned char* out = static_cast<unsigned char*>(ChessAlloc(total));
    std::memcpy(out, kMagic, sizeof kMagic);
    intToChars(codeSecret, out + kIdAt);
    intToChars(total, out + kTotalAt);
    out[kKeyLengthAt] = passOnce(static_cast<unsigned char>(keyLength));

    unsigned char* at = out + kKeyAt;
    fileKey.resetToDefault();
    for (int i = 0; i < keyLength; ++i) {
        at[i] = dataKey.getSecretKey()[i] ^ static_cast<unsigned char>(keyLength);
        fileKey.doSecret(at + i, false);
    }
    at += keyLength;
    // The reader takes the first number as the content's length and the second as how much of it
    // is enciphered. Both are the full size here.
    for (int copy = 0; copy < 2; ++copy, at += 4) {
        intToChars(size, at);
        passBoth(at, 4, false);
    }
    std::memcpy(at, data, size);
    passBoth(at, size, true);
    // This must come last, as it covers every other byte.
    out[kCheckAt] = checkByte(out, total);
    *length = total;
    return reinterpret_cast<char*>(out);
}

char* SecretFile::decryptData(const char* container, int size, int* length) {
    // With at least 38 bytes, the fixed header fields can be read before the key length is known.
    if (!container || !length || size < kFrame + kMinKey) return nullptr;
    const unsigned char* in = reinterpret_cast<const unsigned char*>(container);
    if (checkByte(in, size) != in[kCheckAt] || std::memcmp(in, kMagic, sizeof kMagic) != 0) return nullptr;
    // This loads fileKey, which passOnce needs on the next step.
    if (!setCodeSecret(static_cast<int>(charsToInt(in + kIdAt)))) return nullptr;

    const int keyLength = passOnce(in[kKeyLengthAt]);
    // The size test also covers the two numbers behind the key, since the frame includes them.
    if (keyLength < kMinKey || keyLength > kMaxKey || size < kFrame + keyLength) return nullptr;
    std::string key(container + kKeyAt, keyLength);
    fileKey.resetToDefault();
    for (char& byte : key) {
        byte ^= static_cast<char>(keyLength);
        fileKey.doSecret(reinterpret_cast<unsigned char*>(&byte), false);
    }
    dataKey.setSecretKey(key.data(), keyLength);

    int numbers[2]; // bytes of content, and how many of them are enciphered
    for (int i = 0; i < 2; ++i) {
        unsigned char bytes[4];
        std::memcpy(bytes, in + kKeyAt + keyLength + i * 4, 4);
        passBoth(bytes, 4, false);
        numbers[i] = static_cast<int>(charsToInt(bytes));
        if (numbers[i] < 0) return nullptr;
    }
    // Summed in 64 bits because the stored length can be close to the int limit. A total no
    // greater than the size keeps the copy below inside the container.
    const int64_t total = static_cast<int64_t>(kFrame) + keyLength + numbers[0];
    if (total != charsToInt(in + kTotalAt) || total > size) return nullptr;

    char* content = static_cast<char*>(ChessAlloc(numbers[0] + 1));
    std::memcpy(content, container + kFrame + keyLength, numbers[0]);
    // Content beyond the second number is left as it was copied: with 1000 and 256, only the first
    // 256 bytes are deciphered.
    passBoth(reinterpret_cast<unsigned char*>(content), std::min(numbers[0], numbers[1]), true);
    *length = numbers[0];
    return content;
}

unsigned SecretFile::charsToInt(const unsigned char* bytes) {
    // Lowest byte first: 78 56 34 12 gives 0x12345678. The cast keeps the top byte from being
    // shifted into the sign bit of an int.
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<unsigned>(bytes[3]) << 24;
}

void SecretFile::intToChars(unsigned value, unsigned char* bytes) {
    for (int i = 0; i < 4; ++i) bytes[i] = static_cast<unsigned char>(value >> (i * 8));
}

// The byte after one whole pass of the build's key.
unsigned char SecretFile::passOnce(unsigned char byte) {
    fileKey.resetToDefault();
    for (int i = 0; i < fileKey.getSecretLength(); ++i) fileKey.doSecret(&byte, false);
    return byte;
}

// Both keys start afresh and wrap at their own lengths. Their changes depend on the count of
// bytes, not on the values, so a second call with the same arguments restores the bytes.
void SecretFile::passBoth(unsigned char* bytes, int size, bool evolve) {
    fileKey.resetToDefault();
    dataKey.resetToDefault();
    for (int i = 0; i < size; ++i) {
        dataKey.doSecret(bytes + i, evolve);
        fileKey.doSecret(bytes + i, evolve);
    }
}
