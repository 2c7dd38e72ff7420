#pragma once

#include "data/GameIds.h"
#include "script/Script.h"

struct HeroElem;

// The commands that put the three armies on the map.

// One general of a dispatch with his place and his orders.
struct DispatchEntry {
    void initPara(ScriptReader& in, bool isEnemy);
    // Null when the entry names nobody. An id that came from a variable is kept.
    HistoryActor* resolveGeneral();
    // Levels above the battle's. The result is kept, and one below 0 counts as 0 next time.
    int resolveLevelOffset();
    void place(HistoryActor& general, int camp) const;

    int actorId = -1;
    int assist = 0;
    int hidden = 0;
    int x = 0;
    int y = 0;
    int facing = kFacingDown;
    int levelOffset = 0; // above 50: so much more than 50 is taken off
    int aiType = 1;
    int aiTargetActor = -1;
    int aiTargetX = 0;
    int aiTargetY = 0;
    int extraLevel = 0; // only in a dispatch made by code
};

class ScriptDispatchEnemy : public Script {
public:
    static constexpr int kCode = 71;
    static constexpr int kEntries = 80;

    ScriptDispatchEnemy() : Script(kCode) {}
    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    // Places the general of entry n, grown as the server's record says.
    void InitHeroElemData(HeroElem* elem, int n);

    std::array<DispatchEntry, kEntries> entries;
    int entryCount = 0; // not 0: only so many are placed, with their extra levels
};

// Chooses who of the team enters the battle, and in which order.
class ScriptConfigOwnForce : public Script {
public:
    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    inline static int scene_flag = -1; // the scene number for which it last ran

private:
    static constexpr int kLeaders = 5;

    int maximum = 0;
    std::array<int, 2 * kLeaders> named{}; // who leads, then who stays out
};

// Places the general who stands at an index of the own list.
class ScriptDispatchOwn : public Script {
public:
    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    // A large force is placed in blocks of 16.
    void shiftToBlock(int block);

    int ownIndex = 0;

private:
    HistoryActor* placeGeneral() const;
    void placeCopy(void (History::*setUpTeams)()) const;
    void placeTeamMember();

    int x = 0;
    int y = 0;
    int facing = kFacingDown;
    int hidden = 0;
};
