#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/dispatch/DispatchActorLayer.h"
#include "screens/dispatch/DispatchInfoLayer.h"

namespace {

const Gallery::Page dispatch("DispatchLayer",
                             {Gallery::action("任务", [] { GetNetDateTool::getInstance()->sendDispatchRequest(); })});

// Anybody, one camp, and named generals.
Gallery::State choice(const char* caption, int taskId) {
    return Gallery::screen(caption, [taskId] { return DispatchActorLayer::create(0, taskId, nullptr); });
}
const Gallery::Page generals("DispatchActorLayer",
                             {choice("任意武将", 23), choice("魏国武将", 14), choice("指定武将", 21)});

const Gallery::Page rules("DispatchInfoLayer", {Gallery::screen("规则", [] { return DispatchInfoLayer::create(); })});

} // namespace
