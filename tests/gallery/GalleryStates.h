// The states of the gallery for a test, each in a game of its own.
#pragma once

#include "host/gallery/Gallery.h"
#include "tests/ServerTest.h"

// The parameter is the test's share of the states: suites run side by side.
class GalleryStates : public ServerTest, public testing::WithParamInterface<int> {
protected:
    static constexpr int kShares = 6;

    void SetUp() override;

    // As `./play --gallery` takes them: "BackPackLayer/2". Of a page's widgets only the first.
    static std::vector<std::string> statesOfShare(int share);
    // Launches the game anew, with the veteran logged in.
    void relaunch();
    void open(const std::string& state);
    // Time passes without the cost of drawing.
    void pass(int count);
    // False when the player would wait for ever.
    bool waitEnds();

private:
    // There is no city under the gallery that would count anew what changes for all generals.
    struct Generals : EventDelegate {
        void updateMoneyShow(std::string key) override;
    } generals;
};

// One suite for each share.
#define INSTANTIATE_SHARES(Suite)                                                                                      \
    INSTANTIATE_TEST_SUITE_P(A, Suite, testing::Values(0));                                                            \
    INSTANTIATE_TEST_SUITE_P(B, Suite, testing::Values(1));                                                            \
    INSTANTIATE_TEST_SUITE_P(C, Suite, testing::Values(2));                                                            \
    INSTANTIATE_TEST_SUITE_P(D, Suite, testing::Values(3));                                                            \
    INSTANTIATE_TEST_SUITE_P(E, Suite, testing::Values(4));                                                            \
    INSTANTIATE_TEST_SUITE_P(F, Suite, testing::Values(5))
