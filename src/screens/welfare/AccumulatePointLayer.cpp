#include "screens/welfare/AccumulatePointLayer.h"

#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/welfare/TaskPlaces.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

// Places count in an area that reaches beyond the panel on all sides.
const Size kArea{1088, 612};
constexpr Vec2 kPanelMiddle{544, 265};
constexpr float kBoxX[] = {431, 534, 638, 742, 838};
constexpr int kMostBoxes = std::size(kBoxX);
const Size kRow{460, 53};

constexpr Color3B kPale{227, 245, 255}, kPoints{234, 203, 112};
constexpr int kRules = 107;
constexpr float kSecondsUntilClosed = 1;

std::string picture(const char* name) { return Fmt("img_ui/activity/new/%s.png", name); }

std::string remainingText(int seconds) {
    constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
    if (seconds < 1) return "";
    return Fmt("%d%s%02d%s%02d%s", seconds / kDay, LL("tian"), seconds % kDay / kHour, LL("shizhong1"),
               seconds % kHour / kMinute, LL("fenzhong1"));
}

int shownBoxes(const std::map<int, int>& thresholds) {
    return std::min(static_cast<int>(thresholds.size()), kMostBoxes);
}

int thresholdOf(int boxId, const std::map<int, int>& thresholds) {
    const auto found = thresholds.find(boxId);
    return found == thresholds.end() ? 0 : found->second;
}

class AccumulatePointCell : public ListCell {
public:
    using Node::init;
    bool init(AccumulatePointLayer* list) {
        owner = list;
        Sprite* line = addPicture(this, picture("line"), {kRow.width / 2, 0}, kAtBottom);
        const Vec2 right(line->getContentSize().width - 2, 27);
        txtLabel = addLabel(line, "", {.color = kPale, .anchor = kAtLeft}, {2, right.y});
        const ButtonLook look{.picture = "img_ui/city_battle/btn_4_2.png",
                              .caption = LL("quwancheng"),
                              .text = {.size = 16},
                              .anchor = kAtRight};
        menuSp = addButton(line, "menuSp", look, right, [this] { owner->getClickByCell(task().type); });
        doneSp = addPicture(line, picture("icon_done"), right, kAtRight);
        return true;
    }

    void show(int row) override {
        const AccumulatePointData& shown = *owner->getCellDataByIndex(row);
        txtLabel->setString(shown.name);
        doneSp->setVisible(shown.status != 0);
        menuSp->setVisible(shown.status == 0 && vxData->m_mScoreActivity[shown.id]);
    }

private:
    const AccumulatePointData& task() const { return *owner->getCellDataByIndex(getIndex()); }

    AccumulatePointLayer* owner = nullptr;
    Label* txtLabel = nullptr;
    PictureButton* menuSp = nullptr;
    Sprite* doneSp = nullptr;
};

} // namespace

bool AccumulatePointLayer::init(const Json::Value& data) {
    if (!ListLayer::init()) return false;
    initData(data);
    initShow(jsonInt(data, "time"));
    updateShow();
    return true;
}

void AccumulatePointLayer::initData(const Json::Value& data) {
    if (const Json::Value& tasks = jsonMember(data, "curTask"); tasks.isObject())
        for (const std::string& name : tasks.getMemberNames()) {
            const int id = StringToInt(name.c_str());
            const ScoreActivityListData* known = vxData->m_mScoreActivity[id];
            rows.push_back(
                {id, jsonInt(tasks[name], "Type"), jsonInt(tasks[name], "status"), known ? known->name : ""});
        }
    if (const Json::Value& rewards = jsonMember(data, "reward"); rewards.isObject())
        for (const std::string& name : rewards.getMemberNames())
            if (const int id = StringToInt(name.c_str()); id > 0 && !jsonMember(rewards[name], "score").isNull())
                thresholds[id] = jsonCount(rewards[name], "score");
    takePoints(data);
}

void AccumulatePointLayer::takePoints(const Json::Value& data) {
    score = jsonCount(data, "score", score);
    for (const auto& [boxId, _] : jsonIdSet(jsonMember(data, "status"))) claimedBoxes.insert(boxId);
}

void AccumulatePointLayer::initShow(int remainTime) {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Node* bg = uiAdd(this, Node::create(), uiScreenCentre() - kPanelMiddle, kAtBottomLeft);
    bg->setContentSize(kArea);
    addPicture(bg, picture("bg_1"), kPanelMiddle);
    addPicture(bg, picture("pic_1"), {146, 136}, kAtBottomLeft);

    Label* time = addLabel(bg, "", {.size = 16, .anchor = kAtBottomLeft}, middleOf(bg) + Vec2(126, 124));
    time->setSkewX(10);
    Countdown::on(time, remainingText)->runFor(remainTime);

    addList(bg, {.view = {kRow.width, 212}, .cell = kRow}, {390, 155});
    addBar(bg);
    for (int boxId = 1; boxId <= shownBoxes(thresholds); ++boxId) addBox(bg, boxId);

    addButton(bg, "help", {.picture = picture("icon_3"), .press = Press::none, .anchor = kAtBottomLeft},
              middleOf(bg) + Vec2(126, 144), [] { openScreen(ActorDetailGuideLayer::create(kRules)); });
    addButton(bg, "close", {.picture = picture("icon_close"), .sound = kCloseSound}, {945, 460},
              [this] { removeFromParent(); });
}

void AccumulatePointLayer::addBar(Node* bg) {
    Sprite* bar = addPicture(bg, picture("slider1_1"), middleOf(bg) + Vec2(40, -198), kAtTop);
    lineSp = addPicture(bar, picture("slider1_2"), {0, middleOf(bar).y}, kAtLeft);
    Sprite* plate = addPicture(bar, picture("cont_3"), {14, middleOf(bar).y}, kAtRight);
    scoreLab = addLabel(plate, "", {.size = 16, .color = kPoints}, middleOf(plate));
    addLabel(plate, LL("leijijifen"), {.size = 16, .color = kPoints, .anchor = kAtTop}, {middleOf(plate).x, -3});
}

void AccumulatePointLayer::addBox(Node* bg, int boxId) {
    const Vec2 place(kBoxX[boxId - 1], 110);
    Box& box = boxes[boxId];
    box.closed = addButton(bg, Fmt("boxMenu%d", boxId - 1), {.picture = picture("icon_2_1"), .anchor = kAtBottom},
                           place, [this, boxId] { SendNetRequest(boxId); });
    box.opened = addPicture(bg, picture("icon_2_2"), place, kAtBottom);
    box.opened->setName(Fmt("boxOpen%d", boxId - 1));
    addLabel(bg, std::to_string(thresholdOf(boxId, thresholds)), {.size = 16, .color = kPale, .anchor = kAtTop},
             {place.x - 10, 88});
}

// Each box has a fifth of the bar, however far it lies from the one before.
float AccumulatePointLayer::filledShare(int score, const std::map<int, int>& thresholds) {
    int last = shownBoxes(thresholds);
    while (last > 0 && score < thresholdOf(last, thresholds)) --last;
    if (last == shownBoxes(thresholds)) return 1;
    const int from = thresholdOf(last, thresholds), to = thresholdOf(last + 1, thresholds);
    return (static_cast<float>(last) + static_cast<float>(score - from) / static_cast<float>(to - from)) / kMostBoxes;
}

void AccumulatePointLayer::updateShow() {
    scoreLab->setString(std::to_string(score));
    for (const auto& [boxId, box] : boxes) {
        const bool isReached = score >= thresholdOf(boxId, thresholds);
        const bool isOpened = isReached && claimedBoxes.count(boxId);
        box.opened->setVisible(isOpened);
        box.closed->setVisible(!isOpened);
        box.closed->setEnabled(isReached);
    }
    const Size whole = lineSp->getTexture()->getContentSize();
    lineSp->setTextureRect({0, 0, whole.width * filledShare(score, thresholds), whole.height});
}

void AccumulatePointLayer::SendNetRequest(int boxId) {
    const auto book = [this](const Json::Value& result) {
        showRewards(result);
        takePoints(result);
        updateShow();
    };
    ITools::getInstance()->call("rewardScoreActivity", NetForm::ofPlayer().add("aid", 0).add("id", boxId), this, book,
                                {.tag = "REWARDSCOREACTIVITY"});
}

const AccumulatePointData* AccumulatePointLayer::getCellDataByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &rows[static_cast<size_t>(row)] : nullptr;
}

ListCell* AccumulatePointLayer::makeCell() { return createRef<AccumulatePointCell>(this); }

void AccumulatePointLayer::getClickByCell(int kind) {
    goToTaskPlace(kind);
    runAction(Sequence::create(DelayTime::create(kSecondsUntilClosed), RemoveSelf::create()));
}
