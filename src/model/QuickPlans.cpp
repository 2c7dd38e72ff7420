/*
 * Turns the server's array of presets into plans keyed by position, and finds the presets of a
 * hero by way of his job class in the shared history.
 */
#include "model/QuickPlans.h"

#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"

QuickPlans readQuickPlans(const Json::Value& plans) {
    QuickPlans read;
    if (!plans.isArray()) return read;
    for (const Json::Value& plan : plans) {
        // The size is read before the insertion, so plans get the keys 0, 1, 2 in order, and one
        // that is no object still counts as opened, without slots.
        auto& slots = read[static_cast<int>(read.size())];
        if (!plan.isObject()) continue;
        for (const std::string& slot : plan.getMemberNames())
            slots[std::atoi(slot.c_str())] = jsonText(plan[slot], "id");
    }
    return read;
}

int jobClassOfHero(int heroId) {
    HistoryActor* general = actorOfHero(heroId);
    const OccupationType* job = general ? general->getOccupationType() : nullptr;
    return job ? job->cid : 0;
}

QuickPlans quickPlansOf(int heroId) {
    const auto found = history->quickEquipPlans.find(jobClassOfHero(heroId));
    return found == history->quickEquipPlans.end() ? QuickPlans() : found->second;
}
