/*
 * Shows the generals who may go on one task, lets the player pick among them and sends the picked
 * ones to the server. A tap in the grid comes to updateShow, which changes the choice and redraws
 * the grid. The dispatch button first asks the choice for a refusal, so a request goes out only
 * when there is none. The task itself changes when the reply arrives, and the opener hears of it
 * after that.
 */
#include "screens/dispatch/DispatchActorLayer.h"

#include "model/IdLists.h"
#include "screens/dispatch/DisPatchWaitTableView.h"
#include "screens/dispatch/DispatchParts.h"
#include "screens/dispatch/DispatchTask.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kPickSound = 15, kUnpickSound = 1;

} // namespace

bool DispatchActorLayer::init(int indexId, int id, EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    taskIndexId = indexId;
    taskId = id;
    choice.emplace(id);

    addChild(LayerColor::create(kGuideVeil));
    Sprite* panel = addPicture(this, "img_ui/dispatch/dispatch_bg3.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL("dispatmanzwj"), {.size = 22, .outline = Color4B::BLACK, .anchor = kAtTopLeft},
             {16, height - 25});
    // The table is given a pointer to the choice, so the choice has to be filled before this.
    waitTable = DisPatchWaitTableView::create(this, &*choice);
    waitTable->setPosition(width / 2 - 250, height / 2 - 128);
    panel->addChild(waitTable);
    addButton(panel, "close", {.picture = "img_ui/dispatch/button9.png", .press = Press::tint, .sound = kCloseSound},
              {width - 25, height - 25}, [this] { removeFromParent(); });
    addButton(panel, "dispatch", dispatchButton("dispatpaiqian"), {width / 2, 65}, [this] { dispatchFunction(); });
    return true;
}

void DispatchActorLayer::updateShow(int place, int chosen) {
    if (!choice->toggle(place)) return toast(LL("dispatchczrsym"));
    playSound(chosen ? kUnpickSound : kPickSound);
    waitTable->reloadKeepingPlace();
}

void DispatchActorLayer::dispatchFunction() {
    if (const std::string refusal = choice->getRefusal(); !refusal.empty()) return toast(refusal);
    const std::map<int, int> heroes = choice->getHeroes();
    std::vector<int> heroIds;
    for (const auto& [heroId, _] : heroes) heroIds.push_back(heroId);
    const NetForm form = NetForm::ofPlayer().add("taskId", taskId).add("heroArr", idListText(heroIds), kRawJson);
    // The heroes are captured by value, so the reply records those who were sent, even if the
    // choice has changed meanwhile.
    ITools::getInstance()->call("explore_dispatch", form, this,
                                [this, heroes](const Json::Value& result) { tellOpener(heroes, result); });
}

void DispatchActorLayer::tellOpener(const std::map<int, int>& heroes, const Json::Value& result) {
    DispatchTask* tasks = DispatchTask::getInstance();
    if (DispatchElem* task = tasks->getTaskElem(taskIndexId))
        task->start(jsonLong(result, "endTime"), jsonInt(result, "remainingTime"), heroes);
    // The tasks are not sorted here, which would rebuild this set, so the heroes are added by hand
    // and count as away at once.
    tasks->dispatchedHeroes.insert(heroes.begin(), heroes.end());
    if (delegate) delegate->updateRTDate(heroes);
    // Comes last, as it may free this layer.
    removeFromParent();
}
