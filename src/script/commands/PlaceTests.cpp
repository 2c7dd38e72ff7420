// The tests that ask where generals stand, and whom the player tapped in a story.
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"
#include "script/commands/CellArea.h"
#include "script/scenes/RedeScreen.h"

namespace {

// In place of an actor id. The last means the own camp where a cell is asked about, and
// the current general where neighbours are.
enum Selector { kAnyone = 1024, kOurs, kEnemies, kOwn };

// kAnyone has no case of its own and would be compared as an actor id, so ScriptTestActorArea
// checks for it before calling.
bool isSelected(const HistoryActor& general, int selector) {
    switch (selector) {
    case kOurs: return general.camp == kOwnCamp || general.camp == kFriendCamp;
    case kEnemies: return general.camp == kEnemyCamp;
    case kOwn: return general.camp == kOwnCamp;
    default: return general.actorId == selector;
    }
}

class ScriptTestActorPos : public Script {
public:
    void initPara(ScriptReader& in) override {
        selector = in.shortValue();
        // Braces evaluate from left to right, so x is read before y.
        cell = {in.lowHalf(), in.lowHalf()};
    }

    int HandleScript() override {
        const HistoryActor* const general = history->FindActorPosition(cell.x, cell.y);
        // An empty cell makes the test false for every selector.
        return conclude(general && isSelected(*general, resolveActorId(selector)));
    }

private:
    int selector = 0;
    DPoint cell;
};

class ScriptTestActorArea : public Script {
public:
    void initPara(ScriptReader& in) override {
        selector = in.shortValue();
        area = CellArea::read(in);
    }

    int HandleScript() override {
        const int wanted = resolveActorId(selector);
        const std::vector<HistoryActor*> inside = area.generals();
        // One matching general is enough, and an area with nobody in it makes the test false, even
        // for kAnyone.
        return conclude(std::any_of(inside.begin(), inside.end(), [wanted](const HistoryActor* general) {
            return wanted == kAnyone || isSelected(*general, wanted);
        }));
    }

private:
    int selector = 0;
    CellArea area;
};

class ScriptTestActorClicked : public Script {
public:
    void initPara(ScriptReader& in) override { actorId = in.shortValue(); }

    int HandleRScript(RedeScreen* screen) override {
        const bool holds = screen->clickedActor && screen->clickedActor->actorId == actorId;
        // In free movement a test that holds uses up the tap, so that the same tap does not answer
        // again. A test that fails leaves it for the tests of other generals.
        if (holds && history->freeMoveMode) screen->clickedActor = nullptr;
        return conclude(holds);
    }

private:
    int actorId = 0;
};

class ScriptTestActorBorder : public Script {
public:
    void initPara(ScriptReader& in) override {
        first = in.shortValue();
        second = in.shortValue();
        // The parameter is inverted: 0 asks for reach as well as for neighbouring cells.
        needsReach = in.shortValue() == 0;
    }

    int HandleScript() override {
        // Beside a group, the general of a variable is looked up once and for all.
        if (second >= kAnyone) first = resolveActorId(first);
        // If neither side is a group, both members keep their parameters and are looked up anew at
        // each run.
        if (first >= kAnyone) second = resolveActorId(second);
        const std::vector<HistoryActor*> some = generalsOf(resolveActorId(first));
        return conclude(std::any_of(some.begin(), some.end(), [this](HistoryActor* general) {
            return testBorder2(general, resolveActorId(second));
        }));
    }

private:
    // The last two cases may yield a list holding a null pointer, which testBorder refuses.
    static std::vector<HistoryActor*> generalsOf(int selector) {
        switch (selector) {
        case kAnyone: return allArmies();
        case kOurs: return armiesOf({kOwnCamp, kFriendCamp});
        case kEnemies: return armyOf(kEnemyCamp);
        case kCurrentGeneral: return {history->curActor};
        default: return {history->FindBattleActor(static_cast<short>(selector))};
        }
    }

    bool testBorder(HistoryActor* a, HistoryActor* b) const {
        const auto stands = [](const HistoryActor* one) { return one && one->hidden != 1 && one->GetCurHp() > 0; };
        // Groups can overlap, so a general may meet himself here; without the first check he would
        // be his own neighbour. Hidden generals and those without HP have no neighbours.
        if (a == b || !stands(a) || !stands(b)) return false;
        // Diagonal cells count: (3,3) borders on (4,4), but not on (5,3).
        if (std::abs(a->cellX - b->cellX) > 1 || std::abs(a->cellY - b->cellY) > 1) return false;
        // Reach in one direction is enough; the two need not be able to strike each other.
        return !needsReach || a->inAttackArea_PK(b->cellX, b->cellY) || b->inAttackArea_PK(a->cellX, a->cellY);
    }

    // A single neighbour within the other group makes this true.
    bool testBorder2(HistoryActor* general, int selector) const {
        const std::vector<HistoryActor*> others = generalsOf(selector);
        return std::any_of(others.begin(), others.end(),
                           [&](HistoryActor* other) { return testBorder(general, other); });
    }

    int first = 0;
    int second = 0;
    bool needsReach = false;
};

const CommandFamily kFamily{
    command<ScriptTestActorPos>(37),
    command<ScriptTestActorArea>(38),
    command<ScriptTestActorClicked>(45),
    command<ScriptTestActorBorder>(46),
};

} // namespace
