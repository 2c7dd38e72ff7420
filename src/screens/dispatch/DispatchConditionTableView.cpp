/*
 * Turns a task's terms into lines of text and shows them in a short scrolling list.
 * updateCondition builds all lines at once from the task's data and the heroes on it, then reloads
 * the list. The cells hold no data of their own: each fetches its line from the table when it is
 * shown, so the lines must be replaced before the reload.
 */
#include "screens/dispatch/DispatchConditionTableView.h"

#include "data/DispatchRules.h"
#include "screens/dispatch/DispatchParts.h"
#include "ui/kit/Kit.h"

namespace {

using Condition = DispatchConditionTableView::Condition;

constexpr size_t kMostCamps = 3; // a longer list leaves nobody out

class DispatchConditionCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DispatchConditionTableView* list) {
        owner = list;
        constexpr float kTop = 25;
        caption = addLabel(this, "", {.size = 16, .anchor = kAtTopLeft}, {4, kTop});
        names = addLabel(this, "", {.size = 16, .anchor = kAtTopLeft}, {84, kTop});
        status = addLabel(this, "", {.size = 16, .anchor = kAtTopRight}, {340, kTop});
        return true;
    }

    void show(int line) override {
        const Condition& condition = owner->getCondition(line);
        caption->setString(condition.caption);
        names->setString(condition.names);
        status->setString(condition.status);
    }

private:
    const DispatchConditionTableView* owner = nullptr;
    Label *caption = nullptr, *names = nullptr, *status = nullptr;
};

// Ids that have no name are left out.
template <class NameOf>
std::string namesOf(const IntMap& ids, NameOf nameOf) {
    // The slash goes in front of each name but the first, so a missing name leaves no double
    // slash: "A", "" and "B" give "A/B".
    std::string names;
    for (const auto& [_, id] : ids)
        if (const std::string name = nameOf(id); !name.empty()) names += (names.empty() ? "" : "/") + name;
    return names;
}

std::string campName(int camp) { return LL(Fmt("actorpower%d", camp).c_str()); }

std::string genderName(int gender) { return LL(Fmt("actorxingbie%d", gender).c_str()); }

std::string className(int jobClass) {
    // Class ids start at 1 and the table at 0, so class 3 is read from entry 2. An unknown class
    // gives an empty name, which namesOf drops.
    const OccupationType* type = vxData->m_mOccupationType[jobClass - 1];
    return type ? type->name : "";
}

std::string heroName(int heroId) {
    ActorAttr* hero = vxData->m_mDicHero[heroId - 1];
    return hero ? hero->getActorName() : "";
}

std::vector<Condition> conditionsOf(const DispatchDate& task, const std::map<int, int>& heroes) {
    const DispatchTerms terms(task);
    // Counts the heroes without testing them against a condition. The lines other than the one for
    // named heroes share it: two heroes on a task for three give "2/3" on each.
    const std::string status = Fmt("%d/%d", heroes.size(), task.heronumber);
    std::vector<Condition> conditions{{LF("dispatchCondition1", task.heronumber), "", status}};
    if (task.herolevel > 0) conditions.push_back({LF("dispatchCondition2", task.herolevel), "", status});
    if (!terms.camps.empty() && task.camp.size() <= kMostCamps)
        conditions.push_back({LL("dispatchCondition3"), namesOf(task.camp, campName), status});
    if (!terms.classes.empty()) conditions.push_back({LL("dispatchCondition4"), namesOf(task.cid, className), status});
    if (!terms.genders.empty())
        conditions.push_back({LL("dispatchCondition5"), namesOf(task.gender, genderName), status});
    if (!terms.named.empty()) {
        // Named heroes have a count of their own: if heroes 5 and 9 are asked for and only 5 is
        // there, the line says "1/2".
        const auto present =
            std::ranges::count_if(task.heroid, [&](const auto& hero) { return heroes.count(hero.second); });
        conditions.push_back(
            {LL("dispatchCondition6"), namesOf(task.heroid, heroName), Fmt("%d/%d", present, task.heroid.size())});
    }
    return conditions;
}

} // namespace

bool DispatchConditionTableView::init() {
    if (!ListLayer::init()) return false;
    // Four lines of 25 fit into the height of 100. A task with all six conditions needs 150, so 50
    // are hidden at first and the arrow shows.
    DownArrow::add(this, addList(this, {.view = {340, 100}, .cell = {340, 25}}), {170, 0});
    return true;
}

ListCell* DispatchConditionTableView::makeCell() { return createRef<DispatchConditionCell>(this); }

void DispatchConditionTableView::updateCondition(int taskId, const std::map<int, int>& heroes) {
    const DispatchDate* task = vxData->m_mDispatchDate[taskId];
    // An unknown task id empties the list instead of leaving the lines of the task before.
    conditions = task ? conditionsOf(*task, heroes) : std::vector<Condition>();
    reloadFromStart();
}
