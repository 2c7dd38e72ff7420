/*
 * Runs the digging activity: floors of 25 cells, a final stage after the last floor and a list of
 * prizes. What a cell holds is read from the shared AcMineData; selectedFloor counts from zero,
 * and the value kLastStage stands for the final stage. A tap on a blank cell asks the player to
 * accept the cost and then sends a request, whose reply updates the record and draws the floor
 * again. A door cell leads one floor on. Tabs can be chosen only for floors below maxFloor.
 */
#include "screens/limited_events/MineNode.h"

#include "model/AcMineData.h"
#include "model/Balances.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/campaign/StageParts.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/limited_events/GoodsCells.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kFloors = AcMineData::kLastStage;
constexpr int kColumns = 5, kCells = 25;
constexpr float kFirstCell = 30, kCellStep = 62;

AcMineData& mine() { return *LimitedLoopDataModel::getInstance()->getData<AcMineData>(AC_MINE); }

} // namespace

// --- building -------------------------------------------------------------------

bool MineNode::init() {
    const LimitedLoopDataModel* event = LimitedLoopDataModel::getInstance();
    // The check comes before all else because mine() follows the pointer without asking.
    if (!event->getData<AcMineData>(AC_MINE) || !YxLayer::init()) return false;
    addBlurBackground();
    if (!initElemShow()) return false;
    reloadList();
    // Has to come after initElemShow, which makes the tabs touchable; this call closes those not
    // reached yet.
    setSelectFloor(0);
    if (const auto activity = event->acDataMap.find(AC_MINE); activity != event->acDataMap.end())
        setTime(Fmt("%s-%s", activity->second.startTime, activity->second.endTime));
    return true;
}

bool MineNode::initElemShow() {
    initCsbNodeAndAction("GetMineNode.csb");
    if (!assignUINode(bg, "bg") || !assignUINode(finalStage, "img_last_bg") || !assignUINode(grid, "img_k") ||
        !assignUINode(prizeList, "list") || !assignUINode(cellModel, "img_cell_zk") ||
        !assignUINode(finalButton, "btn_last_get"))
        return false;
    for (const char* model : {"cell1", "cell2", "p_rank_cell", "img_cell_zk"}) cellPart(bg, model)->setVisible(false);
    addBtnEvent(cellPart<Widget>(bg, "btn_close"), [this] { close(); });
    onClick(cellPart<Widget>(bg, "btn_help"), [] { openScreen(HelpLayer::createImg("wk_info_help", "")); });
    onClick(cellPart<Widget>(bg, "btn_last_close"), [this] {
        finalStage->setVisible(false);
        selectedFloor = kFloors - 1;
        reloadFloor();
    });
    onClick(finalButton, [this] { sendReq(1); });
    addTabs();
    return true;
}

// Without the sound and the press of other buttons.
void MineNode::onClick(Widget* widget, std::function<void()> tapped) {
    widget->setTouchEnabled(true);
    widget->addClickEventListener([tapped = std::move(tapped)](Ref*) { tapped(); });
}

void MineNode::addTabs() {
    for (int floor = 0; floor < kFloors; ++floor) {
        tabs.push_back(cellPart<Widget>(bg, Fmt("cb%d", floor + 1).c_str()));
        onClick(tabs.back(), [this, floor] {
            if (floor < mine().maxFloor) selectTab(floor);
        });
    }
}

void MineNode::setTime(const std::string& time) { cellPart<Text>(bg, "text_time")->setString(time); }

// --- the prizes -----------------------------------------------------------------

// Those of the last floor come first.
void MineNode::reloadList() {
    prizeList->removeAllItems();
    const auto& floors = mine().floorRewards;
    // An empty map has no last entry for rbegin to give. With floors 0, 1 and 2 the rows come as
    // 2, 0, 1.
    if (floors.empty()) return;
    addPrizes("cell1", floors.rbegin()->first);
    for (const auto& [floor, _] : floors)
        if (floor != floors.rbegin()->first) addPrizes("cell2", floor);
}

void MineNode::addPrizes(const char* model, int floor) {
    const AcMineData::AcMineShowRewardData& shown = mine().floorRewards[floor];
    Widget* row = appendCopy(prizeList, cellPart<Widget>(bg, model));
    auto* title = cellPart<Text>(row, "tex_title");
    title->setTextAreaSize({18, 68});
    title->setTextVerticalAlignment(TextVAlignment::CENTER);
    title->setString(shown.title);
    showGoodsCells(cellPart<ListView>(row, "list_rank"), cellPart<Widget>(bg, "p_rank_cell"), shown.rewards,
                   {.holder = "p_icon"});
}

// --- the floors -----------------------------------------------------------------

void MineNode::setSelectFloor(int floor) {
    // Sets which tabs take touches anew before it selects, because maxFloor may have changed since
    // the last time. The final stage may be passed as well: no tab then matches in selectTab, so
    // all of them stay enabled.
    for (int tab = 0; tab < kFloors; ++tab) tabs[tab]->setTouchEnabled(tab < mine().maxFloor);
    selectTab(floor);
}

void MineNode::selectTab(int floor) {
    selectedFloor = floor;
    for (int tab = 0; tab < kFloors; ++tab) tabs[tab]->setEnabled(tab != floor);
    reloadFloor();
}

// Shows either the final stage or the grid. The grid is emptied and filled with new cells each
// time, so no pointer to a cell may be kept across a call.
void MineNode::reloadFloor() {
    const bool isFinal = selectedFloor == AcMineData::kLastStage;
    finalStage->setVisible(isFinal);
    if (isFinal) {
        const bool isTaken = mine().isLastRewardTaken();
        finalButton->setEnabled(!isTaken);
        finalButton->setColor(isTaken ? Color3B::GRAY : Color3B::WHITE);
        return;
    }
    grid->removeAllChildren();
    for (int cell = 0; cell < kCells; ++cell) addCell(cell);
}

void MineNode::addCell(int cell) {
    Widget* shown = cellModel->clone();
    shown->setVisible(true);
    shown->setTag(cell);
    shown->setName(Fmt("dig%d", cell + 1));
    const auto column = static_cast<float>(cell % kColumns), row = static_cast<float>(cell / kColumns);
    // Cells run from left to right and from the top down, while y grows upward, so the row is
    // turned over. Cell 7 is column 2 of row 1 and stands at x = 30 + 2 * 62 = 154, y = 30 + 3 *
    // 62 = 216.
    uiAdd(grid, shown, {kFirstCell + column * kCellStep, kFirstCell + (kColumns - 1 - row) * kCellStep});
    onClick(shown, [this, cell] { tapCell(cell); });

    const auto [goodsId, count] = mine().contentOf(selectedFloor, cell);
    cellPart(shown, "img_item_bg")->setVisible(goodsId != 0);
    // An id of 0 marks a cell still to be dug: it shows no item, and tapCell offers to dig it.
    if (goodsId == 0) return;
    const bool isDoor = goodsId == AcMineData::kDoor;
    auto* icon = cellPart<ImageView>(shown, "img_item_icon");
    isDoor ? loadPicture(icon, "img/Items/door.png") : showItemPicture(icon, goodsId);
    cellPart<Text>(shown, "tex_item_cnt")->setString(isDoor ? "" : std::to_string(count));
}

// Goods already dug up react to no tap. A door goes through setSelectFloor, which also refreshes
// the tabs; from the last floor it reaches kLastStage, the final stage.
void MineNode::tapCell(int cell) {
    const int content = mine().contentOf(selectedFloor, cell).first;
    if (content == 0) askToDig(cell);
    if (content == AcMineData::kDoor) setSelectFloor(selectedFloor + 1);
}

// --- digging ----------------------------------------------------------------------

void MineNode::askToDig(int cell) {
    const int goodsId = mine().floorRewards[selectedFloor].costGoodsId;
    const int count = mine().floorRewards[selectedFloor].costCount;
    // The cost is copied, but the stock is counted when the player agrees, so a change while the
    // question was open is taken into account.
    const auto dig = [=, this] {
        if (history->getGoodsCount(goodsId) < count) return toast(LL("cailiaobuzu"));
        sendReq(cell + 1);
    };
    askQuestion(this, "", dig)->addGoodImg(LL("wakuangxiaohao"), goodsId, count);
}

// cell counts from one, like the floor sent with it. On the final stage it is ignored, and the
// stage's own number goes out in both fields.
void MineNode::sendReq(int cell) {
    const bool isFinal = selectedFloor == AcMineData::kLastStage;
    const int floor = selectedFloor + 1;
    ITools::getInstance()->call("treasureMine",
                                NetForm::ofPlayer()
                                    .add("aid", LimitedLoopDataModel::getInstance()->getAcId())
                                    .add("gid", floor)
                                    .add("goodID", isFinal ? floor : cell),
                                this, [this](const Json::Value& result) { onHttpRequestCompleted(result); });
}

void MineNode::onHttpRequestCompleted(const Json::Value& result) {
    mine().loadJson(result);
    showRewards(result);
    for (const Json::Value& spent : jsonMember(result, "consumeGood")) {
        const int goodsId = jsonInt(spent, "goodID");
        if (!isKeptGoods(goodsId)) continue; // what there is now of the balances came with the rewards
        // The [] makes a zero entry for goods not in the map yet, and the lower bound keeps the
        // count from going negative: 3 owned and 5 spent leave 0.
        int& owned = history->consumableCounts[goodsId];
        owned = std::max(owned - jsonCount(spent, "count"), 0);
    }
    reloadFloor();
}
