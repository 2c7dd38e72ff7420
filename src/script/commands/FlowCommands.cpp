#include "script/commands/FlowCommands.h"

#include "script/CommandFamily.h"

void ScriptDelaySet::initPara(ScriptReader& in) { frames = in.lowHalf(); }

int ScriptDelaySet::HandleScript() {
    if (isFirstCall()) holdFrames = frames;
    return countDown();
}

int ScriptRunFun::HandleScript() {
    function(first, second);
    return kDone;
}

namespace {

const CommandFamily kFamily{
    command<ScriptDelaySet>(ScriptDelaySet::kCode),
};

} // namespace
