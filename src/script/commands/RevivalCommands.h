// The commands that bring a general back onto the map or next to another.
#pragma once

#include "script/Script.h"

class HistoryActor;

// Revives one who has fallen or is hidden. Made by code, it also builds the war machines that
// skills summon, and joins two of them into one or parts them again.
class ScriptBattleActorRelive : public Script {
public:
    static constexpr int kCode = 85;
    enum SummonMode { kRevive, kSummon, kMerge, kSplit };
    // The machines' actor ids: the last is made of the two before it.
    enum Machine : short { kFirstMachine = 900, kFirstPart, kSecondPart, kMergedMachine };

    explicit ScriptBattleActorRelive(short actorId = 0, int x = 0, int y = 0, int facing = 0)
        : Script(kCode), actorId(actorId), x(x), y(y), facing(facing) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    short actorId;
    int x;
    int y;
    int facing;
    SummonMode summonMode = kRevive;
    int summonLevel = 1;
    HistoryActor* summonTemplate = nullptr; // the summoner, whose growth and treasures the machine gets

private:
    void revive();
    // The machines that are used up leave the map; false when one of them is not on it.
    bool dismiss(std::initializer_list<short> machines);
    void AddTowerActor();
    void DecomposeTowerActor();
    bool joinSummoner(HistoryActor& machine) const;
    void assemble(HistoryActor& machine) const;

    short byIndex = -1;
    short ownIndex = 0;
};
