/*
 * Lets a script change sides, show a find, raise or remove barriers and point out places on the
 * battle map. A command takes its parameters in initPara and acts in HandleScript during a battle;
 * those with a HandleRScript of their own act differently, or not at all, in a story. Commands
 * that take time set holdFrames on the first call and let countDown end them, with the visible
 * effect tied to one value of callCount. The free functions at the top do the work on the map and
 * the screen and are open to other files, while the classes are reached only through the table at
 * the end.
 */
#include "script/commands/FieldCommands.h"

#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/MapElem.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"

// Stops after one removal, so a second element on the same cell would stay. The barrier command
// calls this before it adds its own element.
void removeMapElem(int x, int y) {
    DList<MapElem>& elements = history->mapElems;
    for (int i = 0; i < elements.size(); ++i) {
        if (elements.elementAt(i)->x != x || elements.elementAt(i)->y != y) continue;
        elements.removeElementAt(i);
        return;
    }
}

std::optional<int> showItemOver(int actorId, int itemId) {
    BattleActor* const unit = BattleControler::getBattleActor(actorId);
    if (!unit) return {};
    // The picture is set for the class and not for this unit, so it has to be chosen right before
    // the pose that shows it.
    BattleActor::SetGoodImage(HistoryGoods(itemId).getImageId());
    return unit->setState(BattleActor::kUsingItem);
}

void showTip(const std::string& text) {
    constexpr float kSeconds = 0.8f;
    if (BattleScreen* const screen = BattleScreen::current())
        screen->tipBox->updateSprite(text, LabelSprite::kRibbon, kSeconds);
}

namespace {

class ScriptArmyChange : public Script {
public:
    void initPara(ScriptReader& in) override {
        general = in.shortValue();
        side = in.shortValue();
        value = in.shortValue();
    }

    int HandleScript() override {
        HistoryActor* const who = scriptGeneral(resolveActorId(general));
        if (who && side == kToOwn) joinOwn(*who);
        if (who && side == kToAllies) leaveFor(*who, kFriendCamp, kEnemyCamp);
        if (who && side == kToAllies) history->LoadBattleActorImage(static_cast<short>(who->actorId));
        if (who && side == kToEnemy) leaveFor(*who, kEnemyCamp, kFriendCamp);
        return kDone;
    }

    // In a story each side other than the own and the allies means that he leaves, whereas in
    // battle an unknown side does nothing. The third parameter has two meanings here: levels for
    // one who joins the team, and 1 for one who leaves with his gear.
    int HandleRScript(RedeScreen*) override {
        HistoryActor* const who = scriptGeneral(resolveActorId(general));
        if (!who) return kDone;
        const auto actorId = static_cast<short>(who->actorId);
        if (side == kToOwn || side == kToAllies) {
            history->ArmyCome(actorId, side == kToOwn ? value : 0, side == kToAllies);
        } else {
            history->ArmyLeave(actorId, value != kKeepsGear);
            who->scriptChanged = 1;
        }
        return kDone;
    }

private:
    enum { kToOwn = 0, kToAllies = 1, kToEnemy = 255 };
    static constexpr int kKeepsGear = 1;

    // Answers false when he has less than 1 HP or transfer fails, which lets the callers try one
    // camp after the other. Only a real change resets his AI type to 1.
    static bool changeSide(HistoryActor& who, int fromCamp, int toCamp) {
        if (who.GetCurHp() < 1 || !transfer(who, fromCamp, toCamp)) return false;
        who.aiType = 1;
        return true;
    }

    static void joinOwn(HistoryActor& who) {
        if (!changeSide(who, kFriendCamp, kOwnCamp) && !changeSide(who, kEnemyCamp, kOwnCamp)) return;
        // One who already has a slot keeps it and nothing more is done.
        History::Ids& team = history->teamSlots;
        if (std::any_of(team.begin(), team.end(), [&who](const auto& slot) { return slot.second == who.actorId; }))
            return;
        // The new slot follows the last one, and gaps are not filled: with slots 0, 1 and 4 in use
        // he gets 5, and in an empty team 0.
        team[team.empty() ? 0 : team.rbegin()->first + 1] = who.actorId;
        history->LoadBattleActorImage(static_cast<short>(who.actorId));
    }

    // From the own side, or else from the third camp.
    static void leaveFor(HistoryActor& who, int camp, int thirdCamp) {
        // The 0 is what the story command passes for value 1, so he takes his gear along.
        // ArmyLeave is only for one who was on the own side; a general of the third camp merely
        // changes camps.
        if (changeSide(who, kOwnCamp, camp))
            history->ArmyLeave(static_cast<short>(who.actorId), 0);
        else
            changeSide(who, thirdCamp, camp);
        who.scriptChanged = 1;
    }

    int general = 0;
    int side = 0;
    short value = 0; // in a story: levels above the team's, or whether he keeps his gear
};

// Only shows the find: items are the server's to give.
class ScriptGetGood : public Script {
public:
    // The two numbers in the middle are not used, but they have to be read to get to the general.
    void initPara(ScriptReader& in) override {
        itemId = in.shortValue();
        in.shortValue();
        in.shortValue();
        general = in.shortValue();
    }

    int HandleScript() override {
        if (isFirstCall()) {
            general = resolveActorId(general);
            holdFrames = showItemOver(general, itemId).value_or(0);
        }
        // The tip comes on the last frame of the pose: with 30 frames, when callCount is 29.
        // Without a unit holdFrames is 0, the comparison is with -1, and no tip appears.
        if (callCount == holdFrames - 1) showTip(LF("dedaos", HistoryGoods(itemId).GetGoodsName(0)));
        return countDown();
    }

    int HandleRScript(RedeScreen*) override { return kDone; }

private:
    int itemId = 0;
    int general = 0;
};

class ScriptSetBattleBarrier : public Script {
public:
    void initPara(ScriptReader& in) override {
        type = in.shortValue();
        removes = in.shortValue() != 0;
        terrain = in.shortValue();
        x = in.lowHalf();
        y = in.lowHalf();
        // A negative delay becomes 0, because callCount would never match it and the barrier would
        // neither rise nor go.
        delay = std::max<int>(in.shortValue(), 0);
        framesAfter = in.shortValue();
    }

    int HandleScript() override {
        // Keeps the command running until callCount reaches the delay; raise() then sets the final
        // length. With a delay of 5 and 10 frames after it, holdFrames is 6 at first and 15 once
        // the barrier stands.
        if (isFirstCall()) holdFrames = delay + 1;
        if (callCount == delay && removes) removeMapElem(x, y);
        if (callCount == delay && !removes) raise();
        return countDown();
    }

private:
    static constexpr int kRisingSound = 19;

    void raise() {
        int isBuilt = 1;
        // The constructor reports through isBuilt whether the element could be made. The old
        // element is removed only after that, so a failure leaves the cell as it was and
        // unique_ptr frees the new one; on success release() hands it to the list.
        auto barrier = std::make_unique<MapElem>(x, y, type, terrain, 0, isBuilt);
        if (isBuilt) {
            removeMapElem(x, y);
            history->mapElems.addElement(barrier.release());
        }
        holdFrames = delay + framesAfter;
        playSound(kRisingSound);
    }

    int type = 0;
    bool removes = false;
    int terrain = 0;
    int x = 0;
    int y = 0;
    int delay = 0;
    int framesAfter = 0;
};

class ScriptBattleHighlightArea : public Script {
public:
    void initPara(ScriptReader& in) override {
        area = {1, in.lowHalf(), in.lowHalf(), in.lowHalf(), in.lowHalf()};
        const int once = in.shortValue();
        // 0 and -1 both keep the area in history; with any other number it is shown this once.
        isKept = once == 0 || once == -1;
    }

    int HandleScript() override {
        if (BattleScreen* const screen = isFirstCall() ? battleScreen() : nullptr) {
            screen->highlight(area.x0, area.y0, area.x1, area.y1);
            // An area belongs to no general, so the one left by an earlier highlight is cleared.
            screen->cellActor = nullptr;
            history->CheckPos(area.x0, area.y0);
            history->CheckPos(area.x1, area.y1);
            if (isKept) history->highlightArea = area;
        }
        return holdOnce();
    }

private:
    History::Area area;
    bool isKept = false; // the player can have it shown again
};

class ScriptBattleHighlightActor : public Script {
public:
    void initPara(ScriptReader& in) override { general = in.shortValue(); }

    int HandleScript() override {
        general = resolveActorId(general);
        HistoryActor* const who = history->FindBattleActor(static_cast<short>(general));
        BattleScreen* const screen = battleScreen();
        // A general whose hidden is 1 is passed over, since the frame and the camera would show
        // where he stands.
        if (isFirstCall() && screen && who && who->hidden != 1) {
            screen->highlight(who->cellX, who->cellY, who->cellX, who->cellY);
            screen->cellActor = who;
            history->CenterActor(who);
        }
        return holdOnce();
    }

private:
    int general = 0;
};

const CommandFamily kFamily{
    command<ScriptArmyChange>(59),           command<ScriptGetGood>(61),
    command<ScriptSetBattleBarrier>(88),     command<ScriptBattleHighlightArea>(91),
    command<ScriptBattleHighlightActor>(92),
};

} // namespace
