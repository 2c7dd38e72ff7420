/*
 * Shows the daily hub at three of its list pages, and the information pop-up for three maps, with
 * a new layer made on each call of a state's lambda.
 */
#include "gallery/Gallery.h"

#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/DailyInfoLayer.h"

namespace {

Gallery::State page(const char* caption, int number) {
    return Gallery::screen(caption, [=] {
        auto* hub = createRef<DailyElemLayer>();
        // Page numbers count from zero, so the captions for the first, second and last page stand
        // for 0, 1 and 2.
        hub->reloadList(number);
        return hub;
    });
}

Gallery::State stages(const char* caption, int mapId) {
    return Gallery::screen(caption, [=] { return DailyInfoLayer::create(mapId); });
}

const Gallery::Page hub("DailyElemLayer", {page("首页", 0), page("第二页", 1), page("末页", 2)});
const Gallery::Page popUp("DailyInfoLayer", {stages("银库守卫", 11), stages("精铁矿场", 13), stages("宝石商队", 15)});

} // namespace
