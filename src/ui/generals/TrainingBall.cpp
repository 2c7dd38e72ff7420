/*
 * Shows training as a ball whose icons fill up with progress, and answers taps on it.
 * updateShowById draws the state of one general, updateShowByType that of the first running task.
 * Both begin with showBall, which hides the icons, and then show again the ones they need through
 * showProgress. A tap gives a notice while the feature is closed; otherwise mode decides between
 * the choice of generals and a message to the opener.
 */
#include "ui/generals/TrainingBall.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Lookup.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/PlayerInfo.h"
#include "model/ViceGenerals.h"
#include "net/ITools.h"
#include "screens/general_growth/ChooseGeneralLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kIdleBall = "img_ui/general/tip/pic_locked.png";
constexpr const char* kActiveBall = "img_ui/general/tip/pic_2.png";
constexpr const char* kFreeBall = "img_ui/general/tip/pic_free.png"; // nobody is in training
constexpr const char* kIcon = "img_ui/general/tip/icon_%d.png";
constexpr const char* kDimmedIcon = "img_ui/general/tip/icon1_%d.png";
constexpr int kBallTapped = 2; // what the opener hears

struct Task {
    int type = 0;
    int progress = 0;
};

// A record holds the task's type under key 0 and its progress under key 1.
Task taskOf(const History::Ids& record) {
    const auto value = [&record](int key) { return entryOf(record, key); };
    return {value(0), value(1)};
}

} // namespace

TrainingBall* TrainingBall::create(int generalId, EventDelegate* delegate, int mode) {
    return createRef<TrainingBall>(generalId, delegate, mode);
}

bool TrainingBall::init(int id, EventDelegate* opener, int tapMode) {
    if (!YxSprite::init()) return false;
    generalId = id;
    delegate = opener;
    mode = tapMode;
    // The ball comes first because its size becomes the sprite's and places the icons.
    ballImage = addPicture(this, kActiveBall, {}, kAtBottomLeft);
    setContentSize(ballImage->getContentSize());
    // Left and right of the middle.
    for (int slot = 0; slot < kTaskTypes; ++slot)
        icons[slot] =
            addPicture(ballImage, Fmt(kIcon, slot + 1), {getContentSize().width / 2, 0}, {slot == 0 ? 1.f : 0.f, 0});
    return true;
}

void TrainingBall::updateShowById(int id) {
    generalId = id;
    const bool open = history->playerInfo->getGeneralIsOpen();
    showBall(open);
    if (!open) return;

    // This map is keyed by id - 1, while the task map below takes the id itself.
    const auto general = history->actorMap.find(id - 1);
    const int ownType = general == history->actorMap.end() ? 0 : general->second->getGeneralType();
    const auto record = history->heroTaskMap.find(id);
    const bool isRunning = record != history->heroTaskMap.end();
    // Without a record the type stays 0, which matches no icon, as types count from 1.
    const Task task = isRunning ? taskOf(record->second) : Task();
    for (int type = 1; type <= kTaskTypes; ++type) {
        Sprite* icon = icons[type - 1];
        const bool hasTask = isRunning || ownType >= 1;
        // An icon is bright for the type he has or is training for. With own type 1 and a running
        // task of type 2 both are bright; with own type 1 and no task the second is dimmed; with
        // neither, both are bright again.
        const bool isBright = !hasTask || type == ownType || type == task.type;
        uiSetPicture(icon, Fmt(isBright ? kIcon : kDimmedIcon, type));
        if (isRunning)
            showProgress(icon, task.progress);
        else
            showFull(icon);
        // A general with no type and no task sees the vice general icon only if the table has an
        // entry for him.
        icon->setVisible(hasTask || type != kViceGeneral || vxData->m_mAdjutantOpenByHid.count(id));
    }
}

void TrainingBall::updateShowByType(bool open) {
    showBall(open);
    if (!open) return;
    // Only the first record is looked at, whoever it belongs to. An empty map gives type 0, which
    // leads to the free ball below.
    const Task task = history->heroTaskMap.empty() ? Task() : taskOf(history->heroTaskMap.begin()->second);
    // This check also keeps the index into icons within range.
    if (task.type < 1 || task.type > kTaskTypes) return uiSetPicture(ballImage, kFreeBall);
    icons[task.type - 1]->setVisible(true);
    showProgress(icons[task.type - 1], task.progress);
}

void TrainingBall::showBall(bool open) {
    uiSetPicture(ballImage, open ? kActiveBall : kIdleBall);
    // Clears what an earlier update left; the callers switch icons on again.
    for (Sprite* icon : icons) icon->setVisible(false);
}

void TrainingBall::showFull(Sprite* icon) { showProgress(icon, kTaskTarget); }

// The picture slides up from below the ball; what would lie below its edge is outside the
// rectangle and stays empty.
void TrainingBall::showProgress(Sprite* icon, int progress) {
    const int height = static_cast<int>(ballImage->getContentSize().height);
    // Clamped, so progress beyond the target stays full, and multiplied before dividing, as
    // integer division would otherwise drop the fraction. On a ball 60 high, half the target fills
    // 30: the rectangle starts 30 down and the sprite sits at -30, so a picture of the ball's
    // height shows its lower half in place.
    const int filled = std::clamp(progress, 0, kTaskTarget) * height / kTaskTarget;
    const auto hidden = static_cast<float>(height - filled);
    icon->setTextureRect(Rect(0, hidden, icon->getContentSize().width, static_cast<float>(height)));
    icon->setPositionY(-hidden);
}

// --- taps -----------------------------------------------------------------

bool TrainingBall::onTouchBegan(Touch* touch, Event*) {
    // Cleared first, so that a press whose end did not arrive cannot count for this touch.
    tapArmed = false;
    if (!isVisibleInTree()) return false;
    if (isTouched(ballImage, touch)) {
        PlayEffect(0);
        tapArmed = true;
    }
    return true;
}

void TrainingBall::onTouchEnded(Touch* touch, Event*) {
    // The finger must also be lifted on the ball; sliding off it cancels the tap.
    if (!std::exchange(tapArmed, false) || !isTouched(ballImage, touch)) return;
    if (!history->playerInfo->getGeneralIsOpen()) {
        toast(LL("gongnengweikaiqirank"));
    } else if (mode == 0) {
        // When no layer is created, the tap does nothing.
        if (auto* choice = ChooseGeneralLayer::create(generalId, delegate))
            ChessApplication::getInstance()->AddFunctionLayer(choice);
    } else if (delegate) {
        delegate->updateShow(kBallTapped);
    }
}
