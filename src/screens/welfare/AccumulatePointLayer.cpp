/*
 * Shows the day's tasks, the score and up to five boxes in a pop-up made from one server result.
 * init reads the result into day, initShow builds the nodes, and updateShow fills in what a claim
 * can change. The order matters: the boxes and their captions are made from day, and updateShow
 * writes to nodes that initShow created. A tap on a reached box sends a claim, after which
 * updateShow runs again. The cells keep no task of their own but ask the layer for it by row.
 */
#include "screens/welfare/AccumulatePointLayer.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "screens/welfare/TaskPlaces.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TouchVeil.h"

namespace {

// Places count in an area that reaches beyond the panel on all sides.
const Size kArea{1088, 612};
// The point of kArea that lies on the centre of the screen. It is 41 below the area's own middle,
// which is at 306.
constexpr Vec2 kPanelMiddle{544, 265};
// One x for each box, with box 1 first. The length of this array also sets the limit on the boxes
// shown.
constexpr float kBoxX[] = {431, 534, 638, 742, 838};
constexpr int kMostBoxes = std::size(kBoxX);
const Size kRow{460, 53};

constexpr Color3B kPale{227, 245, 255}, kPoints{234, 203, 112};
constexpr int kRules = 107;

std::string picture(const char* name) { return Fmt("img_ui/activity/new/%s.png", name); }

// Cuts off the seconds: 93784 gives 1 day, 02 hours and 03 minutes, and anything from 1 to 59
// gives zeros throughout. Below 1 the text is empty.
std::string remainingText(int seconds) {
    constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
    if (seconds < 1) return "";
    return Fmt("%d%s%02d%s%02d%s", seconds / kDay, LL("tian"), seconds % kDay / kHour, LL("shizhong1"),
               seconds % kHour / kMinute, LL("fenzhong1"));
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
        // The tasks are not filtered against the table in this layer, so one without an entry is
        // still listed, but without a button.
        menuSp->setVisible(shown.status == 0 && vxData->m_mScoreActivity[shown.id]);
    }

private:
    // Only for a cell that has a row in the list, since the pointer is null beyond the rows and is
    // dereferenced here.
    const AccumulatePointData& task() const { return *owner->getCellDataByIndex(getIndex()); }

    AccumulatePointLayer* owner = nullptr;
    Label* txtLabel = nullptr;
    PictureButton* menuSp = nullptr;
    Sprite* doneSp = nullptr;
};

} // namespace

bool AccumulatePointLayer::init(const Json::Value& data) {
    if (!ListLayer::init()) return false;
    day = DailyScore::read(data);
    // The time left, in seconds, is taken from the raw result and handed on, as only the countdown
    // needs it.
    initShow(jsonInt(data, "time"));
    updateShow();
    return true;
}

void AccumulatePointLayer::initShow(int remainTime) {
    addChild(LayerColor::create({0, 0, 0, 150}));
    // Puts kPanelMiddle on the centre of the screen: with the centre at (568, 320), the area's
    // lower left corner goes to (24, 55), and 24 + 544 is 568 again.
    Node* bg = uiAdd(this, Node::create(), uiScreenCentre() - kPanelMiddle, kAtBottomLeft);
    bg->setContentSize(kArea);
    addPicture(bg, picture("bg_1"), kPanelMiddle);
    addPicture(bg, picture("pic_1"), {146, 136}, kAtBottomLeft);

    Label* time = addLabel(bg, "", {.size = 16, .anchor = kAtBottomLeft}, middleOf(bg) + Vec2(126, 124));
    time->setSkewX(10);
    Countdown::on(time, remainingText)->runFor(remainTime);

    addList(bg, {.view = {kRow.width, 212}, .cell = kRow}, {390, 155});
    addBar(bg);
    // Box ids start at 1. With seven thresholds only boxes 1 to 5 are made, as there are no places
    // for more.
    for (int boxId = 1; boxId <= shownBoxes(); ++boxId) addBox(bg, boxId);

    addButton(bg, "help", {.picture = picture("icon_3"), .press = Press::none, .anchor = kAtBottomLeft},
              middleOf(bg) + Vec2(84, 115), [] { openScreen(ActorDetailGuideLayer::create(kRules)); });
    addButton(bg, "close", {.picture = picture("icon_close"), .sound = kCloseSound}, {945, 460},
              [this] { removeFromParent(); });
}

void AccumulatePointLayer::addBar(Node* bg) {
    Sprite* bar = addPicture(bg, picture("slider1_1"), middleOf(bg) + Vec2(40, -198), kAtTop);
    // Anchored at its left end, so that the fill grows to the right when updateShow changes its
    // width.
    lineSp = addPicture(bar, picture("slider1_2"), {0, middleOf(bar).y}, kAtLeft);
    Sprite* plate = addPicture(bar, picture("cont_3"), {14, middleOf(bar).y}, kAtRight);
    scoreLab = addLabel(plate, "", {.size = 16, .color = kPoints}, middleOf(plate));
    addLabel(plate, LL("leijijifen"), {.size = 16, .color = kPoints, .anchor = kAtTop}, {middleOf(plate).x, -3});
}

// Both pictures of a box are made at the same place, and updateShow shows one of them. The node
// names count from 0 while the ids count from 1, so box 1 is boxMenu0 and boxOpen0.
void AccumulatePointLayer::addBox(Node* bg, int boxId) {
    const Vec2 place(kBoxX[boxId - 1], 110);
    Box& box = boxes[boxId];
    box.closed = addButton(bg, Fmt("boxMenu%d", boxId - 1), {.picture = picture("icon_2_1"), .anchor = kAtBottom},
                           place, [this, boxId] { SendNetRequest(boxId); });
    box.opened = addPicture(bg, picture("icon_2_2"), place, kAtBottom);
    box.opened->setName(Fmt("boxOpen%d", boxId - 1));
    addLabel(bg, std::to_string(day.thresholdOf(boxId)), {.size = 16, .color = kPale, .anchor = kAtTop},
             {place.x - 10, 88});
}

int AccumulatePointLayer::shownBoxes() const { return std::min(static_cast<int>(day.thresholds.size()), kMostBoxes); }

void AccumulatePointLayer::updateShow() {
    scoreLab->setString(std::to_string(day.score));
    for (const auto& [boxId, box] : boxes) {
        const bool isOpened = day.isOpened(boxId);
        box.opened->setVisible(isOpened);
        box.closed->setVisible(!isOpened);
        // A box that is not reached stays visible but disabled, so its button cannot send a claim.
        box.closed->setEnabled(day.isReached(boxId));
    }
    // Measured on the texture, because setTextureRect also changes the sprite's own size. With a
    // width of 400 and a share of 0.5 each call gives 200; measured on the sprite, a second call
    // would give 100.
    const Size whole = lineSp->getTexture()->getContentSize();
    lineSp->setTextureRect({0, 0, whole.width * day.filledShare(shownBoxes(), kMostBoxes), whole.height});
}

void AccumulatePointLayer::SendNetRequest(int boxId) {
    day.claim(this, NetForm::ofPlayer().add("aid", 0).add("id", boxId), [this] { updateShow(); });
}

// The pointer leads into day.tasks and is valid only until that vector changes, so callers fetch
// it anew instead of keeping it.
const AccumulatePointData* AccumulatePointLayer::getCellDataByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &day.tasks[row] : nullptr;
}

ListCell* AccumulatePointLayer::makeCell() { return createRef<AccumulatePointCell>(this); }

void AccumulatePointLayer::getClickByCell(int kind) {
    goToTaskPlace(kind);
    closeBehindNext(this);
}
