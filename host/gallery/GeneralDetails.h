#pragma once

#include "host/gallery/Gallery.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/RosterMode.h"

// The detail screen of one of the veteran's generals, open at a page. `prepare` changes the
// game state first.
inline Gallery::State detailPage(const std::string& caption, int heroId, ActorDetailsLayer::Page page,
                                 std::function<void()> prepare = nullptr, int openMode = kGeneralsRoster) {
    return Gallery::screen(caption, [=] {
        if (prepare) prepare();
        ActorDetailsLayer* details = ActorDetailsLayer::create(heroId, nullptr, {}, false, openMode);
        details->updateCurScenesShow(page);
        return details;
    });
}
