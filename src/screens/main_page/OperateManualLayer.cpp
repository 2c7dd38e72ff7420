#include "screens/main_page/OperateManualLayer.h"

#include "model/JsonFields.h"
#include "screens/main_page/CityParts.h"
#include "screens/main_page/OperateGetGoodTableView.h"
#include "screens/main_page/OperateManualTableView.h"

namespace {

constexpr float kSecondsToClose = 1;
constexpr Vec2 kListPlace{99, 45}, kPanePlace{249, 35};
constexpr Vec2 kFacePlace{65, 25};
constexpr float kLanternInset = 32, kLanternDrop = 50;

// An entry has one of these for when it is selected and one for when it is not.
class EntryFace {
public:
    void build(Node* cell, const char* picture, TextLook look) {
        face = addPicture(cell, picture, kFacePlace);
        name = addLabel(face, "", look, {});
        look.size = 14;
        look.anchor = kAtBottom;
        level = addLabel(face, "", look, {middleOf(face).x, 2});
    }
    void show(const OperateManualTypeData& entry) const {
        const bool asksLevel = entry.lv > 1;
        name->setString(entry.name);
        name->setPosition(asksLevel ? Vec2(middleOf(face).x, face->getContentSize().height - 14) : middleOf(face));
        level->setString(Fmt("%d%s%s", entry.lv, LL("ji"), LL("kaiqi")));
        level->setVisible(asksLevel);
    }
    void setVisible(bool visible) const { face->setVisible(visible); }

private:
    Sprite* face = nullptr;
    Label* name = nullptr;
    Label* level = nullptr;
};

class OperateManualElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const OperateManualLayer* owner) {
        window = owner;
        addPicture(this, "img_ui/recharge/btn_shadow.png", kFacePlace + Vec2(1, -1));
        normalFace.build(this, "img_ui/recharge/btn_unselected.png", {.color = {101, 120, 151}});
        selectedFace.build(this, "img_ui/recharge/btn_selected.png",
                           {.color = {242, 242, 242}, .outline = Color4B(143, 77, 12, 255)});
        redPoint = uiAdd(this, cityFigure("icon_red"), {120, 40});
        redPoint->setName("redPoint");
        done = addPicture(this, "img_ui/recharge/icon_1.png", {107, 40});
        done->setName("done");
        return true;
    }
    void show(int position) override {
        const OperateManualTypeData& entry = *window->getIdByidx(position);
        setName(Fmt("entry%d", entry.type));
        normalFace.show(entry);
        selectedFace.show(entry);
        redPoint->setVisible(entry.red);
        done->setVisible(entry.done);
    }
    void showSelected(bool selected) override {
        normalFace.setVisible(!selected);
        selectedFace.setVisible(selected);
    }

private:
    const OperateManualLayer* window = nullptr;
    EntryFace normalFace, selectedFace;
    Node* redPoint = nullptr;
    Node* done = nullptr;
};

void addLanternArmature(Node* frame) {
    const Size size = frame->getContentSize();
    for (const float x : {size.width - kLanternInset, kLanternInset})
        leaveAtEnd(uiAdd(frame, cityFigure("denglong"), {x, size.height - kLanternDrop}));
}

} // namespace

bool OperateManualLayer::init(const Json::Value& result, int type) {
    if (!ListLayer::init()) return false;
    initElemData(result);
    initShowElem();
    const auto wanted =
        std::find_if(typeDatas.begin(), typeDatas.end(), [type](const auto& entry) { return entry.type == type; });
    setClickElemByIndex(wanted == typeDatas.end() ? 0 : static_cast<int>(wanted - typeDatas.begin()));
    if (!cellOf(selectedIndex())) scrollToItem(selectedIndex());
    return true;
}

void OperateManualLayer::initElemData(const Json::Value& result) {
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
    addList(frame, {.view = {130, 350}, .cell = {130, 50}, .selects = true}, kListPlace);
    addButton(frame, "close", {.picture = "img_ui/recharge/btn_close.png", .sound = kCloseSound},
              {size.width - 75, size.height - 91}, [this] { removeFromParent(); });

    const auto addPane = [frame](auto* pane, const char* name) {
        pane->setName(name);
        pane->setVisible(false);
        return uiAdd(frame, pane, kPanePlace, kAtBottomLeft);
    };
    waysPane = addPane(OperateGetGoodTableView::create(this), "GetGoodTbv");
    taskPane = addPane(OperateManualTableView::create(this), "ActiveTbv");
    addLanternArmature(frame);
}

ListCell* OperateManualLayer::makeCell() { return createRef<OperateManualElemCell>(this); }

const OperateManualTypeData* OperateManualLayer::getIdByidx(int position) const {
    return position >= 0 && position < itemCount() ? &typeDatas[position] : nullptr;
}

void OperateManualLayer::selectionChanged() {
    const OperateManualTypeData* entry = getIdByidx(selectedIndex());
    if (!entry) return;
    const bool showsWays = entry->type == OperateManualTypeData::kWaysEntryType;
    waysPane->setVisible(showsWays);
    taskPane->setVisible(!showsWays);
    if (!showsWays) taskPane->updataAllShow(entry);
}

void OperateManualLayer::RemoveAllParentLayer() {
    scheduleOnce(
        "REMOVE", [this](float) { removeFromParent(); }, kSecondsToClose);
}

void OperateManualLayer::SendNetRequest(int taskId) {
    ITools::getInstance()->call(
        "getModelTaskReward", NetForm::ofPlayer().add("id", taskId), this,
        [this, position = selectedIndex()](const Json::Value& result) { onRewardClaimed(result, position); });
}

void OperateManualLayer::onRewardClaimed(const Json::Value& result, int position) {
    showRewards(result, true);
    takeManualStates(result);
    if (getIdByidx(position)) typeDatas[position].refreshStates();
    refreshItem(position);
    taskPane->reloadKeepingPlace();
    history->updateMoneyShow("masterLv");
}
