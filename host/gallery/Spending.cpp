/*
 * Shows the spending wheel and the spending ranking, each both in the activity hub and in the
 * welfare hub, under the same activity type.
 */
#include "gallery/Hubs.h"

namespace {

const Gallery::Page turntable("OperateTurntableLayer", {hubAt("消费转盘", kActivityHub, ActivityType::spendingWheel),
                                                        hubAt("福利", kWelfareHub, ActivityType::spendingWheel)});
const Gallery::Page ranking("OperateConsumptionRankingLayer",
                            {hubAt("元宝排行", kActivityHub, ActivityType::spendingRanking),
                             hubAt("福利", kWelfareHub, ActivityType::spendingRanking)});

} // namespace
