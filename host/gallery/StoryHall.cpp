/*
 * Shows the story hall, its chapters, the dialog of a single scene and the list of generals
 * needed. The chapter states are made from the game's tables, the others from fixed ids.
 */
#include "gallery/Gallery.h"

#include "screens/story_hall/RomanceContentDialog.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "screens/story_hall/RomanceTableView.h"
#include "ui/generals/HeroListLayer.h"

namespace {

std::vector<Gallery::State> everyChapter() {
    std::vector<Gallery::State> states;
    // Each state keeps its own copy of the map id, as the loop's variables are gone when the
    // screen is created.
    for (const auto& [mapId, chapter] : vxData->m_mNetStory)
        states.push_back(Gallery::screen(chapter->name, [id = mapId] { return RomanceContentLayer::create(id); }));
    return states;
}

const Gallery::Page hall("RomanceTableView", {Gallery::screen("演义堂", [] { return RomanceTableView::create(); })});

// The function itself is passed, not its result, because the tables are read only when it runs.
const Gallery::Page chapters("RomanceContentLayer", everyChapter);

const Gallery::Page scene("RomanceContentDialog",
                          {Gallery::screen("可挑战", [] { return RomanceContentDialog::create(41, 4101); }),
                           Gallery::screen("未开启", [] { return RomanceContentDialog::create(43, 4304); })});

const Gallery::Page generals("HeroListLayer", {Gallery::screen("所需武将", [] {
                                 return HeroListLayer::create({{0, 1}, {1, 433}, {2, 2}, {3, 434}, {4, 3}, {5, 9}});
                             })});

} // namespace
