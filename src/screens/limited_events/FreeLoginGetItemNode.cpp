/*
 * Shows a row of rewards for each sign-in day and lets the player claim those that are due. The
 * rows and their goods are copied from two hidden templates of the layout. A claim goes to the
 * server through sendReq; its reply updates AcSignData, shows the rewards and has reloadList build
 * all rows anew, so the claimed day changes its look.
 */
#include "screens/limited_events/FreeLoginGetItemNode.h"

#include "model/AcSignData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/GoodsCells.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr Size kInfoArea{300, 44};
constexpr Color4B kInfoOutline{125, 69, 42, 200};
constexpr float kPressedZoom = -0.1f;

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }
// Dereferences without a check; init tests for the data before anything here uses it.
AcSignData& signs() { return *event().getData<AcSignData>(AC_SIGN); }

} // namespace

bool FreeLoginGetItemNode::init() {
    if (!event().getData<AcSignData>(AC_SIGN) || !YxLayer::init() || !initElemShow()) return false;
    reloadList();
    return true;
}

bool FreeLoginGetItemNode::initElemShow() {
    addBlurBackground();
    initCsbNodeAndAction("FreeLoginGetItemNode.csb");
    Widget* closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(timeText, "tex_time") || !assignUINode(infoText, "tex_info") ||
        !assignUINode(dayList, "ListView") || !assignUINode(dayModel, "cell") ||
        !assignUINode(itemModel, "cell_item") || !assignUINode(closeButton, "btn_close"))
        return false;
    // Both templates stay in the layout for as long as the screen lives, since each reload copies
    // them again.
    dayModel->setVisible(false);
    itemModel->setVisible(false);
    dayList->setScrollBarEnabled(false);
    addTextShadow(infoText);
    infoText->enableOutline(kInfoOutline, 1);
    // Keeps the text at the fixed area set below, so that long content wraps there and does not
    // widen the label.
    infoText->ignoreContentAdaptWithSize(false);
    infoText->setTextAreaSize(kInfoArea);
    addBtnEvent(closeButton, [this] { close(); });
    return true;
}

void FreeLoginGetItemNode::reloadList() {
    const AcData& activity = event().acDataMap[AC_SIGN];
    timeText->setString(Fmt("%s-%s", activity.startTime, activity.endTime));
    infoText->setString(signs().content);
    // Emptied first, because this runs again after each claim and would otherwise add the days a
    // second time.
    dayList->removeAllItems();
    for (const auto& [day, rewards] : signs().dayRewards) addDay(day, rewards);
}

void FreeLoginGetItemNode::addDay(int day, const std::map<int, int>& rewards) {
    Widget* row = appendCopy(dayList, dayModel);
    row->setName(Fmt("day%d", day));
    cellPart<Text>(row, "tex_cell_name")->setString(LF("dijitian", day));
    showGoodsCells(cellPart<ListView>(row, "list_items"), itemModel, rewards,
                   {.holder = "p_items", .frameScale = 0.7f});

    // A day is due once signNum has reached it. With signNum 3, day 2 is due and either claimed or
    // open to claim, while day 4 is not due and its claim is not looked up.
    const bool isDue = day <= signs().signNum, isClaimed = isDue && signs().isGetItemWithDay(day);
    cellPart(row, "btn_get_item_un")->setVisible(!isDue);
    cellPart(row, "btn_get_item_get")->setVisible(isClaimed);
    auto* claim = cellPart<Button>(row, "btn_get_item");
    // Together with the two marks above, this leaves exactly one of the three parts visible.
    claim->setVisible(isDue && !isClaimed);
    // A negative zoom makes the button shrink by a tenth while pressed.
    claim->setZoomScale(kPressedZoom);
    claim->addClickEventListener([this, day](Ref*) { sendReq(day); });
}

void FreeLoginGetItemNode::sendReq(int day) {
    // "aid" names the activity, "gid" carries the day whose reward is claimed.
    ITools::getInstance()->call("treasureLoginAward", NetForm::ofPlayer().add("aid", event().getAcId()).add("gid", day),
                                this, [this](const Json::Value& result) { onHttpRequestCompleted(result); });
}

void FreeLoginGetItemNode::onHttpRequestCompleted(const Json::Value& result) {
    // The model takes the reply before the list is rebuilt, as addDay reads from it which days are
    // due and claimed.
    signs().loadJson(result);
    showRewards(result);
    reloadList();
}
