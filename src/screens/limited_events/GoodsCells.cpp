/*
 * Fills a list with goods icons, each centred in a fresh copy of the template cell.
 */
#include "screens/limited_events/GoodsCells.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

void showGoodsCells(ListView* list, const Widget* cell, const std::map<int, int>& goods, const GoodsCellLook& look) {
    list->setScrollBarEnabled(false);
    // Lets a repeated call replace the cells; with no goods the list stays empty.
    list->removeAllItems();
    for (const auto& [goodsId, count] : goods) {
        GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, count, look.frameScale, false);
        icon->updateSprite(goodsId, count, 0);
        icon->setScale(look.iconScale);
        addCentred(cellPart(appendCopy(list, cell), look.holder), icon);
    }
}
