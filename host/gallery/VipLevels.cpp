/*
 * Registers gallery pages for two VIP screens; level states write an experience total into the
 * shared player info before the layer is created.
 */
#include "gallery/Gallery.h"
#include "screens/paid_events/VipBoxLayer.h"
#include "screens/paid_events/VipLayer.h"

namespace {

constexpr int kHighest = 150000; // experience in all

Gallery::State levelsAt(const char* caption, int vipExp) {
    // The experience is set when the state's function runs, not when it is registered.
    return Gallery::screen(caption, [vipExp] {
        history->playerInfo->setVipExpAddLv(vipExp);
        return VipLayer::create();
    });
}

const Gallery::Page levels("VipLayer", {Gallery::screen("百战老将", [] { return VipLayer::create(); }),
                                        levelsAt("未充值", 0), levelsAt("最高等级", kHighest)});

const Gallery::Page box("VipBoxLayer", {Gallery::screen("五级奖励", [] { return VipBoxLayer::create(5); })});

} // namespace
