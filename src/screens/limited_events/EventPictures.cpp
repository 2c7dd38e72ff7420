/*
 * Loads pictures into image views from a path, an event picture's bare name or a goods id.
 */
#include "screens/limited_events/EventPictures.h"

#include "core/ChessFile.h"
#include "ui/goods/ItemIconParts.h"

void showPicture(ImageView* view, const std::string& path) { view->loadTexture(getRespath(path.c_str(), 0, 1)); }

void showEventPicture(ImageView* view, const std::string& name) {
    // The name "arrow_dark" becomes "img_ui/limitedLoop/arrow_dark.png".
    showPicture(view, Fmt("img_ui/limitedLoop/%s.png", name));
}

void showItemPicture(ImageView* view, int goodsId) {
    view->loadTexture(getRespath(itemPicture(goodsId).c_str(), 0, 0));
}
