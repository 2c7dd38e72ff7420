// What goes into the game's root as it is.

#include <algorithm>

#include "Plan.h"

namespace {

void collectCopies(Plan& plan) {
    for (const Source& source : plan.filesIn("files"))
        if (std::count(std::begin(kJoinedSettings), std::end(kJoinedSettings), source.name) == 0)
            plan.addCopy(source, source.name);
    for (const Source& source : plan.filesIn("layouts", ".csb"))
        plan.addCopy(source, "globalres/uieditor/" + source.name);
    for (const Source& source : plan.filesIn("armatures", ".ExportJson"))
        plan.addCopy(source, "globalres/" + source.name);
}

const AddCollector copies(collectCopies);

} // namespace
