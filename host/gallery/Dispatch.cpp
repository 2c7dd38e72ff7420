/*
 * Shows the dispatch and hang-up screens. The dispatch list and the two hang-up states only send a
 * request through GetNetDateTool, which deals with the reply; the choice of generals and the two
 * rule layers are created directly.
 */
#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/dispatch/DispatchActorLayer.h"
#include "screens/dispatch/DispatchInfoLayer.h"
#include "screens/dispatch/HangUpMachineRuleLayer.h"

namespace {

const Gallery::Page dispatch("DispatchLayer",
                             {Gallery::action("任务", [] { GetNetDateTool::getInstance()->sendDispatchRequest(); })});

// Anybody, one camp, and named generals.
Gallery::State choice(const char* caption, int taskId) {
    // The three states differ in the task alone, 23, 14 or 21, so the task decides which generals
    // may be chosen. The last argument is null because no opener stands behind the layer here.
    return Gallery::screen(caption, [taskId] { return DispatchActorLayer::create(0, taskId, nullptr); });
}
const Gallery::Page generals("DispatchActorLayer",
                             {choice("任意武将", 23), choice("魏国武将", 14), choice("指定武将", 21)});

// With the server's records of the veteran. A map of side stages.
Gallery::State hangUpAt(const char* caption, int mapId) {
    // The map id goes out with the request: 3 for a map in progress, 9 for one not yet passed.
    // There is no calling layer, hence the null.
    return Gallery::action(caption, [mapId] { GetNetDateTool::getInstance()->sendHangUpRequest(nullptr, mapId); });
}
const Gallery::Page hangUp("HangUpMachineLayer", {hangUpAt("进行中", 3), hangUpAt("未通关", 9)});
const Gallery::Page hangUpRules("HangUpMachineRuleLayer",
                                {Gallery::screen("规则", [] { return HangUpMachineRuleLayer::create(); })});

const Gallery::Page rules("DispatchInfoLayer", {Gallery::screen("规则", [] { return DispatchInfoLayer::create(); })});

} // namespace
