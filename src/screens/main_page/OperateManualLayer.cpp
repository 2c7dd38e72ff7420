/*
 * Builds the guide's window from a server reply, with the entries at the left and two panes
 * sharing one place at the right. Selecting an entry runs selectionChanged, which shows the pane
 * that fits and hands the task pane a pointer into typeDatas. The panes report back through the
 * EventDelegate calls: updateShow sends a claim, RemoveAllParentLayer closes the window. The reply
 * to a claim reaches onRewardClaimed, which changes the entry in place and redraws both sides.
 */
#include "screens/main_page/OperateManualLayer.h"

#include "model/JsonFields.h"
#include "screens/main_page/CityParts.h"
#include "screens/main_page/OperateGetGoodTableView.h"
#include "screens/main_page/OperateManualTableView.h"
#include "ui/kit/EntryList.h"
#include "ui/kit/TouchVeil.h"

namespace {

constexpr Vec2 kListPlace{99, 45}, kPanePlace{249, 35};

class OperateManualElemCell : public EntryCell {
public:
    using EntryCell::init;
    bool init(const OperateManualLayer* owner) {
        window = owner;
        if (!EntryCell::init()) return false;
        done = addPicture(this, "img_ui/recharge/icon_1.png", {107, 40});
        done->setName("done");
        return true;
    }
    void show(int position) override {
        const OperateManualTypeData& entry = *window->getIdByidx(position);
        setName(Fmt("entry%d", entry.type));
        // Only entries above level 1 carry the second caption with the level they ask for.
        setCaption(entry.name, entry.lv > 1 ? Fmt("%d%s%s", entry.lv, LL("ji"), LL("kaiqi")) : "");
        setRedPoint(entry.red);
        done->setVisible(entry.done);
    }

private:
    const OperateManualLayer* window = nullptr;
    Node* done = nullptr;
};

} // namespace

bool OperateManualLayer::init(const Json::Value& result, int type) {
    if (!ListLayer::init()) return false;
    // The data comes before the views, because the list's itemCount and its cells read typeDatas.
    initElemData(result);
    initShowElem();
    const auto wanted =
        std::find_if(typeDatas.begin(), typeDatas.end(), [type](const auto& entry) { return entry.type == type; });
    setClickElemByIndex(wanted == typeDatas.end() ? 0 : static_cast<int>(wanted - typeDatas.begin()));
    // An entry further down may have no cell yet, so the list scrolls to it; one that has a cell
    // leaves the list where it is.
    if (!cellOf(selectedIndex())) scrollToItem(selectedIndex());
    return true;
}

void OperateManualLayer::initElemData(const Json::Value& result) {
    // The states must be stored first, as manualEntries sorts and marks the tasks by them.
    takeManualStates(result);
    typeDatas = manualEntries(jsonIds(jsonMember(result, "taskInfo")));
}

void OperateManualLayer::initShowElem() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/recharge/fuli/bg.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addLabel(frame, LL("sc"), {.size = 30, .color = {236, 226, 178}, .outline = Color4B::BLACK},
             {size.width / 2 + 5, size.height - 62})
        ->setLetterSpacing(10);
    ListLook entries = kEntryList;
    entries.selects = true;
    addList(frame, entries, kListPlace);
    addButton(frame, "close", {.picture = "img_ui/recharge/btn_close.png", .sound = kCloseSound},
              {size.width - 75, size.height - 91}, [this] { removeFromParent(); });

    // Both panes start hidden in the same place; selectionChanged decides which one is seen. The
    // lambda is generic so that each pane keeps its own type for the member it is assigned to.
    const auto addPane = [frame](auto* pane, const char* name) {
        pane->setName(name);
        pane->setVisible(false);
        return uiAdd(frame, pane, kPanePlace, kAtBottomLeft);
    };
    waysPane = addPane(OperateGetGoodTableView::create(this), "GetGoodTbv");
    taskPane = addPane(OperateManualTableView::create(this), "ActiveTbv");
    addLanterns(frame);
}

ListCell* OperateManualLayer::makeCell() { return createRef<OperateManualElemCell>(this); }

const OperateManualTypeData* OperateManualLayer::getIdByidx(int position) const {
    return position >= 0 && position < itemCount() ? &typeDatas[position] : nullptr;
}

void OperateManualLayer::selectionChanged() {
    const OperateManualTypeData* entry = getIdByidx(selectedIndex());
    // With an empty list even position 0 has no entry, and both panes stay hidden.
    if (!entry) return;
    const bool showsWays = entry->type == OperateManualTypeData::kWaysEntryType;
    waysPane->setVisible(showsWays);
    taskPane->setVisible(!showsWays);
    if (!showsWays) taskPane->updataAllShow(entry);
}

void OperateManualLayer::RemoveAllParentLayer() { closeBehindNext(this); }

void OperateManualLayer::SendNetRequest(int taskId) {
    ITools::getInstance()->call(
        "getModelTaskReward", NetForm::ofPlayer().add("id", taskId), this,
        [this, position = selectedIndex()](const Json::Value& result) { onRewardClaimed(result, position); });
}

void OperateManualLayer::onRewardClaimed(const Json::Value& result, int position) {
    showRewards(result, true);
    // The new states have to be stored before refreshStates copies them into the entry's tasks.
    // The task pane points at the entries in typeDatas, so a reload is enough to show the change,
    // and the rows keep their order and place.
    takeManualStates(result);
    if (getIdByidx(position)) typeDatas[position].refreshStates();
    refreshItem(position);
    taskPane->reloadKeepingPlace();
    history->updateMoneyShow("masterLv");
}
