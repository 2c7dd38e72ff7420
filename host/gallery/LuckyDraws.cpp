#include "gallery/Hubs.h"
#include "screens/activity_hub/RotaryTableLayer.h"

namespace {

// As the welfare hub's draws would have it, which have no list of what is gone. Nothing is
// paid or won.
Layer* wheelOfWelfare() {
    static RotaryTableLayer* wheel;
    static RotaryTable table;
    table = {.goodID = 5189, .cost = 2, .drawsLeft = 20, .tellsDrawsLeft = true};
    for (int slot = 1; slot <= 10; ++slot) table.prizes.push_back({.goodID = 5011 + slot, .count = slot, .id = slot});
    wheel = RotaryTableLayer::create([] {
        constexpr int kStop = 4;
        --table.drawsLeft;
        wheel->spinTo(kStop, table, [] {});
    });
    wheel->updateNewShow(table);
    return wheel;
}

const Gallery::Page prizes("OperateActiveSpecialLayer", {hubAt("幸运转盘", kActivityHub, ActivityType::luckyDraw)});
const Gallery::Page wheel("RotaryTableLayer", {Gallery::screen("福利", wheelOfWelfare)});

} // namespace
