/*
 * Runs the commands that bring generals on, walk, turn and pose them, and take them off again.
 * HandleScript serves the battle map and HandleRScript the story, and a command may have either or
 * both. Commands that last several frames do their set-up on the first call and then hold the
 * script, mostly through callCount and holdFrames. Story commands that change who is on stage
 * finish by having the screen set up its actor queue again.
 */
#include "script/commands/MoveCommands.h"

#include "battle/flow/BattleControler.h"
#include "battle/view/BattleActor.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"
#include "script/commands/CellArea.h"
#include "script/scenes/RedeScreen.h"
#include "script/scenes/StoryCast.h"

void ScriptActorMove::initPara(ScriptReader& in) {
    mode = in.shortValue();
    actorId = in.shortValue();
    ownIndex = in.intValue();
    x = in.lowHalf();
    y = in.lowHalf();
    facing = in.shortValue();
}

// Finds the general by his place in the own list or by his id. The resolved id replaces the one
// that was read, so a later call means the same general even if the variable behind it has
// changed.
HistoryActor* ScriptActorMove::walker(bool byOwnIndex) {
    if (byOwnIndex) return ownGeneralAt(ownIndex);
    actorId = static_cast<short>(resolveActorId(actorId));
    return scriptGeneral(actorId);
}

int ScriptActorMove::HandleScript() {
    if (isFirstCall()) {
        HistoryActor* const general = walker(mode >= 1);
        // The length of the walk becomes the wait. Without a general it is 0.
        holdFrames = general ? walkOnMap(*general, x, y, facing) : 0;
    }
    return countDown();
}

int ScriptActorMove::HandleRScript(RedeScreen* screen) {
    if (isFirstCall()) {
        // The map takes any mode from 1 up as a place in the own list, the story only 1.
        HistoryActor* const general = walker(mode == 1);
        if (!general) return kDone;
        walkInStory(*screen, *general, x, y, facing);
    }
    return holdOnce();
}

namespace {

// Poses count from 1 and are stored after the last step of the story walk, so pose 2 becomes
// kLastStoryStep + 2. A pose of 0 or less puts him back to state 0.
void setStance(HistoryActor& general, int facing, int pose) {
    setFacing(general, facing);
    general.battleState = static_cast<signed char>(pose > 0 ? pose + kLastStoryStep : 0);
}

// Empties the stage. The count is cleared before the queue is set up, so that the queue starts
// from no actors.
class ScriptClearActor : public Script {
public:
    int HandleRScript(RedeScreen* screen) override {
        history->storyActorCount = 0;
        screen->InitActorQueue();
        return kDone;
    }
};

// Puts a general on the stage of a story with a facing and a pose. His place and stance are set
// and his image is loaded before the screen sets up its queue.
class ScriptActorAppear : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        // Braces fix the order of evaluation from left to right, so x is read before y.
        cell = {in.lowHalf(), in.lowHalf()};
        facing = in.shortValue();
        pose = in.shortValue();
    }

    int HandleRScript(RedeScreen* screen) override {
        HistoryActor* const general = scriptGeneral(actorId);
        if (!general) return kDone;
        enterStory(*general, cell.x, cell.y);
        setStance(*general, facing, pose);
        history->LoadBattleActorImage(actorId);
        screen->InitActorQueue();
        return kDone;
    }

private:
    short actorId = 0;
    DPoint cell;
    int facing = 0;
    int pose = 0;
};

// On the map the generals of an area leave one after the other.
class ScriptActorDisappear : public Script {
public:
    void initPara(ScriptReader& in) override {
        clearsArea = in.shortValue() >= 1;
        general = in.shortValue();
        area = CellArea::read(in);
        side = in.shortValue();
    }

    int HandleScript() override {
        if (isFirstCall()) {
            // The area is searched once, at the start; who enters it later stays. For a single
            // general the side filter is not used.
            leavers = clearsArea ? getActorList() : std::deque{resolveActorId(general)};
            holdFrames = 0;
        }
        // callCount starts at 0 like holdFrames, so the first general leaves at once. Each one
        // after him waits until the count reaches the frames of the one before.
        if (callCount == holdFrames && !leavers.empty()) sendNextOff();
        return countDown();
    }

    // A story takes off only the one general named; the area and the side have no effect here.
    int HandleRScript(RedeScreen* screen) override {
        leaveStory(history->FindActor(static_cast<short>(resolveActorId(general))));
        screen->InitActorQueue();
        return kDone;
    }

private:
    // The gap is wanted: 3 matches no case and chooses nobody, while 2 and 5 both mean the enemy.
    enum { kOwn, kAllies, kEnemies, kOurs = 4, kTheirs, kAll };

    bool passesFilter(int camp) const {
        switch (side) {
        case kOwn: return camp == kOwnCamp;
        case kAllies: return camp == kFriendCamp;
        case kEnemies:
        case kTheirs: return camp == kEnemyCamp;
        case kOurs: return camp == kOwnCamp || camp == kFriendCamp;
        default: return side == kAll;
        }
    }

    std::deque<int> getActorList() const {
        std::deque<int> actorIds;
        for (const HistoryActor* inside : area.generals())
            if (passesFilter(inside->camp)) actorIds.push_back(inside->actorId);
        return actorIds;
    }

    // Without a unit to show, the wait of the one before is repeated.
    void sendNextOff() {
        BattleActor* const unit = BattleControler::getBattleActor(leavers.front());
        leavers.pop_front();
        // The count starts again for each general, since holdFrames is the length of one departure
        // and not of the whole command.
        callCount = 0;
        if (unit && unit->actor->hidden != 1) holdFrames = unit->setState(BattleActor::kLeaving);
    }

    bool clearsArea = false;
    int general = 0;
    CellArea area;
    int side = 0;
    std::deque<int> leavers;
};

// Gives a general on the stage a new facing and pose. The file holds the pose before the facing,
// the other way round from ScriptActorAppear.
class ScriptActorTurn : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        pose = in.shortValue();
        facing = in.shortValue();
    }

    int HandleRScript(RedeScreen*) override {
        if (HistoryActor* const general = scriptGeneral(actorId)) setStance(*general, facing, pose);
        return kDone;
    }

private:
    int actorId = 0;
    int pose = 0;
    int facing = 0;
};

// Gives a general an action pose or, for action -1, shakes him. Map and story share the same steps
// and differ in the offset they move and in the latch.
class ScriptActorAction : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        action = in.shortValue();
    }

    int HandleScript() override { return act(history->shakeOffset, true); }
    int HandleRScript(RedeScreen* screen) override { return act(screen->storyShakeOffset, false); }

private:
    static constexpr int kShake = -1, kShakeFrames = 22, kShakeStep = 2;

    int act(int& offset, bool isOnMap) {
        // The pose is set on the first call only. Action 3 is stored as 4, and the shake's -1
        // becomes 0, no pose.
        if (HistoryActor* const general = isFirstCall() ? scriptGeneral(actorId) : nullptr)
            general->actionPose = std::max(action + 1, 0);
        if (action != kShake) return kDone;
        // Counted by hand, because a shake changes something on every call instead of only
        // waiting.
        const int tick = callCount++;
        const bool shakes = tick < kShakeFrames;
        history->shakeActor = shakes ? actorId : -1;
        history->shakeOn = shakes;
        history->shakeLatch = shakes && isOnMap;
        // The sign changes every two ticks: from 0 the offset runs 2, 4, 2, 0 and over again.
        // After 22 ticks it stands at 4, so the closing call has to set it to 0.
        offset = shakes ? offset + (tick / 2 % 2 == 0 ? kShakeStep : -kShakeStep) : 0;
        return shakes ? kHold : kDone;
    }

    int actorId = 0;
    int action = 0;
};

// Gives a general another picture on the map. The number is stored as it was read, without the
// shift by one that writeProperty makes, and before his image is loaded.
class ScriptActorChangeImage : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        image = in.shortValue();
    }

    int HandleScript() override {
        HistoryActor* const general = scriptGeneral(actorId);
        if (!general) return kDone;
        general->scriptImageId = image;
        general->scriptChanged = 1;
        history->LoadBattleActorImage(actorId);
        return kDone;
    }

private:
    short actorId = 0;
    int image = 0;
};

// Ties the number of each command in a scene file to its class.
const CommandFamily kFamily{
    command<ScriptClearActor>(47),       command<ScriptActorAppear>(48),
    command<ScriptActorDisappear>(49),   command<ScriptActorMove>(Script::kActorMove),
    command<ScriptActorTurn>(51),        command<ScriptActorAction>(52),
    command<ScriptActorChangeImage>(53),
};

} // namespace
