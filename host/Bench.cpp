#include "Bench.h"

#include <GLES2/gl2.h>

#include <chrono>
#include <numeric>

namespace {

std::vector<const Bench*>& figures() {
    static auto* all = new std::vector<const Bench*>();
    return *all;
}

// The times of a round's calls, each the shortest of all rounds so far: a machine that
// does other things too lengthens some calls of each round, seldom the same ones.
class Times {
public:
    Times(const std::function<void()>& call, int calls) : call(call), best(static_cast<size_t>(calls), 1e9) {}
    void run() {
        for (double& time : best) {
            const auto begun = std::chrono::steady_clock::now();
            call();
            glFinish(); // what was handed over to be drawn counts too
            const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - begun;
            time = std::min(time, taken.count());
        }
    }
    double mean() const { return std::accumulate(best.begin(), best.end(), 0.0) / static_cast<double>(best.size()); }

private:
    const std::function<void()>& call;
    std::vector<double> best;
};

} // namespace

Bench::Bench(std::string name, std::string unit, std::function<double()> measure)
    : name(std::move(name)), unit(std::move(unit)), measure(std::move(measure)) {
    figures().push_back(this);
}

void Bench::runAll(const std::string& only) {
    std::vector<const Bench*> all = figures();
    std::sort(all.begin(), all.end(), [](const Bench* a, const Bench* b) { return a->name < b->name; });
    for (const Bench* figure : all) {
        if (figure->name.rfind(only, 0) != 0) continue;
        std::printf("%s %.3f %s\n", figure->name.c_str(), figure->measure(), figure->unit.c_str());
        std::fflush(stdout);
    }
}

double Bench::milliseconds(const std::function<void()>& call, int calls, int rounds) {
    Times times(call, calls);
    for (int i = 0; i < rounds; ++i) times.run();
    return times.mean();
}

double Bench::ratio(const std::function<void()>& measured, const std::function<void()>& against, int calls,
                    int rounds) {
    Times mine(measured, calls), other(against, calls);
    for (int i = 0; i < rounds; ++i) {
        mine.run();
        other.run();
    }
    return mine.mean() / other.mean();
}
