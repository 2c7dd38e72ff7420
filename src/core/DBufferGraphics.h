// Placeholder
#pragma once

// The software frame buffer of the painted full screens.
class DBufferGraphics {
public:
    void resetClip() {}
};
