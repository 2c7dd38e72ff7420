#pragma once

// MD5 as lower-case hexadecimal digits. ToMD5 puts the salt that the game shares
// with its servers in front; requests and replies are checked by it.
class MD5Digest {
public:
    MD5Digest() { reset(); }

    void reset();
    void update(const unsigned char* bytes, unsigned long size);
    void update(const std::string& text);
    const unsigned char* digest();
    std::string toString() { return bytesToHexString(digest(), sizeof digestBytes); }

    std::string ToMD5(const std::string& text);
    std::string ToNETMD5(const std::string& text);

    static std::string bytesToHexString(const unsigned char* bytes, unsigned long size);

private:
    void transform(const unsigned char* block);
    void final();

    static const char HEX[16];
    static const unsigned char PADDING[64];

    uint32_t state[4];
    uint32_t count[2]; // bits, low word first
    unsigned char buffer[64];
    unsigned char digestBytes[16];
    bool finished;
};
