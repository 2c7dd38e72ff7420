/*
 * Shows the arms challenge list by page and its stage pop-up by map in the gallery.
 */
#include "gallery/Gallery.h"

#include "screens/campaign/ArmsChallengeInfoLayer.h"
#include "screens/campaign/ArmsChallengeLayer.h"

namespace {

Gallery::State page(const char* caption, int number) {
    return Gallery::screen(caption, [=] {
        auto* list = createRef<ArmsChallengeLayer>();
        // The list is made without a page, so it is loaded before being returned. Pages count from
        // 0.
        list->reloadList(number);
        return list;
    });
}

Gallery::State stages(const char* caption, int mapId) {
    return Gallery::screen(caption, [=] { return ArmsChallengeInfoLayer::create(mapId); });
}

const Gallery::Page maps("ArmsChallengeLayer", {page("第一页", 0), page("末页", 1)});
const Gallery::Page popUp("ArmsChallengeInfoLayer", {stages("一个兵种", 21), stages("两个兵种", 23)});

} // namespace
