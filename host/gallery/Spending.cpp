#include "gallery/Hubs.h"

namespace {

const Gallery::Page turntable("OperateTurntableLayer", {hubAt("消费转盘", kActivityHub, kTurntableActive),
                                                        hubAt("福利", kWelfareHub, kTurntableActive)});
const Gallery::Page ranking("OperateConsumptionRankingLayer", {hubAt("元宝排行", kActivityHub, kRankingActive),
                                                               hubAt("福利", kWelfareHub, kRankingActive)});

} // namespace
