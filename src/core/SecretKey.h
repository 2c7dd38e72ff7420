#pragma once

// A repeating XOR key that can change after every full pass over it. The resource
// container enciphers its bytes with two of them.
class SecretKey {
public:
    SecretKey();

    void setSecretKey(const char* bytes, int length);
    // A key of low to high bytes made from the data.
    void computeSecretKey(int low, int high, const char* data, int size);
    void resetToDefault();

    // One step; evolve: the key changes when the pass is complete.
    void doSecret(unsigned char* byte, bool evolve);

    int getSecretLength() const { return static_cast<int>(secretKey.size()); }
    const unsigned char* getSecretKey() const { return secretKey.data(); }

private:
    void secretChange();

    const int keyStep; // of the build: what was written with one is read with it
    std::vector<unsigned char> secretKey;
    std::vector<unsigned char> defaultKey;
    int changeCount = 0; // full passes since the last reset
    int keyIndex = 0;
};
