/*
 * Draws the running general task as a ball that fills on one side, with a place for the general to
 * its left and right. The parts are built once; after that updateShow alone decides what is seen,
 * reading history->heroTaskMap. It runs first on what is already there and again when the server's
 * reply has been booked into history, so the reply never touches the widgets directly.
 */
#include "screens/pvp/PvpPracticeLayer.h"

#include "model/ViceGenerals.h"
#include "net/NetForm.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kBallFromMiddle{0, 13};

} // namespace

bool PvpPracticeLayer::init() {
    if (!YxLayer::init()) return false;
    // The order matters: updateShow writes into the ball, the label and the slots that initShow
    // creates.
    initShow();
    updateShow();
    const auto take = [this](const Json::Value& result) {
        bookGeneralTask(result);
        updateShow();
    };
    ITools::getInstance()->call("getHeroServantInfo", NetForm::ofPlayer(), this, take, {.tag = "GETHEROSERVANTINFO"});
    return true;
}

void PvpPracticeLayer::initShow() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(this, "img_ui/general/pic_2.png", uiScreenCentre());
    const Vec2 middle = middleOf(panel);
    addLabel(panel, LL("shilianzhong"), {.size = 24, .color = {255, 210, 129}, .anchor = kAtTop},
             {middle.x, 2 * middle.y - 14});
    // The ball comes before the slots, since addSlot hangs the fillings in it and measures the
    // places from it.
    ball = addPicture(panel, "img_ui/general/tip/pic_1.png", middle + kBallFromMiddle);
    progressLabel = addLabel(panel, "", {.size = 16}, ball->getPosition() - Vec2(0, 95));
    progressLabel->setName("labelIng");
    for (const int type : {kMainGeneral, kViceGeneral}) addSlot(panel, type);

    addButton(panel, "confirm",
              {.picture = "img_ui/event/_0021_button2.png",
               .caption = LL("queding"),
               .text = {.size = 20, .spacing = 6},
               .captionShift = {3, 3},
               .anchor = kAtBottom,
               .sound = kCloseSound},
              {middle.x, 3}, [this] { removeFromParent(); });
    closeOnTapOutside(this, panel);
}

// The type picks the slot as type - 1, so only 1 and 2 fit the array. The main general stands on
// the left. The fillings are anchored at opposite lower corners on the ball's middle line, so that
// each covers its own half.
void PvpPracticeLayer::addSlot(Node* panel, int type) {
    const bool isLeft = type == kMainGeneral;
    Slot& slot = slots[type - 1];
    slot.filling = addPicture(ball, Fmt("img_ui/general/tip/icon_%d.png", type), {middleOf(ball).x, 0},
                              isLeft ? kAtBottomRight : kAtBottomLeft);
    Sprite* place = addPicture(panel, "img_ui/general/tip/bg.png", ball->getPosition() + Vec2(isLeft ? -137 : 135, 0));
    const Vec2 middle = middleOf(place);
    slot.note = addLabel(place, LL("weikaiqi1"), {.size = 20}, middle);
    slot.platform = addPicture(place, "img_ui/qianlixing/new/pic_1.png", {middle.x, 30});
    slot.figure = uiAdd(slot.platform, Sprite::create(), middleOf(slot.platform) - Vec2(0, 8), kAtBottom);
    slot.name = addLabel(place, "", {.size = 16, .anchor = kAtTop}, {middle.x, -5});
    slot.name->setName(Fmt("nameLab%d", type - 1));
}

void PvpPracticeLayer::updateShow() {
    int heroId = 0, type = 0, progress = 0;
    // Only the first task of the map is shown: task[0] is its type, task[1] its progress. Without
    // a task all three stay 0, and as no slot has type 0, both places then show their note.
    if (!history->heroTaskMap.empty()) {
        auto& [running, task] = *history->heroTaskMap.begin();
        heroId = running;
        type = task[0];
        progress = task[1];
    }
    HistoryActor* general = knownGeneral(heroId);
    ActorAttr* design = vxData->m_mDicHero[heroId - 1];
    // A general that the player does not have, or a missing table row, counts as no task: progress
    // reads 0 and the ball takes its first picture.
    const bool isShown = general && design && (type == kMainGeneral || type == kViceGeneral);
    for (int index = 0; index < std::ssize(slots); ++index) {
        const Slot& slot = slots[index];
        const bool isHis = isShown && type == index + 1;
        slot.note->setVisible(!isHis);
        for (Node* part : {slot.platform, static_cast<Node*>(slot.name), static_cast<Node*>(slot.filling)})
            part->setVisible(isHis);
        if (!isHis) continue;
        showUnitFrame(slot.figure, general->getActorSImgPath("mov", 0, true), 0);
        slot.name->setString(design->getActorName());
        fill(slot.filling, progress);
    }
    progressLabel->setString(Fmt("%s%d/%d", LL("gjslcurlayer"), isShown ? progress : 0, kTaskTarget));
    uiSetPicture(ball, Fmt("img_ui/general/tip/pic_%d.png", isShown ? 2 : 1));
}

// Its lowest rows, from the ball's lower edge up.
void PvpPracticeLayer::fill(Sprite* half, int progress) {
    // The division drops fractions: at half the target, a ball 151 high is filled 75 rows. The
    // clamp keeps progress beyond the target from cutting outside the picture.
    const int height = static_cast<int>(ball->getContentSize().height);
    const int filled = std::clamp(height * progress / kTaskTarget, 0, height);
    // Texture rows count from the top, so the cut begins at height - filled; for 75 of 151 that is
    // row 76. The sprite shrinks to the cut, and its bottom anchor at 0 keeps it on the ball's
    // lower edge. The width is read back unchanged, so repeated calls do no harm.
    half->setTextureRect(Rect(0, height - filled, half->getContentSize().width, filled));
    half->setPositionY(0);
}
