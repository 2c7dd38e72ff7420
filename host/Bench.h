// Figures of speed.
#pragma once

#include <functional>
#include <string>
#include <vector>

// A figure that `vxgame --bench` prints. Each file registers its own:
//     static const Bench ratio("frame_ratio", "times", [] { return …; });
// It runs in an open window with the game's files at hand. What a figure is compared
// with runs in the same call.
class Bench {
public:
    Bench(std::string name, std::string unit, std::function<double()> measure);

    // One line a figure: name, value, unit. Those whose name begins with `only`.
    static void runAll(const std::string& only);

    // Milliseconds of one call, without what the machine does besides. Rounds repeat the
    // same calls.
    static double milliseconds(const std::function<void()>& call, int calls, int rounds = 15);
    // The quotient of two such times, measured in turns.
    static double ratio(const std::function<void()>& measured, const std::function<void()>& against, int calls,
                        int rounds = 25);

private:
    std::string name, unit;
    std::function<double()> measure;
};
