// The stages of the month event.
#include "gallery/Gallery.h"

#include "model/AcLevelData.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/ActivityLevelMainLayer.h"

namespace {

// The hub goes on to it by itself, as after a battle.
Gallery::State stages(const char* caption, LimitedLoopAcType kind) {
    return Gallery::action(caption, [kind] {
        LimitedLoopDataModel::getInstance()->setShowBtn(kind);
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
    });
}

// A level as it stands in the configuration that the login has brought.
Gallery::State level(const char* caption, LimitedLoopAcType kind, int tab, int level) {
    return Gallery::screen(caption, [=]() -> Layer* {
        auto* levels = LimitedLoopDataModel::getInstance()->getData<AcLevelData>(kind);
        if (!levels) return nullptr;
        levels->setTabSelectedIndex(tab);
        levels->levelSelectedMap[tab] = level;
        return ActivityLevelMainLayer::create(kind);
    });
}

const Gallery::Page kStages("ActivityLevelMainLayer",
                            {stages("守城", AC_DEFENCE), stages("寻星", AC_STAR), stages("演义", AC_ROMANCE),
                             stages("破阵", AC_BREAK), stages("争锋", AC_ARMS_CHALLENGE),
                             level("未得星", AC_STAR, 1, 0), level("名将篇", AC_ROMANCE, 1, 0),
                             level("已攻破", AC_BREAK, 0, 4), level("神射", AC_ARMS_CHALLENGE, 1, 0)});

} // namespace
