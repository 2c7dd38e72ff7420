/*
 * Shows the county map at chosen stages, and the panel of special events that the map opens. Wars
 * are given by id, apart from today's, which is looked up by the day of the week.
 */
#include "gallery/Gallery.h"

#include "screens/county/CampaignLayer.h"

namespace {

Gallery::State stage(const char* caption, int warId) {
    return Gallery::screen(caption, [=] { return CampaignLayer::create(warId); });
}

Layer* todaysEvent() {
    const CountyMaps maps(ITools::getInstance()->getWeekNum());
    const auto stages = CountyMaps::stagesOf(maps.startOf(kWeekView).mapId);
    // A day without stages falls back to 0, which the first state uses for the current progress.
    return CampaignLayer::create(stages.empty() ? 0 : stages.front()->warid);
}

// The panel needs the map that answers it.
Layer* specialEvents() {
    CampaignLayer* map = CampaignLayer::create(0);
    // Acts as a tap on the tab would, so the panel gets its map as usual.
    map->clickCallBack(CampaignLayer::kSpecialTab);
    return map;
}

const Gallery::Page county("CampaignLayer", {stage("当前进度", 0), stage("已通关", 104), stage("外传", 301),
                                             Gallery::screen("每周事件", todaysEvent), stage("每日事件", 1801),
                                             stage("无限事件", 1901)});

const Gallery::Page events("SpecialEventLayer", {Gallery::screen("特殊事件", specialEvents)});

} // namespace
