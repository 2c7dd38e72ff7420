// Turns resources/ into the folder that the game opens as its root.

#include <algorithm>
#include <iostream>

#include "Check.h"
#include "Plan.h"

namespace {

Plan planFor(const fs::path& source) {
    Plan plan(source);
    for (const Collector collect : AddCollector::all()) collect(plan);
    return plan;
}

int build(const fs::path& source, const fs::path& out) {
    Plan plan = planFor(source);
    const bool done = plan.run(out);
    std::sort(plan.failures.begin(), plan.failures.end());
    for (const std::string& failure : plan.failures) std::cerr << failure << '\n';
    return done ? 0 : 1;
}

} // namespace

int main(int count, char** arguments) {
    try {
        if (count == 4 && std::string(arguments[1]) == "--check")
            return checkAgainstCode(planFor(arguments[2]), arguments[3]) ? 0 : 1;
        if (count == 3) return build(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    std::cerr << "Usage: vxresources SOURCE OUT\n       vxresources --check SOURCE CODE\n";
    return 2;
}
