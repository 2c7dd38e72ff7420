/*
 * Shows one training ground at a time: its level, bonuses, job classes and either the start button
 * or the running training. Server replies pass through takeReport(), which merges them into the
 * slots, and updateShow() then draws the ground that curSlot names. The two pop-ups come back
 * through popLayerCallBack() and updateState(), and both of these send a request for curSlot whose
 * reply takes the same path. Remaining times rest on serverTimeMs(), which each reply that carries
 * a time sets right, so a report has to be taken before it is shown.
 */
#include "screens/general_growth/TrainingMainLayer.h"

#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/general_growth/TrainingLayerTableView.h"
#include "screens/general_growth/TrainingPanel.h"
#include "screens/general_growth/TrainingTipsLayer.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kJobsOfClass = 5;
constexpr int kMinute = 60, kHour = 3600;
constexpr int64_t kSecondMs = 1000;
constexpr float kRightColumn = 592;
constexpr Color3B kBronze{186, 154, 85};

// A job class of the ground: its first job's figure on a pedestal.
class TrainingMainCell : public ListCell {
public:
    using ListCell::init;
    bool init(const TrainingMainLayer* screen) {
        constexpr float kMiddle = 50;
        ownerLayer = screen;
        addPicture(this, "img_ui/qianlixing/new/pic_1.png", {kMiddle, 25});
        figure = uiAdd(this, Sprite::create(), {kMiddle, 55});
        name = addLabel(this, "", {.size = 16, .color = {254, 185, 0}}, {kMiddle, 5});
        return true;
    }

    void show(int index) override {
        // Class ids count from 1 and the table from 0. Id 3 gives row 2, and with five jobs to a
        // class its first job is 10.
        const int row = ownerLayer->getDataByIndex(index) - 1;
        const OccupationType* jobClass = vxData->m_mOccupationType[row];
        // Hides or shows the parts rather than the cell, so a cell that was empty before gets its
        // picture and name back.
        for (Node* part : getChildren()) part->setVisible(jobClass != nullptr);
        if (!jobClass) return;
        name->setString(jobClass->name);
        const std::string sheet = history->getActorSImgPathByJobId("mov", kJobsOfClass * row, 0);
        // A class without a sheet keeps its name and pedestal and only loses the figure.
        figure->setVisible(!sheet.empty());
        if (!sheet.empty()) showUnitFrame(figure, sheet, 0);
    }

private:
    const TrainingMainLayer* ownerLayer = nullptr;
    Sprite* figure = nullptr;
    Label* name = nullptr;
};

// Text for the countdown; from 0 downwards it is empty, so a training past its end shows no time.
std::string timeLeft(int seconds) { return seconds < 1 ? "" : hoursText(seconds); }

// Rounds down to full minutes: 119,000 ms give 1. A span that is already over gives 0, and the
// upper bound keeps the cast within int.
int wholeMinutes(int64_t milliseconds) {
    return static_cast<int>(std::clamp<int64_t>(milliseconds / kSecondMs / kMinute, 0, INT_MAX));
}

// "Name:" and an empty label behind it, which is answered.
Label* addFigure(Node* parent, const char* key, TextLook nameLook, const Color3B& color, const Vec2& place) {
    // The answered label is placed by the width of the name, which only fits when the name starts
    // at the given place, so the caller's anchor is overridden.
    nameLook.anchor = kAtLeft;
    const Label* name = addLabel(parent, Fmt("%s:", LL(key)), nameLook, place);
    return addLabel(parent, "", {.size = 13, .color = color, .anchor = kAtLeft},
                    place + Vec2(name->getContentSize().width + 5, 0));
}

// A new level counts at once, not only after the next login.
void bookLevel(int ground, int level) {
    // An unchanged level returns early, which spares the recalculation on replies that only repeat
    // it. Otherwise both stored copies are set before the generals' effects are worked out anew.
    if (history->trainings[ground] == level) return;
    history->trainings[ground] = history->playerInfo->holdings.trainings[ground] = level;
    history->updateGeneralEffects();
}

} // namespace

bool TrainingMainLayer::init(const Json::Value& result) {
    if (!ListLayer::init()) return false;
    // Comes first so that the slots, the quick count and the clock are filled when the first
    // ground is drawn.
    takeReport(result);
    panel = addTrainingPanel(this, "img_ui/training/pic_3.png", "img_ui/text/text120.png");
    addTrainingClose(this, panel);
    addLevelBox();
    addBonusBox();
    addButtons();
    addProgress();
    addList(panel, {.view = {355, 256}, .cell = {83, 100}, .columns = 4}, {116, 90});
    // The tab callback runs updateShow(), which touches the labels, buttons, countdown and list.
    // All of them must exist by now, so the tabs are built last.
    addGrounds();
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendTrainingRequest(); });
    return true;
}

// --- building -----------------------------------------------------------------

void TrainingMainLayer::addGrounds() {
    constexpr const char* kNames[kTrainingGrounds] = {"lizhe", "yongzhe", "zhizhe"};
    Sprite* strip = addPicture(panel, "img_ui/training/pic_left.png", {20, 20}, kAtBottomLeft);
    Sprite* ground = addCentred(strip, uiPicture("img_ui/training/button_bg.png"));
    const TabLook look{.picture = "img_ui/training/button_up.png",
                       .chosenPicture = "img_ui/training/button_down.png",
                       .step = {0, -105},
                       .text = {.size = 24, .color = {227, 255, 255}, .width = 25}};
    TabBar* tabs = TabBar::create(look, [this](int tab) {
        // Tabs count from 0 and grounds from 1; curSlot holds the ground's number, as the slots
        // and the requests use it.
        curSlot = tab + 1;
        updateShow();
    });
    // Taking away the step of -105 puts the bar's origin 105 above the middle, which leaves room
    // for three tabs around it.
    uiAdd(ground, tabs, middleOf(ground) - look.step);
    for (int i = 0; i < kTrainingGrounds; ++i) {
        PictureButton* tab = tabs->addTab(Fmt("chooseNemu%d", i), LL(kNames[i]));
        tab->getCaption()->setLineSpacing(15);
        runningMarks[i] = addPicture(tab, "img_ui/training/icon_train.png", {58, 88});
        runningMarks[i]->setName(Fmt("useIcon%d", i));
    }
    // Has to follow the loop, as updateShow() sets the running mark of every ground.
    tabs->choose(curSlot - 1);
}

void TrainingMainLayer::addLevelBox() {
    constexpr float kLeft = 24;
    Sprite* box = addPicture(panel, "img_ui/training/pic_up.png", {kRightColumn, 352}, kAtTop);
    expLabel = addFigure(box, "xunlianzhi", {.size = 14, .color = {255, 215, 0}, .outline = Color4B::BLACK},
                         Color3B::WHITE, {kLeft, 80});
    levelLabel =
        addFigure(box, "dangqiandengji", {.size = 14, .color = {150, 255, 40}, .outline = Color4B(11, 22, 0, 255)},
                  Color3B::WHITE, {kLeft, 53});
    capLabel = addLabel(box, "", {.size = 13, .color = kBronze, .anchor = kAtLeft}, {kLeft, 26});
    expLabel->setName("trainNum");
    levelLabel->setName("levelNum");
}

void TrainingMainLayer::addBonusBox() {
    constexpr const char* kNames[] = {"shanghaijiacheng", "shanghaijianmian"};
    Sprite* box = addPicture(panel, "img_ui/training/pic_down.png", {kRightColumn, 90}, kAtBottom);
    for (int row = 0; row < std::ssize(bonusRows); ++row) {
        // The rows stand at 54 and 30, in the order of trainingBonuses(): attack first, then
        // defence.
        const float y = 54 - 24 * static_cast<float>(row);
        addLabel(box, LL(kNames[row]), {.size = 14, .color = kBronze, .anchor = kAtLeft}, {24, y});
        addPicture(box, "img_ui/training/icon_up.png", {104, y});
        bonusRows[row] = {addLabel(box, "0", {.size = 13, .anchor = kAtLeft}, {122, y}),
                          addPicture(box, "img_ui/training/icon_up1.png", {172, y})};
        bonusRows[row].percent->setName(Fmt("numLabel%d", row));
        bonusRows[row].arrow->setName(Fmt("arrow%d", row));
        bonusRows[row].arrow->setVisible(false);
    }
}

void TrainingMainLayer::addButtons() {
    const auto add = [this](const char* name, const char* caption, float spacing, std::function<void()> onTap) {
        return addButton(panel, name,
                         {.picture = "img_ui/actor_info/menu_btn17.png",
                          .caption = LL(caption),
                          .text = {.spacing = spacing},
                          .captionShift = {spacing / 2, 0}},
                         {middleOf(panel).x, 48}, std::move(onTap));
    };
    // Both buttons are put at the same spot. showGround() makes exactly one of them visible,
    // depending on whether the ground is running.
    trainButton = add("trainMenu", "xunlian", 10, [this] { openScreen(TrainingLayerTableView::create(this)); });
    quickButton = add("qTrainMenu", "lijiwancheng", 2, [this] { offerQuickFinish(); });
    addButton(panel, "infMenuItem", {.picture = "img_ui/treasure/new/1/icon_3.png"}, {672, 50},
              [this] { showRules(); });
}

void TrainingMainLayer::addProgress() {
    const TextLook name{.size = 13, .color = {145, 103, 56}};
    progress = uiAdd(panel, Node::create(), {124, 39});
    // The rate is fixed: 3600 seconds at 60 a point make 60 points an hour.
    addFigure(progress, "xunlianxiaolv", name, kBronze, {0, 18})
        ->setString(Fmt("%d %s/%s", kHour / kSecondsATrainingPoint, LL("dian"), LL("xiaoshi")));
    Label* left = addFigure(progress, "shengyushijian1", name, kBronze, {0, 0});
    left->setName("nameTxt1");
    countdown = Countdown::on(left, timeLeft);
}

// --- the job classes ------------------------------------------------------------

int TrainingMainLayer::getDataByIndex(int position) const {
    // The table of grounds counts from 0, hence the shift. The position itself is not checked
    // against the list, so it must lie below itemCount().
    const TrainingListData* ground = vxData->m_mTrainingList[curSlot - 1];
    return ground ? ground->cid[position] : 0;
}

int TrainingMainLayer::itemCount() const {
    const TrainingListData* ground = vxData->m_mTrainingList[curSlot - 1];
    return ground ? static_cast<int>(ground->cid.size()) : 0;
}

ListCell* TrainingMainLayer::makeCell() { return createRef<TrainingMainCell>(this); }

// --- showing --------------------------------------------------------------------

void TrainingMainLayer::updateShow() {
    if (slots.count(curSlot)) showGround(slots.at(curSlot));
    // The marks cover all grounds and not just the chosen one; a ground that was never reported
    // has no entry and counts as not running.
    for (int i = 0; i < kTrainingGrounds; ++i)
        runningMarks[i]->setVisible(slots.count(i + 1) && slots.at(i + 1).isRunning());
    // The job classes depend on curSlot, so the list is filled again whenever the tab or the state
    // changes.
    reloadFromStart();
}

void TrainingMainLayer::showGround(const TrainingNetData& ground) {
    expLabel->setString(Fmt("%d/%d", ground.curExp, ground.maxExp));
    levelLabel->setString(std::to_string(ground.lv));
    // The number of rows in the ground's level table serves as its highest level.
    const auto topLevel = static_cast<int>(vxData->m_mTrainingLvUpRow[curSlot].size());
    capLabel->setString(Fmt("%s:%d", LL("dengjishangxian"), topLevel));
    // A level without a row yields zeros, so when there is no next level the comparison below
    // fails and no arrow appears. With 5 now and 6 next, it does.
    const auto present = trainingBonuses(curSlot, ground.lv), next = trainingBonuses(curSlot, ground.lv + 1);
    for (size_t row = 0; row < bonusRows.size(); ++row) {
        bonusRows[row].percent->setString(Fmt("%d%%", present[row]));
        bonusRows[row].arrow->setVisible(next[row] > present[row]);
    }
    trainButton->setVisible(!ground.isRunning());
    // At the highest level the button stays in view but can't be pressed.
    trainButton->setEnabled(ground.lv < topLevel);
    quickButton->setVisible(ground.isRunning());
    progress->setVisible(ground.isRunning());
    // The difference is cut to whole seconds: 90,500 ms run as 90. A training past its end gives 0
    // or less, for which timeLeft() has no text.
    countdown->runFor((ground.endTime - serverTimeMs()) / kSecondMs);
}

void TrainingMainLayer::showRules() const {
    constexpr int kLowPanel = 1, kParagraphs = 3;
    std::map<int, std::string> paragraphs;
    // The text keys count paragraphs from 1 and the map from 0: ground 2 reads xlgz2_1 to xlgz2_3
    // into places 0 to 2.
    for (int i = 0; i < kParagraphs; ++i) paragraphs[i] = LL(Fmt("xlgz%d_%d", curSlot, i + 1).c_str());
    GuidePopLayer* rules = GuidePopLayer::create(kLowPanel);
    rules->setTitle(LL(Fmt("xlgz%d", curSlot).c_str()), Color3B::WHITE);
    rules->setInfo(paragraphs, 16);
    openScreen(rules);
}

void TrainingMainLayer::offerQuickFinish() {
    if (!slots.count(curSlot)) return;
    const TrainingNetData& ground = slots.at(curSlot);
    TrainingTipsLayer* tips = TrainingTipsLayer::create(this);
    // The minutes and the missing experience are taken at the moment of the tap; the question does
    // not count down while it is open.
    tips->setRichText({.whole = wholeMinutes(ground.endTime - ground.startTime),
                       .left = wholeMinutes(ground.endTime - serverTimeMs())},
                      quickCount, ground.maxExp - ground.curExp);
    openScreen(tips);
}

// --- the server -----------------------------------------------------------------

void TrainingMainLayer::popLayerCallBack(int typeId, int) {
    // The row that the opener is also told is not needed, as the server gets the ground's number
    // and the type's id.
    send("trainStart", "ReqStartTraining", NetForm::ofPlayer().add("id", curSlot).add("type", typeId));
}

void TrainingMainLayer::updateState() {
    send("trainQuickEnd", "ReqQuickEndTraining", NetForm::ofPlayer().add("id", curSlot));
}

void TrainingMainLayer::send(const char* function, const char* tag, const NetForm& form) {
    // Goods and costs are booked from the same reply that carries the new state. takeReport() must
    // run before updateShow(), which draws from the slots and the corrected clock.
    const auto onReply = [this](const Json::Value& result) {
        history->onHttpGoodsAdd(result, true, false, false);
        history->onHttpConsumeReduce(result);
        takeReport(result);
        updateShow();
    };
    ITools::getInstance()->call(function, form, this, onReply, {.tag = tag});
}

void TrainingMainLayer::takeReport(const Json::Value& result) {
    const Json::Value& reports = jsonMember(result, "trainData");
    for (int id = 1; id <= kTrainingGrounds; ++id) {
        const Json::Value& report = jsonMember(reports, std::to_string(id).c_str());
        // A reply may name only some grounds; the others keep what an earlier one said.
        if (report.isNull()) continue;
        slots[id].merge(report);
        // Booked only when this report names a level itself, so one that tells just times or
        // experience leaves the player's stored level alone.
        if (jsonMember(report, "lv").isInt()) bookLevel(id, slots[id].lv);
    }
    // serverTimeMs() already contains the present lead, so only the remaining gap is added. With a
    // base of 100,000, a lead of 2,000 and a told time of 105,000 the gap is 3,000; the lead
    // becomes 5,000 and the clock reads 105,000.
    if (const int64_t told = jsonLong(result, "curTime"); told > 0) clockAheadMs += told - serverTimeMs();
    quickCount = jsonInt(result, "trainQuickCount", quickCount);
}

int64_t TrainingMainLayer::serverTimeMs() const {
    // The base clock counts seconds and the lead milliseconds, so the base is scaled first.
    return ServerTool::getInstance()->getServerTime() * kSecondMs + clockAheadMs;
}
