#pragma once

#include "script/Script.h"
#include "script/ScriptReader.h"

// The commands that steer a scene: waits, choices, jumps, the start and the end of a
// battle. Those that only the decoder makes are known to the source file alone.

// Waits: with n frames it takes n + 1 calls.
class ScriptDelaySet : public Script {
public:
    static constexpr int kCode = 9;
    explicit ScriptDelaySet(int frames = 0) : Script(kCode), frames(frames) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    int frames;
};

// Has no effect; only takes the room of its parameters in a file.
template <int kBytes>
class ScriptWithoutEffect : public Script {
public:
    void initPara(ScriptReader& in) override { in.skip(kBytes); }
};

// Calls back into the code when the list gets there.
class ScriptRunFun : public Script {
public:
    static constexpr int kCode = 123;
    using Function = std::function<void(int, int)>;
    explicit ScriptRunFun(Function function, int first = 0, int second = 0)
        : Script(kCode), function(std::move(function)), first(first), second(second) {}

    int HandleScript() override;

private:
    Function function;
    int first;
    int second;
};
