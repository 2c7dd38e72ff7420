/*
 * Clears ticked side maps in two ways. The sweep button asks through SweepPromptLayer, whose
 * answer comes back to updateRTDate(int) and goes on to the opener as a list of stages. Hanging up
 * is a loop between server and clock: startNextStage() sends holdOnStart, the reply starts the
 * time, update() counts it down and sends holdOnEnd, and takeStage() books the result and starts
 * the next stage. hangingUp spans the loop, sweeping just the countdown. showHangUp(false) ends a
 * run, be it for the stop button, a failed request, an empty list or leaving the screen.
 */
#include "screens/campaign/SweepAllPromptLayer.h"

#include "model/PassInfoTool.h"
#include "platform/ScreenSleep.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Countdown.h"

namespace {

constexpr int kSideMap = 2;
constexpr int kMinute = 60;
constexpr const char* kGuidePlace = "SweepAllPromptLayer";

constexpr Size kFrameSize{820, 456}, kListSize{426, 406};
constexpr float kRightSide = 442;
constexpr Color3B kBrightColor{255, 247, 214}, kRowHeadColor{243, 199, 120};
constexpr int kFirstBrightLetter = 10, kLastBrightLetter = 13;
constexpr int kRewardsInRow = 7;

int mapOf(int warId) { return vxData->m_mNetWarInfo[warId]->mapid; }

// The map's time in seconds, scaled by a percentage for the VIP level: 300 at 80 gives 240.
int durationOf(int warId) {
    return vxData->m_mPressTime[mapOf(warId)] * vxData->m_mVipPressTime[history->playerInfo->getVIP()] / 100;
}

Node* addRow(ListView* list, float height) {
    Layout* row = Layout::create();
    row->setContentSize({kListSize.width, height});
    list->pushBackCustomItem(row);
    return row;
}

// With the gap below it. Answers the heading.
Label* addHeadedRow(ListView* list, const char* key) {
    Label* heading = addLabel(addRow(list, 16), Fmt("%s%s", LL(key), ":"),
                              {.size = 16, .color = kRowHeadColor, .anchor = kAtTopLeft}, {18, 8});
    addRow(list, 10);
    return heading;
}

} // namespace

// The order matters: the parts hang on background, and showHangUp() near the end reaches for the
// buttons by name, for progressLabel and, through updateTotalTime(), for estimateLabel and the
// boxes.
bool SweepAllPromptLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addFrame();
    addTexts();
    maps.addTo(background, kSideMap, {{kRightSide, 337}, kAtBottomLeft, 4, 36}, [this] { updateTotalTime(); });
    addResultList();
    addButtons();
    showHangUp(false);
    scheduleUpdate();
    return true;
}

// Leaving during a run has to let the screen sleep again. What the server has under way is handed
// to PassInfoTool; if no holdOnStart was ever answered there is nothing to hand over, and the call
// is left out.
void SweepAllPromptLayer::onExit() {
    if (hangingUp) showHangUp(false);
    if (waiting) PassInfoTool::getInstance()->setTodaySweepPlayNum(*waiting);
    YxLayer::onExit();
}

// The frame of the chapters' dialog, drawn out to take the results beside the maps.
void SweepAllPromptLayer::addFrame() {
    addSweepVeil(this);
    background = uiAdd(this, Scale9Sprite::create(getRespath(kSweepFrame, 0, 0)), uiScreenCentre());
    background->setContentSize(kFrameSize);
    addPicture(background, "img_ui/event/new/cont_1.png", {8, 8}, kAtBottomLeft);
    addPicture(background, "img_ui/event/new/cont_2.png", {kFrameSize.width - 8, 68}, kAtBottomRight);
    addPicture(background, "img_ui/event/new/pic_1.png", {kFrameSize.width - 12, 193}, kAtRight);
    addSweepHead(background, [this] { clickCancleMenu(); });
}

void SweepAllPromptLayer::addTexts() {
    const TextLook heading{.color = kSweepHeadingColor, .anchor = kAtTopLeft};
    addLabel(background, LL("xuanzeyaosddz"), heading, {kRightSide, kFrameSize.height - 61});

    // The other two hints are children of this one, so startHangUp() hides all three at once.
    tipLabel = addLabel(background, LL("saodangtip1"), {.color = kSweepHintColor, .anchor = kAtBottom}, {220, 214});
    const float middle = middleOf(tipLabel).x;
    addLabel(tipLabel, LL("xzysddz"), {.color = kSweepHeadingColor}, {middle, 60});
    Label* second = addLabel(tipLabel, LL("saodangtip2"), {.anchor = kAtTop}, {middle, -6});
    // Ends at the first index for which the label has no letter. The bright letters are those from
    // 10 to 13, counted from 0.
    for (int i = 0; Sprite* letter = second->getLetter(i); ++i)
        letter->setColor(i >= kFirstBrightLetter && i <= kLastBrightLetter ? kBrightColor : kSweepHintColor);

    const Rect caption = addLabel(background, LL("yujishijian"), {.size = 16, .anchor = kAtTopLeft},
                                  {kRightSide, kFrameSize.height - 301})
                             ->getBoundingBox();
    Sprite* field =
        addPicture(background, "img_ui/event/new/cont_3.png", {caption.getMaxX() + 34, caption.getMidY()}, kAtLeft);
    estimateLabel = addLabel(field, "", {.size = 16, .color = kBrightColor}, middleOf(field));
    progressLabel = addLabel(background, LL("jlxyl"), {.color = {240, 240, 240}}, {620, 88});
}

void SweepAllPromptLayer::addResultList() {
    resultList = uiAdd(background, ListView::create(), {}, kAtBottomLeft);
    resultList->setContentSize(kListSize);
    resultList->setDirection(ScrollWidget::Direction::VERTICAL);
    resultList->setBounceEnabled(true);
    resultList->setClippingEnabled(true);
    resultList->setGravity(ListView::Gravity::CENTER_HORIZONTAL);
    addPicture(background, "img_ui/event/new/shadow.png", {kFrameSize.width / 2, kFrameSize.height}, kAtTop);
}

void SweepAllPromptLayer::addButtons() {
    const auto place = [](float fromMiddle) { return Vec2(kFrameSize.width / 2 + fromMiddle, 35); };
    addButton(background, "guaji", quietButton("img_ui/event/new/text_9_2.png"), place(132), [this] { startHangUp(); });
    addButton(background, "quxiaoguaji", quietButton(kStopCaption), place(210), [this] { showHangUp(false); });
    addButton(background, "saodang", mainButton(kSweepCaption), place(302),
              [this] { openScreen(SweepPromptLayer::create(this)); });
    PictureButton* chooseAll = addTickButton(background, "chooseAll", "", [this] { clickChooseAll(); });
    // A picture of its own instead of the button's caption, so that clickChooseAll() can swap it.
    chooseAllCaption = addCentred(chooseAll, uiPicture(kTickAllCaption));
    // An area without a picture over the boxes, the tick button and the cross, shown during a run.
    // It keeps the ticks as they are, since startNextStage() reads them anew for the next stage,
    // and makes the player stop the run before closing the dialog.
    const ButtonLook mask{.size = {400, 400}, .press = Press::none, .anchor = kAtBottomLeft, .sound = kSilent};
    addButton(background, "maskMenu", mask, {420, 72}, [] { toast(LL("qingxianquxiao")); })->setLocalZOrder(1);
}

// allChosen follows this button alone, not the single ticks. Setting a box from code fires no
// event, hence the explicit update of the time.
void SweepAllPromptLayer::clickChooseAll() {
    allChosen = !allChosen;
    maps.tickAll(allChosen);
    uiSetPicture(chooseAllCaption, allChosen ? kTickNoneCaption : kTickAllCaption);
    updateTotalTime();
}

void SweepAllPromptLayer::clickCancleMenu() {
    if (EventDelegate* opener = delegate.get()) opener->updateRTDate(kSweepDeclined);
    removeFromParent();
}

// Worked out afresh at each call, so a stage that was swept or a map that was unticked drops out
// without a stored list to keep in step.
std::vector<int> SweepAllPromptLayer::eligibleStages() const {
    std::vector<int> warIds = maps.sweepableStages();
    std::erase_if(warIds, [](int warId) { return !PassInfoTool::getInstance()->isWarOpen(warId); });
    return warIds;
}

void SweepAllPromptLayer::updateTotalTime() {
    int seconds = 0;
    for (const int warId : eligibleStages()) seconds += durationOf(warId);
    estimateLabel->setString(hoursText(seconds));
}

void SweepAllPromptLayer::updateRTDate(int answer) {
    // The prompt was opened with this dialog as its opener. The stages go on to this dialog's own
    // opener, together with the dialog itself.
    if (answer == kSweepConfirmed) offerSweeps(eligibleStages(), delegate.get(), this);
}

// --- hanging up ---------------------------------------------------------------

void SweepAllPromptLayer::startHangUp() {
    if (eligibleStages().empty()) return toast(LL("myktzdgk"));
    hangUpSeconds = 0;
    // The results are numbered from 1 again, though the rows of an earlier run stay in the list.
    resultCount = 0;
    tipLabel->setVisible(false);
    showHangUp(true);
    startNextStage();
}

// The screen stays awake just as long as a run lasts.
void SweepAllPromptLayer::showHangUp(bool on) {
    // Only a change is passed on: init() comes here with false too, when there is nothing to undo.
    if (on != hangingUp) keepScreenOn(on);
    hangingUp = on;
    sweeping = false;
    for (const char* name : {"saodang", "guaji"}) background->getChildByName(name)->setVisible(!on);
    for (const char* name : {"quxiaoguaji", "maskMenu"}) background->getChildByName(name)->setVisible(on);
    progressLabel->setVisible(on);
    updateTotalTime();
}

// The time runs from the reply on, so that it is not over here before it is on the server.
void SweepAllPromptLayer::startNextStage() {
    const std::vector<int> warIds = eligibleStages();
    // Also the normal end of a run. takeStage() books the victory before it comes here, so that
    // the stage just swept is not picked again.
    if (warIds.empty()) return showHangUp(false);
    curWarId = warIds.front();
    stageSeconds = durationOf(curWarId);
    stageElapsed = 0;
    SendNetRequest("holdOnStart", [this](const Json::Value& result) {
        bookSweepRewards(result, kGuidePlace);
        // Replaces what was noted before, so that just the stage now begun on the server is left
        // in the map.
        waiting.emplace()[curWarId] = 1;
        // The player may have stopped the run before this reply came. Then the clock stays still,
        // though the stage is noted as waiting.
        sweeping = hangingUp;
    });
}

void SweepAllPromptLayer::update(float seconds) {
    if (!sweeping) return;
    stageElapsed += seconds;
    const float left = static_cast<float>(stageSeconds) - stageElapsed;
    if (left > 0) hangUpSeconds += seconds;
    // 125.6 seconds left are shown as 02:05, and an overrun as 00:00.
    const int whole = std::max(static_cast<int>(left), 0);
    progressLabel->setString(Fmt("%s %02d:%02d(%s)", LL("jlxyl"), whole / kMinute, whole % kMinute,
                                 hoursText(static_cast<int>(hangUpSeconds))));
    if (left > 0) return;
    // Cleared before the request, so that the next frames do not send holdOnEnd again while the
    // reply is on its way.
    sweeping = false;
    SendNetRequest("holdOnEnd", [this](const Json::Value& result) { takeStage(result); });
}

// Asks about curWarId as it stands at the call. A failure ends the run; nothing is tried again.
void SweepAllPromptLayer::SendNetRequest(const char* function, std::function<void(const Json::Value&)> onReply) {
    ITools::getInstance()->call(function, NetForm::ofPlayer().add("warID", curWarId).add("mapID", mapOf(curWarId)),
                                this, std::move(onReply), {.onFailure = [this] { showHangUp(false); }});
}

// Books and lists the result even if the run was stopped after holdOnEnd had been sent; only the
// start of the next stage depends on hangingUp.
void SweepAllPromptLayer::takeStage(const Json::Value& result) {
    const int warId = jsonInt(result, "warID", curWarId);
    const std::map<int, int> goods = bookSweepRewards(result, kGuidePlace);
    PassInfoTool::getInstance()->AddBattleWinDate(warId, 0);
    // An empty map, not an empty optional: onExit() then reports that nothing is waiting any more.
    waiting.emplace();
    addCustomWidget(warId, goods);
    if (hangingUp) startNextStage();
    if (EventDelegate* opener = delegate.get()) opener->RunFunction(-1);
}

void SweepAllPromptLayer::addCustomWidget(int warId, const std::map<int, int>& goods) {
    Sprite* plate = uiPicture("img_ui/event/new/icon_3.png");
    const float height = plate->getContentSize().height;
    uiAdd(addRow(resultList, height + 10), plate, {96, height + 5}, kAtTopLeft);
    addLabel(plate, LF("djczd", ++resultCount), {.size = 16}, middleOf(plate));

    Label* heading = addHeadedRow(resultList, "zhangyi");
    addLabel(heading, stageNameWithMap(warId), {.size = 16, .color = kSweepValueColor, .anchor = kAtBottomLeft},
             {heading->getContentSize().width + 10, 0});
    addHeadedRow(resultList, "jiangli");

    Node* row = nullptr;
    int shown = 0;
    for (const auto& [goodsId, count] : goods) {
        // Seven to a row: of nine goods the eighth gets column 0 again and opens a second row. The
        // first one gets it too, so row is set before it is used, and without goods no row is
        // added.
        const int column = shown++ % kRewardsInRow;
        if (column == 0) row = addRow(resultList, 60);
        Sprite* frame = addPicture(row, "img_ui/bg_frame/eq_frame48w.png", {12 + 55.0f * column, 0}, kAtBottomLeft);
        addCentred(frame, HumbleGoodsSprite::create(goodsId, count, 0.8f, false, false));
    }
    // New rows get their places only with the next layout, so it is forced here; the scroll then
    // aims at the new end of the list.
    resultList->forceDoLayout();
    resultList->scrollToBottom(0.5f, true);
}
