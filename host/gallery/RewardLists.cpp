#include "gallery/Hubs.h"
#include "screens/activity_hub/OperateSelectLayer.h"
#include "screens/welfare/OperateWelfarePopLayer.h"

namespace {

const Gallery::Page lists("OperateActiveTableView",
                          {hubAt("登录", kActivityHub, kLoginDaysActive),
                           hubAt("武将", kActivityHub, kGeneralLevelActive), hubAt("充值", kActivityHub, kTopUpActive),
                           hubAt("兑换", kActivityHub, kExchangeActive), hubAt("征战", kWelfareHub, kProgressActive),
                           hubAt("采购", kWelfareHub, kMarkedActive), hubAt("礼包", kWelfareHub, kPurchasesActive),
                           hubAt("福利兑换", kWelfareHub, kExchangeActive)});
const Gallery::Page days("SevenDaysActiveLayer", {hubAt("七日签到", kActivityHub, kSevenDaysActive)});
const Gallery::Page gift("OperateTimelimitGiftLayer", {hubAt("限时特惠", kActivityHub, kTimedGiftActive)});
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
