/*
 * Builds the hub of the month event from the shared LimitedLoopDataModel: pictures, coin count,
 * calendar list and a button for each activity but the calendar. Both a tap and the end of the
 * fade-in lead to onClickBtn, which asks the model whether the kind is open and then looks up its
 * screen in kScreens. The kind to go on to is held in the model rather than here, so it has to be
 * cleared once it is used or the hub goes away.
 */
#include "screens/limited_events/LimitedLoopLayer.h"

#include "core/SpriteGray.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/ActivityLevelMainLayer.h"
#include "screens/limited_events/ActorTrainingLayer.h"
#include "screens/limited_events/DailyAnswerLayer.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/limited_events/FlipCardLayer.h"
#include "screens/limited_events/FreeLoginGetItemNode.h"
#include "screens/limited_events/LimitedLoopCalendarLayer.h"
#include "screens/limited_events/LimitedLoopShopLayer.h"
#include "screens/limited_events/MineNode.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

LimitedLoopDataModel& model() { return *LimitedLoopDataModel::getInstance(); }

// Turns a create call with fixed arguments into a plain function without parameters, so that
// kScreens can hold one pointer type for screens whose create functions differ.
// make<ActivityLevelMainLayer, AC_STAR> calls ActivityLevelMainLayer::create(AC_STAR), and
// make<MineNode> calls MineNode::create().
template <class Screen, auto... arguments>
Layer* make() {
    return Screen::create(arguments...);
}

// The calendar has no screen of its own.
const std::map<LimitedLoopAcType, Layer* (*)()> kScreens = {
    {AC_DEFENCE, make<ActivityLevelMainLayer, AC_DEFENCE>},
    {AC_STAR, make<ActivityLevelMainLayer, AC_STAR>},
    {AC_ROMANCE, make<ActivityLevelMainLayer, AC_ROMANCE>},
    {AC_BREAK, make<ActivityLevelMainLayer, AC_BREAK>},
    {AC_ARMS_CHALLENGE, make<ActivityLevelMainLayer, AC_ARMS_CHALLENGE>},
    {AC_MINE, make<MineNode>},
    {AC_ANSWER, make<DailyAnswerLayer>},
    {AC_FLIP_CARD, make<FlipCardLayer>},
    {AC_SIGN, make<FreeLoginGetItemNode>},
    {AC_SHOP, make<LimitedLoopShopLayer>},
    {AC_ACTOR_TRAINING, make<ActorTrainingLayer, true>},
};

} // namespace

LimitedLoopLayer::~LimitedLoopLayer() {
    // The kind to go on to would outlast this layer in the model. If the hub is closed before its
    // fade-in ends, a later one could still jump to that activity.
    model().setShowBtn(AC_NONE);
    NotificationCenter::getInstance()->removeAllObservers(this);
}

bool LimitedLoopLayer::init() {
    if (!YxLayer::init()) return false;
    setName(kName);
    addBlurBackground();
    if (!initElemShow()) return false;
    loadDataToShow();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateActivityCoin(); }, "LIMITEDLOOP_COIN_UPDATE");
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendLimitedLoopRequest(); });
    return true;
}

bool LimitedLoopLayer::initElemShow() {
    initCsbNodeAndAction("LimitedLoopNewActivityNode.csb");
    Widget* closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(fg, "fg") || !assignUINode(title, "img_title") ||
        !assignUINode(coinIcon, "img_coin") || !assignUINode(coinText, "text_num") ||
        !assignUINode(buttonModel, "iconCell") || !assignUINode(closeButton, "btn_close"))
        return false;
    buttonModel->setVisible(false);
    addBtnEvent(closeButton, [this] { runFadeOutAction(this, true); });
    return true;
}

void LimitedLoopLayer::onEnter() {
    YxLayer::onEnter();
    // The kind is read when the fade ends, not when it starts. If a tap has cleared it by then,
    // onClickBtn gets AC_NONE and does nothing.
    runFadeInAction(this, [this] { onClickBtn(model().getShowBtn()); });
}

void LimitedLoopLayer::loadDataToShow() {
    if (!model().getBgImgStr().empty()) showEventPicture(bg, model().getBgImgStr());
    fg->setVisible(!model().getFgImgStr().empty());
    if (fg->isVisible()) showEventPicture(fg, model().getFgImgStr());
    showTitle();
    updateActivityCoin();
    loadAcBtnToShow();
    if (Node* place = findChildNode("calendarNode", bg)) place->addChild(LimitedLoopCalendarLayer::create());
}

void LimitedLoopLayer::showTitle() {
    title->setVisible(!model().getTitleImgStr().empty());
    if (!title->isVisible()) return;
    showEventPicture(title, model().getTitleImgStr());
    title->setPosition(middleOf(bg) + Vec2(model().titlePosX, model().titlePosY));
}

void LimitedLoopLayer::updateActivityCoin() {
    // An id without a goods record leaves the icon as it is, but the number is written in any
    // case.
    if (vxData->m_mGoodsItem[model().getCoinGoodId()]) showItemPicture(coinIcon, model().getCoinGoodId());
    coinText->setString(std::to_string(model().getCoinNum()));
}

void LimitedLoopLayer::loadAcBtnToShow() {
    for (const auto& [kind, activity] : model().acDataMap)
        if (kind != AC_CALENDAR) addActivity(activity);
}

// Places a copy of the hidden model button by its offset from the middle of the background: with
// the middle at (480, 320) and an offset of (-100, 50) it stands at (380, 370).
void LimitedLoopLayer::addActivity(const AcData& activity) {
    Widget* button = buttonModel->clone();
    button->setVisible(true);
    button->setName(Fmt("activity%d", activity.type));
    showEventPicture(static_cast<ImageView*>(findChildNode("itemIcon", button)), activity.icon);
    uiAdd(bg, button, middleOf(bg) + Vec2(activity.iconPosX, activity.iconPosY));
    // A closed activity is greyed but still takes taps, which onClickBtn answers with a message.
    // It asks the model again at that time, so the grey drawn here doesn't decide.
    if (!model().isActivityOpen(activity.type)) addSpriteGrayAndChild(button, -1);
    // Only the kind is copied, because activity refers to an entry of the model's map, which need
    // not live as long as the button.
    addBtnEvent(button, [this, kind = activity.type] { onClickBtn(kind); });
}

void LimitedLoopLayer::onClickBtn(LimitedLoopAcType kind) {
    if (kind == AC_NONE) return;
    model().setShowBtn(AC_NONE); // a tap during the fade comes first
    if (!model().isActivityOpen(kind)) return toast(LL("hdwkq"));
    // A kind without an entry, such as the calendar, opens nothing.
    if (const auto screen = kScreens.find(kind); screen != kScreens.end()) openScreen(screen->second());
}
