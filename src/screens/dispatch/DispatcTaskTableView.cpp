/*
 * Lists the dispatch tasks with their stars, time and state. The rows read DispatchTask's taskMap
 * directly, with the row number as its key. updateTableview rebuilds the list and picks the first
 * row; once a second updateRetime advances the tasks in that map and refreshes the rows that have
 * a cell. The delegate hears of a selection and of a task's end through the same updateShow, with
 * different arguments.
 */
#include "screens/dispatch/DispatcTaskTableView.h"

#include "screens/dispatch/DispatchParts.h"
#include "screens/dispatch/DispatchTask.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStars = 5;
constexpr TextLook kRowText{.size = 16, .anchor = kAtLeft};

// A reference to the shared map, so updateRetime changes the tasks themselves. Its keys must run
// from 0 without gaps, because rows look them up with at, which throws for a missing one.
std::map<int, DispatchElem>& allTasks() { return DispatchTask::getInstance()->taskMap; }

class DispatcTaskCell : public ListCell {
public:
    bool init() override {
        Sprite* ground = addPicture(this, "img_ui/dispatch/task_bg1.png", {165, 40});
        ground->setScale(1.05f, 0.78f);
        icon = addPicture(this, iconPicture(1), {15, 40}, kAtLeft);
        title = addLabel(this, "", {.size = 16, .color = Color3B::GREEN, .anchor = kAtLeft}, {80, 60});
        for (int i = 0; i < kStars; ++i)
            stars[i] = addPicture(this, "img_ui/dispatch/star_0.png", Vec2(77 + 15 * i, 40), kAtLeft);
        caption = addLabel(this, LL("dispatchtime"), kRowText, {80, 20});
        time = addLabel(this, "", kRowText, {82 + caption->getContentSize().width, 20});
        running =
            addLabel(this, LL("dispatchrenwu"), {.size = 16, .color = Color3B::GREEN, .anchor = kAtRight}, {310, 40});
        finishedMark = addPicture(this, "img_ui/dispatch/received.png", {320, 40}, kAtRight);
        doneMark = addPicture(this, "img_ui/dispatch/sign_1.png", {320, 40}, kAtRight);
        // Added last, so it is drawn over the row's other parts.
        addFrame();
        return true;
    }

    void show(int index) override {
        const DispatchElem& task = allTasks().at(index);
        setName(Fmt(task.bIsTask ? "oldTask%d" : "task%d", task.taskId));
        uiSetPicture(icon, iconPicture(task.imgId));
        title->setString(task.title);
        // With starId 3 the first three get star_1 and the last two star_0.
        for (int i = 0; i < kStars; ++i)
            uiSetPicture(stars[i], Fmt("img_ui/dispatch/star_%d.png", i < task.starId ? 1 : 0));
        updateRetime(task);
    }

    void showSelected(bool selected) override { frame->setVisible(selected); }

    // Holds what passing time changes, since both show and the layer's timer call it. A task not
    // yet sent shows the time it needs with one decimal, such as 1.5; one that was sent shows its
    // own time text.
    void updateRetime(const DispatchElem& task) {
        const bool wasSent = task.endTime != DispatchElem::kNotSent;
        caption->setString(LL(wasSent ? "dispatchtime2" : "dispatchtime"));
        time->setString(wasSent ? task.getTimeString() : Fmt("%0.1f%s", task.needTime, LL("xiaoshi")));
        running->setVisible(task.getState() == DispatchElem::kRunning);
        finishedMark->setVisible(task.hasReward());
        doneMark->setVisible(task.getState() == DispatchElem::kCollected);
    }

private:
    static std::string iconPicture(int number) { return Fmt("img_ui/dispatch/icon/%d.png", number); }

    void addFrame() {
        frame = addPicture(this, "img_ui/dispatch/task_bg2.png", {165, 40});
        frame->setScale(1.03f, 0.78f);
        const Size size = frame->getContentSize();
        addPicture(frame, "img_ui/dispatch/task_bg2_2.png", {1, size.height / 2}, kAtLeft);
        addPicture(frame, "img_ui/dispatch/task_bg2_1.png", {size.width - 1, size.height / 2}, kAtRight);
    }

    Sprite *icon = nullptr, *finishedMark = nullptr, *doneMark = nullptr, *frame = nullptr;
    std::array<Sprite*, kStars> stars{};
    Label *title = nullptr, *caption = nullptr, *time = nullptr, *running = nullptr;
};

} // namespace

bool DispatcTaskTableView::init(EventDelegate* delegate) {
    if (!ListLayer::init()) return false;
    screen = delegate;
    const TableView* list =
        addList(this, {.view = {330, 320}, .cell = {330, 80}, .selects = true, .emptyText = "dispatchkong"});
    DownArrow::add(this, list, {165, -10});
    schedule(&DispatcTaskTableView::updateRetime, 1);
    return true;
}

int DispatcTaskTableView::itemCount() const { return static_cast<int>(allTasks().size()); }

ListCell* DispatcTaskTableView::makeCell() { return createRef<DispatcTaskCell>(); }

// Tells tasks apart by identifyId, since a row number can pass to another task.
std::string DispatcTaskTableView::itemId(int index) const { return std::to_string(allTasks().at(index).identifyId); }

void DispatcTaskTableView::selectionChanged() {
    if (screen) screen->updateShow(selectedIndex());
}

void DispatcTaskTableView::updateTableview() {
    select(kNoItem); // the first may be the same task as before, and have changed
    reloadFromStart();
    select(0);
}

void DispatcTaskTableView::updateRetime(float) {
    for (auto& [index, task] : allTasks()) {
        // Each task is advanced, also one for which cellOf gives no cell; a cell is refreshed
        // after that, so it shows the new state.
        const bool hasEnded = task.updateRetime();
        if (auto* cell = static_cast<DispatcTaskCell*>(cellOf(index))) cell->updateRetime(task);
        // The 1 sets a task's end apart from a selection, which passes the row alone. The loop
        // still walks the map here, so the delegate must not erase this task during the call.
        if (hasEnded && screen) screen->updateShow(index, 1);
    }
}
