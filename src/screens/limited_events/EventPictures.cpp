#include "screens/limited_events/EventPictures.h"

#include "core/ChessFile.h"
#include "ui/goods/ItemIconParts.h"

void showEventPicture(ImageView* view, const std::string& name) {
    view->loadTexture(getRespath(Fmt("img_ui/limitedLoop/%s.png", name).c_str(), 0, 1));
}

void showItemPicture(ImageView* view, int goodsId) {
    view->loadTexture(getRespath(itemPicture(goodsId).c_str(), 0, 0));
}
