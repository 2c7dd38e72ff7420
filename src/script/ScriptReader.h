#pragma once

// Reads a scene file from front to back. Whatever lies beyond the end reads as 0 or
// empty and marks the file as damaged, so that a command needs no checks of its own.
class ScriptReader {
public:
    explicit ScriptReader(std::string_view image) : image(image) {}

    // --- a parameter each: a tag of two bytes, then the value ---------------
    short shortValue();
    int intValue();
    // Four bytes, of which the low two count.
    short lowHalf() { return static_cast<short>(intValue()); }
    std::string text();
    std::vector<short> list();

    // --- without a tag ------------------------------------------------------
    short bareShort() { return static_cast<short>(littleEndian(2)); }
    int bareInt() { return static_cast<int>(littleEndian(4)); }
    void skip(int bytes) { seek(static_cast<long long>(position) + bytes); }
    void seek(long long offset);

    bool isDamaged() const { return damaged; }

private:
    unsigned littleEndian(int bytes);

    std::string_view image;
    size_t position = 0;
    bool damaged = false;
};
