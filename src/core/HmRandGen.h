#pragma once

// The random numbers of a battle: the same seed gives the same battle again.
class HmRandGen {
public:
    explicit HmRandGen(unsigned seed) : state(seed) {}

    void srand(unsigned seed) { state = seed; }

    // 0 to 32,767.
    int rand() {
        state = state * 22695477u + 1;
        return static_cast<int>((state >> 16) & 0x7FFF);
    }

private:
    uint32_t state;
};
