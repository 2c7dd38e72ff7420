/*
 * Shows the daily battle list once for each of three kinds, weekly, once a day and unlimited, with
 * kNoWarId passed so that no particular war is named.
 */
#include "gallery/Gallery.h"

#include "screens/campaign/Chapters.h"
#include "screens/campaign/DailyBattleLayer.h"

namespace {

Gallery::State list(const char* caption, DailyBattleLayer::Kind kind) {
    return Gallery::screen(caption, [=] { return DailyBattleLayer::create(kind, kNoWarId); });
}

const Gallery::Page lists("DailyBattleLayer",
                          {list("每周事件", DailyBattleLayer::kWeekly), list("每日事件", DailyBattleLayer::kOnceADay),
                           list("无限事件", DailyBattleLayer::kUnlimited)});

} // namespace
