/*
 * Shows the tasks of one hub entry as a list and claims their rewards. Both refresh() and
 * claimed() hand the server's reply to take(), which updates the counts, the times claimed and the
 * host's claimable mark, and only then reload the rows. The rows hold no task data of their own:
 * they ask the panel by index, so entry must be set before a row is shown or a reply is taken.
 */
#include "screens/welfare/WelfareTaskLayer.h"

#include "core/Lookup.h"
#include "screens/activity_hub/ClaimCell.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kTask{592, 98};

const SignsInPanel<WelfareTaskLayer> kPanel("WelfareTaskLayer", {{kWelfareHub, ActivityType::tasks, kStatusRequest}});

class TaskCell : public ClaimCell {
public:
    using ClaimCell::init;
    bool init(WelfareTaskLayer* owner) {
        panel = owner;
        Sprite* ground = addPicture(this, "img_ui/recharge/cont_2.png", {0, 4}, kAtBottomLeft);
        const float middle = middleOf(ground).y;
        // Twice the middle is the ground's full height, so the shadow hangs from its top edge.
        addPicture(ground, "img_ui/recharge/cont_2_shadow.png", {0, 2 * middle}, kAtTopLeft);
        title = addLabel(ground, "", {.size = 16, .color = {255, 255, 166}, .anchor = kAtTopLeft}, {14, 84});
        progress =
            addLabel(ground, "", {.size = 14, .outline = Color4B(68, 68, 68, 255), .anchor = kAtLeft}, {372, middle});
        // The index is asked for when the button is pressed, so the claim goes to the task shown
        // then.
        return init(ground, {30, middle - 10}, [this] { panel->claim(getIndex()); });
    }

    void show(int index) override {
        const ActiveElemGoodsData& task = panel->getTask(index);
        const bool isDone = panel->isDone(task);
        setName(Fmt("task%d", task.gid));
        title->setString(task.title);
        // The count may run past the goal: 7 of 5 is shown as 5/5.
        progress->setString(Fmt("%d/%d", std::min(panel->countOf(task), task.time), task.time));
        progress->setTextColor(Color4B(isDone ? Color3B(240, 240, 240) : Color3B(224, 17, 11)));
        // Received is asked first, because a received task still counts as done and would look
        // claimable again.
        showReward(task.goods, panel->isReceived(task) ? State::received : isDone ? State::claimable : State::locked);
    }

private:
    WelfareTaskLayer* panel = nullptr;
    Label* title = nullptr;
    Label* progress = nullptr;
};

} // namespace

bool WelfareTaskLayer::init() {
    if (!ListLayer::init()) return false;
    header = addPanelHeader(this);
    addList(this, {.view = {kTask.width, 262}, .cell = kTask}, {11, 8});
    return true;
}

ListCell* WelfareTaskLayer::makeCell() { return createRef<TaskCell>(this); }

void WelfareTaskLayer::refresh(ActiveElemData& shown, const HubState& state) {
    // Counts belong to one entry. For the same entry they stay, since a reply overwrites only the
    // tasks it lists.
    if (entry != &shown) counts.clear();
    entry = &shown;
    header.text->setString(shown.contentSTR);
    countToEnd(header.timeLeft, shown);
    take(state.result);
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
}

void WelfareTaskLayer::claimed(int, const Json::Value& result) {
    take(result);
    reloadKeepingPlace();
}

// A listed count replaces the old one and is not added to it. The member names are gids written as
// text, hence the conversion.
void WelfareTaskLayer::take(const Json::Value& result) {
    const Json::Value& tasks = jsonMember(result, "task");
    if (tasks.isObject())
        for (const std::string& gid : tasks.getMemberNames())
            counts[std::atoi(gid.c_str())] = jsonCount(tasks[gid], "count");
    takeTimesClaimed(*entry, jsonIds(jsonMember(result, "activitiesJson")));
    // Asked last, because it reads both the counts and the times claimed that were just stored.
    host->setClaimable(std::ranges::any_of(
        entry->rows, [this](const ActiveElemGoodsData& task) { return isDone(task) && !isReceived(task); }));
}

int WelfareTaskLayer::countOf(const ActiveElemGoodsData& task) const { return entryOf(counts, task.gid); }
