#include "gallery/Hubs.h"
#include "screens/activity_hub/DigChooseGoodLayer.h"

namespace {

const Gallery::Page board("DigTreasureChestLayer", {hubAt("掘宝", kActivityHub, kDigActive)});
const Gallery::Page choice("DigChooseGoodLayer", {Gallery::screen("选择奖励", [] {
                               const std::vector<ActiveGoods> goods = {{5002, 40000}, {5014, 5}, {5019, 6}, {5021, 5},
                                                                       {5001, 50},    {101, 1},  {7504, 1}};
                               return DigChooseGoodLayer::create(goods, {{5, 2}, {2, 1}}, [](const auto&) {});
                           })});

} // namespace
