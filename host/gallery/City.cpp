/*
 * Puts the main city screen into the gallery as one state.
 */
#include "host/gallery/Gallery.h"
#include "screens/main_page/GameMainPage.h"

namespace {

const Gallery::Page city("GameMainPage", {Gallery::screen("主城", [] { return GameMainPage::create(false, false); })});

} // namespace
