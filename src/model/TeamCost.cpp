/*
 * Picks heroes in the given order within kMostTeamCost, after lowering the number of places to
 * what the cheapest heroes could fill.
 */
#include "model/TeamCost.h"

#include <numeric>

std::vector<int> affordableTeam(const std::vector<int>& heroIds, size_t places, const std::function<int(int)>& costOf) {
    std::vector<int> costs;
    for (const int heroId : heroIds) costs.push_back(costOf(heroId));
    const auto cheapest = [&costs](size_t from, size_t count) {
        std::vector<int> rest(costs.begin() + static_cast<std::ptrdiff_t>(from), costs.end());
        std::ranges::sort(rest);
        return std::accumulate(rest.begin(), rest.begin() + static_cast<std::ptrdiff_t>(count), 0);
    };
    places = std::min(places, heroIds.size());
    while (cheapest(0, places) > kMostTeamCost) --places;

    std::vector<int> team;
    int total = 0;
    for (size_t next = 0; team.size() < places; ++next) {
        // Takes a hero only if the cheapest later ones can still fill the remaining places. For
        // two places and costs 60, 50, 30, it takes 60, skips 50 and takes 30.
        if (total + costs[next] + cheapest(next + 1, places - team.size() - 1) > kMostTeamCost) continue;
        total += costs[next];
        team.push_back(heroIds[next]);
    }
    return team;
}
