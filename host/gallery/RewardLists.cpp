#include "gallery/Hubs.h"
#include "screens/activity_hub/OperateSelectLayer.h"
#include "screens/welfare/OperateWelfarePopLayer.h"

namespace {

const Gallery::Page lists(
    "OperateActiveTableView",
    {hubAt("登录", kActivityHub, ActivityType::loginDays), hubAt("武将", kActivityHub, ActivityType::generalLevel),
     hubAt("充值", kActivityHub, ActivityType::topUps), hubAt("兑换", kActivityHub, ActivityType::exchange),
     hubAt("征战", kWelfareHub, ActivityType::oneDeed), hubAt("采购", kWelfareHub, ActivityType::severalDeeds),
     hubAt("礼包", kWelfareHub, ActivityType::paidRows), hubAt("福利兑换", kWelfareHub, ActivityType::exchange)});
const Gallery::Page days("SevenDaysActiveLayer", {hubAt("七日签到", kActivityHub, ActivityType::signInDays)});
const Gallery::Page gift("OperateTimelimitGiftLayer", {hubAt("限时特惠", kActivityHub, ActivityType::timedGift)});
const Gallery::Page chooser("OperateSelectLayer", {Gallery::screen("三选一", [] {
                                return OperateSelectLayer::create({{7507, 1}, {101, 1}, {5013, 20}}, [](int) {});
                            })});
const Gallery::Page exchange("OperateWelfarePopLayer", {Gallery::screen("兑换", [] {
                                 ActiveElemGoodsData row;
                                 row.consume = {{5013, 10}, {5014, 5}};
                                 row.goods = {{5021, 3}, {5023, 6}, {101, 1}};
                                 row.time = 5;
                                 return OperateWelfarePopLayer::create(row, 1, [](int) {});
                             })});

} // namespace
