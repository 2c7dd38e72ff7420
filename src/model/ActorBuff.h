#pragma once

struct BuffElem;

inline constexpr int kChargeBuff = 139; // the state in which effect 877 gathers its charges

// A state that a general is in, from the first stack to the end of its last round. He
// has one for each effect type.
class ActorBuff {
public:
    enum State { shown, applied, ended };

    int buffId = 0;
    int rounds = 0;     // left
    int baseRounds = 0; // a stack that runs out starts again with it
    int stacks = 0;     // 0: not active
    int maxStacks = 0;
    float strength = 0;  // of the skill that brought it, 0 none
    int effectValue = 0; // that its effect was added with, 0 for the effect's own
    int state = shown;
    bool undispellable = false;
    int caster = 0; // hero id
    BuffElem* row = nullptr;
};
