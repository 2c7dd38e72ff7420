/*
 * XORs bytes with a repeating key that can change after each full pass. defaultKey stays as set
 * while secretKey evolves, so a reset replays the same sequence. A key must be set before
 * doSecret, which indexes it unchecked.
 */
#include "core/SecretKey.h"

#include "core/GameSettings.h"

SecretKey::SecretKey() : keyStep(GameSettings::getInstance().getInt("fileKeyStep")) {}

void SecretKey::setSecretKey(const char* bytes, int length) {
    defaultKey.assign(bytes, bytes + length);
    resetToDefault();
}

void SecretKey::computeSecretKey(int low, int high, const char* data, int size) {
    defaultKey.assign(low + size % (high - low + 1), 0);
    for (int i = 0; i < size; ++i) defaultKey[i % defaultKey.size()] ^= static_cast<unsigned char>(data[i]);
    resetToDefault();
}

void SecretKey::resetToDefault() {
    secretKey = defaultKey;
    changeCount = 0;
    keyIndex = 0;
}

void SecretKey::doSecret(unsigned char* byte, bool evolve) {
    *byte ^= secretKey[keyIndex++];
    if (keyIndex < getSecretLength()) return;
    keyIndex = 0;
    if (!evolve) return;
    ++changeCount;
    secretChange();
}

void SecretKey::secretChange() {
    // The sum wraps at 256. With 16 key bytes and a step of 3, pass 17 adds 51 to byte 1.
    secretKey[changeCount % secretKey.size()] += static_cast<unsigned char>(keyStep * (changeCount & 0xFF));
}
