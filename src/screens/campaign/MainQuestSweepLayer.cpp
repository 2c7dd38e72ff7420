/*
 * Shows one of two faces in the same frame: chapters to tick for a sweep, or a countdown over the
 * server's queue of idle sweeps. loadJsonData turns a reply into a sorted queue and starts the
 * timer, then updataShow picks the face by whether that queue is empty. Both run in this order
 * when the screen opens and after a cancel or collect. Ticked stages are handed to the opener to
 * be swept, whereas cancelling and collecting are requested from here.
 */
#include "screens/campaign/MainQuestSweepLayer.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/Chapters.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Countdown.h"

namespace {

constexpr int kChapterMap = 1, kHardChapterMap = 6;
constexpr int kRunning = 0;

double secondsOf(const Json::Value& value, const char* name) {
    // The server counts in milliseconds: 90500 becomes 90.5. Negative values become 0.
    return static_cast<double>(std::max<int64_t>(jsonLong(value, name), 0)) / 1000;
}

// The member names are the stage ids. Anything but an object gives an empty queue, which the
// screen takes as no idle sweep.
std::vector<WarSweepData> readQueue(const Json::Value& data) {
    std::vector<WarSweepData> queue;
    if (!data.isObject()) return queue;
    for (const std::string& name : data.getMemberNames())
        queue.push_back({std::atoi(name.c_str()), secondsOf(data[name], "resultTime"), jsonInt(data[name], "count"),
                         jsonInt(data[name], "status")});
    // Sorting by end time makes back() the stage that finishes last, which the total countdown
    // depends on.
    std::ranges::stable_sort(queue, {}, &WarSweepData::resultTime);
    return queue;
}

} // namespace

bool MainQuestSweepLayer::init(const Json::Value& result, EventDelegate* delegate, int mode) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    loadJsonData(result);
    initShow(mode);
    updataShow();
    return true;
}

void MainQuestSweepLayer::loadJsonData(const Json::Value& result) {
    const Json::Value& idle = jsonMember(result, "waitWarIDs");
    serverTime = secondsOf(idle, "curTime");
    // The elapsed seconds count from this reply's curTime, so they must restart whenever
    // serverTime is replaced.
    elapsedSeconds = 0;
    waitWars = readQueue(jsonMember(idle, "data"));
    // When no stage is running, find returns the end and current equals the queue's size, which is
    // how the other methods recognise that all are done.
    current = std::ranges::find(waitWars, kRunning, &WarSweepData::status) - waitWars.begin();

    std::map<int, int> held;
    for (const WarSweepData& stage : waitWars)
        if (stage.count == 0) held[stage.warId] = 0;
    PassInfoTool::getInstance()->setTodaySweepPlayNum(held);

    // The old timer is stopped before the new state is judged. It may run only while current is
    // inside the queue, because updateTime indexes with it unchecked.
    unschedule(&MainQuestSweepLayer::updateTime);
    if (current < waitWars.size()) schedule(&MainQuestSweepLayer::updateTime, 1);
}

void MainQuestSweepLayer::initShow(int mode) {
    addSweepVeil(this);
    frame = addPicture(this, kSweepFrame, uiScreenCentre());
    const Size size = frame->getContentSize();
    addSweepHead(frame, [this] { close(); });
    addLabel(frame, LL("xzysddz"), {.color = kSweepHeadingColor, .anchor = kAtTopLeft}, {12, size.height - 62});
    maps.addTo(frame, mode == kHardTab ? kHardChapterMap : kChapterMap, {{12, size.height - 100}, kAtTopLeft, 5, 32},
               [] { PlayEffect(kClickSound); });
    addPicture(frame, "img_ui/event/new/divider.png", {size.width / 2, size.height - 252});
    choosing = uiAdd(frame, Node::create(), {}, kAtBottomLeft);
    waiting = uiAdd(frame, Node::create(), {}, kAtBottomLeft);
    addPicture(choosing, "img_ui/event/new/text_10.png", {size.width / 2, size.height - 300}, kAtTop)->setName("vipSp");
    addButtons();
    timeLab = addLine("yjsxsdsj", "timeLab", 268);
    warTimeLab = addLine("jlxygqsj", "warTimeLab", 302);
    nameLab = addLine("kljlqjlz", "nameLab", 336);
}

void MainQuestSweepLayer::addButtons() {
    // The two waiting buttons meet at the middle of the foot, each anchored by its inner corner
    // and moved 15 outwards, which leaves a gap of 30 whatever their widths.
    const Vec2 foot(middleOf(frame).x, 14), apart(15, 0);
    const auto anchored = [](ButtonLook look, const Vec2& anchor) {
        look.anchor = anchor;
        return look;
    };
    addButton(choosing, "saodang", anchored(mainButton(kSweepCaption), kAtBottom), foot,
              [this] { openScreen(SweepPromptLayer::create(this)); });
    addButton(waiting, "quxiaoguaji", anchored(quietButton(kStopCaption), kAtBottomRight), foot - apart,
              [this] { SendSweepNetRequest(kCancel); });
    addButton(waiting, "reSaoDang", anchored(mainButton("img_ui/event/new/text_11.png"), kAtBottomLeft), foot + apart,
              [this] { SendSweepNetRequest(kCollect); });
    chooseAllItem = addTickButton(frame, "chooseAllItem", kTickAllCaption, [this] { tickAll(true); });
    notChooseAllItem = addTickButton(frame, "notChooseAllItem", kTickNoneCaption, [this] { tickAll(false); });
}

Label* MainQuestSweepLayer::addLine(const char* key, const char* valueName, float belowTop) {
    Label* caption = addLabel(waiting, LL(key), {.color = kSweepHintColor, .anchor = kAtTopLeft},
                              {12, frame->getContentSize().height - belowTop});
    // The value hangs on its caption, so its 170 is measured from the caption's left edge and it
    // moves along with it.
    Label* value = addLabel(caption, "", {.color = kSweepValueColor, .anchor = kAtBottomLeft}, {170, 0});
    value->setName(valueName);
    return value;
}

void MainQuestSweepLayer::updataShow() {
    const bool isIdling = !waitWars.empty();
    choosing->setVisible(!isIdling);
    waiting->setVisible(isIdling);
    chooseAllItem->setVisible(!isIdling);
    notChooseAllItem->setVisible(isIdling);
    notChooseAllItem->setEnabled(!isIdling);
    // The ticks start empty on both faces. With a queue they then show the chapters being swept,
    // and are locked so that the player cannot change them.
    maps.tickAll(false);
    maps.setEnabled(!isIdling);
    for (const WarSweepData& stage : waitWars)
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[stage.warId]) maps.tick(war->mapid);
    // showCountdown takes back() of the queue and must not run on an empty one.
    if (isIdling) showCountdown();
}

void MainQuestSweepLayer::showCountdown() {
    const auto leftOf = [this](const WarSweepData& stage) {
        // With an end at 500, a server time of 380 and 30 seconds elapsed, 90 are left. The clamp
        // stops overdue stages at 0 and keeps huge values within an int.
        return static_cast<int>(std::clamp<double>(stage.resultTime - serverTime - elapsedSeconds, 0, INT_MAX));
    };
    const bool allFinished = current >= waitWars.size();
    // Once all are finished, the last stage stays on display with a time of 0.
    const WarSweepData& shown = allFinished ? waitWars.back() : waitWars[current];
    timeLab->setString(hoursText(leftOf(waitWars.back())));
    warTimeLab->setString(hoursText(allFinished ? 0 : leftOf(shown)));
    nameLab->setString(stageNameWithMap(shown.warId));
}

void MainQuestSweepLayer::updateTime(float) {
    ++elapsedSeconds;
    // The comparison is strict: a stage ending at 410 with a server time of 380 gives way at the
    // 31st tick. Each tick moves on by one stage at most.
    if (serverTime + elapsedSeconds > waitWars[current].resultTime) ++current;
    showCountdown();
    // This has to follow the step above, or the next tick would read beyond the queue.
    if (current >= waitWars.size()) unschedule(&MainQuestSweepLayer::updateTime);
}

void MainQuestSweepLayer::tickAll(bool on) {
    maps.tickAll(on);
    chooseAllItem->setVisible(!on);
    notChooseAllItem->setVisible(on);
}

void MainQuestSweepLayer::close() {
    // The opener is told even when nothing was chosen, so that it can forget the batch sweep it
    // was waiting for.
    if (EventDelegate* screen = opener.get()) screen->updateRTDate(kSweepDeclined);
    removeFromParent();
}

void MainQuestSweepLayer::updateRTDate(int answer) {
    // The screen passes itself along, so the opener can close it when the sweep is done.
    if (answer == kSweepConfirmed) offerSweeps(maps.sweepableStages(), opener.get(), this);
}

void MainQuestSweepLayer::SendSweepNetRequest(Ending ending) {
    // Both endings use the same request and differ only in the flag, 1 to cancel and 0 to collect,
    // and in the tag.
    ITools::getInstance()->call("rewardWaitWarIDs", NetForm::ofPlayer().add("cancle", static_cast<int>(ending)), this,
                                [this](const Json::Value& result) { takeSettled(result); },
                                {.tag = ending == kCancel ? "cancleRewardWaitWarIDs" : "rewardWaitWarIDs"});
}

void MainQuestSweepLayer::takeSettled(const Json::Value& result) {
    const std::map<int, int> goods = bookSweepRewards(result, "SweepAllPromptLayer");
    if (!goods.empty()) openScreen(TakeGoodsLayer::create(this, goods, history->playerInfo->getIsNoob() == 1));
    // This loop needs the queue as it was before the reply, so it has to run before loadJsonData.
    // Stages that were not queued, or were queued with a count of 0, are entered as won; those
    // with another count are passed over.
    for (const auto& [_, warId] : jsonIds(jsonMember(result, "warIDArr"))) {
        const auto stage = std::ranges::find(waitWars, warId, &WarSweepData::warId);
        if (stage == waitWars.end() || stage->count == 0) PassInfoTool::getInstance()->AddBattleWinDate(warId, 0);
    }
    loadJsonData(result);
    updataShow();
    if (EventDelegate* screen = opener.get()) screen->RunFunction(-1);
}
