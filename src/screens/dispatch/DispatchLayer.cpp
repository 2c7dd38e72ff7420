/*
 * Runs the dispatch screen: it loads the server's reply into the shared DispatchTask, builds the
 * tables and buttons, and shows the selected task in them. A selection in the task list comes to
 * updateShow, which passes the task's rewards, heroes and conditions to the other three tables.
 * Generals are sent either through DispatchActorLayer, which reports back to updateRTDate, or by
 * the server's own choice. That second way and collecting both end in showChangedTasks, which
 * sorts the tasks anew. Tasks are addressed by their index in the current order, not by their id.
 */
#include "screens/dispatch/DispatchLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/dispatch/DispatcTaskTableView.h"
#include "screens/dispatch/DispatchActorLayer.h"
#include "screens/dispatch/DispatchConditionTableView.h"
#include "screens/dispatch/DispatchInfoLayer.h"
#include "screens/dispatch/DispatchParts.h"
#include "screens/dispatch/DispatchRows.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kAboveScreens = 10;
constexpr TextLook kHeading{.size = 16, .color = Color3B::GREEN, .anchor = kAtTopLeft};

DispatchElem* taskAt(int indexId) { return DispatchTask::getInstance()->getTaskElem(indexId); }

} // namespace

bool DispatchLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    // The tables and buttons made next read the shared tasks, so the reply is loaded before them.
    DispatchTask::getInstance()->loadJson(result);
    initShowElem();
    payOverdue(result);
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendDispatchRequest(); });
    return true;
}

// What tasks of earlier days have earned, if nobody collected it in time.
void DispatchLayer::payOverdue(const Json::Value& result) {
    if (jsonMember(result, "goods").empty()) return;
    const std::map<int, int> gained = history->onHttpGoodsAdd(result, true, false, true);
    // This screen is added only after it is made.
    if (!gained.empty())
        ChessApplication::getInstance()->AddFunctionLayer(TakeGoodsLayer::create(nullptr, gained, false),
                                                          kAboveScreens);
}

// --- what it shows --------------------------------------------------------------------

void DispatchLayer::initShowElem() {
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addPicture(this, "img_ui/dispatch/dispatch_bg.png", uiScreenCentre());
    addFrame();
    addButtons();
    const Vec2 middle = middleOf(bgSprite);
    // Hands back the pointer with its own type, so each table can be placed and stored in its
    // member in one step.
    const auto add = [this](auto* part, const Vec2& place) {
        part->setPosition(place);
        bgSprite->addChild(part);
        return part;
    };
    conditionTable = add(DispatchConditionTableView::create(), {middle.x, middle.y + 23});
    rewardTable = add(ActGoodsTableView::create(), {middle.x - 2, middle.y - 80});
    heroSlotTable = add(DispatchTableView::create(this), {middle.x - 2, middle.y - 178});
    taskTable = add(DispatcTaskTableView::create(this), {10, middle.y - 195});
    // The selection leads to updateShow, which uses the other three tables and both buttons, so it
    // waits until all of them exist.
    taskTable->select(0);
}

void DispatchLayer::addFrame() {
    const auto [width, height] = bgSprite->getContentSize();
    const float middle = width / 2;
    addPicture(bgSprite, "img_ui/dispatch/dispatch_bg2.png", {middle, height}, kAtTop);
    addPicture(bgSprite, "img_ui/dispatch/dispatch_title.png", {middle - 30, height - 25});
    addPicture(bgSprite, "img_ui/dispatch/dispatch_bg2_1.png", {width - 3, height / 2 - 30}, kAtRight)->setScaleX(1.6f);
    for (const float y : {height / 2 + 18, height - 295})
        addPicture(bgSprite, "img_ui/dispatch/dispatch_line.png", {width - 5, y}, kAtBottomRight)->setScaleX(1.8f);
    TextLook outlined = kHeading;
    outlined.outline = Color4B::BLACK;
    addLabel(bgSprite, LL("dispatchshuaxin"), outlined, {10, height - 60});
    addLabel(bgSprite, LL("dispatchtiaojian"), kHeading, {middle + 5, height - 70});
    addLabel(bgSprite, LL("dispatchjiangli"), kHeading, {middle + 5, height - 200});
    addLabel(bgSprite, LL("dispatchwujiang"), kHeading, {middle + 5, height - 300});
}

void DispatchLayer::addButtons() {
    const auto [width, height] = bgSprite->getContentSize();
    addButton(bgSprite, "info",
              {.picture = "img_ui/dispatch/dispatch_info.png", .press = Press::tint, .sound = kCloseSound},
              {width / 2 + 40, height - 25}, [] { openScreen(DispatchInfoLayer::create()); });
    addButton(bgSprite, "close", {.picture = "img_ui/dispatch/button9.png", .press = Press::tint, .sound = kCloseSound},
              {width - 25, height - 25}, [this] { removeFromParent(); });
    // Both buttons stand on the same spot, and updateBtn sets which of them is seen for the state
    // of the task.
    const Vec2 place(width / 2 + 150, height / 2 - 170);
    oneKeyButton =
        addButton(bgSprite, "oneKey", dispatchButton("dispatyijianpaiqian"), place, [this] { letServerChoose(); });
    collectButton = addButton(bgSprite, "collect", dispatchButton("lingqu"), place, [this] { collect(); });
    // Nothing has been selected yet, so this goes by index 0, the same one initShowElem selects at
    // the end.
    updateBtn();
}

void DispatchLayer::updateShow(int indexId) {
    selectedIndexId = indexId;
    updateBtn();
    const DispatchElem* task = taskAt(indexId);
    // With no task at this index, updateBtn has already hidden both buttons and the tables stay as
    // they are.
    if (!task) return;
    rewardTable->updateGoodsMap(task->rewards);
    // Only an open task offers empty places. One that takes 3 and has nobody yet shows three of
    // them; once 2 heroes are on their way, 0 is passed and the row shows just those two.
    heroSlotTable->updateGoodsMap(task->heroArr, task->getState() == DispatchElem::kOpen ? task->dispatchNum : 0);
    conditionTable->updateCondition(task->taskId, task->heroArr);
}

void DispatchLayer::updateShow(int indexId, int) {
    // The state has changed but the heroes, rewards and conditions have not, so the buttons are
    // enough. A countdown that ends on another row changes nothing here, as updateShow sets the
    // buttons when that row is selected.
    if (indexId == selectedIndexId) updateBtn();
}

void DispatchLayer::updateBtn() {
    const DispatchElem* task = taskAt(selectedIndexId);
    oneKeyButton->setVisible(task && task->getState() == DispatchElem::kOpen);
    collectButton->setVisible(task && task->hasReward());
}

// --- what the player does -------------------------------------------------------------

void DispatchLayer::callBackListClick(int) {
    // The argument is not used: whichever empty place was tapped, the choice covers the whole
    // task.
    if (const DispatchElem* task = taskAt(selectedIndexId))
        openScreen(DispatchActorLayer::create(task->indexId, task->taskId, this));
}

// The task keeps its place until the next reply.
void DispatchLayer::updateRTDate(std::map<int, int>) {
    // The map is not needed, because the choice has written the heroes into the task before it
    // calls. Nothing is sorted here, so the index still means the same task and one row is enough
    // to refresh.
    updateShow(selectedIndexId);
    taskTable->refreshItem(selectedIndexId);
}

void DispatchLayer::letServerChoose() {
    // The index is kept from the moment of the press, so the reply does not go to another row the
    // player selects meanwhile.
    const int indexId = selectedIndexId;
    const DispatchElem* task = taskAt(indexId);
    if (!task) return;
    ITools::getInstance()->call("explore_onekeyDispatch", NetForm::ofPlayer().add("taskId", task->taskId), this,
                                [this, indexId](const Json::Value& result) {
                                    // Here the heroes come from the reply, since the server picked
                                    // them.
                                    taskAt(indexId)->start(jsonLong(result, "endTime"),
                                                           jsonInt(result, "remainingTime"),
                                                           jsonIdSet(jsonMember(result, "heroArr")));
                                    showChangedTasks();
                                });
}

void DispatchLayer::collect() {
    const int indexId = selectedIndexId;
    const DispatchElem* task = taskAt(indexId);
    if (!task) return;
    // isOld carries the task's id again if it came from the list of earlier days, and 0 if it is
    // one of today's.
    const NetForm form = NetForm::ofPlayer().add("taskId", task->taskId).add("isOld", task->bIsTask ? task->taskId : 0);
    ITools::getInstance()->call("explore_receiveRewards", form, this, [this, indexId](const Json::Value& result) {
        showRewards(result, true);
        // This mark replaces the real end time. getState tests it before the remaining time, so
        // the task counts as collected, and the sorting below then releases its heroes.
        taskAt(indexId)->endTime = DispatchElem::kWasCollected;
        showChangedTasks();
    });
}

void DispatchLayer::showChangedTasks() {
    // Sorting gives the tasks new indexes and moves them in memory, so the list must start over
    // afterwards, and a pointer got from taskAt before this must not be used again.
    DispatchTask::getInstance()->updateTaskElem();
    taskTable->updateTableview();
}
