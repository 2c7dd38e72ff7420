// Turns resources/ into the folder that the game opens as its root.

#include <algorithm>
#include <iostream>

#include "Check.h"
#include "Plan.h"
#include "SceneAssembler.h"
#include "SceneCommands.h"
#include "sound/Sounds.h"

namespace {

// Collectors read the sources and add entries; the outputs they describe are made later by run.
// Problems they record wait in plan.failures.
Plan planFor(const fs::path& source) {
    Plan plan(source);
    for (const Collector collect : AddCollector::all()) collect(plan);
    return plan;
}

// Failures of collecting and of running are printed together, sorted so that their order doesn't
// depend on which step came first. Whether run succeeded decides the exit code.
int build(const fs::path& source, const fs::path& out) {
    Plan plan = planFor(source);
    const bool done = plan.run(out);
    std::sort(plan.failures.begin(), plan.failures.end());
    for (const std::string& failure : plan.failures) std::cerr << failure << '\n';
    return done ? 0 : 1;
}

int listCommands() {
    for (const SceneCommand& command : sceneCommands()) std::cout << command.code << '\t' << command.usage() << '\n';
    return 0;
}

// Assembles a single script without a plan. Errors reach main as exceptions, with the script's
// path as the origin.
int assemble(const fs::path& script, const fs::path& out) {
    writeFile(out, assembleScenes(readFile(script), script.string()));
    return 0;
}

} // namespace

// The number of arguments, program name included, and the option choose the mode. Exit codes are 0
// for success, 1 for a failed check, build or exception, and 2 when no mode fits and the usage is
// printed.
int main(int count, char** arguments) {
    try {
        if (count == 4 && std::string(arguments[1]) == "--check")
            return checkAgainstCode(planFor(arguments[2]), arguments[3]) ? 0 : 1;
        if (count == 5 && std::string(arguments[1]) == "--sounds") {
            Plan plan = planFor(arguments[2]);
            return checkSounds(plan, arguments[3], arguments[4]) ? 0 : 1;
        }
        if (count == 4 && std::string(arguments[1]) == "--scenes") return assemble(arguments[2], arguments[3]);
        if (count == 2 && std::string(arguments[1]) == "--commands") return listCommands();
        if (count == 3) return build(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    std::cerr << "Usage: vxresources SOURCE OUT\n       vxresources --check SOURCE CODE\n"
                 "       vxresources --sounds SOURCE OUT CODE\n"
                 "       vxresources --scenes SCRIPT FILE\n       vxresources --commands\n";
    return 2;
}
