#include <gtest/gtest.h>

int main(int argc, char** argv) {
    // Everything works without a display; a developer may still choose one.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
