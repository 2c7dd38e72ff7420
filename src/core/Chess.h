// Placeholder
#pragma once

class DBufferGraphics;

// The kernel: the stack of painted full screens and what they paint into.
class Chess {
public:
    static Chess* getInstance() {
        static Chess instance;
        return &instance;
    }

    DBufferGraphics* getGraphics() const { return nullptr; }
};
